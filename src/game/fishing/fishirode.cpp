#include "game/fishing/fishirode.h"

#include "game/common/gameclock.h"
#include "game/ui/layout.h"
#include "runtime/display/motion.h"

#include <numbers>

namespace zenka {

using namespace layout;

namespace {

constexpr Point ROD{327, 80}, TIP{547, 80}, FLOAT{66.5f, 14.3f}, FIRST_PLACE{400, 260};
constexpr Point TIED[] = {
    {0, 10}, {1, 7}, {1, 13}, {0, 7}, {0, 1}};   // of the float, where the line ends, in each frame
constexpr Colour LINE = 0x3f2b20;
constexpr float THICK = 3;
constexpr float QUARTER = std::numbers::pi_v<float> / 2;

}   // namespace

// ---- The rod

FishiRode::FishiRode() {
    const LayoutPictures pictures("new_fishing_gpu");
    addChild(make<Image>(pictures.texture("FishRod0000")))->moveTo(ROD.x, ROD.y);
    float_ = addChild(make<FrameClip>(pictures.textures("Buoy")));
    line_ = addChild(make<Quad>(1, THICK, LINE));
    line_->setPivotY(THICK / 2);
    line_->moveTo(TIP.x, TIP.y);
    setTouchable(false);
    listen(float_, FrameClip::SHOWN, &FishiRode::showLine);
    setRodePlace(FIRST_PLACE);
}

void FishiRode::setRodePlace(Point place) {
    place_ = place;
    float_->moveTo(place.x - FLOAT.x, place.y - FLOAT.y);
    showLine();
}

void FishiRode::showLine() {
    const Point tied = TIED[static_cast<std::size_t>(float_->frame()) % std::size(TIED)];
    const float x = place_.x + tied.x - TIP.x, y = place_.y + tied.y - TIP.y;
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
