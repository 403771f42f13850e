#include "game/ui/basefullscreenpopuppanel.h"

#include "game/common/gameclock.h"
#include "game/common/zenkastage.h"
#include "game/resources/soundmanager.h"
#include "game/ui/screendriver.h"
#include "runtime/device/program.h"
#include "runtime/display/input.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {
constexpr float WIDTH = 960, REST = 74, BELOW_SCREEN = 700;
constexpr double WAIT = 0.3, SLIDE_IN = 0.5, SETTLE = 0.3, SLIDE_OUT = 0.2;   // seconds
constexpr float COVER = 0.8f;

}   // namespace

// clang-format off
const Layout BaseFullScreenPopupPanelForOpenScreenNew::LAYOUT{{
    group({}, {
        group({0, REST}, {
            slice("fullscreenRedBackImage", {10, 10, 940, 550}).untouchable(),
            group({}, {}).as(&BaseFullScreenPopupPanelForOpenScreenNew::containerSprite),
            slice("fullscreenBorderImage", {0, 0, WIDTH, 570}).untouchable().named("borderImage"),
        }).as(&BaseFullScreenPopupPanelForOpenScreenNew::contentSprite),
    }).as(&BaseFullScreenPopupPanelForOpenScreenNew::middleContainer),
}};
// clang-format on

BaseFullScreenPopupPanelForOpenScreenNew::BaseFullScreenPopupPanelForOpenScreenNew() {
    listen(this, ADDED, &BaseFullScreenPopupPanelForOpenScreenNew::onAdded);
    listen(this, REMOVED, &BaseFullScreenPopupPanelForOpenScreenNew::onLeaving);
}

float BaseFullScreenPopupPanelForOpenScreenNew::getViewWidth() const { return ScreenDriver::getInstance()->nowWidth(); }
float BaseFullScreenPopupPanelForOpenScreenNew::getViewHeight() const {
    return ScreenDriver::getInstance()->nowHeight();
}

void BaseFullScreenPopupPanelForOpenScreenNew::onAdded() {
    if (!initialized_) program()->loop->input->lockTouches(this);
}

void BaseFullScreenPopupPanelForOpenScreenNew::onLeaving() {
    giveTouchesBack();
    removeGuiderMC();
}

void BaseFullScreenPopupPanelForOpenScreenNew::onLoadComplete() {
    if (contentSprite || leaving_) return;
    cover_ = addChild(make<Quad>(getViewWidth(), getViewHeight()));
    cover_->setAlpha(COVER);
    LAYOUT.build(this);
    onResize();

    SoundManager::getInstance()->playSound("window_open");
    contentSprite->setY(REST + BELOW_SCREEN);
    $createChildren();
    gameClock()->tween(
        contentSprite, SLIDE_IN, {toY(REST)},
        {.ease = Ease::BACK_OUT, .delay = WAIT, .then = bind(&BaseFullScreenPopupPanelForOpenScreenNew::onArrived)});
}

void BaseFullScreenPopupPanelForOpenScreenNew::onArrived() {
    initialized_ = true;
    middleContainer->setBelow(Below::STANDS_STILL);   // in the dark nobody misses its life
    raise(ViewEvent::COMPLETE);
    gameClock()->after(SETTLE, bind(&BaseFullScreenPopupPanelForOpenScreenNew::giveTouchesBack));
}

void BaseFullScreenPopupPanelForOpenScreenNew::giveTouchesBack() { program()->loop->input->unlockTouches(this); }

void BaseFullScreenPopupPanelForOpenScreenNew::onResize() {
    BasePopupPanelForOpenScreen::onResize();
    if (middleContainer) middleContainer->setX((getViewWidth() - WIDTH) / 2);
}

// The return button stays live meanwhile, and may be tapped again.
void BaseFullScreenPopupPanelForOpenScreenNew::showOut() {
    if (std::exchange(leaving_, true)) return;
    if (!contentSprite) return onHideComplete();   // it was never built
    SoundManager::getInstance()->playSound("window_close");
    middleContainer->setBelow(Below::LIVES);
    gameClock()->tween(cover_, SLIDE_OUT, {toAlpha(0)});
    gameClock()->tween(contentSprite, SLIDE_OUT, {toY(containerSprite->y() + BELOW_SCREEN)},
                       {.ease = Ease::QUAD_OUT,
                        .takeOver = true,
                        .then = bind(&BaseFullScreenPopupPanelForOpenScreenNew::onHideComplete)});
}

}   // namespace zenka
