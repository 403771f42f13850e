#include "game/ui/holemaskback.h"

#include "game/common/zenkastage.h"

namespace zenka {

namespace {
void coverAround(Display& over, float width, float height, const Rect& hole) {
    over.removeChildren();
    over.addChild(make<HoleMask>(width, height))->setHole(hole);
}
}   // namespace

void HoleMaskBack::reSizeMaskBack(float width, float height, const Rect& hole) {
    width_ = width, height_ = height;
    cut(hole);
}

void HoleMaskBack::reSizeMaskByTarget(const Display* target, const Rect& offset) {
    if (!target || !parent()) return;
    const Rect at = target->bounds();
    const Point corner{at.x + offset.x, at.y + offset.y};
    const Point mine = target->parent() ? target->parent()->pointIn(parent(), corner) : corner;
    cut({mine.x, mine.y, at.width + offset.width, at.height + offset.height});
}

void HoleMaskBack::cut(const Rect& hole) {
    hole_ = hole;
    isShow_ = true;
    coverAround(*this, width_, height_, hole);
}

void HoleMaskBack::hide() {
    if (std::exchange(isShow_, false)) removeFromParent();
}

void PunchMask::punchMask(const Rect& hole) { coverAround(*this, screenWidth(), screenHeight(), hole); }

}   // namespace zenka
