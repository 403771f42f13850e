// The player's account: one record for the whole run, and the only hand that changes it. Each change keeps the value
// within its bounds and is told everywhere. Runs the server's clock, too, and buys stamina.
#pragma once

#include "game/common/itemid.h"
#include "game/player/uservo.h"
#include "game/remote/actionvo.h"
#include "runtime/module/module.h"

namespace zenka {

class UserModel : public Model {
public:
    static constexpr const char* ADD_PHYSICAL_ITEMID = ItemId::NOODLE_SOUP;
    enum Change { ADD, SET };

    const UserVo* userVo() const { return userVo_; }

    // Before the last updateExp(): the level, the stamina and the level + 5. Empty until then.
    const std::vector<int>& userPrevData() const { return userPrevData_; }

    void updateName(const std::string& name, double id, const std::string& picture);
    void updateExp(double exp, int level = -1, const Value& levelUp = {});   // -1: the same; levelUp: there if it rose
    void updateMenoy(double amount, Change change = ADD);
    void updateZMenoy(int amount, Change change = ADD);
    void updateScore(int amount, Change change = ADD);
    // What the server says was paid for an action: "payOmoney", "payCprice", and "payItems" out of the bag.
    void takePayment(const Value& reply);
    int priceOf(int ingots) const;   // holders of the platform's badge pay four fifths
    void updateUserFame(int amount, Change change = ADD);
    void updateBonusStar(int amount, Change change = ADD);
    void updatePower(int amount, Change change = ADD);
    void updateFactionContribution(int amount, Change change = ADD);
    void updateVip(int grade);
    void updateBuyOZmoney(double amount);
    void updateDailyChargeOmoney(double amount, Change change = ADD);
    void setStarSoul(const Value& counts);   // a list of three, or nothing
    void updateStarSoul(int blue, int purple, int gold, Change change = ADD);
    void updateOnlineBoxTep(int stage);
    void updateInfFightWaveId(int waveId, Change change = ADD);

    void setBadge(int isGlint, int level);   // the social platform's
    void setSex(int sexHero) { userVo_->sexHero = sexHero; }
    void setFaction(int guildId) { userVo_->factionId = guildId; }
    void setBagCells(int count);
    void setVipReward(int grade) { userVo_->vipReward = grade; }
    void setNewCardStatus(int status) { userVo_->newCardStatus = status; }
    void setFreeXilianTimes(int times) { userVo_->freeXilianTimes = std::max(0, times); }
    void setOnlineBoxCD(int seconds) { userVo_->onlineBoxCD = seconds; }
    void setTodayTotalLoginTime(double seconds) { userVo_->todayTotalLoginTime = seconds; }
    void setFinishedTasks(std::string_view ids) { userVo_->settaskList(ids); }
    void addFinishedTask(const std::string& id) { userVo_->taskList.push_back(id); }

    void updatePhysical(int amount, Change change = ADD);
    void setNextStamina(double seconds);                              // until there is more of it
    void refillStamina() { refillStamina(userVo_->physicalValue); }   // with what has come back since
    void setBoughtStamina(int times) { userVo_->buyPhisicalCount = times; }
    void updateBuyPhisicalCount(int amount, Change change = ADD);
    void updatePhysicalMax();
    void addPhysFun(const std::string& itemId);
    void addPhysicalResult(const Value& reply);

    void setSysDataCompareToLocalTime(double milliseconds);   // the server has told its time
    void startClock();   // after the login; from then on getNowData() runs once a second
    void getNowData();

    // The battle tells here how a stage ended.
    void crossHuntingPoint(int mapId);
    void crossJingYingPoint(int mapId);
    void crossShengWang(const Value& reply);
    void crossHeroBattle(const Value& reply);

private:
    void sendAddPhysical(const Value& params);
    void refillStamina(int value);
    void onAnswer(const ActionVo& call);
    void onBooked(const Awaited& call);
    void readClock();
    void beginDay();
    void tellNewDay();
    void onNewDay();
    void countPlayTime();

    const Ref<UserVo> userVo_ = make<UserVo>();
    std::vector<int> userPrevData_;
    std::int64_t day_ = 0;   // of the server's clock when it was last read; these: not known yet
    int hour_ = -1;
    double dayBegan_ = 0;   // by the steady clock
    double warnedAt_ = 0;   // of todayTotalLoginTime

    Inject<IRemote> remote;
};

}   // namespace zenka
