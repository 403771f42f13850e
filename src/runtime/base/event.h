// Events. A name carries the types of what travels with it, so a wrong pair of raise and listen does not compile.
// Listeners are called at once, by priority, then in the order in which they were registered.
#pragma once

#include "runtime/base/callback.h"

namespace zenka {

namespace detail {
template <class...> inline constexpr char PAYLOAD{};
}

class EventText {
public:
    EventText(const EventText&) = delete;   // a name is known by its place, too: see Hearing::sameClass

    const char* const text;
    const std::uint64_t hash;
    const void* const payload;

protected:
    constexpr EventText(const char* text, const void* payload) : text(text), hash(hashOf(text)), payload(payload) {}

private:
    static constexpr std::uint64_t hashOf(const char* text) {
        std::uint64_t hash = 14695981039346656037u;
        for (; *text; ++text) hash = (hash ^ static_cast<unsigned char>(*text)) * 1099511628211u;
        return hash;
    }
};

// static constexpr EventName<ItemList> GET_ITEM{"comm_get_item"};   listeners look at the list
// static constexpr EventName<Loot&> LOOT{"comm_loot"};              listeners may write into it
template <class... Payload> class EventName : public EventText {
public:
    constexpr explicit EventName(const char* text) : EventText(text, &detail::PAYLOAD<Payload...>) {}
};

// How a payload is handed on: always the same object, never a copy.
template <class P> using Passed = std::conditional_t<std::is_reference_v<P>, P, const P&>;

// A listener may take this after the payload.
struct Event {
    const EventText& name;
    Object& source;   // who raised it; with an event that goes up, not always whom one listens to
};

struct Hearing {
    int priority = 0;         // higher ones hear first
    bool sameClass = false;   // only if raised under this very name, not under an equal text of another class
    bool once = false;
};

}   // namespace zenka
