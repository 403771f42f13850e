// Texts that come from elsewhere may be longer than the place that a window has for them.
#pragma once

#include "runtime/text/label.h"

namespace zenka {

// Sets the text smaller until it stays within its place, but never so small that nobody can read it.
inline void fitText(Label* label, float width, float height) {
    constexpr float SMALLEST = 0.55f, STEP = 0.05f;
    for (float scale = 1; scale >= SMALLEST; scale -= STEP) {
        label->setLineWidth(width / scale);
        label->setScale(scale);
        if (label->textHeight() * scale <= height) return;
    }
}

}   // namespace zenka
