// The money house, the player's tax station: gold is collected there, a few times a day, and more often for a token. An
// item makes it bear more for a while, and friends who work in it do, too. No window shows it yet.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"
#include "game/town/buildvo.h"

namespace zenka {

class BackpackModel;
class BuildModel;
class ItemConusmerModel;
class TimeManager;

// A friend who works in a money house.
struct WorkFriendVo {
    std::string friendId, friendName, friendIco;
    double workTime = 0;   // seconds that are left
    double friendEffect = 0;
};
std::vector<WorkFriendVo> workersOf(const Value& rows);

class UserBankVo : public Object {
public:
    void update(const Value& reply);

    double gainCDTime() const { return gainCDTime_; }           // seconds until gold may be collected again
    double effectItemTime() const { return effectItemTime_; }   // seconds that the item still helps
    void setGainCDTime(double seconds);                         // these two tell of it by VoAttributeChangedEvent
    void setEffectItemTime(double seconds);

    int gainNum = 0, gainNumMax = 0;             // collections that are left
    int gainNumExtra = 0, gainNumMaxExtra = 0;   // the same, for a token each
    int forceGainCost() const { return (gainNumMaxExtra + 1 - gainNumExtra) * 5; }
    int gainBaseValue() const;   // gold of one collection, by the station's level

    std::string effectItemId, effectItemName;   // "0": none
    double effectItemValue = 0;
    std::string numItemId;
    double numItemTime = 0;
    std::vector<WorkFriendVo> workFriendVector;
    Ref<BuildVo> building;

    // One collection is given back after each gainNumAddTime seconds.
    int gainNumAddTime = 0, curGainNumAddTime = 0, leftGainNumAdd = 0;
    int workTime = 0;   // turns of work in friends' houses that are left today

private:
    double gainCDTime_ = 0, effectItemTime_ = 0;
};

struct BankDataEvent : MyEvent {
    static constexpr EventName<Value> FRIEND_BANK_WORK_FAIL{"friendBanWorkFail"};   // f
    static constexpr EventName<Value> CLEAN_GAIN_CD_OVER{"cleangaincdover"};        // the reply, with cost, moneyType
    static constexpr EventName<UserBankVo&> BANKDATAISUPDATE{"bankDataIsUpdate"};
    static constexpr EventName<double> GAINCDTIMEISCHANGED{"gainCDTimeIsChanged"};
    static constexpr EventName<double> EFFECTITEMTIMEISCHANGED{"effectItemTimeIsChanged"};
    static constexpr EventName<Value> GAINCOMPLETE{"gaincomplete"};   // the reply, refused or not
    static constexpr EventName<Value> GAIN_SUCCESS{"gainSuccess"};    // the reply to a collection without a token
    static constexpr EventName<int> GET_REWARD{"getReward"};          // gold for work
    static constexpr EventName<int> FILL_CD_UPDATE{"fillCdUpdate"};   // seconds until a collection is given back
};

class BankModel : public BaseModel {
public:
    static constexpr const char* qiangzhengItemId = ItemId::WORK_BADGE;
    static constexpr const char* bankBuffItem = ItemId::ABACUS_BEADS;
    static constexpr int SENDMSGCOOLDOWN = 20, cleanZeroCost = 5;
    enum ImposeType { NORMAL = 0, FORCED = 1 };
    enum MoneyType { COUPONS = 2, INGOTS = 3 };

    BankModel();

    void getDataFromServer(bool throttled = false);
    void actGainCommand(int imposeType, int moneyType = COUPONS);
    void actZeroCommand(int moneyType = COUPONS);   // the next collection may come at once
    void useEffectItem();
    int getEffectItemNum() const;

    UserBankVo* userBankVo() const { return bank_; }
    int buildingID() const;   // 0 if there is no tax station

    // Also for payments that the hosting page took.
    void gainOver(const Value& reply);
    void useEffectItemHandler(const Value& reply);

private:
    void onView(const Value& reply);
    void updateBankData();
    void sendGain(const Value& params);
    void onCooldownCleared(const Value& reply);
    void sendEffectItem(const Value& params);
    void onSecond();
    void onChanged(const std::string& attribute);

    const Ref<UserBankVo> bank_ = make<UserBankVo>();
    int sendMsgCoolDown_ = 0;   // seconds
    int imposeType_ = NORMAL, moneyType_ = COUPONS, clearingMoney_ = COUPONS;

    Inject<BackpackModel> backpackModel;
    Inject<BuildModel> buildModel;
    Inject<ItemConusmerModel> paidReplies;
    Inject<TimeManager> timeManager;
};

}   // namespace zenka
