#include "game/shops/rechargeview.h"

#include "game/common/platformconfig.h"
#include "game/player/usermodel.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/featurewindows.h"
#include "game/ui/zenkascroller.h"

#include <algorithm>

namespace zenka {

class VipView;

using namespace layout;

// clang-format off
const Layout RechargeItem::LAYOUT{"new_recharge_gpu", {
    image("XianGouYiCi", {}),
    label({0, 24, 166}, {.size = 28, .colour = 0xffe6a8, .align = Align::CENTER, .outline = 2}).as(&RechargeItem::amount_),
    text("元宝", {0, 60, 166}, {.size = 20, .align = Align::CENTER, .outline = 1}),
    image("IconYuanBao", {23, 106}),
    label({0, 232, 166}, {.size = 24, .align = Align::CENTER, .outline = 2}).as(&RechargeItem::price_),
    button("GouMaiBtn", {13, 280}).as(&RechargeItem::buyButton),
}};
// clang-format on

RechargeItem::RechargeItem(RechargeVO* offer) : data(offer) {
    LAYOUT.build(this);
    buyButton->record = data;
    listen(offer, RechargeEvent::DATA_CHANGE, &RechargeItem::show);
    show();
}

void RechargeItem::show() {
    amount_->setText(std::to_string(data->specialGive));
    price_->setText(data->desc);
}

// clang-format off
const Layout RechargeView::LAYOUT{"new_recharge_gpu", {
    image("ChongZhiBG", {13, 13}),
    control<ZenkaScroller>({257, 115}, 670.f, 362.f).as(&RechargeView::scroller_),
    button("VipTeQuanBtn", {744, 488}).as(&RechargeView::teQuanBtn),
}};
// clang-format on

void RechargeView::showList(const std::vector<Ref<RechargeVO>>& offers) {
    const auto row = make<BaseScrollPanel>();
    float x = 0;
    for (const auto& offer : offers) {
        if (offer->id == RechargeModel::MONTH_CARD || offer->id == RechargeModel::TRIAL) continue;
        RechargeItem* const card = row->addChild(make<RechargeItem>(offer.get()));
        card->setX(std::exchange(x, x + RechargeItem::PITCH));
        listen(card->buyButton, GpuReelButton::MOUSE_CLICK, &RechargeView::onBuy);
    }
    scroller_->vScrollEnabled = scroller_->vScrollVisible = false;
    scroller_->hScrollEnabled = scroller_->hScrollVisible = true;
    scroller_->setSrc(row);
}

void RechargeView::onBuy(const Event& event) {
    raise(BUY, dynamic_cast<RechargeVO&>(*dynamic_cast<GpuReelButton&>(event.source).record));
}

void RechargeMediator::onResourceLoaded() {
    listen(view->teQuanBtn, GpuReelButton::MOUSE_CLICK, &RechargeMediator::onVip);
    listen(view, RechargeView::BUY, &RechargeMediator::onBuy);
    view->showList(model->getAllList());
}

void RechargeMediator::onVip() { FeatureWindows::getInstance()->open<VipView>(); }

void RechargeMediator::onBuy(RechargeVO& offer) {
    const UserVo& user = *userModel->userVo();
    PlatformConfig::buyProduct(
        offer, {{"uid", user.userId}, {"username", user.userName}, {"grade", static_cast<int>(user.userLv)}});
}

void RechargeStartCommand::run() {
    FeatureWindows::getInstance()->add<RechargeView>();
    context->mediate<RechargeMediator>();
}

}   // namespace zenka
