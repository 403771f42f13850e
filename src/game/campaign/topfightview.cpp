#include "game/campaign/topfightview.h"

#include "game/campaign/huntingpointmodel.h"
#include "game/campaign/jumpconnection.h"
#include "game/campaign/saodangresultview.h"
#include "game/common/gameclock.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/imageguiderevent.h"
#include "game/common/sys.h"
#include "game/common/topfightdataevent.h"
#include "game/common/zenkastage.h"
#include "game/player/backpackmodel.h"
#include "game/player/imageguidermodel.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/resources/languagemanager.h"
#include "game/resources/paster.h"
#include "game/tables/battlemaps.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/featurewindows.h"
#include "game/ui/itemicon.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

namespace {

constexpr const char* TOP_FIGHT_ATLAS = "new_topFight_gpu";
constexpr int FIRST_STAGE = 10001, CHAPTER = 8;   // stages in one
constexpr std::size_t STAGES_IN_LINE = 4;
constexpr Point CELLS{52, 98};
constexpr float CELL_PITCH = 216, LINE_PITCH = 202;

}   // namespace

using namespace layout;

// ---- a stage

// clang-format off
const Layout TopFightItem::LAYOUT{TOP_FIGHT_ATLAS, {
    image("topfightItemBgNormal", {}).as(&TopFightItem::normal_),
    image("topfightItemBgPassed", {}).as(&TopFightItem::passed_),
    image("topfightItemBgDisabled", {}).as(&TopFightItem::disabled_),
    image("topfightItemBgParent", {}).as(&TopFightItem::parent_),
    control<MiniLoader>({54, 20}, 100.f, 100.f).as(&TopFightItem::pic),
    label({0, HEIGHT - 62, WIDTH}, {.align = Align::CENTER, .wraps = false, .outline = 1}).as(&TopFightItem::txtName),
}};
// clang-format on

TopFightItem::TopFightItem(TopFightVO* stage) : vo(stage) {
    LAYOUT.build(this);
    name = "stage" + std::to_string(stage->map_id);
    txtName->setText(stage->point_name);
    setState();
}

void TopFightItem::setState() {
    const bool waits = vo->staticType == TopFightVO::OPEN && !vo->getParentOK();
    normal_->setVisible(vo->staticType == TopFightVO::OPEN && !waits);
    parent_->setVisible(waits);
    passed_->setVisible(vo->staticType == TopFightVO::CLEARED);
    disabled_->setVisible(vo->staticType == TopFightVO::CLOSED);
    if (waits || vo->staticType == TopFightVO::CLOSED) pic->unload();
    else pic->load(imageUrl(vo->point_icon));
}

// ---- its details

// clang-format off
const Layout TopFightDetail::LAYOUT{TOP_FIGHT_ATLAS, {
    slice("fullscreenRedBackImage", {10, 10, 470, 500}),
    control<MiniLoader>({40, 36}, 410.f, 220.f).as(&TopFightDetail::map_),
    image("jinbiIconImage", {80, 268, 36, 36}),
    label({122, 274, 100}, {.colour = 0xffe6a8, .outline = 1}).as(&TopFightDetail::gold_),
    image("EXPIconImage", {262, 272}),
    label({324, 274, 100}, {.colour = 0x9bf0b0, .outline = 1}).as(&TopFightDetail::exp_),
    group({245, 318}, {}).as(&TopFightDetail::drops_),
    text("可能掉落", {0, 396, 490}, {.size = 16, .colour = 0xffe6a8, .align = Align::CENTER}),
    button("chanageButton", {155, 420}).as(&TopFightDetail::chanageButton),
    image("tiliIconImage", {348, 434, 38, 38}),
    label({390, 443, 80}, {.outline = 1}).as(&TopFightDetail::stamina_),
    slice("fullscreenBorderImage", {0, 0, 490, 520}).untouchable(),
}};
// clang-format on

TopFightDetail::TopFightDetail() {
    build(LAYOUT);
    centre(490, 520);
}

void TopFightDetail::setVO(const TopFightVO& stage) {
    constexpr float PITCH = 92;
    constexpr double UNTIL_OPEN = 0.3;
    mapId_ = stage.map_id;
    drops_->removeChildren();
    for (const auto& drop : stage.itemvet) {
        ItemIcon* const icon = drops_->addChild(make<ItemIcon>());
        icon->setX(PITCH *
                   (static_cast<float>(drops_->children().size() - 1) - static_cast<float>(stage.itemvet.size()) / 2));
        icon->setItem(StaticInfoManager::getInstance()->findBaseItemInfo(drop->item_id));
        icon->setItemNum(drop->item_count);
    }
    gold_->setText(Paster::parseBigNumber(stage.money_count));
    exp_->setText(Paster::parseBigNumber(stage.hero_exp_count));
    stamina_->setText("-" + std::to_string(stage.physicalstrength));
    gameClock()->after(UNTIL_OPEN, bind(&TopFightDetail::loadMap));
}

void TopFightDetail::loadMap() {
    if (const BattleMapConfigData* const map = BattleMapConfigData::battleMapConfigDataMap()[mapId_])
        map_->load(battleMapUrl(map->backgroundPicName + ".jpg"));
}

