#include "runtime/base/listeners.h"

#include <algorithm>

namespace zenka {

namespace {
bool comesBefore(int priority, unsigned serial, int otherPriority, unsigned otherSerial) {
    return priority != otherPriority ? priority > otherPriority : serial < otherSerial;
}
}   // namespace

void Listeners::add(const EventText& name, Bound call, bool wantsPayload, Hearing hearing) {
    Channel& channel = channels_[name.hash];
    auto& list = channel.listeners;
    for (const Listener& listener : list)
        if (listener.call == call) return;

    // Those whose object has ended make room before the list grows, so windows may come and go for ever.
    if (list.size() == list.capacity())
        std::erase_if(list, [](const Listener& listener) { return listener.call.over(); });

    const unsigned serial = ++channel.lastSerial;
    const auto place = std::find_if(list.begin(), list.end(), [&](const Listener& listener) {
        return comesBefore(hearing.priority, serial, listener.priority, listener.serial);
    });
    list.insert(place, {std::move(call), wantsPayload ? name.payload : nullptr, hearing.sameClass ? &name : nullptr,
                        hearing.priority, serial, hearing.once});
    ++channel.changes;
}

void Listeners::remove(const EventText& name, const Bound& call) {
    const auto found = channels_.find(name.hash);
    if (found == channels_.end()) return;

    if (std::erase_if(found->second.listeners, [&](const Listener& listener) { return listener.call == call; }))
        ++found->second.changes;
}

void Listeners::raise(const Event& event, void* const* arguments) {
    const auto found = channels_.find(event.name.hash);
    if (found == channels_.end()) return;

    // The list may change under every call. Serial numbers tell who was there at the beginning,
    // and after a change the walk finds its place again by the order of the list.
    Channel& channel = found->second;
    auto& list = channel.listeners;
    const unsigned last = channel.lastSerial;
    for (std::size_t i = 0; i < list.size();) {
        const Listener& listener = list[i];
        const bool meant = listener.serial <= last && (!listener.payload || listener.payload == event.name.payload) &&
                           (!listener.only || listener.only == &event.name);
        if (!meant) {
            ++i;
            continue;
        }
        const int priority = listener.priority;
        const unsigned serial = listener.serial;
        const unsigned changes = channel.changes;
        if (listener.once) {
            const Bound call = listener.call;
            list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
            ++channel.changes;
            call.run(event.name.text, arguments);
        } else {
            listener.call.run(event.name.text, arguments);
        }
        if (channel.changes == changes) ++i;
        else
            i = static_cast<std::size_t>(std::partition_point(list.begin(), list.end(),
                                                              [&](const Listener& other) {
                                                                  return !comesBefore(priority, serial, other.priority,
                                                                                      other.serial);
                                                              }) -
                                         list.begin());
    }
}

}   // namespace zenka
