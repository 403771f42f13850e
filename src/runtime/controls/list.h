// The content of a scroller: cells of one size in lines, one line below the other or beside it. Only those in sight are
// drawn, so a list may be as long as it likes.
#pragma once

#include "runtime/display/display.h"

namespace zenka {

class List : public Display {
public:
    struct Lines {
        float pitch;           // from one line to the next
        int cells = 1;         // in each
        float cellPitch = 0;   // from one cell to the next in its line
        bool across = false;   // lines stand side by side, and the list scrolls across
    };
    explicit List(const Lines& lines);
    explicit List(float pitch) : List(Lines{pitch}) {}

    void add(const Ref<Display>& cell);   // behind the others
    void arrange();                       // to be called after cells were taken off, or put in between
    float width() const override { return lines_.across ? length() : Display::width(); }
    float height() const override { return lines_.across ? Display::height() : length(); }

private:
    void show(const Rect& seen);
    void place(std::size_t cell);
    float length() const;

    const Lines lines_;
    std::size_t first_ = 0, end_ = 0;   // the cells in sight
};

}   // namespace zenka
