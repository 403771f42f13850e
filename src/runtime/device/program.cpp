#include "runtime/device/program.h"

namespace zenka {

namespace {
Program* current = nullptr;
}

Program::Program(const Ref<MainLoop>& loop, Sounds::Device sound)
    : loop(loop), workers(make<Workers>(loop->answers)), http(make<Http>(loop->answers)),
      sounds(make<Sounds>(loop->timers, workers, sound)) {
    current = this;
}

Program::~Program() {
    if (current == this) current = nullptr;
}

Program* program() { return current; }

}   // namespace zenka
