// The session, last part: waves that start by themselves, and what makes an endless battle easier.
#include "game/battle/core/battlemainuievent.h"
#include "game/battle/core/userdatamodel.h"
#include "game/common/stagemessageevent.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/remote/remotelist.h"
#include "game/resources/languagemanager.h"

namespace zenka::battle {

namespace {
constexpr int PAUSE = 5, ENDLESS_PAUSE = 2;   // seconds before a wave
constexpr int GOLD = 1;                       // how it is paid
}   // namespace

void UserDataModel::openAutoStart() {
    if (outSign()) return;
    if (!hasStamina()) {
        everywhere->raise(StageMessageEvent::SEND_MESSAGE, _lang("fight_noTili"));
        return closeAutoStart();
    }
    ifAutoStart_ = true;
    if (phase_ == Phase::BUILDING) {
        autoStartRun_ = true;
        autoStartTime_ = userDataVo_->isEndless ? ENDLESS_PAUSE : PAUSE;
        everywhere->raise(UserDataEvent::AUTO_BATTLE_TIME_CHANGE, autoStartTime_);
    }
    everywhere->raise(UserDataEvent::AUTO_BATTLE_STATE_CHANGE, true);
}

void UserDataModel::closeAutoStart() {
    ifAutoStart_ = autoStartRun_ = false;
    everywhere->raise(UserDataEvent::AUTO_BATTLE_STATE_CHANGE, false);
}

void UserDataModel::stopCountDown() {
    if (std::exchange(autoStartRun_, false)) everywhere->raise(UserDataEvent::AUTO_BATTLE_TIME_CHANGE, 0);
}

void UserDataModel::perSecondHandler() {
    if (!autoStartRun_) return;
    everywhere->raise(UserDataEvent::AUTO_BATTLE_TIME_CHANGE, --autoStartTime_);
    if (autoStartTime_ > 0) return;
    autoStartRun_ = false;
    everywhere->raise(BattleMainUIEvent::BEGINBATTLE);
}

void UserDataModel::setEndlessGuWuShowStatus(int status) {
    if (std::exchange(endlessGuWuShowStatus_, status) != status)
        here->raise(BattleMainUIEvent::ENDLESSGUWUSTATUSCHANGE);
}

double UserDataModel::getEndLessAddtionalRatio(int type) const {
    const EndlessBuffVO* const buff = getEndlessBuffByType(type);
    return buff ? buff->ratio : 0;
}

void UserDataModel::goldBuyBuff(int type) {
    remote->load(RemoteList::ENDLESSBATTLEFIELD_GOLDBUFF,
                 {{"userId", userModel->userVo()->userId}, {"type", type}, {"moneyType", GOLD}},
                 bindToTheEnd(&UserDataModel::goldBuyBuffOK));
}

void UserDataModel::goldBuyBuffOK(const Value& reply) {
    pay(reply);
    if (const int fame = reply["costReputation"].asInt()) userModel->updateUserFame(-fame);
    everywhere->raise(UserDataEvent::EndLessGoldBuyBuffOK, reply);
}

void UserDataModel::goldBuyBigEffectOK(const Value& reply) {
    pay(reply);
    everywhere->raise(UserDataEvent::YuanBaoBuyBigEffectOK, reply);
}

void UserDataModel::pay(const Value& reply) {
    if (const int gold = reply["costGold"].asInt()) userModel->updateMenoy(-gold);
    userModel->takePayment(reply);
}

}   // namespace zenka::battle
