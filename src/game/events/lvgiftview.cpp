#include "game/events/lvgiftview.h"

#include "game/events/openserverevent.h"
#include "game/player/usermodel.h"

namespace zenka {

using namespace layout;
// clang-format off
const Layout LvGiftItem::LAYOUT{{
    label({8, 49, 138}, {.size = 22, .colour = 0xffe6a8, .align = Align::CENTER, .outline = 1}).as(&LvGiftItem::txtDay),
}};
// clang-format on

LvGiftItem::LvGiftItem(OpenServerRewardInfo* reward, int level) : vo(reward) {
    LAYOUT.build(this);
    txtDay->setText(std::to_string(reward->need_value) + "级礼包");
    show(reward->gifts());
    setState(reward->isGot ? CLAIMED : level >= reward->need_value ? WAITS : LATER);
}

void LvGiftItem::setGot() {
    vo->isGot = true;
    setState(CLAIMED);
}

void LvGiftView::createList(const OpenServerRewards& rewards, int level) {
    clearRows();
    for (OpenServerRewardInfo* reward : rewards) addRow(make<LvGiftItem>(reward, level));
}

LvGiftMediator::LvGiftMediator() {
    listen(everywhere, OpenServerEvent::INIT_DATA_SUCCESS, &LvGiftMediator::show, {.sameClass = true});
    openServerModel->isLoaded() ? show() : openServerModel->initData();
}

void LvGiftMediator::show() {
    view->createList(openServerModel->levelGrowData()->dataList, userModel->userVo()->userLv);
}

LvGiftItemMediator::LvGiftItemMediator() {
    listen(view->btnGet, GpuReelButton::MOUSE_CLICK, &LvGiftItemMediator::onGet);
    listen(everywhere, OpenServerEvent::GET_LEVELGROW_REWARD_SUCCESS, &LvGiftItemMediator::onGot);
}

void LvGiftItemMediator::onGot(int rewardId) {
    if (view->vo->reward_id == rewardId) view->setGot();
}

}   // namespace zenka
