// What happens to a resource on its way. The pool of its type raises these, and ResourcePool after it.
#pragma once

#include "game/resources/resourcevo.h"
#include "runtime/base/value.h"

namespace zenka {

struct ResourceLoadEvent {
    static constexpr EventName<ResourceLoadEvent> LOAD_COMPLETE{"load_complete"};

    Ref<ResourceVO> vo;
    std::string toString() const;
};

// After the last try.
struct ResourceErrorEvent {
    static constexpr EventName<ResourceErrorEvent> LOAD_ERROR{"load_error"};

    Ref<ResourceVO> vo;
    std::string relateEvent;        // how the last try failed
    std::string relateError = "";   // or why there could be none
    Value data = {};
    std::string toString() const;
};

}   // namespace zenka
