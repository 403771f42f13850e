#include "game/workshop/gemoholes.h"

#include "game/common/gameclock.h"
#include "game/common/heroqualityflag.h"
#include "game/common/zenkastage.h"
#include "game/player/checkmodel.h"
#include "game/tables/tables.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/zenkascroller.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float PITCH = 107, BOARD_WIDTH = 692, BOARD_HEIGHT = 523;
constexpr int IN_LINE = 4;
constexpr double COMES = 0.3, GOES = 0.2;   // seconds

std::string levelText(const GemStaticInfo& gem) { return "LV" + std::to_string(gem.item_level); }

}   // namespace

// ---- a hole

// clang-format off
const Layout GemoHoleCell::LAYOUT{"base_ui2_gpu", {
    control<ItemIcon>({}).as(&GemoHoleCell::icon_).on(ItemIcon::ONMOUSECLICK, &GemoHoleCell::onTap),
    text("封印", {0, 28, 84}, {.size = 25, .colour = 0x666666, .align = Align::CENTER}).as(&GemoHoleCell::seal_).untouchable(),
    image("addButton2", {20, 10}).as(&GemoHoleCell::addButton_).untouchable(),
    control<MouseIntractiveSprite>({50, 46}).named("upgradeGem").as(&GemoHoleCell::upgrade_)
        .on(MouseIntractiveSprite::ONMOUSECLICK, &GemoHoleCell::onUpgrade),
}};
// clang-format on

GemoHoleCell::GemoHoleCell(int index) : index(index) {
    LAYOUT.build(this);
    icon_->setItemNumLabelY(3);
    const LayoutPictures pictures("base_ui2_gpu");
    if (holeNum() == HOLES)
        icon_->addChildAt(make<Image>(pictures.texture("GemSpecialBG")), 1)->moveTo(2, 2);   // on its back
    upgrade_->addChild(make<Image>(pictures.texture("UpgradeIcon")));
    Display* const title = addChild(make<Image>(pictures.texture("GemTitle_" + std::to_string(holeNum()))));
    title->name = "title";
    title->moveTo(9, 54);
    title->setTouchable(false);
}

int GemoHoleCell::cellGemType() const {
    const GemHoleOpenInfo* const row = tables().getGemHoleOpenInfoByholeNum(holeNum());
    return row ? row->hole_type : 0;
}

void GemoHoleCell::show(EquipmentVo& piece) {
    equipVo = &piece;
    isOpen_ = index < piece.itemInfo()->gem_hole_num();
    const auto gem = piece.equipHoleObj.find(std::to_string(holeNum()));
    gemInfo = isOpen_ && gem != piece.equipHoleObj.end() ? tables().gemStaticInfoDic[gem->second] : nullptr;

    icon_->loadPic(gemInfo ? imageUrl(gemInfo->item_pic) : "");
    icon_->setItemNum(gemInfo ? levelText(*gemInfo) : "");
    seal_->setVisible(!isOpen_);
    addButton_->setVisible(isOpen_ && !gemInfo);
    child("title")->setVisible(isOpen_ && !gemInfo);
    // The one in the hole counts, too.
    const HechengInfo* const way = gemInfo ? tables().hechengInfoDic[gemInfo->item_id].get() : nullptr;
    upgrade_->setVisible(way && checkModel->checkItemEnough(gemInfo->item_id, way->item_count - 1));
}

void GemoHoleCell::onTap() {
    if (!equipVo) return;
    if (!isOpen_) tellWhatOpensIt();
    else raiseUp(gemInfo ? GEOMSELECTED : GEOMADDCLICK, *this);
}

void GemoHoleCell::tellWhatOpensIt() const {
    const GemHoleOpenInfo* const need = tables().getGemHoleOpenInfoByholeNum(holeNum());
    if (!need) return;
    for (const auto& [id, row] : tables().equipStaticInfoDic) {
        if (row->equipment_level != need->need_level || row->stage_count != need->need_stage ||
            row->equipment_type != equipVo->itemInfo()->equipment_type || row->item_id.substr(1, 1) != "1")
            continue;
        const char* const colour = HeroQualityFlag::HTML_COLCORARR[static_cast<std::size_t>(row->quality_colour + 1)];
        return tell(std::string("装备达到<font color='") + colour + "'>" + row->item_name + "</font>自动开启");
    }
}

