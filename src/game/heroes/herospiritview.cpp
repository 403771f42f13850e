#include "game/heroes/herospiritview.h"

#include "game/common/heroqualityflag.h"
#include "game/common/zenkastage.h"
#include "game/heroes/formationmiddlemc.h"
#include "game/heroes/spiritcallview.h"
#include "game/resources/htmltext.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/efficttool.h"
#include "game/ui/popupmanager.h"

namespace zenka {

using namespace layout;

namespace {

constexpr int SLOTS_A_ROW = 4, DEPOT_A_ROW = 3;
constexpr Point SLOTS{10, 332}, SLOT_PITCH{92.7f, 96.85f};
constexpr Point DEPOT{396, 46}, DEPOT_PITCH{85, 128.25f};
constexpr Colour HINT = 0xB8C4C4;

Point cellAt(Point first, Point pitch, int index, int aRow) {
    return {first.x + pitch.x * static_cast<float>(index % aRow), first.y + pitch.y * static_cast<float>(index / aRow)};
}

}   // namespace

// ---- the cells

BigSprite::BigSprite() : slotCell(addCells<SlotCell>()), depotCell(addCells<DepotCell>()) {
    for (int i = 0; i < HeroVo::FAIRY_SLOTS; ++i)
        add(slotCell, FairyModel::HERO, i + 1, cellAt(SLOTS, SLOT_PITCH, i, SLOTS_A_ROW));
}

void BigSprite::showDepotCell(const FairyModel::Cells& depot) {
    for (int i = 0; i < std::ssize(depot); ++i)
        add(depotCell, FairyModel::PERMANENT, i + 1, cellAt(DEPOT, DEPOT_PITCH, i, DEPOT_A_ROW))
            ->setVo(depot[static_cast<std::size_t>(i)]);
}

void BigSprite::showSlotCell(HeroVo* hero) {
    endDrag();   // it may be another hero's spirit
    const StaticInfoManager& tables = *StaticInfoManager::getInstance();
    const int maxSlot = tables.getFairyMaxSlotByHeroLv(static_cast<int>(hero->level));
    for (std::size_t i = 0; i < hero->heroFairyInfo.size(); ++i) {
        SpiritItem* const cell = slotCell->cell(i);
        const FairyHeroSlotInfo* const row = tables.getSlotInfoBySlotId(cell->index);
        cell->hero = hero;
        cell->setVo(hero->heroFairyInfo[i]);
        cell->setLock(cell->index > maxSlot, row ? row->open_level : 0);
        cell->slotType = row ? row->slot_type : cell->fairy_slot_id();
    }
}

// ---- the page

// clang-format off
const Layout HeroSpiritView::LAYOUT{"new_battleformation_gpu", {
    image("spiritBg", {}),
    control<HeroPicture>({57, 20}).as(&HeroSpiritView::pic).untouchable(),
    label({0, 8, 384}, {.size = 24, .align = Align::CENTER, .outline = 1}).as(&HeroSpiritView::name_),
    text("灵力：", {12, 274}, {.size = 20, .outline = 1}),
    label({72, 274, 120}, {.size = 20, .colour = 0xFFE0A0, .outline = 1}).as(&HeroSpiritView::txtPower),
    text("拖动精灵至孔位装备", {0, 310, 384}, {.size = 16, .colour = HINT, .align = Align::CENTER}),
    text("拖动精灵相互覆盖吞噬", {390, 16, 266}, {.size = 16, .colour = HINT, .align = Align::CENTER}),
    button("btnCallSpirit", {443, 470}).as(&HeroSpiritView::btnCallSpirit),
    control<BigSprite>({}).as(&HeroSpiritView::bigCell),
}};
// clang-format on

HeroSpiritView::HeroSpiritView() {
    constexpr float PICTURE = 0.78f;
    LAYOUT.build(this);
    pic->setScale(PICTURE);
    txtPower->setText("0");
}

void HeroSpiritView::setHeroData(HeroVo* hero) {
    constexpr int SIZE = 24;
    heroVo = hero;
    pic->show(hero->heroInfo());
    const int stars = toInt(hero->star_level());
    const std::string name = HtmlText::plain(hero->hero_name()) + (stars > 0 ? " " + std::to_string(stars) + "星" : "");
    name_->setMarkup(HtmlText::format(name, HeroQualityFlag::getColorByType(std::max(1, stars)), SIZE) +
                     HtmlText::format("   LV" + std::to_string(hero->level), HtmlText::Yellow, SIZE));
    txtPower->setText(power());
    bigCell->showSlotCell(hero);
}

std::string HeroSpiritView::power() const {
    int sum = 0;
    for (const auto& fairy : heroVo->heroFairyInfo)
        if (fairy) sum += fairy->curExp();
    return std::to_string(sum);
}

void HeroSpiritView::showPower() {
    if (heroVo) EffictTool::textEffict(txtPower, power());
}

// ---- its mediator

HeroSpiritMediator::HeroSpiritMediator() {
    listen(view->btnCallSpirit, GpuReelButton::MOUSE_CLICK, &HeroSpiritMediator::onCallSpirit);
    listen(view->bigCell, SpiritBoard::FINDSPIRITITEM, &HeroSpiritMediator::onDropped);
    listen(view->bigCell, SpiritBoard::CLICKSPIRITITEM, &HeroSpiritMediator::onTapped);
    listen(everywhere, FairyEvent::FAIRY_SLOT_SECCESS, &HeroSpiritMediator::onMoved);
    listen(everywhere, FairyEvent::FAIRY_PMT_SUCCESS, &HeroSpiritMediator::onMoved);
    if (fairyModel->callData()) onReady();
    else fairyModel->viewFairy(bind(&HeroSpiritMediator::onReady));
}

void HeroSpiritMediator::onTapped(SpiritItem& cell) {
    Core::stage()->addChild(make<SpiritItemDetail>(*cell.vo()))->showFromRight();
}

// When the first view had failed, it is asked for again.
void HeroSpiritMediator::onCallSpirit() {
    if (fairyModel->callData()) return openCall();
    fairyModel->viewFairy(bind(&HeroSpiritMediator::onLate));
}

void HeroSpiritMediator::onLate() {
    onReady();
    openCall();
}

void HeroSpiritMediator::openCall() {
    PopupManager::getInstance()->showPanel<SpiritCallView>({.parent = view, .modal = true});
}

void HeroSpiritMediator::onDropped(SpiritItem& from, SpiritItem& to) {
    HeroVo* const hero = from.type == FairyModel::HERO || to.type == FairyModel::HERO ? view->heroVo.get() : nullptr;
    if (to.vo()) view->bigCell->showComfirm(fairyModel, from, to, hero);
    else SpiritBoard::send(*fairyModel, from, to, hero);
}

}   // namespace zenka
