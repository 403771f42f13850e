// The player's account: one record for the whole run, and the only hand that changes it. Each change keeps the value
// within its bounds and is told everywhere. Runs the server's clock, too, and buys stamina.
#pragma once

#include "game/common/iremote.h"
#include "game/player/uservo.h"
#include "runtime/module/module.h"

namespace zenka {

class UserModel : public Model {
public:
    static constexpr const char* ADD_PHYSICAL_ITEMID = "1120032";   // the item that gives stamina
    enum Change { ADD, SET };

    UserVo* userVo() const { return userVo_; }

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
    void usedNewCard() { userVo_->newCardStatus = 1; }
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

    void updatePhysical(int amount, Change change = ADD);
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
    void readClock();
    void tellNewDay();
    void onNewDay();
    void countPlayTime();

    const Ref<UserVo> userVo_ = make<UserVo>();
    std::vector<int> userPrevData_;
    std::int64_t day_ = 0;   // of the server's clock when it was last read; these: not known yet
    int hour_ = -1;
    double warnedAt_ = 0;   // of todayTotalLoginTime

    Inject<IRemote> remote;
};

}   // namespace zenka
