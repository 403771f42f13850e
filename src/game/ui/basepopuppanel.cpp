#include "game/ui/basepopuppanel.h"

#include "game/ui/screendriver.h"

namespace zenka {

void BaseView::prepareReady() { preparator->prepareAll(bind(&BaseView::onAllReady)); }

void BaseView::showIn() {
    setVisible(true);
    onShowIned();
}

void BaseView::showOut() {
    setTouchable(false);
    onShowOuted();
}

void BaseView::onShowOuted() {
    raise(ViewEvent::SHOW_OUTED);
    dispose();
}

void BasePopupPanelForOpenScreen::onAllReady() {
    buildUI();
    listen(ScreenDriver::getInstance(), ScreenDriver::SCREEN_RESIZE, &BasePopupPanelForOpenScreen::onResize);
    BasePopupPanel::onAllReady();
}

void BasePopupPanelForOpenScreen::onResize() {
    const ScreenDriver* const screen = ScreenDriver::getInstance();
    moveTo((screen->nowWidth() - getViewWidth()) / 2, (screen->nowHeight() - getViewHeight()) / 2);
}

}   // namespace zenka
