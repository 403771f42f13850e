// The content of a scroller: lines of one height, each with one cell or several. Only those in sight are drawn.
#pragma once

#include "runtime/display/display.h"

namespace zenka {

class List : public Display {
public:
    explicit List(float lineHeight);

    void add(const Ref<Display>& line);   // below the others
    void arrange();                       // to be called after lines were taken off, or put in between
    float height() const override { return lineHeight_ * static_cast<float>(children().size()); }

private:
    void show(const Rect& seen);
    bool inSight(std::size_t line) const { return line >= first_ && line < end_; }

    const float lineHeight_;
    std::size_t first_ = 0, end_ = 0;
};

} // namespace zenka
