#include "runtime/device/program.h"

#include "runtime/device/channelsdk.h"
#include "runtime/device/nativeextension.h"
#include "runtime/files/workers.h"
#include "runtime/net/http.h"
#include "runtime/sound/sounds.h"

namespace zenka {

namespace {
Program* current = nullptr;
}

Program::Program(const Ref<MainLoop>& loop, Sound sound)
    : loop(loop), workers(make<Workers>(loop->answers)), http(make<Http>(loop->answers)),
      sounds(make<Sounds>(loop->timers, workers, sound == SILENT ? Sounds::Device::SILENT : Sounds::Device::SPEAKERS)) {
    current = this;
}

Program::~Program() {
    if (current == this) current = nullptr;
}

Program* program() { return current; }

}   // namespace zenka
