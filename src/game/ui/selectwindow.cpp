#include "game/ui/selectwindow.h"

#include "game/common/gameclock.h"
#include "game/common/heroqualityflag.h"
#include "game/common/zenkastage.h"
#include "game/player/attributehelp.h"
#include "game/player/heropetvo.h"
#include "game/ui/processbar.h"
#include "game/ui/zenkascroller.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float CHOICE_PITCH = 148, TOP = 100;

float middle() { return (screenWidth() - 960) / 2; }

}   // namespace

void formation::HoleMaskBack::cut(const Rect& hole) {
    zenka::HoleMaskBack::cut(hole);
    Quad* const plug = addChild(make<Quad>(hole.width, hole.height));
    plug->moveTo(hole.x, hole.y);
    plug->setAlpha(0);
}

// ---- the window

// clang-format off
const Layout SelectWindow::LAYOUT{{
    control<formation::HoleMaskBack>({}).as(&SelectWindow::hole_),
    group({0, TOP}, {
        slice("popWindowBackImage", {10, 10, 458, 498}),
        slice("heroListBackImage", {24, 24, 430, 470}),
        control<ZenkaScroller>({31, 36}, 425.f, 442.f).as(&SelectWindow::scroller_),
        slice("fullscreenBorderImage", {0, 0, 478, 518}).untouchable(),
    }).as(&SelectWindow::content_),
}};
// clang-format on

SelectWindow::SelectWindow(const Place& place) {
    LAYOUT.build(this);
    scroller_->vPageSize = CHOICE_PITCH;
    Rect light = place.light;
    light.x += middle();
    hole_->reSizeMaskBack(screenWidth(), screenHeight(), light);
    slides(hole_, content_, middle() + place.open, place.away);
}

void SelectWindow::setCells(const std::vector<Ref<SelectCell>>& cells) {
    const auto list = make<List>(CHOICE_PITCH);
    for (const auto& cell : cells) list->add(cell);
    scroller_->setSrc(list);
    scroller_->goToVPage(0, false);
}

// ---- equipment and pets

// clang-format off
const Layout ItemSelectListScrollCell::LAYOUT{{
    still("equipListCellBackMovie", {}).as(&ItemSelectListScrollCell::back),
    image("equipListCellBackTitleImage", {108, 14}).as(&ItemSelectListScrollCell::titleBack_),
    control<ItemIcon>({16, 18}).as(&ItemSelectListScrollCell::icon_).untouchable(),
    label({122, 18, 208}).as(&ItemSelectListScrollCell::name_),
    label({330, 20, 80}, {.size = 22, .colour = 0xFFFF00}).as(&ItemSelectListScrollCell::level_),
    label({122, 62, 260}, {.size = 22}).as(&ItemSelectListScrollCell::growth_),
    label({122, 58, 280}, {.size = 18}).as(&ItemSelectListScrollCell::attributes_),
}};
// clang-format on

ItemSelectListScrollCell::ItemSelectListScrollCell(EquipmentVo* equipment) : equipmentVo(equipment) {
    const EquipmentStaticInfo& row = *equipment->itemInfo();
    const Colour colour = HeroQualityFlag::getColorByType(row.quality_colour + 1);
    show(imageUrl(row.item_pic), row.item_name, {.size = 24, .colour = colour, .bold = true});
    attributes_->setMarkup(attributeText(AttributeHelp::getAttributeArr(&row), 2));
}

ItemSelectListScrollCell::ItemSelectListScrollCell(HeroPetVO* pet) : heroPetVO(pet) {
    show(pet->pet_icon_url(), pet->pet_name, {.size = 22, .colour = HeroQualityFlag::getColorByType(pet->type() + 1)});
    level_->setText("LV " + std::to_string(pet->pet_current_Lv()));
    growth_->setText("成长 " + std::to_string(pet->currentGrowValue) + " / " + std::to_string(pet->maxGrowValue));
}

void ItemSelectListScrollCell::show(const std::string& url, const std::string& name, const TextStyle& style) {
    LAYOUT.build(this);
    icon_->loadPic(url);
    name_->setStyle(style);
    name_->setText(name);
    titleBack_->setWidth(name_->textWidth() + 30);
}

ItemSelectWindow::ItemSelectWindow() : SelectWindow({.away = -500, .open = 200, .light = {704, 120, 230, 410}}) {
    listen(this, ItemSelectListScrollCell::ITEM_SELECTED, &ItemSelectWindow::hideView);
}

void ItemSelectWindow::initItemList(const std::vector<EquipmentVo*>& equipment) {
    std::vector<Ref<SelectCell>> cells;
    for (EquipmentVo* piece : equipment)
        if (piece->itemInfo()) cells.push_back(make<ItemSelectListScrollCell>(piece));
    setCells(cells);
}

void ItemSelectWindow::initPetList(const std::vector<HeroPetVO*>& pets) {
    std::vector<Ref<SelectCell>> cells;
    for (HeroPetVO* pet : pets) cells.push_back(make<ItemSelectListScrollCell>(pet));
    setCells(cells);
}

void ItemSelectWindow::darkenAll() { hole_->reSizeMaskBack(screenWidth(), screenHeight()); }

}   // namespace zenka
