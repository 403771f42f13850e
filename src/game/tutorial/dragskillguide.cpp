#include "game/tutorial/dragskillguide.h"

#include "game/common/gameclock.h"
#include "game/resources/zenkatexturemanager.h"
#include "runtime/display/motion.h"

namespace zenka {

namespace {

constexpr int FINGER_DOWN = 5;   // picture of the tap
constexpr double CARRIES = 2;    // seconds

Rect around(const Rect& one, const Rect& other) {
    const float left = std::min(one.x, other.x), top = std::min(one.y, other.y);
    return {left, top, std::max(one.right(), other.right()) - left, std::max(one.bottom(), other.bottom()) - top};
}

}   // namespace

DragSkillGuide::DragSkillGuide()
    : mask_(addChild(make<PunchMask>())), pressed_(clip("HandCursorDown", false)), tapping_(clip("ClickTips", false)),
      target_(clip("BattleTipMC", true)) {
    mask_->setAlpha(0);
    listen(tapping_, FrameClip::SHOWN, &DragSkillGuide::onTapFrame);
    listen(pressed_, FrameClip::END, &DragSkillGuide::onLetGo);
    target_->playOn(gameClock());
    tap();
}

FrameClip* DragSkillGuide::clip(const char* name, bool loop) {
    const Ref<FrameClip> found = ZenkaTextureManager::getInstance()->getMCByPrefix1("ui_guide_gpu", name, loop);
    FrameClip* const made = addChild(found ? found : make<FrameClip>(std::vector<Ref<Texture>>{}, loop));
    made->setVisible(loop);
    made->setTouchable(false);
    return made;
}

void DragSkillGuide::startDragAnimation(const Rect& start, const Rect& end) {
    start_ = start, end_ = end;
    mask_->punchMask(around(start, end));
    target_->moveTo(end.right(), end.y + (end.height - target_->height()) / 2);
    for (FrameClip* hand : {pressed_, tapping_}) hand->moveTo(start.x, start.y);
}

void DragSkillGuide::onResize(float, float) { mask_->punchMask(around(start_, end_)); }

void DragSkillGuide::tap() {
    tapping_->setVisible(true);
    tapping_->setFrame(0);
    tapping_->playOn(gameClock());
}

// A slow device may skip the very picture.
void DragSkillGuide::onTapFrame(int frame) {
    if (frame < FINGER_DOWN || !tapping_->visible()) return;
    tapping_->stop();
    tapping_->setVisible(false);
    pressed_->setVisible(true);
    gameClock()->tween(pressed_, CARRIES, {toX(end_.x), toY(end_.y)}, {.then = bind(&DragSkillGuide::onCarried)});
}

void DragSkillGuide::onCarried() {
    pressed_->setFrame(0);
    pressed_->playOn(gameClock());
}

void DragSkillGuide::onLetGo() {
    pressed_->stop();
    pressed_->setVisible(false);
    pressed_->moveTo(tapping_->x(), tapping_->y());
    tap();
}

}   // namespace zenka
