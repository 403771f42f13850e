#include "game/workshop/newfactoryview.h"

#include "game/common/gameclock.h"
#include "game/common/heroqualityflag.h"
#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/ui/featurewindows.h"
#include "game/ui/fittext.h"
#include "game/ui/zenkascroller.h"
#include "game/workshop/equipmentdetailwindow.h"

namespace zenka {

using namespace layout;

namespace {

const TextStyle NAME{.size = 24, .bold = true};

void showName(Label& label, const EquipmentStaticInfo& row) {
    label.setText(row.item_name);
    label.setColour(HeroQualityFlag::getColorByType(row.quality_colour + 1));
}

}   // namespace

// ---- a piece in the list

// clang-format off
const Layout NewFactoryItem::LAYOUT{"new_qianghua_gpu", {
    still("equipListCellBackMovie", {}).as(&NewFactoryItem::selectedBg),
    control<ItemIcon>({14, 18}).as(&NewFactoryItem::iconLoader).untouchable(),
    image("zhuangbei_Name_BG", {104, 10}),
    label({114, 12, 190}, NAME).as(&NewFactoryItem::equipName),
    label({110, 52, 200}, {.size = 18}).as(&NewFactoryItem::txtProperty),
    group({304, 4}, {
        control<HeroQualityIcon>({2, 0}).as(&NewFactoryItem::heroIcon),
        label({-14, 92, 120}, {.size = 16, .align = Align::CENTER, .bold = true, .outline = 1}).as(&NewFactoryItem::heroName),
    }).as(&NewFactoryItem::wearer_).untouchable(),
}};
// clang-format on

NewFactoryItem::NewFactoryItem(EquipmentVo* equipment) : data(equipment) {
    LAYOUT.build(this);
    update();
}

void NewFactoryItem::update() {
    const EquipmentStaticInfo& row = *data->itemInfo();
    iconLoader->loadPic(imageUrl(row.item_pic));
    showName(*equipName, row);
    txtProperty->setMarkup(attributeText(AttributeHelp::getAttributeArr(data.get()), 2));
    fitText(txtProperty, 200, 68);   // with many gems it has four lines

    const HeroVo* const hero = data->userHeroId > 0 ? HeroModel::getUserHeroVOByHeroId(data->userHeroId) : nullptr;
    wearer_->setVisible(hero);
    if (!hero) return;
    heroIcon->changeHeroHead(imageUrl(hero->heroInfo()->icon_id));
    heroIcon->setStarNum(toInt(hero->star_level()));
    heroName->setText(hero->hero_name());
    heroName->setColour(HeroQualityFlag::getColorByType(hero->heroInfo()->type));
}

// ---- the board

// clang-format off
const Layout QiangHuaPanel::LAYOUT{"base_ui2_gpu", {
    image("qianghuaYulanImage", {70, 0}),
    control<StepPreview>({24, 70}).as(&QiangHuaPanel::preview_),
    button("middleQianghua", {145, 300}).as(&QiangHuaPanel::qianghuaBtn),
}};

const Layout ShengJiePanel::LAYOUT{"base_ui2_gpu", {
    image("shenjieYulanImage", {70, 0}),
    control<StepPreview>({6, 54}).as(&ShengJiePanel::preview_),
    button("smallShenjieButton1", {145, 300}).as(&ShengJiePanel::bigShenjieButton),
}};

const Layout NewFactoryBoard::LAYOUT{"new_qianghua_gpu", {
    slice("innerBg", {0, 0, 462, 530}),
    image("dujin_level_Bg", {126, 20}),
    control<ItemIcon>({28, 28}).as(&NewFactoryBoard::iconLoader),
    label({142, 30, 290}, NAME).as(&NewFactoryBoard::EquipName),
    label({142, 66, 290}, {.size = 18}).as(&NewFactoryBoard::currentProperty),
    control<QiangHuaPanel>({14, 146}).as(&NewFactoryBoard::qianghuaPanel).hidden(),
    control<ShengJiePanel>({14, 146}).as(&NewFactoryBoard::shengJiePanel).hidden(),
    still("qianghuaEff", {5, 9}).from("base_effect_gpu").as(&NewFactoryBoard::_qianghuaEffectMC).untouchable().hidden()
        .on(FrameClip::END, &NewFactoryBoard::hideEffect),
}};
// clang-format on

NewFactoryBoard::NewFactoryBoard() {
    LAYOUT.build(this);
    _qianghuaEffectMC->rate = 12;
    _qianghuaEffectMC->loop = false;
}

void NewFactoryBoard::setData(EquipmentVo* equipment) {
    _data = equipment;
    update();
}

void NewFactoryBoard::update() {
    if (!_data) return;
    const EquipmentStaticInfo& row = *_data->itemInfo();
    iconLoader->loadPic(imageUrl(row.item_pic));
    showName(*EquipName, row);
    currentProperty->setMarkup(attributeText(AttributeHelp::getAttributeArr(&row)));
    const bool hasLevels = row.uplevel_id != "0";
    qianghuaPanel->setVisible(hasLevels);
    shengJiePanel->setVisible(!hasLevels);
    if (hasLevels) qianghuaPanel->update(row);
    else shengJiePanel->update(row);
}

void NewFactoryBoard::showEffectMC() {
    _qianghuaEffectMC->setVisible(true);
    _qianghuaEffectMC->setFrame(1);
    _qianghuaEffectMC->playOn(gameClock());
}

void NewFactoryBoard::hideEffect() {
    _qianghuaEffectMC->stop();
    _qianghuaEffectMC->setVisible(false);
}

// ---- the screen

// clang-format off
const Layout NewFactoryView::LAYOUT{"new_qianghua_gpu", {
    control<ZenkaScroller>({28, 28}, 430.f, 512.f).as(&NewFactoryView::list_),
    control<NewFactoryBoard>({474, 20}).as(&NewFactoryView::board),
}};
// clang-format on

void NewFactoryView::showEquipmentList(const std::vector<EquipmentVo*>& pieces) {
    const auto list = make<List>(NewFactoryItem::HEIGHT);
    _equipItemList.clear();
    for (EquipmentVo* piece : pieces) {
        const auto cell = make<NewFactoryItem>(piece);
        cell->name = "piece" + std::to_string(_equipItemList.size() + 1);
        listen(cell, NewFactoryItem::SELECTED, &NewFactoryView::changeSelectEquipment);
        list->add(_equipItemList.emplace_back(cell));
    }
    list_->vPageSize = NewFactoryItem::HEIGHT;
    list_->setSrc(list);
    if (!pieces.empty()) changeSelectEquipment(*pieces.front());
}

void NewFactoryView::changeSelectEquipment(EquipmentVo& equipment) {
    for (const auto& cell : _equipItemList) cell->setSelected(cell->data == &equipment);
    equipVo = &equipment;
    board->setData(&equipment);
}

void NewFactoryView::updateEquipItemUI() {
    for (const auto& cell : _equipItemList) cell->update();
}

// ---- its mediator

void NewFactoryMediator::onResourceLoaded() {
    listen(view->board->qianghuaPanel->qianghuaBtn, GpuReelButton::MOUSE_CLICK, &NewFactoryMediator::onStrengthen);
    listen(view->board->shengJiePanel->bigShenjieButton, GpuReelButton::MOUSE_CLICK, &NewFactoryMediator::onRankUp);
    listen(everywhere, FactoryDataEvent::qianghuaSucced, &NewFactoryMediator::onSuccess);
    listen(everywhere, FactoryDataEvent::shengjieSucced, &NewFactoryMediator::onSuccess);
    view->showEquipmentList(bagModel->getAllEquipmentData());
}

void NewFactoryMediator::onStrengthen() {
    if (view->equipVo) here->raise(FactoryPanelEvent::QIANGHUA, *view->equipVo);
}

void NewFactoryMediator::onRankUp() {
    if (view->equipVo) here->raise(FactoryPanelEvent::SHENGJIE, *view->equipVo);
}

void NewFactoryMediator::onSuccess() {
    view->board->showEffectMC();
    view->board->update();
    view->updateEquipItemUI();
}

void NewFactoryStartCommand::run() {
    FeatureWindows::getInstance()->add<NewFactoryView>();
    FeatureWindows::getInstance()->add<EquipmentDetailWindow>(&EquipmentDetailWindow::open);
    context->mediate<NewFactoryMediator>();
    context->mediate<EquipmentDetailWindowMediator>();
    context->command<FactoryQianghuaCommand>(here, FactoryPanelEvent::QIANGHUA);
    context->command<FactoryShengjieCommand>(here, FactoryPanelEvent::SHENGJIE);
    context->command<FactoryDujinCommand>(here, FactoryPanelEvent::DUJIN);
    context->command<FactoryXiangqianCommand>(here, FactoryPanelEvent::XIANGQIAN);
    context->command<FactoryXieChuCommand>(here, FactoryPanelEvent::XIECHU);
    context->command<FactoryGemShengjiCommand>(here, FactoryPanelEvent::GEMSHENGJI);
    context->command<FactoryBuyEquipCommand>(here, FactoryPanelEvent::BUYEQUIP);
    context->command<FactoryTakeOnEquipCommand>(here, FactoryPanelEvent::TAKEONEQUIP);
    context->command<FactoryCheckCanXiangQian>(everywhere, FactoryDataEvent::checkEquipCanXiangQian);
}

}   // namespace zenka