// ---- all of them

// clang-format off
const Layout EquipmentGemoContent::LAYOUT{"base_ui2_gpu", {
    image("icon_baoshi", {165, 6}),
    button("yijiantihuanButton", {140, 316}).as(&EquipmentGemoContent::tihuanButton),
}};
// clang-format on

EquipmentGemoContent::EquipmentGemoContent() {
    LAYOUT.build(this);
    for (int i = 0; i < GemoHoleCell::HOLES; ++i) {
        GemoHoleCell* const hole = addChild(make<GemoHoleCell>(i));
        hole->name = "hole" + std::to_string(hole->holeNum());
        hole->moveTo(17 + static_cast<float>(i % IN_LINE) * PITCH, 70 + static_cast<float>(i / IN_LINE) * PITCH);
        holes_[static_cast<std::size_t>(i)] = hole;
    }
}

void EquipmentGemoContent::update(const EquipmentStaticInfo&) {
    for (GemoHoleCell* hole : holes_) hole->show(*equipVO);
}

// ---- the list of gems

GeomSelectListScrollCell::GeomSelectListScrollCell(BagItemVo* gems) : bagItemVO(gems) {
    const auto& row = dynamic_cast<const GemStaticInfo&>(*gems->baseItemInfo());
    loadPic(imageUrl(row.item_pic));
    setItemNum(std::to_string(gems->itemCount()));
    Label* const level = addChild(make<Label>(levelText(row), TextStyle{.size = 20, .outline = 1}));
    level->moveTo(6, 2);
}

// clang-format off
const Layout GeomSelectWindow::LAYOUT{"base_ui2_gpu", {
    control<Quad>({}, 1.f, 1.f).as(&GeomSelectWindow::mask_).alpha(0),
    group({}, {
        slice("fullscreenRedBackImage", {10, 10, BOARD_WIDTH - 20, BOARD_HEIGHT - 20}),
        slice("fullscreenBorderImage", {0, 0, BOARD_WIDTH, BOARD_HEIGHT}).untouchable(),
        control<ZenkaScroller>({61, 44}, 570.f, 435.f).as(&GeomSelectWindow::scroller_),
        button("closeButtonNew", {BOARD_WIDTH - 50, -14}).click(&GeomSelectWindow::hideView),
    }).as(&GeomSelectWindow::content_),
}};
// clang-format on

GeomSelectWindow::GeomSelectWindow() {
    LAYOUT.build(this);
    const auto width = screenWidth(), height = screenHeight();
    mask_->setWidth(width);
    mask_->setHeight(height);
    content_->moveTo((width - BOARD_WIDTH) / 2, (height - BOARD_HEIGHT) / 2);
    setAlpha(0);
    listen(mask_, Touch::EVENT, &GeomSelectWindow::onMask);
    listen(this, GeomSelectListScrollCell::ITEM_SELECTED, &GeomSelectWindow::hideView);
}

void GeomSelectWindow::initItemList(const std::vector<BagItemVo*>& gems) {
    const auto list = make<List>(List::Lines{.pitch = 95, .cells = 6, .cellPitch = 95});
    for (BagItemVo* each : gems) list->add(make<GeomSelectListScrollCell>(each));
    scroller_->setSrc(list);
}

void GeomSelectWindow::showFromRight() {
    setVisible(true);
    setTouchable(true);
    gameClock()->tween(this, COMES, {toAlpha(1)}, {.takeOver = true});
}

void GeomSelectWindow::hideView() {
    setTouchable(false);
    gameClock()->tween(this, GOES, {toAlpha(0)}, {.takeOver = true, .then = bind(&GeomSelectWindow::onHidden)});
}

void GeomSelectWindow::onMask(const Touch& touch) {
    if (tap_.follow(touch)) hideView();
}

}   // namespace zenka
