// The icons of features that have just opened. Raised within the town's module.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct ActionViewEvent : MyEvent {
    static constexpr EventName<Value> functionOpenOver{"functionOpenOver"};   // functionId, ifRunGuider
};

}   // namespace zenka
