// The session, second part: waves, what the server says about them, and what they bring.
#include "game/battle/core/battlemainuievent.h"
#include "game/battle/core/consts.h"
#include "game/battle/core/field.h"
#include "game/battle/core/loadbattleresoucecommand.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/frame/texturemanager.h"
#include "game/battle/frame/timermanager.h"
#include "game/campaign/huntinggroundmodel.h"
#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/remote/remotelist.h"
#include "game/resources/soundmanager.h"
#include "game/ui/alertmodule.h"

#include <algorithm>

namespace zenka::battle {

bool UserDataModel::hasStamina() const {
    constexpr int TO_START = 5;   // in hero dungeons, too: their doors have asked for more
    return userDataVo_->isEndless || userDataVo_->isFirst || userModel->userVo()->physicalValue >= TO_START;
}

void UserDataModel::announceWave() {
    if (phase_ != Phase::BUILDING) return;
    stopCountDown();
    phase_ = Phase::ANNOUNCED;
}

void UserDataModel::refuseWave() {
    if (phase_ == Phase::ANNOUNCED) phase_ = Phase::BUILDING;
}

void UserDataModel::beginWave() {
    if (phase_ != Phase::BUILDING && phase_ != Phase::ANNOUNCED) return;
    if (isCommon()) waves->creatWaveByLevelIdAndWaveId(userDataVo_->levelId(), userDataVo_->waveId());
    phase_ = Phase::RUNNING;
    waves->startWave();
    everywhere->raise(UserDataEvent::WAVEISSTART);
}

void UserDataModel::monsterArrived() {
    if (phase_ != Phase::RUNNING) return;
    userDataVo_->setHp(userDataVo_->hp() - 1);
    SoundManager::getInstance()->playSound("gate_hit");
}

void UserDataModel::finishWave() {
    if (phase_ != Phase::RUNNING) return;
    phase_ = Phase::WAITING;
    TextureManager::getInstance()->clearMonsterCache();
    towerModel->removeAllState();
    if (userDataVo_->isFirst) {
        phase_ = Phase::OVER;
        return everywhere->raise(UserDataEvent::FirstBattleOver);
    }

    const bool stands = userDataVo_->hp() > 0;
    if (!isCommon()) {
        finishDefence();
    } else if (userDataVo_->isEndless) {   // what is left of the base stays as it is
        resultType_ = stands ? Consts::BATTLERESULTTYPE_WIN : Consts::BATTLERESULTTYPE_LOST;
        const Value params = result();
        params.set("count", userDataVo_->dangqianJiSha());
        params.set("waveId", userDataVo_->waveId() + userDataVo_->lastWaveId * userDataVo_->turn());   // laps once more
        params.set("success", resultType_);
        return remote->load(RemoteList::ENDLESSBATTLEFIELD_RESULT, params, bind(&UserDataModel::finishWaveHandler));
    } else if (stands) {
        resultType_ = Consts::BATTLERESULTTYPE_WIN;
        const Value params = result();
        params.set("waveId", userDataVo_->waveId());
        params.set("resultType", resultType_);
        remote->load(RemoteList::BATTLEFIELD_RESULT, params, bind(&UserDataModel::finishWaveHandler));
    } else {   // the same wave may be tried again, and the server need not know
        resultType_ = Consts::BATTLERESULTTYPE_LOST;
        phase_ = Phase::BUILDING;
        everywhere->raise(UserDataEvent::FAILINWAVE, {});
        closeAutoStart();
    }
    userDataVo_->setHp(userDataVo_->hpMax);
}

// On a defence map the monsters are the player's.
void UserDataModel::finishDefence() {
    const bool through = userDataVo_->hp() < userDataVo_->hpMax;
    resultType_ = through ? Consts::BATTLERESULTTYPE_WIN : Consts::BATTLERESULTTYPE_LOST;
    Value params{{"userPetIds", userDataVo_->userPetIds.value_or("")},
                 {"targetUserId", userDataVo_->targetUserId},
                 {"success", resultType_},
                 {"playSystemId", userDataVo_->playSystemId},
                 {"battleType", userDataVo_->battleType},
                 {"resultType", resultType_},
                 {"hpNow", userDataVo_->hp()},
                 {"monsterLifeArr", Value::List()}};
    if (!through) params.set("waveId", userDataVo_->waveId());
    remote->load(RemoteList::BATTLEFIELD_RESULT, params, bind(&UserDataModel::finishWaveHandler));
}

// What every report of a wave says.
Value UserDataModel::result() const {
    const Value params = order();
    params.set("hpNow", userDataVo_->hp());
    params.set("pointId", userDataVo_->levelId());
    return params;
}

void UserDataModel::finishWaveHandler(const Value& reply) {
    if (!userDataVo_) return;   // the battle was left
    if (refusal(reply)) return refuseResult("结算失败", &UserDataModel::playAgain);

    readRewards(reply);
    if (const Value& reward = reply["currReward"]; reward.has()) {
        userDataVo_->currCmoney = reward["cmoney"].asNumber();
        userDataVo_->currIron = reward["iron"].asNumber();
        userDataVo_->currMoney = reward["money"].asNumber();
    }
    const bool won = resultType_ == Consts::BATTLERESULTTYPE_WIN;
    const bool frontier = userDataVo_->levelId() == huntingGroundModel->huntInfo;   // the first stage not passed yet
    if (isCommon() && !userDataVo_->isEndless) {
        userModel->updatePhysical(-BattleDataVo::staminaOf(userDataVo_->pveType));   // a new level shows what is left
        updateAwardData(reply);
        if (won && frontier && huntingGroundModel->curWaveId() < userDataVo_->waveId())
            huntingGroundModel->setCurWaveId(userDataVo_->waveId());
    }
    announce(reply, won);

    returnDataBuf_ = reply;
    if (userDataVo_->waveId() == userDataVo_->lastWaveId) return finishLevel();
    if (won) userDataVo_->setWaveId(userDataVo_->waveId() + (frontier ? 1 : 0) + (userDataVo_->isEndless ? 1 : 0));
    if (won && userDataVo_->isEndless) loader->loadWave(userDataVo_->waveId(), bind(&UserDataModel::prepareToNextWave));
    else prepareToNextWave();
}

// What an endless battle has brought so far.
void UserDataModel::readRewards(const Value& reply) {
    const Value& sum = reply["formerReward"];
    if (!sum.has()) return;
    userDataVo_->rewardCmoney = sum["cmoney"].asNumber();
    userDataVo_->iron = sum["iron"].asNumber();
    userDataVo_->rewardMoney = sum["money"].asNumber();
}

void UserDataModel::announce(const Value& reply, bool won) {
    if (!won) return everywhere->raise(UserDataEvent::FAILINWAVE, reply);
    if (userDataVo_->isEndless) {
        userDataVo_->setZongJiSha(userDataVo_->zongJiSha() + userDataVo_->dangqianJiSha());
        userDataVo_->setDangqianJiSha(0);
        if (userDataVo_->waveId() > userModel->userVo()->infFightWaveId)
            userModel->updateInfFightWaveId(userDataVo_->waveId(), UserModel::SET);
        everywhere->raise(UserDataEvent::ENDLESSCROSSWAVE, reply);
    } else if (userDataVo_->pveType == BattleDataVo::PVETYPE_HERO) {
        everywhere->raise(UserDataEvent::HEROCROSSWAVE, reply);
    } else {
        everywhere->raise(UserDataEvent::CROSSWAVE, reply);
    }
}

void UserDataModel::prepareToNextWave() {
    phase_ = Phase::BUILDING;
    waves->creatWaveByLevelIdAndWaveIdCopy(userDataVo_->levelId(), userDataVo_->waveId());
    if (!ifAutoStart_) return;
    if (resultType_ == Consts::BATTLERESULTTYPE_WIN) openAutoStart();
    else closeAutoStart();
}

// Once the player has read it, the battle goes on.
void UserDataModel::refuseResult(const std::string& text, void (UserDataModel::*then)()) {
    const Callback<> read = bind(then);
    AlertModule::getInstance()->showAlert(text, {.labels = {"确定"}, .onOk = read, .onCancel = read});
}

// Nothing was won and nothing lost: the same wave comes again.
void UserDataModel::playAgain() {
    if (userDataVo_->hp() <= 0) userDataVo_->setHp(userDataVo_->hpMax);
    closeAutoStart();
    prepareToNextWave();
    everywhere->raise(UserDataEvent::WAVEAGAIN);
}

void UserDataModel::updateAwardData(const Value& reply) {
    userModel->updateMenoy(reply["money"].asInt());
    if (const int coupons = reply["cmoney"].asInt()) userModel->updateScore(coupons);
    userModel->updateMenoy(reply["gmoney"].asInt());
    backpackModel->autoInsert(reply["pItemList"]);
    if (reply["sendMail"] != 1) backpackModel->autoInsert(reply["addPackageList"]);   // or they come by mail
    const Value heroes = reply["heroExpList"];
    for (Value hero : heroes.list()) {
        const HeroVo* const own = heroModel->getHeroByUserHeroId(hero["userHeroId"].asInt());
        const unsigned level = hero["level"].asUnsigned();
        hero.set("rose", own && own->level < level);   // for the panel that shows what was won
        heroModel->heroGetExpByUserHeroId(hero["userHeroId"].asInt(), hero["exp"].asUnsigned(), level);
    }
    if (reply["addExp"].has() && reply["exp"].has())
        userModel->updateExp(reply["exp"].asNumber(), reply["level"].asInt(), reply["levelUpObj"]);
}

// The last wave is over, won or not.
void UserDataModel::finishLevel() {
    phase_ = Phase::OVER;
    const int win = !isCommon() && resultType_ == Consts::BATTLERESULTTYPE_WIN;
    const int mapId = userDataVo_->levelId();
    everywhere->raise(UserDataEvent::CROSSLEVEL, win, returnDataBuf_);
    if (userDataVo_->isEndless) return;
    if (!isCommon()) {
        everywhere->raise(UserDataEvent::PVP_CROSSLEVEL, win, returnDataBuf_);
        return everywhere->raise(UserMEvent::ExitFistBattle);
    }
    switch (userDataVo_->pveType) {
    case BattleDataVo::PVETYPE_COMMON:
        huntingGroundModel->huntInfo = std::max(huntingGroundModel->huntInfo, mapId);
        return userModel->crossHuntingPoint(mapId);
    case BattleDataVo::PVETYPE_JINYING: return userModel->crossJingYingPoint(mapId);
    case BattleDataVo::PVETYPE_SHENGWANG: return userModel->crossShengWang(returnDataBuf_);
    case BattleDataVo::PVETYPE_HERO: return userModel->crossHeroBattle(returnDataBuf_);
    }
}

void UserDataModel::onFistOk() { everywhere->raise(UserMEvent::ExitFistBattle); }

// From here on the field stands still, and nothing counts down.
void UserDataModel::endLessExit() {
    if (phase_ == Phase::WAITING || phase_ == Phase::PAID_OUT) return;
    beforePayout_ = std::exchange(phase_, Phase::WAITING);
    TimerManager::stopRun();
    everywhere->raise(BattleMainUIEvent::StopShand);   // the skill that shakes it would end it by that clock
    resultType_ = Consts::BATTLERESULTTYPE_WIN;
    const Value params = result();
    params.set("count", userDataVo_->dangqianJiSha());
    params.set("waveId", userDataVo_->waveId());
    params.set("resultType", resultType_);
    remote->load(RemoteList::ENDLESSBATTLEFIELD_ENDBATTLE, params, bind(&UserDataModel::endBattleWaveHandler));
}

void UserDataModel::endBattleWaveHandler(const Value& reply) {
    if (!userDataVo_) return;
    if (refusal(reply))
        return refuseResult(refusedFor(reply, Refusal::STILL_COUNTING) ? "奖励结算中，无法提交" : "结算失败",
                            &UserDataModel::goOn);
    phase_ = Phase::PAID_OUT;
    closeAutoStart();
    waves->stopWave();
    TimerManager::startRun();
    updateAwardData(reply);
    everywhere->raise(UserDataEvent::ENDLESSGETAWARD, returnData_);
    everywhere->raise(UserDataEvent::CROSSWAVE, reply);
}

// Where it was.
void UserDataModel::goOn() {
    phase_ = beforePayout_;
    TimerManager::startRun();
}

}   // namespace zenka::battle
