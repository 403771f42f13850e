#include "game/events/chargegiftview.h"

#include "game/common/scenemoduleevent.h"
#include "game/events/openserverevent.h"
#include "game/ui/processbar.h"

namespace zenka {

namespace {

constexpr const char* LIGHT = "chargeGiftMC";

}   // namespace

using namespace layout;

// clang-format off
const Layout ChargeGiftItem::LAYOUT{"new_openServer_gpu", {
    still("CZmcStep", {32, 19}).as(&ChargeGiftItem::mcStep),
    label({422, 50, 114}, {.size = 18, .colour = 0xffe6a8, .align = Align::CENTER, .outline = 1}).as(&ChargeGiftItem::txtNeed),
}};

const Layout ChargeGiftView::LAYOUT{"new_openServer_gpu", {
    text("累计充值", {36, 28, 110}, {.size = 24, .colour = 0xffe6a8, .outline = 1}),
    label({150, 28, 110}, {.size = 24, .outline = 1}).as(&ChargeGiftView::txtCharge),
    control<ZenkaProcessBarComponent>({270, 32}, 290.f).as(&ChargeGiftView::barProgress),
    label({270, 33, 290}, {.size = 18, .align = Align::CENTER, .outline = 1}).as(&ChargeGiftView::txtProgress),
    button("btnCharge", {592, 14}).from("base_ui3_gpu").as(&ChargeGiftView::btnCharge),
    control<ZenkaScroller>({34, 84}, 692.f, 3.4f * GiftRow::PITCH).as(&ChargeGiftView::scroller_),
}};

const Layout ChargeFirstView::LAYOUT{"new_openServer_gpu", {
    image("imgChargeBg", {4, 5}),
    control<GiftIcons>({350, 262}).as(&ChargeFirstView::rewardList),
    button("btnGetNow", {436, 400}).as(&ChargeFirstView::btnGetNow),
}};
// clang-format on

// Recharged in all

ChargeGiftItem::ChargeGiftItem(OpenServerRewardInfo* reward, int charged) : vo(reward) {
    LAYOUT.build(this);
    mcStep->setFrame(reward->reward_id - 1);
    txtNeed->setText("满" + std::to_string(reward->need_value) + "元宝");
    list->light = LIGHT;
    show(reward->gifts(), GiftIcons::FESTIVE);
    setState(reward->isGot ? CLAIMED : charged >= reward->need_value ? WAITS : LATER);
}

void ChargeGiftItem::setGot() {
    vo->isGot = true;
    setState(CLAIMED);
}

ChargeGiftView::ChargeGiftView() {
    LAYOUT.build(this);
    scroller_->vPageSize = GiftRow::PITCH;
}

void ChargeGiftView::createList(const OpenServerRewards& rewards, int charged) {
    txtCharge->setText(std::to_string(charged));
    const auto rows = make<List>(GiftRow::PITCH);
    for (OpenServerRewardInfo* reward : rewards) rows->add(make<ChargeGiftItem>(reward, charged));
    scroller_->setSrc(rows);
    const int last = rewards.empty() ? 0 : rewards.back()->need_value;
    txtProgress->setText(std::to_string(charged) + "/" + std::to_string(last));
    barProgress->setPercent(last > 0 ? static_cast<float>(charged) / static_cast<float>(last) : 0);
}

ChargeGiftMediator::ChargeGiftMediator() {
    listen(view->btnCharge, GpuReelButton::MOUSE_CLICK, &ChargeGiftMediator::onCharge);
    listen(everywhere, OpenServerEvent::INIT_DATA_SUCCESS, &ChargeGiftMediator::show, {.sameClass = true});
    model->isLoaded() ? show() : model->initData();
}

void ChargeGiftMediator::show() {
    view->createList(model->totalChargeData()->dataList, toInt(model->totalChargeData()->oZmoney));
}

void ChargeGiftMediator::onCharge() { everywhere->raise(SceneModuleEvent::ACTION_NOT_OPEN); }

ChargeGiftItemMediator::ChargeGiftItemMediator() {
    listen(view->btnGet, GpuReelButton::MOUSE_CLICK, &ChargeGiftItemMediator::claim);
    listen(everywhere, OpenServerEvent::GET_TOTALCHARGE_REWARD_SUCCESS, &ChargeGiftItemMediator::onClaimed);
}

void ChargeGiftItemMediator::onClaimed(int rewardId) {
    if (view->vo->reward_id == rewardId) view->setGot();
}

// The first recharge

void ChargeFirstView::setData(const OpenServerRewardInfo& reward) {
    rewardList->light = LIGHT;
    rewardList->show(reward.gifts(), GiftIcons::FESTIVE);
    btnGetNow->setVisible(!reward.isGot);
}

ChargeFirstMediator::ChargeFirstMediator() {
    listen(view->btnGetNow, GpuReelButton::MOUSE_CLICK, &ChargeFirstMediator::claim);
    listen(everywhere, OpenServerEvent::GET_FIRSTCHARGE_REWARD_SUCCESS, &ChargeFirstMediator::onClaimed);
    if (const OpenServerRewardInfo* reward = model->firstChargeData()) view->setData(*reward);
}

}   // namespace zenka
