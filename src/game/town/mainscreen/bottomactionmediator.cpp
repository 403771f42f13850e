#include "game/town/mainscreen/bottomactionmediator.h"

#include "game/common/factorydataevent.h"
#include "game/common/firstguiderevent.h"
#include "game/common/functiontype.h"
#include "game/common/guiderevent.h"
#include "game/common/maingroundevent.h"
#include "game/common/newpubevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/guidermodel.h"
#include "game/town/mainscreen/systemconfigview.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

class BagView;
class FriendView;
class MailView;
class NewFactoryView;
class NewFormationView;
class PubView;

namespace {

constexpr int SOUL_PAGE = 6;             // of the line-up
constexpr bool OWN_HEROES_PAGE = true;   // of the recruit altar
constexpr float ICON_EDGE = 20;          // a flying icon is so much larger than the button, on each side

// The guide's names of buttons that it may point at.
constexpr const char *BAG = "BottomActionUI.newBtn_btnBag", *DEPLOY = "BottomActionUI.newBtn_btnDeploy",
                     *WORKSHOP = "BottomActionUI.newBtn_btnQianghua", *HERO = "BottomActionUI.newBtn_btnHero";

}   // namespace

BottomActionMediator::BottomActionMediator() {
    listen(ui->newBtn_btnDeploy, GpuReelButton::MOUSE_CLICK, &BottomActionMediator::onDeploy);
    listen(ui->newBtn_btnFriend, GpuReelButton::MOUSE_CLICK, &BottomActionMediator::onFriend);
    listen(ui->newBtn_btnYoujian, GpuReelButton::MOUSE_CLICK, &BottomActionMediator::onMail);
    listen(ui->newBtn_btnBag, GpuReelButton::MOUSE_CLICK, &BottomActionMediator::onBag);
    listen(ui->newBtn_btnHero, GpuReelButton::MOUSE_CLICK, &BottomActionMediator::onHero);
    listen(ui->newBtn_btnQianghua, GpuReelButton::MOUSE_CLICK, &BottomActionMediator::onWorkshop);
    listen(ui->newBtn_btnSystem, GpuReelButton::MOUSE_CLICK, &BottomActionMediator::onSettings);
    listen(ui->newBtn_btnSoul, GpuReelButton::MOUSE_CLICK, &BottomActionMediator::onSoul);

    listen(everywhere, FirstGuiderEvent::FIND_FUNCTION_BUTTON_POS, &BottomActionMediator::tellPlace);
    listen(everywhere, GuiderEvent::ADD_TIP_CLICK, &BottomActionMediator::pointAtButton);
    listen(everywhere, MainGroundEvent::SHOW_FUNCTION_ICON_TO_BAR, &BottomActionMediator::showFeature);
    listen(everywhere, NewPubEvent::PUB_VIEW_NEW_HERO, &BottomActionMediator::onNewHero);
    listen(everywhere, NewPubEvent::HIDE_NEW_HERO_TIP, &BottomActionMediator::onNewHeroSeen);

    view->hideAllIcon();
    pointAtButton();
    listen(view, Display::ADDED, &BottomActionMediator::showOpenFeatures, {.once = true});
}

// What opens later gets its button at once, from showFeature.
void BottomActionMediator::showOpenFeatures() {
    for (const auto& [id, button] : view->list) button->setVisible(checkModel->checkFunctionOpen(std::to_string(id)));
    view->showActionArrIcon();
    everywhere->raise(FactoryDataEvent::checkEquipCanXiangQian);
}

void BottomActionMediator::showFeature(const std::string& id) {
    GpuReelButton* const button = view->findBtn(Value(id).asInt());
    if (!button) return;
    button->setVisible(true);
    view->showActionArrIcon();
}

void BottomActionMediator::tellPlace(int id) {
    const GpuReelButton* const button = view->findBtn(id);
    if (!button) return;
    everywhere->raise(FirstGuiderEvent::RETURN_FUNCTION_BUTTON_POS,
                      {button->x() + view->x() - ICON_EDGE, button->y() + view->y() - ICON_EDGE});
}

// Buttons

void BottomActionMediator::onDeploy() {
    wasPointedAt(DEPLOY);
    FeatureWindows::getInstance()->open<NewFormationView>();
}

void BottomActionMediator::onFriend() { FeatureWindows::getInstance()->open<FriendView>(); }

void BottomActionMediator::onMail() { FeatureWindows::getInstance()->open<MailView>(); }

void BottomActionMediator::onBag() {
    wasPointedAt(BAG);
    FeatureWindows::getInstance()->open<BagView>();
}

void BottomActionMediator::onHero() {
    wasPointedAt(HERO);
    view->hideNewHeroTip();
    FeatureWindows::getInstance()->open<PubView>({OWN_HEROES_PAGE});
}

void BottomActionMediator::onWorkshop() {
    wasPointedAt(WORKSHOP);
    if (bagModel->getAllEquipmentData().empty()) return tell("您没有任何装备");
    FeatureWindows::getInstance()->open<NewFactoryView>();
}

void BottomActionMediator::onSettings() { SystemConfigView::open(); }

void BottomActionMediator::onSoul() {
    const std::string id = std::to_string(FunctionType::ZHAN_HUN);
    if (!checkModel->checkFunctionOpen(id)) return tell(checkModel->getOpenConditionDes(id));
    FeatureWindows::getInstance()->open<NewFormationView>({SOUL_PAGE});
}

// The guide's finger

void BottomActionMediator::pointAtButton() {
    const std::pair<const char*, GpuReelButton*> buttons[] = {{BAG, ui->newBtn_btnBag},
                                                              {DEPLOY, ui->newBtn_btnDeploy},
                                                              {WORKSHOP, ui->newBtn_btnQianghua},
                                                              {HERO, ui->newBtn_btnHero}};
    for (const auto& [name, button] : buttons)
        if (guiderModel->checkCurrentGuiderCode(name)) return view->addGuiderMc(button);
}

void BottomActionMediator::wasPointedAt(const char* button) {
    if (!guiderModel->checkCurrentGuiderCode(button)) return;
    GuiderModel::nextFlag();
    view->removeGuiderMC();
}

}   // namespace zenka
