#include "game/bag/bagview.h"

#include "game/common/heroqualityflag.h"
#include "game/common/zenkaconfig.h"
#include "game/player/attributehelp.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/fittext.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/zenkascroller.h"
#include "runtime/device/program.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float TRAY = 660, BEYOND = 970;   // where the tray lies, and where nobody sees it
constexpr int TRAY_CELLS = 8, TRAY_COLUMNS = 2;
constexpr Rect INSIDE{10, 10, 940, 550}, GRID{36, 32, 597, 404};

}   // namespace

// ---- The grid

void BagListComponent::crateList(int open, int all) {
    const auto grid = make<List>(List::Lines{.pitch = BagItem::PITCH, .cells = COL, .cellPitch = BagItem::PITCH});
    cells_.clear();
    for (int i = 0; i < std::max(open, all); ++i) {
        const auto& cell = cells_.emplace_back(make<BagItem>(i, i < open));
        listenWith(cell, BagItem::ONMOUSECLICK, boundFor<>(bind(&BagListComponent::onTap, i)), false, {});
        grid->add(cell);
    }
    grid_ = grid;
    selectedCell_ = nullptr;
}

void BagListComponent::setListData(const std::vector<BaseItemVo*>& records) {
    for (std::size_t i = 0; i < cells_.size(); ++i)
        cells_[i]->setData(i < records.size() && cells_[i]->isOpen() ? records[i] : nullptr);
}

void BagListComponent::onTap(int index) {
    BagItem* const cell = cells_[static_cast<std::size_t>(index)].get();
    if (cell->isPreSelled()) return;
    if (!cell->isOpen()) {
        if (!isSellModel_) showOpenStatus(cell->bagIndex);
        return;
    }
    if (!isSellModel_) hideOpenStatus();
    if (cell->isHasItem()) selectCell(cell);
}

void BagListComponent::selectCell(BagItem* cell) {
    if (isSellModel_ && !cell->isSellMode()) return;
    if (!isSellModel_) {
        if (selectedCell_) selectedCell_->setSelected(false);
        cell->setSelected(true);
    }
    selectedCell_ = cell;
    selectedStack_ = dynamic_cast<BagItemVo*>(cell->vo()) ? cell->vo()->itemSoleId : "";
    raise(ITEM_SELECTED, *cell->vo());
}

bool BagListComponent::selectDefault() {
    const auto same = [&](const auto& cell) { return cell->isHasItem() && cell->vo()->itemSoleId == selectedStack_; };
    auto found = selectedStack_.empty() ? cells_.end() : std::ranges::find_if(cells_, same);
    if (found == cells_.end()) found = std::ranges::find_if(cells_, &BagItem::isHasItem, &Ref<BagItem>::get);
    if (found == cells_.end()) return false;
    selectCell(found->get());
    return true;
}

bool BagListComponent::getHasCanSell() const {
    return std::ranges::any_of(cells_, [](const auto& cell) { return cell->canBeSold(); });
}

void BagListComponent::setSellModel(bool sells) {
    isSellModel_ = sells;
    selectedCell_ = nullptr;
    for (const auto& cell : cells_) sells ? cell->showSellMode() : cell->hideSellMode();
}

void BagListComponent::showOpenStatus(int index) {
    hideOpenStatus();
    for (const auto& cell : cells_)
        if (!cell->isOpen() && cell->bagIndex <= index) cell->showBugBorder();
    raise(ITEM_OPEN_BAG, index);
}

void BagListComponent::hideOpenStatus() {
    for (const auto& cell : cells_) cell->hideBugBorder();
}

void BagListComponent::openTo(int index) {
    for (const auto& cell : cells_)
        if (cell->bagIndex <= index) cell->setOpen(true);
}

// ---- What is known about one thing

// clang-format off
const Layout BagDetailsView::LAYOUT{"base_ui2_gpu", {
    image("bagBg", {}).from("new_bag_gpu"),
    group({}, {
        control<ItemIcon>({32, 52}).as(&BagDetailsView::icon_),
        label({122, 62, 168}, {.size = 22}).as(&BagDetailsView::name_),
        label({122, 100, 168}, {.size = 18}).as(&BagDetailsView::count_),
        slice("line", {24, 146, 256}).as(&BagDetailsView::upperLine_),
        label({34, 156, 240}, {.size = 20, .colour = 0xf4ead4, .lineSpacing = 4}).as(&BagDetailsView::description_),
        slice("line", {24, 270, 256}).as(&BagDetailsView::lowerLine_),
        label({34, 290, 240}, {.size = 18}).as(&BagDetailsView::price_),
        image("jinbiIconImage", {140, 280}).as(&BagDetailsView::coin_),
        group({87, 0}, {}).as(&BagDetailsView::buttons_),
    }).as(&BagDetailsView::details_).hidden(),
}};
// clang-format on

