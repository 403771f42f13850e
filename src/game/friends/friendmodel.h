// The player's friends. He adds and deletes them, gives them stamina once a day, feeds their cats and sends them flowers;
// the server answers, and everybody hears of it as a FriendEvent. The friend window shows them.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"
#include "game/player/progress.h"
#include "runtime/base/record.h"

namespace zenka {

class CheckModel;

class FriendVo : public Object {
public:
    static constexpr EventName<> WEI_CHANGE{"friendWeiChange"};   // of the record itself

    std::string friendID, friendName;
    int friendLevel = 0;
    std::string friendHeadPic;
    int isFlatFriend = 0;             // one of the closest
    unsigned friendBuildPower = 20;   // the level and 20 more
    int friendWave = 0;               // the last stage that he has passed
    std::vector<std::string> taskList;
    bool isNew = false;   // since the game was started
    double flowerValue = 0;
    bool hasSendPhy = false;   // he got stamina today

    bool zhu = false;           // wants help
    bool kong = false;          // has nothing to do
    bool zhan = false;          // is held
    bool qiandai = false;       // a reward for work waits in his money house
    bool canBeEmploy = false;   // works for nobody
    bool employ = false;
    bool working = false;   // the player works in his money house
    std::string bankBuildingId;
    Value buildInfo = Value::Map();   // a building's type to its level, once his home was visited

    int isGlint = 0, isYearGlint = 0, glintLevel = 1;   // the platform's badge

    bool wei() const { return wei_; }   // his cat is hungry
    void setWei(bool hungry);
    bool isReady() const;   // he can be invited again
    void updateStatus(const Value& status);
    void readRow(const Value& row);   // of a list of friends

private:
    bool wei_ = false;
    double inviteTime_ = 0;   // seconds from tempDate_ on
    double tempDate_ = 0;
};

// A kind of flower.
struct FlowerVo {
    static constexpr int FREE = 1;

    int id = 0, flowerNum = 0;
    int consumeType = FREE;   // any other is paid for in flowers from the bag, or their price
    double consumeNum = 0;
    double fAddValue = 0, uAddPrestige = 0;   // what the friend gains, and the giver's fame
};

// Somebody whom the server proposes.
class FriendSuggestVo : public Record {
public:
    std::string userId, userHead, userName;
    int level = 0, fightForce = 0;
    FIELDS(FriendSuggestVo, Record, userId, userHead, userName, level, fightForce)
};

struct FriendEvent : MyEvent {
    static constexpr EventName<std::string> ERROR_SERVER{"friend_error_server"};   // the server's error code
    static constexpr EventName<> UPDATE_FRIENDINFO{"UPDATE_FRIENDINFO"};
    static constexpr EventName<> UPDATE_STATUS{"updateStatus"};
    static constexpr EventName<> GOTO_LOST{"GOTO_LOST"};                      // his home could not be visited
    static constexpr EventName<Value> FEED_CAT_SUCCESS{"feed_cat_success"};   // the reply, with his id in "friendId"
    static constexpr EventName<Value> FEED_CAT_ERROR{"feed_cat_error"};       // the same
    static constexpr EventName<> ADD_FRIEND_SUCCESS{"add_friend_success"};
    static constexpr EventName<std::string> DELETE_FRIEND_SUCCESS{"delete_friend_success"};   // his id; none: several
    static constexpr EventName<> OPERATE_FAST_FRIEND_SUCCESS{"operate_fast_friend_success"};
    static constexpr EventName<> SUGGEST_FRIEND_SUCCESS{"suggest_friend_success"};
    static constexpr EventName<int> GIVE_FLOWER_SUCCESS{"give_flower_success"};               // the fame for it
    static constexpr EventName<std::string> GIVE_PHYTHONG_SUCCESS{"give_phythong_success"};   // whom
};

class FriendModel : public BaseModel, public IFriends {
public:
    static constexpr const char* FLOWER_ITEM = ItemId::FLOWER;
    static constexpr int GIFTS_A_DAY = 10;
    enum AddWay { BY_NAME = 1, SUGGESTED = 3 };

    FriendModel();

    void freshFriendInfo();
    void addFriend(AddWay way, const std::string& name = "", int id = 0, const std::string& ids = "");
    void deleteFriend(FriendVo* who);
    void deleteBatchFriend(const std::string& ids);
    void operateFastFriend(FriendVo* who, int moveWay);
    void suggestFriend();
    void giveFlower(FriendVo* who, const FlowerVo& flower);
    void sendPhythong(const std::string& id);   // stamina
    void feedPet(const std::string& id);

    const std::vector<Ref<FriendVo>>& friendVect() const { return friends_; }   // new ones first
    int countFriends() const { return static_cast<int>(friends_.size()); }
    int friendCount() const override { return known_ ? countFriends() : -1; }   // -1: nobody has asked yet
    FriendVo* getFriendVo(const std::string& id) const;
    int getSendPhyLastTime() const;   // gifts of stamina that are left today
    const std::vector<Ref<FriendSuggestVo>>& suggestFriendList() const { return suggestions_; }
    bool canGiveFlower() const { return canGiveFlower_; }

    void addFriendVoToTemp(const Ref<FriendVo>& who, bool tells = false);
    void getStatusFromLocal() { everywhere->raise(FriendEvent::UPDATE_STATUS); }

    static constexpr bool isSendMsg = true;   // a new friend is announced to the world

private:
    bool refused(const Value& reply);
    void onFriends(const Value& reply);
    void onAdded(const Value& reply);
    void onDeleted(const Value& reply);
    void onBatchDeleted(const Value& reply);
    void onFastFriend(const Ref<FriendVo>& who, const Value& reply);
    void onSuggestions(const Value& reply);
    void sendFlower(const Ref<FriendVo>& who, const Value& params);
    void onFlower(const Ref<FriendVo>& who, const Value& reply);
    void onStamina(const std::string& id, const Value& reply);
    void onFed(const std::string& id, const Value& reply);
    void newDay();

    bool known_ = false;   // the server has told of them
    std::vector<Ref<FriendVo>> friends_;
    std::vector<std::string> hasSendPyFriendsIdList_;   // who got stamina today
    std::vector<Ref<FriendSuggestVo>> suggestions_;
    bool canGiveFlower_ = true;

    Inject<CheckModel> checkModel;
};

}   // namespace zenka
