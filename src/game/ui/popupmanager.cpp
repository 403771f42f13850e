/*
 * Puts panels on the canvas and keeps a Shown for each until it is cleared up. A top panel goes
 * through request() and queue_ to showNext(), a free one through open(); both meet in show(). From
 * there events lead on: ALL_READY lets the panel appear, SHOW_OUTED or REMOVED brings onClosed()
 * and then clearUp(), which takes away mask and children and, after a top panel, starts the next
 * one.
 */
#include "game/ui/popupmanager.h"

#include "game/common/gameclock.h"
#include "game/common/zenkastage.h"
#include "game/ui/screendriver.h"
#include "runtime/device/program.h"
#include "runtime/display/input.h"
#include "runtime/display/motion.h"

#include <stdexcept>

namespace zenka {

namespace {

constexpr double ROOM = 0.6;   // seconds between two top panels
constexpr float TOP_MASK = 0.6f, MODAL_MASK = 0.1f;

Point centred(const BasePopupPanel& panel) {
    const ScreenDriver* const screen = ScreenDriver::getInstance();
    return {(screen->nowWidth() - panel.getViewWidth()) / 2, (screen->nowHeight() - panel.getViewHeight()) / 2};
}

}   // namespace

void CanvasManager::setCanvas(Display* canvas) {
    if (canvas_) throw std::logic_error("不能重复设置画布（容器）!");
    canvas_ = canvas;
}

PopupManager* PopupManager::getInstance() { return program()->only<PopupManager>(); }

void PopupManager::setCanvas(Display* canvas) {
    CanvasManager::setCanvas(canvas);
    listen(ScreenDriver::getInstance(), ScreenDriver::SCREEN_RESIZE, &PopupManager::fitMasks);
}

void PopupManager::request(BasePopupPanel* panel, const TopPanelOptions& options) {
    panel->setPrepareParams(options.params);
    const Point place = centred(*panel);
    panel->moveTo(place.x, place.y);

    // The latest urgent one goes first: with A waiting, urgent B and then urgent C give C, B, A.
    options.urgent ? queue_.emplace_front(panel) : queue_.emplace_back(panel);
    if (top_ && !options.urgent) return;

    // It is on its way: what is tapped now was meant for a window that is going.
    program()->loop->input->lockTouches(panel);
    if (!top_) return showNext();
    // Its closing leads through onClosed() and clearUp() to showNext(). If it has closed already,
    // that is on its way.
    if (BasePopupPanel* open = top_->closed ? nullptr : top_->panel.get()) open->showOut();
}

void PopupManager::showNext() {
    // The next one looks after the touches itself; the others have to wait until the player closes it.
    for (const Ref<BasePopupPanel>& waiting : queue_) program()->loop->input->unlockTouches(waiting);
    if (queue_.empty()) return;
    const Ref<BasePopupPanel> panel = queue_.front();
    queue_.pop_front();
    top_ = make<Shown>();
    top_->isTop = true;
    show(panel, top_, TOP_MASK);
}

void PopupManager::open(BasePopupPanel* panel, const PanelOptions& options) {
    panel->setPrepareParams(options.params);
    const Point middle = centred(*panel);
    panel->moveTo(options.x == PanelOptions::CENTRED ? std::trunc(middle.x) : static_cast<float>(options.x),
                  options.y == PanelOptions::CENTRED ? std::trunc(middle.y) : static_cast<float>(options.y));

    // The walk starts at the parent itself and ends at the nearest panel around it. Without one,
    // or if that one has closed, the new panel closes with no other.
    Display* from = options.parent;
    while (from && !dynamic_cast<BasePopupPanel*>(from)) from = from->parent();
    if (Shown* opener = find(from)) opener->children.emplace_back(panel);
    show(panel, make<Shown>(), options.modal ? MODAL_MASK : 0);
}

// Its mediator comes while it is being added, and may close it again at once.
void PopupManager::show(BasePopupPanel* panel, const Ref<Shown>& shown, float maskAlpha) {
    shown->panel = panel;
    shown_.push_back(shown);
    if (maskAlpha > 0) {
        shown->mask = make<Quad>(screenWidth(), screenHeight());
        shown->mask->setAlpha(maskAlpha);
        canvas()->addChild(shown->mask);
    }
    // These come before the panel is added, or one that closes at once would not be heard.
    listen(panel, ViewEvent::ALL_READY, &PopupManager::onAllReady);
    listen(panel, ViewEvent::SHOW_OUTED, &PopupManager::onClosed);
    listen(panel, Display::REMOVED, &PopupManager::onClosed);
    canvas()->addChild(panel);
    if (!shown->closed) panel->prepareReady();
}

void PopupManager::onAllReady(const Event& event) { dynamic_cast<BasePopupPanel&>(event.source).showIn(); }

// Also when it was taken off without a word.
void PopupManager::onClosed(const Event& event) {
    const Ref<Shown> shown = find(&event.source);
    // SHOW_OUTED and REMOVED may both come for one panel; only the first counts.
    if (!shown || std::exchange(shown->closed, true)) return;

    if (!shown->isTop) return clearUp(shown);
    Clock* const clock = gameClock();
    clock->after(ROOM, bind(&PopupManager::clearUp, shown.get()));
    // With another one waiting, the mask stays dark until clearUp() removes it and the next panel
    // brings its own.
    if (queue_.empty()) clock->tween(shown->mask, ROOM, {toAlpha(0)}, {.ease = Ease::QUAD_IN});
}

void PopupManager::clearUp(Shown* shown) {
    closeChildren(*shown);
    if (shown->mask) shown->mask->removeFromParent();
    std::erase(shown_, shown);
    // Only the address is compared, since shown_ may have held the last reference.
    if (top_.get() != shown) return;
    top_ = nullptr;
    showNext();
}

void PopupManager::hideAllPanel() {
    // Queue and top_ are emptied first, so that clearUp() finds nothing to show next when the
    // panels close.
    queue_.clear();
    top_ = nullptr;
    // A copy, because closing a free panel can erase it from shown_ during the loop.
    for (const Ref<Shown>& shown : std::vector(shown_)) close(*shown);
}

// The deepest go first.
void PopupManager::close(const Shown& shown) {
    closeChildren(shown);
    BasePopupPanel* const panel = shown.panel.get();
    if (panel && panel->parent()) panel->showOut();
}

void PopupManager::closeChildren(const Shown& shown) {
    for (const Weak<BasePopupPanel>& child : std::vector(shown.children))
        if (const Ref<Shown> its = find(child.get())) close(*its);
}

void PopupManager::fitMasks() {
    for (const Ref<Shown>& shown : shown_)
        if (shown->mask) shown->mask->setSize(screenWidth(), screenHeight());
}

// A closed panel is not found, even while its Shown lives on for the 0.6 seconds before clearUp().
PopupManager::Shown* PopupManager::find(const Object* panel) const {
    for (const Ref<Shown>& shown : shown_)
        if (panel && shown->panel.get() == panel && !shown->closed) return shown;
    return nullptr;
}

}   // namespace zenka