void TopFightDetail::onHideComplete() {
    map_->unload();
    setVisible(false);
}

void TopFightItemMediator::onTap() {
    const TopFightVO& stage = *view->vo;
    if (stage.staticType == TopFightVO::CLOSED) return tell("未开放，通关相应的普通副本后开启");
    if (stage.staticType == TopFightVO::CLEARED) return tell("今天已通关，请明天再挑战");
    if (!stage.getParentOK()) return tell("完成上一关后开启");
    if (!top) {
        top = make<TopFightDetail>();
        listen(top->chanageButton, GpuReelButton::MOUSE_CLICK, &TopFightItemMediator::onChallenge);
    }
    top->setVO(stage);
    SYS::STAGE->addChild(top)->showFromRight();
}

void TopFightItemMediator::onChallenge() {
    if (view->vo->staticType == TopFightVO::CLOSED) return;
    if (backpackModel->isFull()) return tell("背包已满");
    if (userModel->userVo()->physicalValue < view->vo->physicalstrength) return tell("体力不够");
    top->hideView();
    huntingPointModel->enterEliteBattle(view->vo->map_id);
}

void TopFightItemMediator::onDispose() {
    if (top) top->dispose();
}

// ---- the sweep's window

// clang-format off
const Layout elite::SaoDangSelectorView::LAYOUT{TOP_FIGHT_ATLAS, {
    slice("fullscreenRedBackImage", {10, 10, 500, 420}),
    slice("fullscreenBorderImage", {0, 0, 520, 440}).untouchable(),
    image("saodangTitleImage", {110, 20}),
    slice("bgIn", {40, 96, 440, 170}),
    group({62, 114}, {}).as(&SaoDangSelectorView::saodangList),
    control<ZenkaCheckBox>({130, 280}).as(&SaoDangSelectorView::chuShouCheck).named("chuShouCheck"),
    text("自动出售扫荡物品", {180, 286}, {.outline = 1}).untouchable(),
    button("btnWipout", {195, 344}).as(&SaoDangSelectorView::startSaoDangButton).named("startSaoDangButton"),
}};
// clang-format on

elite::SaoDangSelectorView::SaoDangSelectorView() {
    build(LAYOUT);
    centre(520, 440);
}

void elite::SaoDangSelectorView::injectData(TopFightListVO* chapter) {
    constexpr float COLUMN = 200, LINE = 36;
    topFightListVO = chapter;
    saodangList->removeChildren();
    for (const auto& stage : chapter->TopFightVet) {
        if (!stage->getCanSaodang()) continue;
        const std::size_t place = saodangList->children().size();
        saodangList->addChild(make<Label>(stage->point_name, TextStyle{.size = 18, .outline = 1}))
            ->moveTo(COLUMN * static_cast<float>(place % 2), LINE * static_cast<float>(place / 2));
    }
}

// ---- the screen

// clang-format off
const Layout TopFightView::LAYOUT{TOP_FIGHT_ATLAS, {
    image("fubenTitleImage", {270, 24}),
    label({270, 43, 420}, {.align = Align::CENTER, .bold = true, .outline = 1}).as(&TopFightView::txtCurrentScene),
    button("TopFightNextButton", {22, 22}).as(&TopFightView::topFightPreButton).named("topFightPreButton"),
    button("TopFightNextButton", {870, 22}).as(&TopFightView::topFightNextButton).named("topFightNextButton"),
    button("btnWipout", {712, 28}).as(&TopFightView::btnClear),
    group({CELLS.x, CELLS.y}, {}).as(&TopFightView::list),
    clip("mcArrow", {}).as(&TopFightView::arrow_).hidden().untouchable(),
}};
// clang-format on

int TopFightView::imageGuiderID() const { return ImageGuiderModuleConst::JYFB; }

void TopFightView::$createChildren() {
    build(LAYOUT);
    topFightNextButton->setX(topFightNextButton->x() + topFightNextButton->width());
    topFightNextButton->setScaleX(-1);
}

void TopFightView::showChapter(TopFightListVO* chapter) {
    topFightListVO = chapter;
    txtCurrentScene->setText(chapter->indecName);
    while (!list->children().empty()) list->children().back()->dispose();
    for (const auto& stage : chapter->TopFightVet) {
        const std::size_t place = list->children().size();
        const float column = static_cast<float>(place % STAGES_IN_LINE),
                    line = static_cast<float>(place / STAGES_IN_LINE);
        list->addChild(make<TopFightItem>(stage))->moveTo(CELL_PITCH * column, LINE_PITCH * line);
    }
    showStates();
}

void TopFightView::showStates() {
    for (const auto& cell : list->children()) static_cast<TopFightItem*>(cell.get())->setState();
    btnClear->setEnabled(std::ranges::any_of(topFightListVO->TopFightVet, &TopFightVO::getCanSaodang));
}

