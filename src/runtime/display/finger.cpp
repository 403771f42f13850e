#include "runtime/display/finger.h"

namespace zenka {

namespace {

// Words and pictures often take no touches: then what holds them is meant, or what they lie on. A button that takes none
// is switched off.
bool isMeant(const Display& thing, const Display& met) {
    if (met.isWithin(&thing)) return true;
    if (!thing.children().empty()) return false;
    if (thing.isWithin(&met)) return true;
    const Display *const around = thing.parent(), *beside = &met;
    while (beside && beside->parent() != around) beside = beside->parent();
    return beside && around && around->indexOf(beside) < around->indexOf(&thing);
}

}   // namespace

// In its middle, or beside what lies there. None while something covers it all, while it is off the screen, or while the
// game takes no touches.
std::optional<Point> Finger::reach(const Display& thing) const {
    const Rect place = thing.bounds(&thing);
    for (const float across : {0.5f, 0.02f}) {
        const Point pixel = thing.toWindow({place.x + place.width * across, place.y + place.height / 2});
        const Display* const met = input_.met(pixel);
        if (met && isMeant(thing, *met)) return pixel;
    }
    return std::nullopt;
}

std::optional<Point> Finger::ready(const Display* thing, double now) {
    constexpr double STILL = 0.1;   // seconds
    const std::optional<Point> at = thing ? reach(*thing) : std::nullopt;
    if (!at || std::hypot(at->x - at_.x, at->y - at_.y) > 0.5f) since_ = now;
    at_ = at.value_or(at_);
    return at && now - since_ >= STILL ? at : std::nullopt;
}

}   // namespace zenka
