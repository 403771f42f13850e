#include "runtime/controls/scroller.h"

namespace zenka {

namespace {
constexpr float LEAST = 2.5f;   // units a frame step, or a pixel in each picture: slower motion is seen as creeping
constexpr float SHORTEST_THUMB = 30;
constexpr float LEAST_SQUEEZE = 0.3f;
constexpr float NEARLY_THERE = 10;   // a list so close to its rest is still to the eye
}   // namespace

// Within the ends, then on the nearest page; half way counts for the one nearer to the start.
float Scroller::Axis::rest(float target, float length) const {
    if (length <= view_) return 0;
    target = std::clamp(target, view_ - length, 0.f);
    return page > 1 ? -std::ceil(-target / page - 0.5f) * page : target;
}

void Scroller::Axis::approach(double seconds, float elastic) {
    if (!enabled) return;
    const float way = target_ - at_;
    const float least = LEAST * static_cast<float>(seconds / Clock::STEP);
    const float step = std::max(std::abs(way) * Clock::share(elastic, seconds), least);
    at_ = step < std::abs(way) ? at_ + std::copysign(step, way) : target_;
}

// It is as long as the seen share of the content, and shorter while that is pulled beyond one of its ends.
Scroller::Axis::Thumb Scroller::Axis::thumb() const {
    const float whole = std::max(view_ * view_ / length_, SHORTEST_THUMB), way = view_ - whole;
    const float at = way * shown_ / (view_ - length_);
    const float beyond = std::max(-at, at - way);
    if (beyond <= 0) return {at, whole};
    const float squeezed = std::max(whole * std::max(LEAST_SQUEEZE, 1 - beyond / (view_ / 2)), SHORTEST_THUMB);
    return {at < 0 ? 0 : view_ - squeezed, squeezed};
}

Scroller::Scroller(float width, float height) : across(false, width), down(true, height) {
    setClip(area());
    listen(this, Touch::EVENT, &Scroller::onTouch);
}

void Scroller::setContent(const Ref<Display>& content) {
    if (content_) {
        content_->setTouchable(true);
        removeChild(content_);
    }
    content_ = content;
    if (!content) return stopGlide();
    addChildAt(content, 0);
    readPlace();
    if (clock_) settle();   // it still glides, and the new content may end before
    place();
}

void Scroller::setThumbs(const Ref<Display>& forAcross, const Ref<Display>& forDown) {
    across.thumb_ = forAcross, down.thumb_ = forDown;
    for (const Axis* axis : {&across, &down}) {
        axis->thumb_->setTouchable(false);
        axis->thumb_->setVisible(false);
        addChild(axis->thumb_);
    }
}

void Scroller::goTo(float toAcross, float toDown, bool glides) {
    if (!content_) return;
    readPlace();
    across.target_ = toAcross, down.target_ = toDown;
    if (glides) return startGlide();
    across.at_ = toAcross, down.at_ = toDown;
    place();
}

void Scroller::onTouch(const Touch& touch) {
    if (!content_) return;
    if (cellsStay && touch.phase == Touch::Phase::BEGAN && under(touch.in(this)) != this) return;

    const bool dragged = tap_.dragging();
    tap_.follow(touch);
    switch (touch.phase) {
    case Touch::Phase::BEGAN:   // stops a glide where it is
        held_ = true;
        readPlace();
        for (Axis* axis : {&across, &down}) axis->target_ = axis->pressed_ = axis->at_;
        return;
    case Touch::Phase::MOVED:
        if (!tap_.dragging()) return;
        drag(touch.way(this));
        if (!dragged) glide(0.01);   // a flick may end before the next picture, and would press a button
        return;
    case Touch::Phase::ENDED:
        held_ = false;
        settle();
        return;
    default: return;
    }
}

void Scroller::drag(Point way) {
    across.target_ = across.pressed_ + way.x;
    down.target_ = down.pressed_ + way.y;
    if (staysWithin) settle();
    startGlide();
}

void Scroller::settle() {
    if (across.enabled) across.target_ = across.rest(across.target_, content_->width());
    if (down.enabled) down.target_ = down.rest(down.target_, content_->height());
}

void Scroller::startGlide() {
    if (clock_ || !stage() || !(across.enabled || down.enabled)) return;
    clock_ = stage()->clock;
    listen(clock_, Clock::SCREEN, &Scroller::glide);
    showThumbs();
}

// Under the finger it follows twice as fast. When that is lifted, the pace goes down as evenly as all else.
// A tap on a list that flies past stops it, and is not meant for the cell that happens to be there.
void Scroller::glide(double seconds) {
    readPlace();
    pace_ = held_ ? 2 : pace_ - (pace_ - 1) * Clock::share(elastic, seconds);
    for (Axis* axis : {&across, &down}) axis->approach(pace_ * seconds, elastic);
    place();
    const auto flies = [](const Axis& axis) {
        return axis.enabled && std::abs(axis.target_ - axis.at_) > NEARLY_THERE;
    };
    content_->setTouchable(held_ || !(flies(across) || flies(down)));
    if (held_ || !across.still() || !down.still()) return;

    stopGlide();
    raise(COMPLETE);
}

void Scroller::stopGlide() {
    if (clock_) unlisten(clock_, Clock::SCREEN, &Scroller::glide);
    clock_ = nullptr;
    for (const Axis* axis : {&across, &down})
        if (axis->thumb_) axis->thumb_->setVisible(false);
}

void Scroller::showThumbs() {
    if (across.enabled) across.length_ = content_->width();
    if (down.enabled) down.length_ = content_->height();
    for (const Axis* axis : {&across, &down})
        if (axis->thumb_) axis->thumb_->setVisible(axis->enabled && axis->showsThumb && axis->length_ > axis->view_);
    placeThumbs();
}

// A thumb lies half its thickness away from the edge.
void Scroller::placeThumbs() {
    if (Display* const thumb = across.thumb_; thumb && thumb->visible()) {
        const auto [at, length] = across.thumb();
        thumb->setWidth(length);
        thumb->moveTo(at, down.view_ - thumb->height() * 1.5f);
    }
    if (Display* const thumb = down.thumb_; thumb && thumb->visible()) {
        const auto [at, length] = down.thumb();
        thumb->setHeight(length);
        thumb->moveTo(across.view_ - thumb->width() * 1.5f, at);
    }
}

// Its owner may have moved the content.
void Scroller::readPlace() {
    if (content_->x() != across.shown_) across.at_ = content_->x();
    if (content_->y() != down.shown_) down.at_ = content_->y();
}

// On whole pixels of the window, as texts are, or these would tremble against the pictures around them.
void Scroller::place() {
    const float pixel = fromWindow({1, 1}).y - fromWindow({0, 0}).y;
    const auto whole = [&](float at) { return pixel > 0 ? std::round(at / pixel) * pixel : at; };
    if (across.enabled) content_->setX(whole(across.at_));
    if (down.enabled) content_->setY(whole(down.at_));
    across.shown_ = content_->x(), down.shown_ = content_->y();
    placeThumbs();
    content_->raise(IN_SIGHT, Rect{-across.shown_, -down.shown_, across.view_, down.view_});
}

}   // namespace zenka
