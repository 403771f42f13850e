// Settings of a monitor that once counted what players do. Nothing reads them any more.
#pragma once

#include "runtime/module/module.h"

namespace zenka {

class SoulModel : public Model {
public:
    std::string monitorName;
    bool statsVisible = false;
    bool alphaMonitorOpen = false;
};

}   // namespace zenka
