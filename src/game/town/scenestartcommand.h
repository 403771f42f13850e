// The main screen's start: its views and the mediators that keep them current.
#pragma once

#include "runtime/module/module.h"

namespace zenka {

class SceneStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
