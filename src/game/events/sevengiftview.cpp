#include "game/events/sevengiftview.h"

#include "game/common/sevengiftevent.h"

namespace zenka {

using namespace layout;
const Layout SevenGiftItem::LAYOUT{"base_ui2_gpu", {still("mcDay", {12, 39}).as(&SevenGiftItem::mcDay)}};

SevenGiftItem::SevenGiftItem(const SevenGiftModel::Box& box, const SevenGiftModel& model) : index(box.boxId) {
    LAYOUT.build(this);
    mcDay->setFrame(index - 1);
    show(box.gifts, GiftIcons::FESTIVE);
    setState(index > model.maxBoxId() ? LATER : std::ranges::count(model.hasBoxIds(), index) ? CLAIMED : WAITS);
}

void SevenGiftView::createList(const SevenGiftModel& model) {
    clearRows();
    for (const SevenGiftModel::Box& box : model.sevenGiftList()) addRow(make<SevenGiftItem>(box, model));
}

SevenGiftItemMediator::SevenGiftItemMediator() {
    listen(view->btnGet, GpuReelButton::MOUSE_CLICK, &SevenGiftItemMediator::onGet);
    listen(everywhere, SevenGiftEvent::GET_SEVEN_GIFT_SUCCESS, &SevenGiftItemMediator::onGot);
}

void SevenGiftItemMediator::onGot() {
    if (view->index == sevenGiftModel->curBoxId()) view->setState(GiftRow::CLAIMED);
}

}   // namespace zenka
