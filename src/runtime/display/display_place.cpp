// Where display objects are: their spaces, bounds and sizes, and whom a touch meets.
#include "runtime/display/display.h"

#include "runtime/display/texture.h"

#include <cmath>

namespace zenka {

// Goes up only as far as it must, so a thing can be measured inside a window that is still scaled to 0.
Matrix Display::matrixTo(const Display* space) const {
    Matrix way;
    const Display* at = this;
    for (; at && at != space; at = at->parent_) way = at->matrix() * way;
    return at == space ? way : space->matrixTo(nullptr).inverse() * way;
}

Point Display::pointIn(const Display* space, Point own) const { return matrixTo(space) * own; }
Point Display::toWindow(Point own) const { return (stage_ ? stage_->window_ : Matrix()) * matrixTo(nullptr) * own; }
Point Display::fromWindow(Point pixel) const {
    return ((stage_ ? stage_->window_ : Matrix()) * matrixTo(nullptr)).inverse() * pixel;
}

void Display::addTo(Extent& extent, const Matrix& matrix) const {
    if (const Rect own = area(); own != Rect{}) extent.add(matrix, own);
    for (const auto& child : children_) child->addTo(extent, matrix * child->matrix());
}

Rect Display::bounds() const { return boundsThrough(matrix()); }
Rect Display::bounds(const Display* space) const { return boundsThrough(matrixTo(space)); }

Rect Display::boundsThrough(const Matrix& matrix) const {
    Extent extent;
    addTo(extent, matrix);
    const Point place = matrix * Point{pivotX_, pivotY_};
    return extent.none() ? Rect{place.x, place.y, 0, 0} : extent.rect();
}

// A mirrored object stays mirrored, and one without content keeps its scale.
void Display::setWidth(float width) {
    const float before = std::exchange(scaleX_, 1.f);
    const float whole = Display::width();
    scaleX_ = before;
    if (whole > 0) setScaleX(std::copysign(width / whole, before));
}

void Display::setHeight(float height) {
    const float before = std::exchange(scaleY_, 1.f);
    const float whole = Display::height();
    scaleY_ = before;
    if (whole > 0) setScaleY(std::copysign(height / whole, before));
}

Display* Display::under(Point own) {
    if (!visible_ || !touchable_ || (clip_ && !clip_->contains(own))) return nullptr;

    for (std::size_t i = children_.size(); i-- > 0;) {
        const Matrix matrix = children_[i]->matrix();
        if (matrix.flat()) continue;
        if (Display* met = children_[i]->under(matrix.inverse() * own)) return met;
    }
    return holds(own) ? this : nullptr;
}

}   // namespace zenka