void TopFightView::pointAt(std::size_t cell) {
    if (cell >= list->children().size()) return;
    const Display& target = *list->children()[cell];
    constexpr Point TIP{42, 113};
    arrow_->setPivot(TIP.x, TIP.y);
    arrow_->moveTo(list->x() + target.x() + TopFightItem::WIDTH / 2, list->y() + target.y() + TopFightItem::HEIGHT / 2);
    arrow_->setVisible(true);
}

void TopFightView::hideArrow() { arrow_->setVisible(false); }

TopFightMediator::TopFightMediator() {
    load({.group = "newTopFight", .name = "精英副本", .atlas = TOP_FIGHT_ATLAS});
    imageGuiderModel->startGuider(view->imageGuiderID());
}

void TopFightMediator::onResourceLoaded() {
    listen(view->topFightPreButton, GpuReelButton::MOUSE_CLICK, &TopFightMediator::onPrevious);
    listen(view->topFightNextButton, GpuReelButton::MOUSE_CLICK, &TopFightMediator::onNext);
    listen(view->btnClear, GpuReelButton::MOUSE_CLICK, &TopFightMediator::onClear);
    listen(everywhere, HuntingGroundEvent::HUNTING_BACK_TO_WORLDMAP, &TopFightMediator::showAgain);
    listen(everywhere, TopFightDataEvent::TOPFIGHT_BATTLE_DATA, &TopFightMediator::onWon);
    listen(everywhere, TopFightDataEvent::TOPFIGHT_CHONGZHI_DATA, &TopFightMediator::onReset);
    listen(everywhere, TopFightDataEvent::TOPFIGHT_SHAODANG_DATA, &TopFightMediator::onSwept);

    topFightModel->initData();
    const int target = std::exchange(JumpToJingYingFuBen::JumpMapId, -1) - FIRST_STAGE;
    goTo(std::max(target, 0) / CHAPTER);
    if (target >= 0) view->pointAt(static_cast<std::size_t>(target % CHAPTER));
}

void TopFightMediator::goTo(int page) {
    const auto& chapters = topFightModel->TopFightListVOVet();
    page = std::clamp(page, 0, static_cast<int>(chapters.size()) - 1);
    if (std::exchange(currentPage, page) == page) return;
    topFightModel->nowMapID = page;
    view->hideArrow();
    showAgain();
}

void TopFightMediator::showAgain() {
    view->showChapter(topFightModel->TopFightListVOVet()[static_cast<std::size_t>(currentPage)]);
}

void TopFightMediator::onWon(int mapId) {
    topFightModel->won(mapId);
    view->showStates();
}

void TopFightMediator::onReset(const Value& reply) {
    if (const Value* const code = refusal(reply)) return tell(_lang("topFight_chongz_eorr_" + code->asText()));
    view->showStates();
    tell(_lang(reply.has() ? "topFight_chongz_win" : "login_kuaDay_ts"));
}

void TopFightMediator::resetChapter() {
    if (view->topFightListVO->restNum >= topFightModel->isMaxRest())
        return tell("重置失败！超过了重置的次数,不可以再扫荡");
    topFightModel->sendChongzhiFun(view->topFightListVO->indexID);
}

// Sweeps

void TopFightMediator::onClear() {
    if (backpackModel->isFull()) return tell(_lang("topFight_shaodang_backBig"));
    const auto& stages = view->topFightListVO->TopFightVet;
    if (userModel->userVo()->physicalValue < stages.front()->physicalstrength)
        return tell(_lang("topFight_shaodang_tili"));
    if (!saodangWindow) {
        saodangWindow = make<elite::SaoDangSelectorView>();
        listen(saodangWindow->startSaoDangButton, GpuReelButton::MOUSE_CLICK, &TopFightMediator::onSweep);
    }
    saodangWindow->injectData(view->topFightListVO);
    SYS::STAGE->addChild(saodangWindow)->showFromRight();
}

void TopFightMediator::onSweep() {
    if (backpackModel->isFull()) return tell("背包已满");
    topFightModel->sendShaoDangFun(view->topFightListVO->indexID,
                                   saodangWindow->chuShouCheck->checked() ? TopFightModel::SELL : TopFightModel::KEEP);
}

void TopFightMediator::onSwept(const Value& reply) {
    if (const Value* const code = refusal(reply)) return tell(_lang("topFight_eorr_" + code->asText()));
    SaoDangResultView* const results = SYS::STAGE->addChild(make<SaoDangResultView>(TOP_FIGHT_ATLAS));
    results->showFromRight();
    results->setBattles(topFightModel->getTopFightShaoDangTSVet(reply));
    showAgain();
    if (saodangWindow) saodangWindow->hideView();

    std::string text = _lang("topFight_shaodang_errts");
    if (reply["ep"] == 1) tell(text += _lang("topFight_shaodang_backBig"));
    if (reply["es"] == 1) tell(text += _lang("topFight_shaodang_tili"));
}

void TopFightMediator::onDispose() {
    if (saodangWindow) saodangWindow->dispose();
    UltimateEditionBaseMediator::onDispose();
}

void TopFightStartCommand::run() {
    FeatureWindows::getInstance()->add<TopFightView>();
    context->mediate<TopFightMediator>();
    context->mediate<TopFightItemMediator>();
}

}   // namespace zenka
