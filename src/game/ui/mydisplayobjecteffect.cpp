/*
 * Slides a content in and out over a mask that darkens and clears with it. A subclass calls
 * slides() first, which hands over both parts and hides the whole; showFromRight() and hideView()
 * then run the tweens.
 */
#include "game/ui/mydisplayobjecteffect.h"

#include "game/common/gameclock.h"
#include "runtime/display/motion.h"

namespace zenka {

namespace {

constexpr double COMES = 0.5, GOES = 0.3, FADES = 0.5;   // seconds
constexpr float DARK = 0.8f;

}   // namespace

void MyDisplayObjectEffect::slides(Display* mask, Display* content, float open, float away) {
    backMask = mask, contentContainer = content, open_ = open, away_ = away;
    setVisible(false);
    content->setX(away);
    mask->setAlpha(0);
    listen(mask, Touch::EVENT, &MyDisplayObjectEffect::onMask);
}

void MyDisplayObjectEffect::showFromRight() {
    setVisible(true);
    contentContainer->setTouchable(false);
    gameClock()->tween(backMask, FADES, {toAlpha(DARK)}, {.takeOver = true});
    gameClock()->tween(
        contentContainer, COMES, {toX(open_)},
        {.ease = Ease::BACK_OUT, .takeOver = true, .then = bind(&MyDisplayObjectEffect::onShowComplete)});
}

void MyDisplayObjectEffect::onShowComplete() {
    isOpen_ = true;
    contentContainer->setTouchable(true);
}

// The mask keeps all touches until it has faded.
void MyDisplayObjectEffect::hideView() {
    // Set only when the slide in has ended, so a tap during those 0.5 seconds closes nothing, nor
    // does a second one while it closes.
    if (!std::exchange(isOpen_, false)) return;
    contentContainer->setTouchable(false);
    gameClock()->tween(contentContainer, GOES, {toX(away_)}, {.takeOver = true});
    // The end hangs on the mask, the slower of the two: the content is away after 0.3 seconds, the
    // mask clear after 0.5.
    gameClock()->tween(backMask, FADES, {toAlpha(0)},
                       {.takeOver = true, .then = bind(&MyDisplayObjectEffect::onHideComplete)});
}

void MyDisplayObjectEffect::onMask(const Touch& touch) {
    if (tap_.follow(touch)) hideView();
}

}   // namespace zenka
