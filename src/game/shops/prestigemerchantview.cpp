#include "game/shops/prestigemerchantview.h"

#include "game/common/heroqualityflag.h"
#include "game/common/initevent.h"
#include "game/common/zenkaconfig.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/resources/paster.h"
#include "game/shops/secretshopmodel.h"
#include "game/tables/gifts.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/featurewindows.h"
#include "game/ui/itemicon.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/zenkascroller.h"
#include "runtime/device/program.h"

namespace zenka {

namespace {

constexpr const char* MERCHANT_ATLAS = "ui_prestige_merchant_gpu";
constexpr float SHELF_PITCH = 234, CELL_PITCH = 152, FIRST_CELL = 60, PAGE = 196;

}   // namespace

using namespace layout;

// clang-format off
const Layout RowItemRenderer::LAYOUT{MERCHANT_ATLAS, {
    control<ItemIcon>({38, 50}).as(&RowItemRenderer::icon_),
    image("shengwangIconImage", {58, 72}).from("base_ui2_gpu").as(&RowItemRenderer::fame_),
    label({0, 110, 118}, {.size = 18, .align = Align::RIGHT, .outline = 1}).as(&RowItemRenderer::count_),
    label({0, 20, 160}, {.size = 20, .align = Align::CENTER, .outline = 1}).as(&RowItemRenderer::name_),
    image("shengwangIconImage", {44, 139, 28, 28}).from("base_ui2_gpu"),
    label({78, 142, 80}, {.size = 20, .colour = 0xffe6a8, .outline = 1}).as(&RowItemRenderer::price_),
    button("buyButton", {21, 172}).as(&RowItemRenderer::buyButton),
}};

const Layout PrestigeMerchantView::LAYOUT{MERCHANT_ATLAS, {
    control<ZenkaScroller>({41, 20}, 878.f, 460.f).as(&PrestigeMerchantView::listContainer),
    image("shengwangIconImage", {60, 490}).from("base_ui2_gpu"),
    label({112, 500, 150}, {.size = 22, .colour = 0xffe6a8, .outline = 1}).as(&PrestigeMerchantView::userFameLabel),
    label({360, 500, 330}, {.size = 22, .align = Align::RIGHT, .outline = 1}).as(&PrestigeMerchantView::timeLabel),
    button("refreshButton", {754, 486}).as(&PrestigeMerchantView::refreshButton),
}};
// clang-format on

RowItemRenderer::RowItemRenderer(PerstigeMerchantItemVO* goods) : data(goods) {
    LAYOUT.build(this);
    buyButton->record = data;
    listen(goods, PerstigeMerchantItemVO::CHANGE, &RowItemRenderer::show);
    show();
}

void RowItemRenderer::show() {
    setVisible(data->id != 0);
    if (data->id == 0) return;

    const bool isFame = data->type == PerstigeMerchantItemVO::FAME, isItem = data->type == PerstigeMerchantItemVO::ITEM;
    const std::string kind = std::to_string(data->type), id = std::to_string(data->itemID);
    price_->setText(std::to_string(data->currencyCount));
    buyButton->setEnabled(data->count >= 0);
    fame_->setVisible(isFame);
    count_->setText(isFame ? std::to_string(data->count) : "");
    icon_->setVisible(!isFame);
    icon_->setItemNum(std::to_string(data->count));
    name_->setColour(0xffffff);
    if (isItem) {
        const BaseItemInfo* const item = StaticInfoManager::getInstance()->findBaseItemInfo(id);
        icon_->setItem(item);
        name_->setText(StaticInfoManager::getInstance()->itemName(id));
        if (item) name_->setColour(HeroQualityFlag::getColorByType(item->quality_colour + 1));
    } else if (isFame) {
        name_->setText(_lang("BAG_LAN_114"));
    } else {
        icon_->setBase(nullptr);
        icon_->loadPic(imageUrl(ItemHelp::getAssetPicById(kind, id)));
        name_->setText(ItemHelp::getAssetNameById(kind, id));
    }
}

void PrestigeMerchantView::$createChildren() {
    build(LAYOUT);
    listContainer->vPageSize = PAGE;
    setTime(0);
    setFame(0);
}

void PrestigeMerchantView::showList(const std::vector<Ref<PerstigeMerchantItemVO>>& goods) {
    const auto shelves = make<BaseScrollPanel>();
    for (std::size_t i = 0; i < goods.size(); ++i) {
        const float y = SHELF_PITCH * static_cast<float>(i / A_SHELF);
        if (i % A_SHELF == 0) {
            const Layout shelf{MERCHANT_ATLAS, {image("itemBackground", {0, y})}};
            shelf.build(shelves.get());
        }
        RowItemRenderer* const cell = shelves->addChild(make<RowItemRenderer>(goods[i].get()));
        cell->name = "goods" + std::to_string(i + 1);
        cell->moveTo(FIRST_CELL + CELL_PITCH * static_cast<float>(i % A_SHELF), y);
        listen(cell->buyButton, GpuReelButton::MOUSE_CLICK, &PrestigeMerchantView::onBuy);
    }
    listContainer->setSrc(shelves);
}

void PrestigeMerchantView::onBuy(const Event& event) {
    raise(BUY, dynamic_cast<PerstigeMerchantItemVO&>(*dynamic_cast<GpuReelButton&>(event.source).record));
}

void PrestigeMerchantView::setTime(double milliseconds) {
    timeLabel->setText(_lang("refreshTimeLabel") + Paster::secondFormat(toInt(milliseconds / 1000)));
}

PrestigeMerchantMediator::PrestigeMerchantMediator() {
    model->init();
    load({.group = MERCHANT_ATLAS, .name = "声望商人", .atlas = MERCHANT_ATLAS});
}

void PrestigeMerchantMediator::onResourceLoaded() {
    showList();
    listen(everywhere, PerstigeMerchantEvent::PERSTIGE_MERCHANT_INITED, &PrestigeMerchantMediator::showList);
    listen(everywhere, PerstigeMerchantEvent::PERSTIGE_MERCHANT_BUY_ITEM_RETURN, &PrestigeMerchantMediator::onBought);
    listen(everywhere, InitEvent::INIT_UPDATASERVER_TIMER, &PrestigeMerchantMediator::onNewDay);
    listen(view, PrestigeMerchantView::BUY, &PrestigeMerchantMediator::onBuy);
    listen(view->refreshButton, GpuReelButton::MOUSE_CLICK, &PrestigeMerchantMediator::onRefresh);
    program()->loop->timers->every(1, bind(&PrestigeMerchantMediator::tick));
}

void PrestigeMerchantMediator::showList() {
    view->showList(model->data());
    view->setTime(model->remainingTime());
    showFame();
}

void PrestigeMerchantMediator::showFame() { view->setFame(userModel->userVo()->userFame); }

void PrestigeMerchantMediator::tick() {
    view->setTime(model->remainingTime());
    model->keepWatch();
}

void PrestigeMerchantMediator::onBuy(PerstigeMerchantItemVO& goods) {
    if (userModel->userVo()->userFame < goods.currencyCount) return tell(_lang("SYS_ERROR_1155"));
    model->buyItem(goods.id);
}

void PrestigeMerchantMediator::onBought() {
    tell(_lang("ROGERMADE_LAN_13"));
    showFame();
}

void PrestigeMerchantMediator::onRefresh() {
    if (StaticInfoManager::getInstance()->materialStaticInfoDic[PerstigeMerchantModel::CARD]) model->refresh();
    else tell(_lang("MAIN_LAN_21"));
}

void PrestigeMerchantInitCommand::run() {
    FeatureWindows::getInstance()->add<PrestigeMerchantView>();
    context->mediate<PrestigeMerchantMediator>();
    context->command<EnterSecretShopCommand>(everywhere, InitEvent::INIT_UPDATASERVER_TIMER);
}

}   // namespace zenka
