// What tweens can do to display objects.
#pragma once

#include "runtime/base/clock.h"
#include "runtime/display/display.h"

namespace zenka {

inline To<Display> toX(float x) { return to<&Display::x, &Display::setX>(x); }
inline To<Display> toY(float y) { return to<&Display::y, &Display::setY>(y); }
inline To<Display> toScale(float scale) { return to<&Display::scaleX, &Display::setScale>(scale); }
inline To<Display> toScaleX(float scale) { return to<&Display::scaleX, &Display::setScaleX>(scale); }
inline To<Display> toScaleY(float scale) { return to<&Display::scaleY, &Display::setScaleY>(scale); }
inline To<Display> toRotation(float radians) { return to<&Display::rotation, &Display::setRotation>(radians); }
inline To<Display> toAlpha(float alpha) { return to<&Display::alpha, &Display::setAlpha>(alpha); }
inline To<Display> toWidth(float width) { return to<&Display::width, &Display::setWidth>(width); }
inline To<Display> toHeight(float height) { return to<&Display::height, &Display::setHeight>(height); }

}   // namespace zenka
