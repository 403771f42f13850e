#include "runtime/controls/list.h"

#include "runtime/controls/scroller.h"

namespace zenka {

List::List(float lineHeight) : lineHeight_(lineHeight) { listen(this, Scroller::IN_SIGHT, &List::show); }

void List::add(const Ref<Display>& line) {
    line->setY(height());
    line->setVisible(inSight(children().size()));
    addChild(line);
}

void List::arrange() {
    for (std::size_t i = 0; i < children().size(); ++i) {
        children()[i]->setY(lineHeight_ * static_cast<float>(i));
        children()[i]->setVisible(inSight(i));
    }
}

void List::show(const Rect& seen) {
    const auto first = static_cast<std::size_t>(std::max(0.f, std::floor(seen.y / lineHeight_)));
    const auto end = static_cast<std::size_t>(std::max(0.f, std::ceil(seen.bottom() / lineHeight_)));
    if (first == first_ && end == end_) return;

    first_ = first, end_ = end;
    arrange();
}

} // namespace zenka
