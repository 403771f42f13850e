#include "runtime/device/program.h"

#include "runtime/device/channelsdk.h"
#include "runtime/device/nativeextension.h"
#include "runtime/files/workers.h"
#include "runtime/net/http.h"
#include "runtime/sound/sounds.h"

namespace zenka {

namespace {
Program* running = nullptr;
}

Program::Program(const Ref<MainLoop>& loop, Sound sound)
    : loop(loop), workers(make<Workers>(loop->answers)), http(make<Http>(loop->answers)),
      sounds(make<Sounds>(loop->timers, workers, sound == SILENT ? Sounds::Device::SILENT : Sounds::Device::SPEAKERS)) {
    running = this;
}

Program::~Program() {
    if (running == this) running = nullptr;
}

Program* program() { return running; }

}   // namespace zenka