BagDetailsView::BagDetailsView() { LAYOUT.build(this); }

void BagDetailsView::setData(BaseItemVo* record) {
    vo_ = record;
    const BaseItemInfo* const known =
        record ? StaticInfoManager::getInstance()->findBaseItemInfo(record->itemStaticId()) : nullptr;
    details_->setVisible(known);
    if (!known) return;
    const BaseItemInfo& row = *known;
    const auto* const stack = dynamic_cast<BagItemVo*>(record);
    name_->setText(row.item_name);
    name_->setColour(HeroQualityFlag::getColorByType(row.quality_colour + 1));
    count_->setText("拥有数量 " + std::to_string(stack ? stack->itemCount() : 1) + " 件");
    const auto gives = AttributeHelp::getAttributeArr(dynamic_cast<EquipmentVo*>(record));
    description_->setMarkup(attributeText(gives, 2) + (gives.size() % 2 ? "<br>" : "") + row.item_des);
    fitText(description_, 240, 162);   // wings with all gems have twelve
    icon_->loadPic(imageUrl(row.item_pic));

    const bool hasPrice = row.sell_price != -1;
    price_->setText(hasPrice ? "出售可获得：            " + std::to_string(row.sell_price) : "不可出售");
    coin_->setVisible(hasPrice);
    lowerLine_->setY(description_->y() + description_->height() + 12);
    price_->setY(lowerLine_->y() + 12);
    coin_->setY(price_->y() - 10);

    switch (record->type) {
    case ItemType::EQUIPMENT: return setButton({"装备", "出售"});
    case ItemType::GEM: return setButton({"镶嵌", "合成"});
    case ItemType::HERO_CRYSTAL: return setButton({"使用", "出售"});
    case ItemType::CHEST: return setButton({"使用"});
    default: return setButton({"出售"});
    }
}

namespace {

struct Action {
    const char *label, *picture;
    const EventName<BaseItemVo&>* event;
};
constexpr Action ACTIONS[] = {{"使用", "btnUse", &BagDetailsView::ITEM_USE},
                              {"出售", "btnSell", &BagDetailsView::ITEM_SELL},
                              {"装备", "btnEquip", &BagDetailsView::ITEM_EQUIP},
                              {"镶嵌", "btnXiangqian", &BagDetailsView::ITEM_XIANGQIAN},
                              {"合成", "btnHecheng", &BagDetailsView::ITEM_HECHENG}};

const Action& actionOf(const std::string& label) {
    return *std::ranges::find_if(ACTIONS, [&](const Action& action) { return label == action.label; });
}

}   // namespace

// Side by side from the panel's foot upwards.
void BagDetailsView::setButton(const std::vector<std::string>& labels) {
    constexpr float FOOT = 480, APART = 8;
    buttons_->removeChildren();
    float height = -APART;
    for (const std::string& label : labels) {
        const auto button = make<GpuZenkaReelButton>("base_ui2_gpu", actionOf(label).picture);
        button->name = actionOf(label).picture;
        listenWith(button, GpuReelButton::MOUSE_CLICK, boundFor<>(bind(&BagDetailsView::onButton, label)), false, {});
        button->setY(height + APART);
        height = button->y() + button->height();
        buttons_->addChild(button);
    }
    buttons_->setY(FOOT - height);
}

void BagDetailsView::onButton(const std::string& label) {
    if (vo_) raise(*actionOf(label).event, *Ref<BaseItemVo>(vo_));
}

// ---- The tray

BagSellView::BagSellView() {
    Layout{"base_ui2_gpu", {slice("innerBg", {0, 0, 250, 506}), button("btnSell", {58, 430})}}.build(this);
    btnSell = static_cast<GpuReelButton*>(child("btnSell"));
    for (int i = 0; i < TRAY_CELLS; ++i) {
        const auto cell = addChild(make<BagItem>(i));
        cell->name = "tray" + std::to_string(i);
        cell->moveTo(28 + 107.f * static_cast<float>(i % TRAY_COLUMNS),
                     26 + BagItem::PITCH * static_cast<float>(i / TRAY_COLUMNS));
        listenWith(cell, BagItem::ONMOUSECLICK, boundFor<>(bind(&BagSellView::giveBack, i)), false, {});
        places_.push_back({cell});
    }
}

