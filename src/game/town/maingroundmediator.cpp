#include "game/town/maingroundmediator.h"

#include "game/common/actionviewevent.h"
#include "game/common/friendhomehandlerevent.h"
#include "game/common/functiontype.h"
#include "game/common/gameclock.h"
#include "game/common/guiderevent.h"
#include "game/common/scenemoduleevent.h"
#include "game/common/usermevent.h"
#include "game/farm/plantmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/guidermodel.h"
#include "game/resources/languagemanager.h"
#include "game/spending/jsandas.h"
#include "game/tables/guide.h"
#include "game/town/buildevent.h"
#include "game/town/buildmodel.h"
#include "game/town/friendmarkers.h"
#include "game/ui/alertmodule.h"
#include "game/ui/featurewindows.h"
#include "game/ui/layout.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/display/motion.h"

namespace zenka {

class ConferenceView;
class NewFormationView;
class NewPlantView;
class NewStarAltarView;
class PrestigeMerchantView;
class PubView;
class WorldMapViewNew;

using namespace layout;

namespace {

constexpr int STARLIGHT_POOL = 4, FAIRIES = 5;   // pages of the heroes' window

template <class Window, int... PAGE> void window() { FeatureWindows::getInstance()->open<Window>({PAGE...}); }

// clang-format off
const Layout MERCHANT{"base_backImage_gpu", {
    clip("mcSMSR", {843, 417}),
    image("smsrTip", {738, 358}).alpha(0).untouchable(),
}};
// clang-format on

constexpr double FADES = 0.3, SPEAKS = 3;   // seconds
constexpr const char* MERCHANT_ID = "6001";

}   // namespace

struct MainGroundMediator::Door {
    OneBuildingView* MainGroundUI::*building;
    int function;             // has to be open; 0: always is
    const char* guiderCode;   // what the tutorial calls it, if it ever points there
    Rect growth;              // of the hole that it lets touches through
    void (*open)();           // none: there is nothing behind the door yet
};

// In the order in which the tutorial looks for them.
const MainGroundMediator::Door MainGroundMediator::DOORS[] = {
    {&MainGroundUI::mcCSM, 0, "MainGroundUI.mcCSM", {10, 30, -40, -100}, window<WorldMapViewNew>},
    {&MainGroundUI::mcADJG, FunctionType::YING_LING_JI_TAN, "MainGroundUI.mcADJG", {15, 15, 0, 0}, window<PubView>},
    {&MainGroundUI::mcXGC,
     FunctionType::XING_GUANG_CHI,
     "MainGroundUI.mcXGC",
     {15, 15, 0, 0},
     window<NewFormationView, STARLIGHT_POOL>},
    {&MainGroundUI::mcXZTT, FunctionType::XING_XIANG_JI_TAN, nullptr, {}, window<NewStarAltarView>},
    {&MainGroundUI::mcplant, FunctionType::KONG_ZHONG_HUA_YUAN, nullptr, {}, window<NewPlantView>},
    {&MainGroundUI::mcLJGF, FunctionType::JING_LING_DA_TING, nullptr, {}, window<NewFormationView, FAIRIES>},
    {&MainGroundUI::mcGHDT, 0, nullptr, {}, window<ConferenceView>},
    {&MainGroundUI::mcSSDD, 0, nullptr, {}, nullptr},
    {&MainGroundUI::mcKD, 0, nullptr, {}, nullptr},
};

MainGroundMediator::MainGroundMediator() {
    for (const Door& door : DOORS)
        listen(view->ui->*door.building, OneBuildingView::CLICK_EVENT, &MainGroundMediator::onBuilding);

    listen(everywhere, BuildEvent::BUILD_LEVEL_UP, &MainGroundMediator::showLevel);
    listen(everywhere, BuildEvent::UPDATE_INITBUILD_DATA, &MainGroundMediator::showLevels);
    listen(everywhere, FriendHomeHandlerEvent::CLOSE_FRIEND_HOME, &MainGroundMediator::onFriendHomeClosed);
    listen(everywhere, PlantDataEvent::MATURE_STATE_CHANGE, &MainGroundMediator::showHarvest);
    listen(everywhere, MainGroundEvent::MOVE_GROUND_POSITION, &MainGroundMediator::onMoveTo);
    listen(everywhere, MainGroundEvent::MOVE_FUNCTION_ICON_TO_POINT, &MainGroundMediator::onLend);
    listen(everywhere, MainGroundEvent::MOVE_FUNCTION_ICON_TO_HOME, &MainGroundMediator::onTakeBack);
    listen(everywhere, UserMEvent::Game_UPDATE_USER_VIP, &MainGroundMediator::onVip);

    addMerchant();
    showLevels();
    showHarvest();
    listen(everywhere, GuiderEvent::ADD_TIP_CLICK, &MainGroundMediator::onGuide);
}

// Buildings

void MainGroundMediator::onBuilding(const Event& click) {
    const Door& door =
        *std::ranges::find_if(DOORS, [&](const Door& row) { return view->ui->*row.building == &click.source; });
    const std::string function = std::to_string(door.function);
    if (door.function != 0 && !checkModel->checkFunctionOpen(function))
        return tell(checkModel->getOpenConditionDes(function));

    if (door.guiderCode && GuiderModel::checkCurrentGuiderCode(door.guiderCode)) {
        GuiderModel::nextFlag();
        view->removeGuiderMC();
        view->setAllowDrag(true);
    }
    if (door.open) door.open();
    else everywhere->raise(SceneModuleEvent::ACTION_NOT_OPEN);
}

void MainGroundMediator::onMoveTo(const GroundPlace& place) {
    const OneBuildingView* const building =
        place.openListInfo ? view->findBuild(toInt(readNumber(place.openListInfo->id))) : nullptr;
    if (building) view->moveTo(building->x(), building->y());
    else view->moveTo(static_cast<float>(toInt(place.x)), static_cast<float>(toInt(place.y)));
}

void MainGroundMediator::onGuide() {
    GuiderModel::MainGoundGuidering = false;
    for (const Door& door : DOORS) {
        if (!door.guiderCode || !GuiderModel::checkCurrentGuiderCode(door.guiderCode)) continue;
        view->addGuiderMc(view->ui->*door.building, door.growth);
        view->setAllowDrag(false);
        GuiderModel::MainGoundGuidering = true;
        return;
    }
}

// The merchant on the square

void MainGroundMediator::addMerchant() {
    MERCHANT.build(view->ui);
    merchant_ = static_cast<FrameClip*>(view->ui->child("mcSMSR"));
    bubble_ = view->ui->child("smsrTip");
    merchantTap_.emplace(merchant_, taps::AXIS_15);
    listen(merchant_, Touch::EVENT, &MainGroundMediator::onMerchant);
    gameClock()->every(NPC_MOVE_DIF, bind(&MainGroundMediator::speak));
}

void MainGroundMediator::speak() {
    if (!FeatureWindows::getInstance()->has<PrestigeMerchantView>()) return;   // he calls nobody to a closed shop

    view->ui->addChild(bubble_);   // over the buildings
    gameClock()->tween(bubble_, FADES, {toAlpha(1)});
    gameClock()->after(FADES + SPEAKS, bind(&MainGroundMediator::fallSilent));
}

void MainGroundMediator::fallSilent() { gameClock()->tween(bubble_, FADES, {toAlpha(0)}); }

void MainGroundMediator::onMerchant(const Touch& touch) {
    if (merchantTap_->follow(touch)) window<PrestigeMerchantView>();
}

void MainGroundMediator::onLend(const LentIcon& icon) {
    if (icon.id != MERCHANT_ID || !icon.mcContaint) return;
    merchantsPlace_ = {merchant_->x(), merchant_->y()};
    icon.mcContaint->addChild(merchant_);
}

void MainGroundMediator::onTakeBack(const LentIcon& icon) {
    if (icon.id != MERCHANT_ID) return;
    const Point now = merchant_->pointIn(view->ui, {});
    view->ui->addChild(merchant_);
    merchant_->moveTo(now.x, now.y);
    gameClock()->tween(merchant_, 1, {toX(merchantsPlace_.x), toY(merchantsPlace_.y)},
                       {.then = bind(&MainGroundMediator::onMerchantBack, icon.id, icon.isGuiderInfo)});
}

void MainGroundMediator::onMerchantBack(const std::string& id, bool isGuiderInfo) {
    here->raise(ActionViewEvent::functionOpenOver, {{"functionId", id}, {"ifRunGuider", isGuiderInfo}});
}

// What the town shows

void MainGroundMediator::showLevels() {
    for (const Ref<BuildVo>& building : buildModel->buildVect()) showLevel(*building);
}

void MainGroundMediator::showLevel(const BuildVo& building) {
    view->showBuildingsLevel(building.buildType, building.buildLevel);
}

void MainGroundMediator::showHarvest() { view->ui->icon_shouhuo->setVisible(plantModel->isAnyPlantMature()); }

void MainGroundMediator::showFriendHome(bool working, bool helped) {
    viewMode_ = ViewMode::FRIEND;
    if (working) working_ = view->ui->mcplant->addChild(make<IcoWorkingUI>());
    if (helped) helped_ = view->ui->mcplant->addChild(make<IcoZhuUI>());
}

void MainGroundMediator::onFriendHomeClosed() {
    viewMode_ = ViewMode::HOME;
    for (Ref<Display>* const mark : {&working_, &helped_})
        if (const Ref<Display> old = std::exchange(*mark, nullptr)) old->removeFromParent();
    showLevels();
}

void MainGroundMediator::onVip() {
    AlertModule::getInstance()->showAlert(_lang("vip_updata_ts"), {.labels = {_lang("vip_updata_button_label")},
                                                                   .onOk = bind(&MainGroundMediator::reload)});
}

void MainGroundMediator::reload() { jsAndAs->reloadWindow(); }

}   // namespace zenka
