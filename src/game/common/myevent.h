// The base of the event classes. Each is a struct of event names that carry the types of their payloads.
#pragma once

#include "runtime/base/record.h"

namespace zenka {

struct MyEvent {};

// Raised by a record on itself: one of its fields has changed.
struct VoAttributeChangedEvent {
    static constexpr EventName<std::string> ATTRIBUTECHANGED{"attributeChanged"};   // the field's name

    // What the field holds now, for a listener that has only the event.
    static Value attributeValue(const Event& event, std::string_view attributeType) {
        return static_cast<const Record&>(event.source).get(attributeType);
    }
};

}   // namespace zenka
