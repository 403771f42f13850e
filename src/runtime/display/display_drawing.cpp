// How display objects are drawn: all of them when something has come, gone or changed places, otherwise only
// those that have changed, each where its quads are.
#include "runtime/base/clock.h"
#include "runtime/display/drawing.h"

#include <cmath>

namespace zenka {

namespace {

// A texture into which draw() draws what lies in this place. It begins and ends with whole pixels of the screen.
Ref<Texture> pictureOf(const Rect& all, float scale, const auto& draw) {
    const float left = std::floor(all.x * scale), top = std::floor(all.y * scale);
    const float width = std::max(1.f, std::ceil(all.right() * scale) - left);
    const float height = std::max(1.f, std::ceil(all.bottom() * scale) - top);

    const Rect place{left / scale, top / scale, width / scale, height / scale};
    auto drawing = std::make_unique<Drawing>(place.width, place.height, scale);
    draw(*drawing, place);
    const Texture::Part part{make<Page>(static_cast<int>(width), static_cast<int>(height), std::move(drawing)),
                             place,
                             0,
                             0,
                             static_cast<std::uint16_t>(width),
                             static_cast<std::uint16_t>(height)};
    return make<Texture>(place.width, place.height, std::vector{part});
}

}   // namespace

void Display::listChanged() {
    if (drawing_ != stage_->drawing_->serial_) return;
    changed_ = true;
    const bool drawnWithParent = parent_ && parent_->changed_;
    if (!drawnWithParent) stage_->changedOnes_.push_back(this);
}

// What isn't drawn has nothing to arrange. What brings it back is told by somebody who is drawn.
void Display::rearranged() {
    if (stage_ && drawing_ == stage_->drawing_->serial_) stage_->rearranged_ = true;
}

void Display::setVisible(bool visible) {
    if (visible_ == visible) return;
    visible_ = visible;
    (parent_ ? parent_ : this)->rearranged();
}

void Display::setBelow(Below below) {
    if (below_ == below) return;
    below_ = below;
    rearranged();
}

// The GPU does less for what is neither grey nor see-through, so these change the arrangement.
void Display::setAlpha(float alpha) {
    if ((alpha < 1) != (alpha_ < 1)) rearranged();
    set(alpha_, alpha);
}

void Display::setGrey(bool grey) {
    if (grey_ != grey) rearranged();
    grey_ = grey;
}

void Display::setClip(const Rect& own) {
    if (clip_ && *clip_ == own) return;
    if (!clip_) clip_ = std::make_unique<Rect>();
    *clip_ = own;
    rearranged();
}

void Display::clearClip() {
    if (!clip_) return;
    clip_ = nullptr;
    rearranged();
}

void Display::draw(Pen& pen) {
    pen.matrix_ = parent_->world_ * matrix();
    pen.look_ = parent_->look_;
    if (alpha_ != 1 || tint_ != WHITE || grey_) pen.look_.add(alpha_, tint_, grey_);
    drawHere(pen);
}

void Display::drawHere(Pen& pen) {
    if (this == pen.until_) pen.done_ = true;
    if (pen.done_) return;
    changed_ = false;
    drawing_ = pen.drawing_.serial_;
    firstQuad_ = pen.next_;
    if (clip_) drawCut(pen);
    else drawAll(pen);
}

void Display::drawCut(Pen& pen) {
    if (!pen.arranging_) {   // what is cut moves with it, and may draw more quads than there is room for
        pen.done_ = true;
        return;
    }
    Extent cut;
    cut.add(pen.matrix_, *clip_);
    const Rect around = std::exchange(pen.clip_, pen.clip_.common(cut.rect()));
    if (!pen.clip_.empty()) drawAll(pen);
    pen.clip_ = around;
}

void Display::drawAll(Pen& pen) {
    if (pen.from_ == this) pen.from_ = nullptr;
    if (flat_) {
        pen.standOnPixels();
        for (const Texture::Part& part : flat_->parts) pen.picture(part);
        return;
    }
    const bool onTheWay = pen.from_;   // to the first who can be seen
    if (!onTheWay) paint(pen);
    if (children_.empty()) return;

    world_ = pen.matrix_;
    look_ = pen.look_;
    auto child = children_.begin();
    if (onTheWay) child = std::ranges::find_if(children_, [&](const auto& one) { return pen.from_->isWithin(one); });
    for (; child != children_.end() && !pen.done_; ++child)
        if ((*child)->visible_) (*child)->draw(pen);
}

// The topmost one in it that leaves nothing alive below.
Display* Display::cover() {
    const bool whole = visible_ && alpha_ >= 1 && !clip_;
    if (!whole) return nullptr;
    if (!flat_)
        for (auto child = children_.rbegin(); child != children_.rend(); ++child)
            if (Display* const found = (*child)->cover()) return found;
    return below_ == Below::LIVES ? nullptr : this;
}

Ref<Texture> Display::drawn() {
    Extent extent;
    addTo(extent, {});
    if (stage_) stage_->rearranged_ = true;   // what is drawn here forgets its quads on the stage
    return pictureOf(extent.rect(), stage_ ? stage_->drawing_->scale_ : 1, [&](Drawing& drawing, const Rect& place) {
        drawing.take(*this, {1, 0, 0, 1, -place.x, -place.y});
    });
}

Ref<Texture> Stage::pictureBelow(const Display& cover, const Look& look) {
    return pictureOf({0, 0, drawing_->width, drawing_->height}, drawing_->scale_,
                     [&](Drawing& drawing, const Rect&) { drawing.take(*this, matrix(), look, {.until = &cover}); });
}

Ref<Texture> Display::picture() {
    Texture::Part part = drawn()->parts[0];
    part.place.x = part.place.y = 0;
    return make<Texture>(part.place.width, part.place.height, std::vector{part});
}

void Display::flatten() {
    melt();
    flat_ = drawn();
}

void Display::melt() {
    if (!flat_) return;
    flat_ = nullptr;
    rearranged();
}

Stage::Stage(int pixelWidth, int pixelHeight)
    : pixelWidth(pixelWidth), pixelHeight(pixelHeight), clock(make<Clock>()),
      drawing_(std::make_unique<Drawing>(static_cast<float>(pixelWidth), static_cast<float>(pixelHeight))) {
    place_ = Place::ON_STAGE;
    stage_ = this;
}

Stage::~Stage() = default;

void Stage::setWindow(int width, int height) {
    const Matrix before = std::exchange(window_, drawing_->fitTo(width, height));
    if (std::exchange(drawing_->scale_, window_.a) != window_.a) still_ = nullptr, rearranged();
    if (before.a != window_.a || before.x != window_.x || before.y != window_.y) raise(RESIZE);
}

const Drawing& Stage::draw() {
    if (std::exchange(letters_, LetterPage::generation) != LetterPage::generation) rearranged();
    if (disposed() || (!rearranged_ && changedOnes_.empty())) return *drawing_;

    if (rearranged_ || changed_ || !drawing_->renew(changedOnes_)) {
        Look own;
        own.add(alpha_, tint_, grey_);
        Display* const first = cover();
        if (!first || first->below_ != Below::STANDS_STILL) still_ = nullptr;
        else if (!still_ || stillBelow_.get() != first) still_ = pictureBelow(*first, own), stillBelow_ = first;
        drawing_->take(*this, matrix(), own, {.below = still_.get(), .from = first});
    }
    rearranged_ = false;
    changedOnes_.clear();
    return *drawing_;
}

}   // namespace zenka
