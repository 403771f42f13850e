#include "game/workshop/equipmentdetailwindow.h"

#include "game/common/functiontype.h"
#include "game/common/gameclock.h"
#include "game/common/heroevents.h"
#include "game/common/heroqualityflag.h"
#include "game/heroes/formationevents.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/heromodel.h"
#include "game/resources/soundmanager.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/selectwindow.h"

namespace zenka {

using namespace layout;

namespace {

constexpr int WINGS = 6;
constexpr float WIDTH = 540, HEIGHT = 560, PAGE_X = 50, PAGE_Y = 152, TAB = 120;

int numberOf(const std::string& id) { return toInt(readNumber(id)); }

}   // namespace

// clang-format off
const Layout EquipmentDetailWindow::LAYOUT{"base_ui2_gpu", {
    slice("fullscreenRedBackImage", {10, 10, WIDTH - 20, HEIGHT - 20}),
    slice("heroListBackImage", {28, 138, WIDTH - 56, HEIGHT - 164}),
    slice("fullscreenBorderImage", {0, 0, WIDTH, HEIGHT}).untouchable(),
    control<ItemIcon>({40, 36}).as(&EquipmentDetailWindow::icon_),
    label({142, 30, 360}, {.size = 24, .bold = true}).as(&EquipmentDetailWindow::name_),
    label({142, 64, 360}, {.size = 18}).as(&EquipmentDetailWindow::attributes_),
    group({142, 94}, {
        button("stepsTab", {}).as(&EquipmentDetailWindow::stepsTab_).click(&EquipmentDetailWindow::checkShowView),
        button("gemsTab", {TAB, 0}).as(&EquipmentDetailWindow::gemsTab_).click(&EquipmentDetailWindow::showGeomView),
        button("gildTab", {2 * TAB, 0}).as(&EquipmentDetailWindow::gildTab_).click(&EquipmentDetailWindow::showDujinView),
    }).as(&EquipmentDetailWindow::tabs_),
    control<EquipmentQianghuaContent>({PAGE_X, PAGE_Y}).as(&EquipmentDetailWindow::equipmentQianghuaContent)
        .on(StepPreview::LEAVES, &EquipmentDetailWindow::hideView),
    control<EquipmentYuyiContent>({PAGE_X, PAGE_Y}).as(&EquipmentDetailWindow::equipmentYuyiContent)
        .on(StepPreview::LEAVES, &EquipmentDetailWindow::hideView),
    control<EquipmentShenjieContent>({PAGE_X, PAGE_Y}).as(&EquipmentDetailWindow::equipmentShenjieContent)
        .on(StepPreview::LEAVES, &EquipmentDetailWindow::hideView),
    control<EquipmentDujinContent>({PAGE_X, PAGE_Y}).as(&EquipmentDetailWindow::equipmentDujinContent),
    control<EquipmentGemoContent>({PAGE_X, PAGE_Y}).as(&EquipmentDetailWindow::equipmentGemoContent)
        .on(GemoHoleCell::GEOMADDCLICK, &EquipmentDetailWindow::onEmptyHole)
        .on(GemoHoleCell::GEOMSELECTED, &EquipmentDetailWindow::onGem)
        .on(GemoHoleCell::GEOMHECHENG, &EquipmentDetailWindow::onBetterGem),
    still("qianghuaEff", {17, 17}).from("base_effect_gpu").as(&EquipmentDetailWindow::strengthened_).untouchable()
        .on(FrameClip::END, &EquipmentDetailWindow::hideEffects),
    still("dujinEff", {17, 17}).from("base_effect_gpu").as(&EquipmentDetailWindow::gilded_).untouchable()
        .on(FrameClip::END, &EquipmentDetailWindow::hideEffects),
    still("shengjieEff", {17, 17}).from("base_effect_gpu").as(&EquipmentDetailWindow::rankedUp_).untouchable()
        .on(FrameClip::END, &EquipmentDetailWindow::hideEffects),
}};
// clang-format on

EquipmentDetailWindow::EquipmentDetailWindow() {
    build(LAYOUT);
    centre(WIDTH, HEIGHT);
    hideEffects();
    for (FrameClip* clip : {strengthened_, gilded_, rankedUp_}) clip->rate = 12, clip->loop = false;
    showPage(nullptr);
    for (GpuReelButton* change : {equipmentQianghuaContent->smallChangeButton,
                                  equipmentShenjieContent->smallChangeButton, equipmentYuyiContent->middleTihuan})
        listen(change, GpuReelButton::MOUSE_CLICK, &EquipmentDetailWindow::showSelectItemWindow);
    listen(equipmentDujinContent->bigFanhuiButton, GpuReelButton::MOUSE_CLICK, &EquipmentDetailWindow::checkShowView);
}

EquipmentDetailWindow::~EquipmentDetailWindow() = default;

void EquipmentDetailWindow::open(const Value::List& params) {
    auto* const piece =
        params.empty() ? nullptr : dynamic_cast<EquipmentVo*>(BackpackModel::getBagItemVo(params.front().asText()));
    if (!piece) return;
    EquipmentDetailWindow* const window = SYS::apps->addChild(make<EquipmentDetailWindow>());
    window->resetEquip(piece);
    window->showFromRight();
}

std::vector<EquipmentContent*> EquipmentDetailWindow::pages() const {
    return {equipmentQianghuaContent, equipmentYuyiContent, equipmentShenjieContent, equipmentDujinContent,
            equipmentGemoContent};
}

void EquipmentDetailWindow::resetEquip(EquipmentVo* equipment) {
    equipVO = equipment;
    for (EquipmentContent* page : pages()) page->resetEquip(equipment);
    if (const EquipmentStaticInfo* const row = equipment ? equipment->itemInfo() : nullptr) {
        icon_->setBase(row);
        icon_->loadPic(imageUrl(row->item_pic));
        name_->setText(row->item_name);
        name_->setColour(HeroQualityFlag::getColorByType(row->quality_colour + 1));
        attributes_->setMarkup(attributeText(AttributeHelp::getAttributeArr(row)));
    }
    checkShowView();
}

// A piece rises in rank once it has all levels of the one that it has.
void EquipmentDetailWindow::checkShowView() {
    const EquipmentStaticInfo* const row = equipVO ? equipVO->itemInfo() : nullptr;
    if (!row) showPage(nullptr);
    else if (row->equipment_type == WINGS) showPage(equipmentYuyiContent);
    else if (row->uplevel_id != "0") showPage(equipmentQianghuaContent);
    else showPage(equipmentShenjieContent);
}

void EquipmentDetailWindow::showPage(const EquipmentContent* shown) {
    for (EquipmentContent* page : pages()) page->setVisible(page == shown);
    const auto isOpen = [this](int feature) { return checkModel->checkFunctionOpen(std::to_string(feature)); };
    gemsTab_->setVisible(isOpen(FunctionType::BAO_SHI_XIANG_QIAN));
    gildTab_->setVisible(isOpen(FunctionType::DU_JIN));
    const bool isWings = shown == equipmentYuyiContent;   // these are only strengthened
    tabs_->setVisible(shown && !isWings && (gemsTab_->visible() || gildTab_->visible()));
    gemsTab_->setEnabled(shown != equipmentGemoContent);
    gildTab_->setEnabled(shown != equipmentDujinContent);
    stepsTab_->setEnabled(!gemsTab_->enabled() || !gildTab_->enabled());
}

// ---- another piece in its place

void EquipmentDetailWindow::showSelectItemWindow() {
    const auto pieces = BackpackModel::instance()->getEquipByType(equipVO->itemInfo()->equipment_type);
    if (pieces.empty()) return tell("没有可用的装备");
    if (!picker_) {
        picker_ = make<ItemSelectWindow>();
        picker_->darkenAll();
        listen(picker_, ItemSelectListScrollCell::ITEM_SELECTED, &EquipmentDetailWindow::onChosen);
    }
    addChild(picker_);
    picker_->initItemList(pieces);
    picker_->showFromRight();
}

void EquipmentDetailWindow::onChosen(ItemSelectListScrollCell& cell) {
    if (cell.equipmentVo) raise(REPLACE, *cell.equipmentVo);
}

// ---- gems

void EquipmentDetailWindow::onEmptyHole(GemoHoleCell& hole) {
    currentAddGemoCell = &hole;
    if (hole.holeNum() == GemoHoleCell::HOLES && equipVO->equipHoleObj.size() < GemoHoleCell::HOLES - 1)
        return tell("需要镶嵌满其他宝石孔");
    std::vector<BagItemVo*> gems;
    for (BaseItemVo* item : BackpackModel::instance()->getBagItemsByType(BackpackModel::GEMS)) {
        auto* const stack = dynamic_cast<BagItemVo*>(item);
        const auto* const row = stack ? dynamic_cast<const GemStaticInfo*>(stack->baseItemInfo()) : nullptr;
        if (row && row->attribute_type == hole.cellGemType()) gems.push_back(stack);
    }
    if (gems.empty()) return tell("背包中没有可镶嵌的宝石");
    if (!geomSelectWindow) {
        geomSelectWindow = make<GeomSelectWindow>();
        listen(geomSelectWindow, GeomSelectListScrollCell::ITEM_SELECTED, &EquipmentDetailWindow::onGemChosen);
    }
    addChild(geomSelectWindow);
    geomSelectWindow->initItemList(gems);
    geomSelectWindow->showFromRight();
}

void EquipmentDetailWindow::onGem(GemoHoleCell& hole) {
    currentAddGemoCell = &hole;
    raise(DELETEGEOM);
}

void EquipmentDetailWindow::onBetterGem(GemoHoleCell& hole) {
    currentAddGemoCell = &hole;
    raise(HECHENGGEOM);
}

// ---- effects

void EquipmentDetailWindow::showEffectMC(Effect kind) {
    hideEffects();
    FrameClip* const clip = kind == GILDED ? gilded_ : kind == RANKED_UP ? rankedUp_ : strengthened_;
    clip->setVisible(true);
    clip->setFrame(1);
    clip->playOn(gameClock());
}

void EquipmentDetailWindow::hideEffects() {
    for (FrameClip* clip : {strengthened_, gilded_, rankedUp_}) {
        clip->stop();
        clip->setVisible(false);
    }
}

// ---- its mediator

EquipmentDetailWindowMediator::EquipmentDetailWindowMediator() {
    listen(view, EquipmentDetailWindow::REPLACE, &EquipmentDetailWindowMediator::onReplace);
    const auto on = [this](GpuReelButton* button, auto handler) {
        listen(button, GpuReelButton::MOUSE_CLICK, handler);
    };
    on(view->equipmentQianghuaContent->smallXiechuButton, &EquipmentDetailWindowMediator::onTakeOff);
    on(view->equipmentShenjieContent->smallXiechuButton, &EquipmentDetailWindowMediator::onTakeOff);
    on(view->equipmentYuyiContent->middleXieChu, &EquipmentDetailWindowMediator::onTakeOff);
    on(view->equipmentQianghuaContent->smallQianghuaButton, &EquipmentDetailWindowMediator::onStrengthen);
    on(view->equipmentYuyiContent->middleQianghua, &EquipmentDetailWindowMediator::onStrengthen);
    on(view->equipmentShenjieContent->bigShenjieButton, &EquipmentDetailWindowMediator::onRankUp);
    on(view->equipmentDujinContent->bigDujinButton, &EquipmentDetailWindowMediator::onGild);
    on(view->equipmentGemoContent->tihuanButton, &EquipmentDetailWindowMediator::onBestGems);
    listen(view, EquipmentDetailWindow::ADDGEOM, &EquipmentDetailWindowMediator::onAddGem);
    listen(view, EquipmentDetailWindow::DELETEGEOM, &EquipmentDetailWindowMediator::onRemoveGem);
    listen(view, EquipmentDetailWindow::HECHENGGEOM, &EquipmentDetailWindowMediator::onUpgradeGem);
    listen(everywhere, FactoryDataEvent::xiangqianSucced, &EquipmentDetailWindowMediator::onGemSet);
    listen(everywhere, FactoryDataEvent::xiechuSucced, &EquipmentDetailWindowMediator::onGemRemoved);
    listen(everywhere, FactoryDataEvent::gemShengjiSucced, &EquipmentDetailWindowMediator::onGemUpgraded);
    listen(everywhere, BackpackDataEvent::ONE_KEY_EXCHANGE_GEM_BACK, &EquipmentDetailWindowMediator::onBestGemsSet);
    listen(everywhere, FactoryDataEvent::qianghuaSucced, &EquipmentDetailWindowMediator::onStrengthened);
    listen(everywhere, FactoryDataEvent::shengjieSucced, &EquipmentDetailWindowMediator::onRankedUp);
    listen(everywhere, FactoryDataEvent::dujinSucced, &EquipmentDetailWindowMediator::onGilded);
}

void EquipmentDetailWindowMediator::onReplace(EquipmentVo& chosen) {
    const HeroVo* const wearer = heroModel->getHeroByUserHeroId(view->equipVO->userHeroId);
    if (!wearer) return;
    SoundManager::getInstance()->playSound("equip_dress");
    heroModel->takeOnEquip(wearer->userHeroId, numberOf(chosen.itemStaticId()), chosen.itemSoleId,
                           bind(&EquipmentDetailWindowMediator::onReplaced, &chosen),
                           chosen.itemInfo()->equipment_type);
}

void EquipmentDetailWindowMediator::onReplaced(EquipmentVo* chosen) {
    SoundManager::getInstance()->playSound("equip_dress");
    view->resetEquip(chosen);
    here->raise(NewFormationHandlerEvent::TIHUAN_EQUIPMENT_SUCESS, *chosen);
}

void EquipmentDetailWindowMediator::onTakeOff() {
    if (bagModel->isFull()) return tell("背包已满");
    EquipmentVo& piece = *view->equipVO;
    heroModel->takeOffEquip(piece.userHeroId, numberOf(piece.itemStaticId()), piece.itemSoleId,
                            bindToTheEnd(&EquipmentDetailWindowMediator::onTakenOff, &piece),
                            piece.itemInfo()->equipment_type);
}

void EquipmentDetailWindowMediator::onTakenOff(EquipmentVo* piece, const Value& reply) {
    if (reply["s"].asInt() != 0) return;
    SoundManager::getInstance()->playSound("equip_dress");
    heroModel->updateHeroEquip(piece->userHeroId, "", piece->itemInfo()->equipment_type);
    piece->equipmentStatus = piece->userHeroId = 0;
    view->hideView();
    everywhere->raise(HeroBoardEvent::TAKE_OFF_SUCCESS);
}

void EquipmentDetailWindowMediator::succeeded(EquipmentDetailWindow::Effect effect) {
    SoundManager::getInstance()->playSound("made_qianghua");
    view->showEffectMC(effect);
    view->resetEquip(view->equipVO);
}

void EquipmentDetailWindowMediator::onStrengthened() {
    tell("强化成功");
    succeeded(EquipmentDetailWindow::STRENGTHENED);
    everywhere->raise(HeroDataEvent::HREODATAISUPDATE);
}

void EquipmentDetailWindowMediator::onRankedUp() {
    tell("升阶成功");
    succeeded(EquipmentDetailWindow::RANKED_UP);
}

void EquipmentDetailWindowMediator::onGilded() {
    succeeded(EquipmentDetailWindow::GILDED);
    view->showDujinView();   // he may go on
    everywhere->raise(HeroDataEvent::HREODATAISUPDATE);
}

// ---- gems, in its holes

void EquipmentDetailWindowMediator::onRemoveGem() {
    ItemModule::getInstance()->showGemoItem(view->currentAddGemoCell->gemInfo,
                                            bind(&EquipmentDetailWindowMediator::removeGem));
}

void EquipmentDetailWindowMediator::removeGem() {
    const GemStaticInfo* const gem = view->currentAddGemoCell->gemInfo;
    if (!gem) return;
    if (!checkModel->checkBackPackEnough({gem->item_id})) return tell("背包空间不足");
    here->raise(FactoryPanelEvent::XIECHU, *view->equipVO, hole());
}

void EquipmentDetailWindowMediator::onBestGems() { bagModel->oneKeyExchangeGem(view->equipVO->itemSoleId); }

void EquipmentDetailWindowMediator::onGemSet() {
    SoundManager::getInstance()->playSound("diamond_in_out");
    view->showEffectMC();
    view->equipmentGemoContent->resetEquip(view->equipVO);
}

void EquipmentDetailWindowMediator::onGemRemoved() {
    SoundManager::getInstance()->playSound("diamond_in_out");
    view->equipmentGemoContent->resetEquip(view->equipVO);
}

void EquipmentDetailWindowMediator::onGemUpgraded() {
    tell("宝石升级成功");
    view->equipmentGemoContent->resetEquip(view->equipVO);
}

void EquipmentDetailWindowMediator::onBestGemsSet() {
    view->resetEquip(view->equipVO);
    view->showGeomView();
    view->showEffectMC();
}

}   // namespace zenka
