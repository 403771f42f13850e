// Who listens to one object.
#pragma once

#include "runtime/base/event.h"

#include <unordered_map>
#include <vector>

namespace zenka {

class Listeners {
public:
    void add(const EventText& name, Bound call, bool wantsPayload, Hearing hearing);
    void remove(const EventText& name, const Bound& call);
    void raise(const Event& event, void* const* arguments);

private:
    struct Listener {
        Bound call;
        const void* payload;     // none: takes the event whatever it brings
        const EventText* only;   // none: takes the text from any class
        int priority;
        unsigned serial;
        bool once;
    };
    struct Channel {
        std::vector<Listener> listeners;
        unsigned lastSerial = 0;
        unsigned changes = 0;
    };
    std::unordered_map<std::uint64_t, Channel> channels_;
};

}   // namespace zenka
