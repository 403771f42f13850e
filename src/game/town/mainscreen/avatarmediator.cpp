#include "game/town/mainscreen/avatarmediator.h"

#include "game/common/gameclock.h"
#include "game/common/giftcenterevent.h"
#include "game/common/heropetevent.h"
#include "game/common/initevent.h"
#include "game/common/sevengiftevent.h"
#include "game/common/timemanager.h"
#include "game/events/giftcentermodel.h"
#include "game/events/onlineboxmodel.h"
#include "game/events/sevengiftmodel.h"
#include "game/player/attributehelp.h"
#include "game/player/checkmodel.h"
#include "game/player/guidermodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/resources/paster.h"
#include "game/resources/soundmanager.h"
#include "game/tables/heroes.h"
#include "game/tables/staticinfomanager.h"
#include "game/town/mainscreen/userlevelupview.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/device/program.h"

namespace zenka {

class ChatView;
class GiftCenterView;
class OpenServerView;
class SevenGiftView;
class VipView;

namespace {

constexpr int NO_BOX_LEFT = -1;   // of onlineBoxCD, today
constexpr int ALL_SEVEN_DAYS = 7;

}   // namespace

AvatarMediator::AvatarMediator() {
    listen(everywhere, UserMEvent::UPDATE_USER_NAME_PIC, &AvatarMediator::updateName);
    listen(everywhere, UserMEvent::UPDATE_USER_EXP, &AvatarMediator::updateLv);
    listen(everywhere, UserMEvent::USER_LV_UP, &AvatarMediator::onLevelUp);
    listen(everywhere, UserMEvent::UPDATE_USER_VIP, &AvatarMediator::updateVip);
    listen(everywhere, UserMEvent::UPDATA_FIGHT_VALUE, &AvatarMediator::updateFightValue);
    listen(everywhere, UserMEvent::UPDATE_USER_MENOY, &AvatarMediator::onGold);
    listen(everywhere, UserMEvent::GET_ONLINEBOX_SUCCESS, &AvatarMediator::getOnlineGiftBack);
    listen(everywhere, GiftCenterEvent::HAS_UNGET_GIFT, &AvatarMediator::onGiftWaits);
    listen(everywhere, GiftCenterEvent::HAS_NO_GIFT, &AvatarMediator::onNoGift);
    listen(everywhere, SevenGiftEvent::HAS_UNGET_GIFT, &AvatarMediator::onSevenGiftWaits);
    listen(everywhere, SevenGiftEvent::HAS_NO_GIFT, &AvatarMediator::onNoSevenGift);
    listen(everywhere, HeroPetEvent::Buy_Ingot_Success, &AvatarMediator::onIngotsBought);
    listen(everywhere, InitEvent::NEW_DAY, &AvatarMediator::onNewDay);

    timeManager->addSecFun(bind(&AvatarMediator::timerHandler));
    timeManager->addSecFun(bind(&AvatarMediator::checkOnlineBoxStatus));

    listen(ui->btnVip, GpuReelButton::MOUSE_CLICK, &AvatarMediator::onVip);
    listen(ui->newBtn_btnGetGift, GpuReelButton::MOUSE_CLICK, &AvatarMediator::onGift);
    listen(ui->newBtn_btnOnline, GpuReelButton::MOUSE_CLICK, &AvatarMediator::onOnlineBox);
    listen(ui->newBtn_btnSevenGift, GpuReelButton::MOUSE_CLICK, &AvatarMediator::onSevenGift);
    listen(ui->newBtn_btnOpenServer, GpuReelButton::MOUSE_CLICK, &AvatarMediator::onOpenServer);
    listen(ui->btnChat, GpuReelButton::MOUSE_CLICK, &AvatarMediator::onChat);

    sevenGiftModel->checkHasGift();
    giftCenterModel->checkHasGift();
    updateName();
    updateLv();
    updateVip();
    gameClock()->after(0.3, bind(&AvatarMediator::updateFightValue));
}

// The player

void AvatarMediator::updateName() { view->updateName(userModel->userVo()->userName); }

void AvatarMediator::updateLv() {
    const UserVo& user = *userModel->userVo();
    view->updateLv(user.userLv);
    view->updateExp(user.userExp, HeroExpHelp::getExpInfo(user.userLv).user_exp);
    gameClock()->after(0.1, bind(&AvatarMediator::checkGuider));
}

void AvatarMediator::checkGuider() { guiderModel->checkGuiderPoint(); }

void AvatarMediator::updateVip() { view->updateVip(userModel->userVo()->vip); }

void AvatarMediator::updateFightValue() { view->updateFightValue(heroModel->getDefenceValue()); }

void AvatarMediator::onGold() { SoundManager::getInstance()->playSound("get_money"); }

void AvatarMediator::onLevelUp() {
    updateLv();

    const auto window = make<UserLevelUpView>();
    const std::vector<int>& before = userModel->userPrevData();   // level, stamina, level + 5
    const UserVo& user = *userModel->userVo();
    if (before.size() >= 3)
        window->setData({{" 战队等级：", before[0], user.userLv},
                         {" 当前体力：", before[1], user.physicalValue},
                         {" 装备强化上限：", before[2], user.userLv + 5},
                         {" 英雄等级上限：", before[0], user.userLv}});
    SYS::apps->addChild(window);
    PointOutFloatFlash::getInstance()->waitFor(window);   // what came with the level can be read afterwards
    SoundManager::getInstance()->playSound("lv_up_role");
}

void AvatarMediator::onIngotsBought(int amount) { tell(_lang("ingot_chongzhi_success", {{"num", amount}})); }

void AvatarMediator::timerHandler() {
    // Much makes heroes stronger, and not all of it says so. The seconds of a long sleep come all at once.
    gameClock()->cancel(bind(&AvatarMediator::updateFightValue));
    gameClock()->after(0, bind(&AvatarMediator::updateFightValue));
    userModel->refillStamina();
}

// The online box

void AvatarMediator::checkOnlineBoxStatus() {
    const int left = userModel->userVo()->onlineBoxCD;
    showOnlineBox(left != NO_BOX_LEFT);
    if (left == NO_BOX_LEFT) return timeManager->deleteSecFun(bind(&AvatarMediator::checkOnlineBoxStatus));

    if (left > 0) {
        ui->showBoxTime(Paster::reventTime(left));
        userModel->setOnlineBoxCD(left - 1);
    }
    if (userModel->userVo()->onlineBoxCD <= 0) ui->showBoxGet();
}

void AvatarMediator::showOnlineBox(bool shown) {
    if (ui->newBtn_btnOnline->visible() == shown) return;
    ui->newBtn_btnOnline->setVisible(shown);
    ui->resetBox();
}

void AvatarMediator::getOnlineGiftBack(const Value& reply) {
    const Value* const box = reply.find("onlineBox");
    if (!box) return;

    checkModel->insertItemToBag(
        {{"money", (*box)["giveMoney"]}, {"zkMoney", (*box)["giveOMoney"]}, {"itembonus", (*box)["items"]}});
    const int seconds = (*box)["cdTime"].asInt();
    userModel->setOnlineBoxCD(seconds > 0 ? seconds - 1 : seconds);
    if (const int stage = (*box)["stage"].asInt()) userModel->updateOnlineBoxTep(stage);
}

void AvatarMediator::onNewDay() {
    userModel->setOnlineBoxCD(0);
    userModel->updateOnlineBoxTep(1);
    timeManager->addSecFun(bind(&AvatarMediator::checkOnlineBoxStatus));   // yesterday's last box has ended it
}

// Gifts that wait

void AvatarMediator::onGiftWaits() {
    ui->showGiftNew();
    ui->newBtn_btnGetGift->setVisible(true);
    ui->resetBox();
}

void AvatarMediator::onNoGift() {
    ui->hideGiftNew();
    ui->newBtn_btnGetGift->setVisible(false);
    ui->resetBox();
}

void AvatarMediator::onSevenGiftWaits() {
    ui->showSevenNew();
    ui->resetBox();
}

void AvatarMediator::onNoSevenGift() {
    if (sevenGiftModel->maxBoxId() == ALL_SEVEN_DAYS) ui->newBtn_btnSevenGift->setVisible(false);
    ui->hideSevenNew();
    ui->resetBox();
}

// Buttons

void AvatarMediator::onVip() { FeatureWindows::getInstance()->open<VipView>(); }
void AvatarMediator::onGift() { FeatureWindows::getInstance()->open<GiftCenterView>(); }
void AvatarMediator::onSevenGift() { FeatureWindows::getInstance()->open<SevenGiftView>(); }
void AvatarMediator::onOpenServer() { FeatureWindows::getInstance()->open<OpenServerView>(); }
void AvatarMediator::onChat() { FeatureWindows::getInstance()->open<ChatView>(); }

void AvatarMediator::onOnlineBox() {
    const int left = userModel->userVo()->onlineBoxCD;
    if (left > 0) return tell("礼包冷却中");
    if (left == NO_BOX_LEFT) return tell("今日奖励已领完");
    onlineBoxModel->getOnlineGift();
}

void AvatarCommand::run() {
    remote->load(RemoteList::USER_ADDPHYSICAL, {{"userId", userModel->userVo()->userId}},
                 bindToTheEnd(&AvatarCommand::onReply));
}

void AvatarCommand::onReply(const Value& reply) {
    if (!refusal(reply)) userModel->updateBuyPhisicalCount(reply["buyPhysicalCount"].asInt(), UserModel::SET);
    here->raise(UserMEvent::ADD_PHYSICAL_DATABACK, reply);
}

}   // namespace zenka
