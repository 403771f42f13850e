#include "game/battle/hud/dragheroguide.h"

#include "game/common/gameclock.h"
#include "game/common/zenkastage.h"
#include "game/resources/zenkatexturemanager.h"
#include "runtime/display/motion.h"

namespace zenka::battle {

GFirstBattle2Guide::GFirstBattle2Guide() {
    cover_->setAlpha(0);
    hand_ = clip("HandCursorDown", false);
    pulse_ = clip("ClickTips", false);
    aim_ = clip("BattleTipMC", true);
    hand_->setVisible(false);
    hand_->moveTo(from_.x, from_.y);
    pulse_->moveTo(from_.x, from_.y);
    aim_->moveTo(to_.x, to_.y);
    aim_->playOn(gameClock());
    listen(pulse_, FrameClip::SHOWN, &GFirstBattle2Guide::onTapFrame);
    listen(hand_, FrameClip::END, &GFirstBattle2Guide::onPressed);
    tapHere();
}

FrameClip* GFirstBattle2Guide::clip(const char* name, bool loop) {
    const Ref<FrameClip> found = ZenkaTextureManager::getInstance()->getMCByPrefix1("ui_guide_gpu", name, loop);
    if (!found) throw std::runtime_error(std::string("no clip ") + name);
    return addChild(found);
}

void GFirstBattle2Guide::setFirstP(Point from) {
    from_ = from;
    hand_->moveTo(from.x, from.y);
    pulse_->moveTo(from.x, from.y);
}

// The way from the bar up to the point stays open.
void GFirstBattle2Guide::setSencondPoint(Point to) {
    to_ = to;
    aim_->moveTo(to.x + 50, to.y);
    cover_->reSizeMaskBack(screenWidth(), screenHeight(),
                           {from_.x - 25, to.y - 25, to.x - from_.x + 100, from_.y - to.y + 100});
}

void GFirstBattle2Guide::tapHere() {
    pulse_->setVisible(true);
    pulse_->setFrame(0);
    pulse_->playOn(gameClock());
}

// Once the finger is down, the hand takes hold and glides.
void GFirstBattle2Guide::onTapFrame(int frame) {
    constexpr int DOWN = 5;
    if (frame < DOWN || !pulse_->visible()) return;
    pulse_->stop();
    pulse_->setVisible(false);
    hand_->setVisible(true);
    gameClock()->tween(hand_, 1, {toX(to_.x - 60), toY(to_.y - 20)}, {.then = bind(&GFirstBattle2Guide::onGlided)});
}

void GFirstBattle2Guide::onGlided() {
    hand_->setFrame(0);
    hand_->playOn(gameClock());
}

void GFirstBattle2Guide::onPressed() {
    hand_->stop();
    hand_->setVisible(false);
    hand_->moveTo(from_.x, from_.y);
    tapHere();
}

}   // namespace zenka::battle
