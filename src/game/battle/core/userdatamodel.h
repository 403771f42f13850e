// The session of a battle: the one place that talks to the server about it. It enters the battle, gives the orders for
// towers, starts the waves, reports how they ended, and books what they bring. Its functions stand in entering.cpp,
// towerorders.cpp, waves.cpp and autostart.cpp.
#pragma once

#include "game/battle/core/userdatavo.h"
#include "game/common/iremote.h"

#include <functional>

namespace zenka {
class BackpackModel;
class HeroModel;
class HuntingGroundModel;
class UserModel;
}   // namespace zenka

namespace zenka::battle {

class BattleHeroDataModel;
class BattleHeroDataVo;
class IGameMap;
class ITowers;
class IWaves;
class LoadBattleResouceCommand;
class SelectTowerDataModel;

// Makes all towers of an endless battle stronger; bought level by level.
class EndlessBuffVO : public Record {
public:
    int type = 0;   // see EndlessBuffType
    int level = 0;
    std::string buffName;
    int isMax = 0;
    double buffEndTime = 0;
    int nextGold = 0, nextOmoney = 0;   // what the next level costs, in gold or in premium currency
    double fixed = 0;
    double ratio = 0, nextRatio = 0;   // 0.05: by 5%
    FIELDS(EndlessBuffVO, Record, type, level, buffName, isMax, buffEndTime, nextGold, nextOmoney, fixed, ratio,
           nextRatio)
};

// Where a battle stands. Its session alone moves it on; whoever may do something at one time only asks for it.
enum class Phase {
    BUILDING,    // between waves: heroes are placed, and a countdown may run
    ANNOUNCED,   // the player has started the wave, and its clip plays
    RUNNING,     // monsters come
    WAITING,     // for the server's word on a wave or on the player's rewards, or for the pictures of the next wave
    PAID_OUT,    // an endless battle whose rewards are the player's
    OVER,        // the last wave has been reported
};

class UserDataModel : public BaseModel {
public:
    UserDataVo* userDataVo() const { return userDataVo_; }   // none before the battle is entered, and once it is left

    // Entering
    Ref<UserDataVo> creatUserDataVoByCreatObj(const BattleDataVo& battle);
    void setUserDataVo(UserDataVo* session);   // and asks the server to let the player in
    void allResourceComplete();                // the art is there: the map comes, then the towers, then the HUD
    void
    tryToEnter(const std::function<void()>& step);   // an error of a table or a file is told, and the player goes back
    void onError();                                  // leaves the battle that could not be entered
    const Value& returnData() const { return returnData_; }   // how the server answered
    std::vector<Ref<EndlessBuffVO>> endlessBuffVOList;
    EndlessBuffVO* getEndlessBuffByType(int type) const;   // none if there is none

    // Waves
    Phase phase() const { return phase_; }
    bool isStart() const { return phase_ == Phase::ANNOUNCED || phase_ == Phase::RUNNING; }
    bool outSign() const {
        return phase_ == Phase::PAID_OUT || phase_ == Phase::OVER;
    }                          // closing the result's panel leaves the battle
    bool hasStamina() const;   // for one more wave
    void announceWave();
    void refuseWave();   // something has changed while it was announced
    void beginWave();
    void monsterArrived();                           // at the end of its road
    void finishWave();                               // nobody is left, or nothing of the base
    void endLessExit();                              // takes the rewards of an endless battle and ends it
    void onFistOk();                                 // the first battle has been looked at long enough
    int resultType() const { return resultType_; }   // see Consts
    const Value& returnDataBuf() const { return returnDataBuf_; }   // how the server answered the last wave

    // Towers, by the build point they stand on
    void needCreatTower(int point, int towerConfigId, BattleHeroDataVo* hero, const std::string& voice = "",
                        int draggedFrom = 0);   // 0: from the hero bar
    void needSellTower(int point);
    void oneKeyAddAllTower();   // every free hero onto a free point

    // Waves that start by themselves
    bool ifAutoStart() const { return ifAutoStart_; }
    void openAutoStart();
    void closeAutoStart();

    // Bought in an endless battle
    void goldBuyBuff(int type);
    void goldBuyBuffOK(const Value& reply);
    void goldBuyBigEffectOK(const Value& reply);
    bool noTickGoldBuyBuff = false, noTickYuanBaoBuyBuff = false;   // the player does not want to be asked again
    double getEndLessAddtionalRatio(int type) const;                // 0 if there is none
    int endlessGuWuShowStatus() const { return endlessGuWuShowStatus_; }
    void setEndlessGuWuShowStatus(int status);

private:
    void init() override;
    void reset() override;

    void getBattleData();
    void dataGetOver(const Value& reply);
    void tellAndLeave(const std::string& text);
    void readEndless(const Value& reply);
    void readRewards(const Value& reply);
    void chooseSkills();
    void addTowerByFrame();
    void placeTower(const Value& entry);
    void onCreateTowerComplete();
    void importUserData();

    bool isCommon() const { return userDataVo_->battleType == BattleDataVo::BATTLETYPE_COMMON; }
    Value result() const;
    void finishDefence();
    void finishWaveHandler(const Value& reply);
    void announce(const Value& reply, bool won);
    void prepareToNextWave();
    void refuseResult(const std::string& text, void (UserDataModel::*then)());
    void playAgain();
    void goOn();
    void updateAwardData(const Value& reply);
    void finishLevel();
    void endBattleWaveHandler(const Value& reply);

    Value order() const;
    void buildTowerCheck(const Value& reply);
    void onAllBuilt(const Value& reply);
    void sellTowerHandler(const Value& reply);

    void perSecondHandler();
    void stopCountDown();
    void pay(const Value& reply);

    Ref<UserDataVo> userDataVo_;
    Value returnData_, returnDataBuf_;
    std::size_t currentT_ = 0;   // the starting tower that comes next
    int resultType_ = 0;
    Phase phase_ = Phase::BUILDING, beforePayout_ = Phase::BUILDING;
    bool ifAutoStart_ = false, autoStartRun_ = false;
    int autoStartTime_ = 0;   // seconds left while it runs
    int endlessGuWuShowStatus_ = 0;
    int soldPoint_ = 0;   // the server is asked about it

    Inject<IGameMap> gameMapModel;
    Inject<IWaves> waves;
    Inject<ITowers> towerModel;
    Inject<BattleHeroDataModel> battleHeroDataModel;
    Inject<SelectTowerDataModel> selectTowerDataModel;
    Inject<UserModel> userModel;
    Inject<HeroModel> heroModel;
    Inject<BackpackModel> backpackModel;
    Inject<HuntingGroundModel> huntingGroundModel;
    Inject<LoadBattleResouceCommand> loader;
    Inject<IRemote> remote;
};

}   // namespace zenka::battle
