// Simple shapes, drawn into pictures of their own: no atlas has them.
#pragma once

#include "runtime/display/display.h"

namespace zenka {

struct Brush {
    Colour fill = 0;
    float alpha = 1;   // of the fill
    Colour line = 0;
    float lineWidth = 0;   // lies within the shape's size
};

Ref<Texture> ellipse(float width, float height, const Brush& brush);

}   // namespace zenka
