/*
 * Builds a window of mask and content, springs the content up from the middle of the screen, and
 * fades the whole when it closes. life_ goes from APPEARING over OPEN to CLOSING and decides which
 * calls still count. The touches locked in the constructor are given back by whichever comes
 * first: the end of the appearing, hideView() or the removal.
 */
#include "game/ui/mywindoweffect.h"

#include "game/common/gameclock.h"
#include "game/common/zenkastage.h"
#include "game/ui/tooltip.h"
#include "runtime/device/program.h"
#include "runtime/display/input.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {
constexpr double SECONDS = 0.3;   // to appear, and to fade
}

// clang-format off
const Layout MyWindowEffect::LAYOUT{{
    slice("popWindowAlphaMaskImage", {}).as(&MyWindowEffect::mask_),
    group({}, {}).as(&MyWindowEffect::contentContainer),
}};

const Layout BaseSmallPopupPanel::LAYOUT{{
    slice("fullscreenRedBackImage", {15.5, 13.5, 459, 310}).as(&BaseSmallPopupPanel::$bg),
    slice("fullscreenBorderImage", {0, 0, WIDTH, HEIGHT}).as(&BaseSmallPopupPanel::$kuang),
}};
// clang-format on

MyWindowEffect::MyWindowEffect() {
    program()->loop->input->lockTouches(this);
    ToolTip::getInstance()->hiddenAll();   // or the bubble of the button that opens it would lie over it
    LAYOUT.build(this);
    mask_->setWidth(screenWidth());
    mask_->setHeight(screenHeight());
    // A window that is taken off before it has appeared would otherwise keep the whole game
    // locked.
    listen(this, REMOVED, &MyWindowEffect::giveTouchesBack);
}

void MyWindowEffect::centre(float width, float height) {
    contentContainer->moveTo((screenWidth() - width) / 2, (screenHeight() - height) / 2);
}

void MyWindowEffect::showFromRight() {
    life_ = Life::APPEARING;
    setVisible(true);
    setAlpha(1);
    contentContainer->setTouchable(true);

    // The place it has now is its goal, so that must be set, as by centre(), before this call. On
    // a screen 960 wide, a board of 490 goes to x 235.
    const float x = std::trunc(contentContainer->x()), y = std::trunc(contentContainer->y());
    contentContainer->setScale(0);
    contentContainer->moveTo(screenWidth() / 2, screenHeight() / 2);
    gameClock()->tween(contentContainer, SECONDS, {toScale(1), toX(x), toY(y)},
                       {.ease = Ease::BACK_OUT, .then = bind(&MyWindowEffect::onShowComplete)});
}

void MyWindowEffect::onShowComplete() {
    // hideView() does not stop this tween, so its end can come while the window is closing; the
    // mask must not be listened to again then.
    if (life_ != Life::APPEARING) return;
    life_ = Life::OPEN;
    giveTouchesBack();
    listen(mask_, Touch::EVENT, &MyWindowEffect::onMask);
    raise(ViewEvent::COMPLETE);
}

void MyWindowEffect::giveTouchesBack() { program()->loop->input->unlockTouches(this); }

void MyWindowEffect::onMask(const Touch& touch) {
    if (tap_.follow(touch)) onBackClick();
}

void MyWindowEffect::hideView() {
    if (std::exchange(life_, Life::CLOSING) == Life::CLOSING) return;
    unlisten(mask_, Touch::EVENT, &MyWindowEffect::onMask);
    contentContainer->setTouchable(false);   // its buttons have done their work
    giveTouchesBack();
    gameClock()->tween(this, SECONDS, {toAlpha(0)}, {.then = bind(&MyWindowEffect::onHideComplete)});
}

BaseSmallPopupPanel::BaseSmallPopupPanel() {
    build(LAYOUT);
    inTheMiddle();
}

}   // namespace zenka
