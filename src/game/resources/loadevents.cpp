#include "game/resources/loadevents.h"

namespace zenka {

std::string ResourceLoadEvent::toString() const {
    return "[ResourceLoadEvent type=load_complete vo=" + vo->toString() + "]";
}

std::string ResourceErrorEvent::toString() const {
    return "[ResourceErrorEvent type=load_error vo=" + vo->toString() +
           " data=" + (data.has() ? data.asText() : "null") + "]";
}

}   // namespace zenka
