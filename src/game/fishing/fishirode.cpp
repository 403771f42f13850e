#include "game/fishing/fishirode.h"

#include "game/common/gameclock.h"
#include "game/ui/layout.h"
#include "runtime/display/motion.h"

#include <numbers>

namespace zenka {

using namespace layout;

namespace {

constexpr Point ROD{327, 80}, GRIP{3, 74}, TIP{220, 0};   // the last two on the rod's picture
constexpr Point FLOAT{66.5f, 14.3f}, FIRST_PLACE{400, 260};
constexpr Rect IN_THE_AIR{57, 0, 19, 52};   // of the float's picture: without its rings on the water
constexpr Point TIED[] = {
    {0, 10}, {1, 7}, {1, 13}, {0, 7}, {0, 1}};   // of the float, where the line ends, in each frame
constexpr Colour LINE = 0x3f2b20;
constexpr float THICK = 3;
constexpr float QUARTER = std::numbers::pi_v<float> / 2;

}   // namespace

// ---- The rod

FishiRode::FishiRode() {
    const LayoutPictures pictures("new_fishing_gpu");
    rod_ = addChild(make<Image>(pictures.texture("FishRod0000")));
    rod_->setPivot(GRIP.x, GRIP.y);
    rod_->moveTo(ROD.x + GRIP.x, ROD.y + GRIP.y);
    float_ = addChild(make<FrameClip>(pictures.textures("Buoy")));
    line_ = addChild(make<Quad>(1, THICK, LINE));
    line_->setPivotY(THICK / 2);
    setTouchable(false);
    listen(float_, FrameClip::SHOWN, &FishiRode::showLine);
    setRodePlace(FIRST_PLACE);
}

void FishiRode::setRodePlace(Point place) {
    place_ = place;
    setFlight(1);
}

// The rod swings forward from over the shoulder, and the float goes off when it is half way.
void FishiRode::throwLine() {
    constexpr float BACK = -1.3f;
    rod_->setRotation(BACK);
    setFlight(0);
    gameClock()->tween(rod_, 0.4, {toRotation(0)}, {.ease = Ease::BACK_OUT, .takeOver = true});
    gameClock()->tween(this, 0.45, {to<&FishiRode::flight, &FishiRode::setFlight>(1)},
                       {.ease = Ease::QUAD_OUT, .delay = 0.12, .takeOver = true});
}

// From the rod's tip to the float, wherever the two are.
void FishiRode::showLine() {
    constexpr float ARC = 70;
    const Point tip = rod_->pointIn(this, TIP);
    const Point at{std::lerp(tip.x, place_.x, flight_),
                   std::lerp(tip.y, place_.y, flight_) - 4 * ARC * flight_ * (1 - flight_)};
    float_->moveTo(at.x - FLOAT.x, at.y - FLOAT.y);
    if (flight_ < 1) float_->setClip(IN_THE_AIR);
    else float_->clearClip();

    const Point tied = TIED[static_cast<std::size_t>(float_->frame()) % std::size(TIED)];
    const float x = at.x + tied.x - tip.x, y = at.y + tied.y - tip.y;
    line_->moveTo(tip.x, tip.y);
    line_->setScaleX(std::hypot(x, y));
    line_->setRotation(std::atan2(y, x));
}

void FishiRode::startMoveRode() { float_->playOn(gameClock()); }

void FishiRode::reset() {
    float_->stop();
    float_->setFrame(0);
    showLine();
}

// ---- The catch

GainAnimation::GainAnimation() {
    const LayoutPictures pictures("new_fishing_gpu");
    start_ = addChild(make<FrameClip>(pictures.textures("FishStartMC"), false));
    start_->moveTo(380, 120);
    fish_ = addChild(make<Image>(pictures.texture("FishMoveMC0000")));
    fish_->setPivot(fish_->width() / 2, fish_->height() / 2);
    end_ = addChild(make<FrameClip>(pictures.textures("FishEndMC"), false));
    listen(start_, FrameClip::END, &GainAnimation::fly);
    listen(end_, FrameClip::END, &GainAnimation::onLanded);
    setTouchable(false);
    setVisible(false);
}

void GainAnimation::playTo(Point point) {
    target_ = point;
    gameClock()->stopTweens(fish_);
    fish_->setVisible(false), end_->setVisible(false);
    start_->setVisible(true), setVisible(true);
    start_->setFrame(0);
    start_->playOn(gameClock());
}

// Half a turn, to the side on which its slot is.
void GainAnimation::fly() {
    constexpr float BESIDE = 70;
    start_->stop();
    start_->setVisible(false);
    const bool left = target_.x < start_->x() + BESIDE;
    fish_->setVisible(true);
    fish_->moveTo(left ? 420 : 520, 180);
    fish_->setRotation(-QUARTER);
    gameClock()->tween(fish_, 0.15, {toX(target_.x), toY(target_.y), toRotation(left ? -3 * QUARTER : QUARTER)},
                       {.ease = Ease::QUAD_IN, .then = bind(&GainAnimation::land)});
}

void GainAnimation::land() {
    fish_->setVisible(false);
    end_->setVisible(true);
    end_->moveTo(target_.x - 60, target_.y - 50);
    end_->setFrame(0);
    end_->playOn(gameClock());
}

void GainAnimation::onLanded() {
    end_->stop();
    setVisible(false);
}

}   // namespace zenka
