/*
 * Stands three buttons in a column at the left edge, 85 apart, and answers their clicks. The day
 * gift opens SevenGiftView through FeatureWindows, while the other two share one handler that
 * raises ACTION_NOT_OPEN everywhere.
 */
#include "game/town/mainscreen/leftactionview.h"

#include "game/common/scenemoduleevent.h"
#include "game/common/zenkastage.h"
#include "game/ui/featurewindows.h"

namespace zenka {

class SevenGiftView;

using namespace layout;

// clang-format off
const Layout LeftActionUI::LAYOUT{"base_ui_gpu", {
    button("btnOnline", {0, 0}).as(&LeftActionUI::btnOnline),
    button("btnDayGift", {0, 85}).as(&LeftActionUI::btnDayGift),
    button("btnGetGift", {0, 170}).as(&LeftActionUI::btnGetGift),
}};
// clang-format on

LeftActionUI::LeftActionUI() { LAYOUT.build(this); }

LeftActionView::LeftActionView() : uiSkin(addChild(make<LeftActionUI>())) {
    // The skin is built in the initialiser above, so height() already counts the buttons when the
    // bar is centred vertically.
    moveTo(10, (screenHeight() - height()) / 2);
}

LeftActionMediator::LeftActionMediator() {
    listen(view->uiSkin->btnDayGift, GpuReelButton::MOUSE_CLICK, &LeftActionMediator::onDayGift);
    listen(view->uiSkin->btnOnline, GpuReelButton::MOUSE_CLICK, &LeftActionMediator::onNotOpen);
    listen(view->uiSkin->btnGetGift, GpuReelButton::MOUSE_CLICK, &LeftActionMediator::onNotOpen);
}

void LeftActionMediator::onDayGift() { FeatureWindows::getInstance()->open<SevenGiftView>(); }
void LeftActionMediator::onNotOpen() { everywhere->raise(SceneModuleEvent::ACTION_NOT_OPEN); }

}   // namespace zenka
