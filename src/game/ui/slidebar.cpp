#include "game/ui/slidebar.h"

#include <stdexcept>

namespace zenka::classic {

SlideBar::SlideBar(const Ref<Display>& skin, double visibleScale, double moveCellScale, Direction direction)
    : UIComponent(skin), moveCellScale(moveCellScale), visibleScale_(visibleScale), direction_(direction) {
    part("topBtn", topBtn_);
    part("bottomBtn", bottomBtn_);
    part("truck", truck_);
    part("track", track_);
}

void SlideBar::skinComplete() {
    listen(track_, Touch::EVENT, &SlideBar::onThumb);
    listen(topBtn_, Button::CLICK, &SlideBar::onTopButton);
    listen(bottomBtn_, Button::CLICK, &SlideBar::onBottomButton);
    updateDisplayList();
    place(0);
    UIComponent::skinComplete();
}

void SlideBar::setVisibleScale(double percent) {
    percent = std::min(percent, 100.0);
    if (std::exchange(visibleScale_, percent) != percent && skin()) sendRender();
}

double SlideBar::value() const {
    if (way() < 0) throw std::runtime_error("设置不合理");
    return way() == 0 ? 0 : (at(track_) - at(truck_)) / way() * 100;
}

void SlideBar::place(float offset) {
    const float to = at(truck_) + offset;
    direction_ == ACROSS ? track_->setX(to) : track_->setY(to);
}

void SlideBar::scrollToPercent(double share) {
    place(static_cast<float>(way() * share));
    raise(UIEvent::SLIDEBARCHANGEDVALUE, value());
}

void SlideBar::moveBy(float units) {
    const float before = at(track_) - at(truck_), after = std::clamp(before + units, 0.f, std::max(0.f, way()));
    if (after == before) return;
    place(after);
    raise(UIEvent::SLIDEBARCHANGEDVALUE, value());
}

// The thumb is as long as the share of the list that is in sight. It keeps its value, unless it now reaches too far.
void SlideBar::updateDisplayList() {
    const double before = value();
    const float offset = at(track_) - at(truck_),
                thumb = length(truck_) * static_cast<float>(std::ceil(visibleScale_) / 100);
    direction_ == ACROSS ? track_->setWidth(thumb) : track_->setHeight(thumb);
    setVisible(thumb < length(truck_));
    if (offset > way()) scrollToBottom();
    else place(static_cast<float>(way() * before / 100));
}

void SlideBar::onThumb(const Touch& touch) {
    const Point now = touch.in(this), before = std::exchange(finger_, now);
    if (touch.phase == Touch::Phase::MOVED) moveBy(direction_ == ACROSS ? now.x - before.x : now.y - before.y);
}

}   // namespace zenka::classic
