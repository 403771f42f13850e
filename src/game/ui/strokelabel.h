// A text that can be read on any picture: it has a thin dark line around it. It wraps within its width.
#pragma once

#include "runtime/text/label.h"

namespace zenka {

class StrokeLabel : public Label {
public:
    explicit StrokeLabel(const TextStyle& style = {.size = 18, .align = Align::CENTER}, float width = 50,
                         float height = 50)
        : Label("", outlined(style)), height_(height) {
        setLineWidth(width);
    }

private:
    static TextStyle outlined(TextStyle style) {
        style.outline = 1;
        return style;
    }
    Rect area() const override { return {0, 0, lineWidth(), std::max(height_, textHeight())}; }

    const float height_;
};

}   // namespace zenka