void BagSellView::addItem(BagItem* cell) {
    const auto free = std::ranges::find(places_, nullptr, &Place::from);
    if (free == places_.end()) return tell("售出栏已经放满！");
    free->from = cell;
    free->cell->setData(cell->vo());
    free->cell->showBugBorder();
    cell->setPreSelled(true);
}

void BagSellView::giveBack(int place) {
    Place& tray = places_[static_cast<std::size_t>(place)];
    if (!tray.from) return;
    std::exchange(tray.from, nullptr)->setPreSelled(false);
    tray.cell->setData(nullptr);
}

void BagSellView::clearAllData() {
    for (Place& place : places_) {
        place.from = nullptr;
        place.cell->setData(nullptr);
    }
}

std::vector<BaseItemVo*> BagSellView::getSelledList() const {
    std::vector<BaseItemVo*> all;
    for (const Place& place : places_)
        if (place.from) all.push_back(place.cell->vo());
    return all;
}

// ---- The window

// clang-format off
const Layout BagView::LAYOUT{"base_ui2_gpu", {
    control<BagListComponent>({}).as(&BagView::bagList).on(BagListComponent::ITEM_SELECTED, &BagView::showDetails),
    control<ZenkaScroller>({GRID.x, GRID.y}, GRID.width, GRID.height).as(&BagView::scroller_),
    button("btnSellBatch", {40, 462}).as(&BagView::btnSellBatch),
    button("btnCancelSellBatch", {40, 462}).as(&BagView::btnCancelSellBatch).hidden(),
    label({306, 476, 300}, {.size = 20, .align = Align::RIGHT, .bold = true}).as(&BagView::capacityText_),
    control<BagDetailsView>({632, 34}).as(&BagView::detailsUI),
    control<BagSellView>({BEYOND, 34}).as(&BagView::sellUI).hidden(),
}};
// clang-format on

void BagView::$createChildren() {
    build(LAYOUT);
    containerSprite->setClip(INSIDE);   // on a wide screen, the tray would come from beside the window
    scroller_->vPageSize = BagItem::PITCH;
    scroller_->vScrollVisible = true;
}

void BagView::createList(int capacity, int all) {
    capacity_ = capacity;
    bagList->crateList(capacity, all);
    scroller_->setSrc(bagList->grid());
}

void BagView::setListData(const std::vector<BaseItemVo*>& records) {
    used_ = static_cast<int>(records.size());
    bagList->setListData(records);
    if (isSellModel_) {
        sellUI->clearAllData();
        bagList->setSellModel(true);
    } else if (!bagList->selectDefault()) {
        detailsUI->setData(nullptr);
    }
    showCapacity();
}

void BagView::showCapacity() {
    capacityText_->setText("背包容量：" + std::to_string(used_) + "/" + std::to_string(capacity_));
}

void BagView::showDetails(BaseItemVo& record) {
    if (isSellModel_) sellUI->addItem(bagList->selectedCell());
    else detailsUI->setData(&record);
}

void BagView::showOrHideSellUI() {
    isSellModel_ = !isSellModel_;
    btnSellBatch->setVisible(!isSellModel_);
    btnCancelSellBatch->setVisible(isSellModel_);
    bagList->setSellModel(isSellModel_);
    sellUI->clearAllData();
    Clock& clock = *stage()->clock;
    if (isSellModel_) {
        detailsUI->setVisible(false);
        sellUI->setVisible(true);
        clock.tween(sellUI, 0.5, {toX(TRAY)}, {.ease = Ease::BACK_OUT, .takeOver = true});
    } else {
        if (!bagList->selectDefault()) detailsUI->setData(nullptr);
        clock.tween(sellUI, 0.3, {toX(BEYOND)}, {.takeOver = true, .then = bind(&BagView::onTrayGone)});
    }
}

void BagView::onTrayGone() {
    sellUI->setVisible(false);
    detailsUI->setVisible(true);
}

void BagView::extendsBagSuccess(int index) {
    bagList->openTo(index);
    capacity_ = index + 1;
    showCapacity();
}

}   // namespace zenka
