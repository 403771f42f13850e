/*
 * Lets the player pick a hero, a piece of equipment or a pet from a list that slides in over a
 * cover with a hole in it. The base window builds cover, frame and scroller and takes its
 * positions from the Place that each derived window hands it. The init methods turn what they are
 * given into cells, leaving out what can't be chosen, and pass them to setCells. When a cell
 * reports that it was selected, the window hides itself.
 */
#include "game/heroes/selectwindow.h"

#include "game/common/heroqualityflag.h"
#include "game/common/zenkastage.h"
#include "game/companions/heropetvo.h"
#include "game/heroes/leftherolist.h"
#include "game/player/attributehelp.h"
#include "game/ui/processbar.h"
#include "game/ui/zenkascroller.h"
#include "runtime/device/program.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {

// PITCH is both the height of a row in the list and the page size of the scroller, so a page is
// one row.
constexpr float PITCH = 148, TOP = 100;

float screenWidth() { return static_cast<float>(Core::stage()->scaledWidth()); }
// Half of what the stage has beyond the 960 units that the positions are made for. A stage 1136
// wide gives 88.
float middle() { return (screenWidth() - 960) / 2; }
std::string imageUrl(const std::string& file) { return ZenkaConfig::getInstance()->IMAGE_FOLDER() + file; }

}   // namespace

// A quad with alpha 0 fills the hole, so what lies beneath stays in view although the cover has no
// gap in it.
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
    scroller_->vPageSize = PITCH;
    // The hole is given within the 960 units and has to move with the centred screen: x 33 becomes
    // 121 on a stage 1136 wide.
    Rect light = place.light;
    light.x += middle();
    hole_->reSizeMaskBack(screenWidth(), static_cast<float>(Core::stage()->scaledHeight()), light);
    // The open position is shifted like the hole, but the one away is a place on the stage itself
    // and is taken as it is.
    slides(hole_, content_, middle() + place.open, place.away);
}

// Makes a new list each time and goes back to its first row, wherever the earlier one had been
// scrolled to.
void SelectWindow::setCells(const std::vector<Ref<SelectCell>>& cells) {
    const auto list = make<List>(PITCH);
    for (const auto& cell : cells) list->add(cell);
    scroller_->setSrc(list);
    scroller_->goToVPage(0, false);
}

// ---- heroes

// clang-format off
const Layout HeroSelectListScrollCell::LAYOUT{{
    still("heroListCellBackMovie", {}).as(&HeroSelectListScrollCell::back),
    control<HeroQualityIcon>({16, 14}).as(&HeroSelectListScrollCell::head_).untouchable(),
    label({23, 110, 75}, {.size = 20, .align = Align::CENTER}).as(&HeroSelectListScrollCell::level_),
    label({126, 24, 247}, {.size = 26, .align = Align::CENTER}).as(&HeroSelectListScrollCell::name_),
    control<ZenkaProcessBarComponent>({126, 78}, 247.f).as(&HeroSelectListScrollCell::bar_),
    label({126, 79, 247}, {.size = 20, .align = Align::CENTER, .outline = 1}).as(&HeroSelectListScrollCell::exp_),
}};
// clang-format on

HeroSelectListScrollCell::HeroSelectListScrollCell(HeroCopyVO* copy) : heroVO(copy) {
    // The copy must carry a hero with a table row; both are read without a check.
    LAYOUT.build(this);
    const HeroVo& hero = *copy->heroVO;
    head_->setStarNum(toInt(hero.star_level()));
    head_->changeHeroHead(imageUrl(hero.heroInfo()->icon_id));
    name_->setText(hero.hero_name());
    name_->setColour(HeroQualityFlag::getColorByType(hero.heroInfo()->type));
    level_->setText("LV " + std::to_string(hero.level));
    const unsigned exp = hero.exp, next = hero.exp_next_level();
    // Both numbers become floats before the division: 30 of 120 gives 0.25, where whole numbers
    // would give 0.
    bar_->setPercent(static_cast<float>(exp) / static_cast<float>(next));
    exp_->setText(std::to_string(exp) + "/" + std::to_string(next));
}

