#include "runtime/controls/list.h"

#include "runtime/controls/scroller.h"

namespace zenka {

List::List(const Lines& lines) : lines_(lines) { listen(this, Scroller::IN_SIGHT, &List::show); }

void List::add(const Ref<Display>& cell) {
    addChild(cell);
    place(children().size() - 1);
}

void List::arrange() {
    for (std::size_t i = 0; i < children().size(); ++i) place(i);
}

void List::place(std::size_t cell) {
    const auto inLine = static_cast<std::size_t>(lines_.cells);
    const float along = lines_.pitch * static_cast<float>(cell / inLine);
    const float within = lines_.cellPitch * static_cast<float>(cell % inLine);
    Display& display = *children()[cell];
    lines_.across ? display.moveTo(along, within) : display.moveTo(within, along);
    display.setVisible(cell >= first_ && cell < end_);
}

float List::length() const {
    const auto inLine = static_cast<std::size_t>(lines_.cells);
    return lines_.pitch * static_cast<float>((children().size() + inLine - 1) / inLine);
}

void List::show(const Rect& seen) {
    const float from = lines_.across ? seen.x : seen.y, to = lines_.across ? seen.right() : seen.bottom();
    const auto cellAt = [&](float line) {
        return static_cast<std::size_t>(std::max(0.f, line)) * static_cast<std::size_t>(lines_.cells);
    };
    const std::size_t first = cellAt(std::floor(from / lines_.pitch)), end = cellAt(std::ceil(to / lines_.pitch));
    if (first == first_ && end == end_) return;

    first_ = first, end_ = end;
    arrange();
}

}   // namespace zenka
