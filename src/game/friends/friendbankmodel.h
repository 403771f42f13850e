// Work in a friend's money house: whose it is pays after a while. No window leads there yet.
#pragma once

#include "game/friends/bankmodel.h"

namespace zenka {

class FriendhomeModel;
class FriendModel;
class FriendVo;

class FriendBankVo : public Object {
public:
    void update(const Value& reply);
    bool isMyBoss(double userId) const;   // that player works here

    int friendId = 0, friendBuildingId = 0;
    int cdTime = 0;   // seconds
    std::vector<WorkFriendVo> workList;
};

struct FriendBankEvent : MyEvent {
    static constexpr EventName<FriendBankVo&> FRIEND_BANK_DATA_UPDATE{"friendbankdataupdate"};
};

class FriendBankModel : public Model {
public:
    static constexpr int NONE = -1;

    void getFriendBankData(int bossId = NONE);   // none: the one that was looked at last
    void refreshFriendBankData() { getFriendBankData(); }
    void workForFriend();
    void getReward(const std::string& bossBuildingId, const std::string& userBuildingId);

    FriendBankVo* friendBankVo() const { return bank_; }
    FriendVo* bossVo() const { return boss_; }
    int workCDTime() const { return workCDTime_; }   // seconds of work that are left, or none

private:
    void onView(const Value& reply);
    void onWork(const Value& reply);
    void onReward(const Value& reply);
    void workTimerHandler();
    FriendVo* owner() const;
    void tellWorking(bool works);

    const Ref<FriendBankVo> bank_ = make<FriendBankVo>();
    Ref<FriendVo> boss_;
    int workCDTime_ = NONE;

    Inject<BankModel> bankModel;
    Inject<FriendhomeModel> friendhomeModel;
    Inject<FriendModel> friendModel;
    Inject<IRemote> remote;
    Inject<TimeManager> timeManager;
    Inject<UserModel> userModel;
};

}   // namespace zenka