// Comes in from beyond the right edge. The hole ends at 33 + 232 = 265, so the list, resting at
// 280, leaves it uncovered.
HeroSelectWindow::HeroSelectWindow()
    : SelectWindow({.away = screenWidth(), .open = 280, .light = {33, 135, 232, 445}}) {
    listen(this, HeroSelectListScrollCell::HERO_SELECTED, &HeroSelectWindow::hideView);
}

// Copies whose fieldNum isn't 0 get no row. The others keep the order in which they were given.
void HeroSelectWindow::initHeroList(const std::vector<Ref<HeroCopyVO>>& heroes) {
    std::vector<Ref<SelectCell>> cells;
    for (const auto& hero : heroes)
        if (hero->fieldNum == 0) cells.push_back(make<HeroSelectListScrollCell>(hero.get()));
    setCells(cells);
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
    // The row must exist; initItemList leaves out pieces that have none.
    const EquipmentStaticInfo& row = *equipment->itemInfo();
    // The table's quality is one lower than the number that getColorByType takes, so quality 0
    // asks for colour 1. Pets are counted the same way.
    const Colour colour = HeroQualityFlag::getColorByType(row.quality_colour + 1);
    show(imageUrl(row.item_pic), row.item_name, {.size = 24, .colour = colour, .bold = true});
    std::string text;
    // Two attributes share a line: the count is raised before it is tested, so the second, fourth
    // and so on are followed by a break. Of three, the last stands alone on the second line.
    for (int i = 0; const AttributeRow& attribute : AttributeHelp::getAttributeArr(&row))
        text += attribute.name + "<font color='#BFF54C'>+" + std::to_string(toInt(attribute.value)) + "</font> " +
                (++i % 2 ? "" : "<br>");
    attributes_->setMarkup(text);
}

// A pet fills growth_ and level_ and leaves attributes_ blank. That one overlaps growth_, so a
// cell may use just one of them.
ItemSelectListScrollCell::ItemSelectListScrollCell(HeroPetVO* pet) : heroPetVO(pet) {
    show(pet->pet_icon_url(), pet->pet_name, {.size = 22, .colour = HeroQualityFlag::getColorByType(pet->type() + 1)});
    level_->setText("LV " + std::to_string(pet->pet_current_Lv()));
    growth_->setText("成长 " + std::to_string(pet->currentGrowValue) + " / " + std::to_string(pet->maxGrowValue));
}

// Both constructors call this before they touch a label, because the layout is built here.
void ItemSelectListScrollCell::show(const std::string& url, const std::string& name, const TextStyle& style) {
    LAYOUT.build(this);
    icon_->loadPic(url);
    name_->setStyle(style);
    name_->setText(name);
    // Measured after style and text are set, since both change the width. A name 120 wide gets a
    // strip of 150.
    titleBack_->setWidth(name_->textWidth() + 30);
}

// Comes from the left, where -500 hides the whole frame of 478. At rest it reaches from 200 to 678
// and stays clear of the hole at 704.
ItemSelectWindow::ItemSelectWindow() : SelectWindow({.away = -500, .open = 200, .light = {704, 120, 230, 410}}) {
    listen(this, ItemSelectListScrollCell::ITEM_SELECTED, &ItemSelectWindow::hideView);
}

void ItemSelectWindow::initItemList(const std::vector<EquipmentVo*>& equipment) {
    std::vector<Ref<SelectCell>> cells;
    for (EquipmentVo* piece : equipment)
        if (piece->itemInfo()) cells.push_back(make<ItemSelectListScrollCell>(piece));
    setCells(cells);
}

// Each pet gets a row, so the list must hold no null: the cell reads its pet at once.
void ItemSelectWindow::initPetList(const std::vector<HeroPetVO*>& pets) {
    std::vector<Ref<SelectCell>> cells;
    for (HeroPetVO* pet : pets) cells.push_back(make<ItemSelectListScrollCell>(pet));
    setCells(cells);
}

// The same call as in the constructor but without a hole, so the cover is closed over the whole
// stage.
void ItemSelectWindow::darkenAll() {
    hole_->reSizeMaskBack(screenWidth(), static_cast<float>(Core::stage()->scaledHeight()));
}

}   // namespace zenka
