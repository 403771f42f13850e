// The dragon escort: a player chooses a dragon and sends it down the road that all players share. It arrives after a while
// and pays; until then others may stop it and take a share. Beside that, the dragon god is worshipped and called.
// Opened from the activity hub.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"

#include <optional>

namespace zenka {

class ItemConusmerModel;
class TimeManager;

// Raised everywhere.
struct TakeBibleEvent : MyEvent {
    static constexpr EventName<> ENTER_TAKE_BIBLE_ON_ROAD{"enter_take_bible_on_road"};            // the road closes
    static constexpr EventName<Value> REQUEST_SERVICE_DATA_ERROR{"request_service_data_error"};   // the error code
    static constexpr EventName<> OPEN_TAKE_BIBLE_ROAD{"open_take_bible_road"};                    // all is known
    static constexpr EventName<> REFRESH_ANGEL_DATA_BACK{"refresh_angel_data_back"};              // another dragon
    static constexpr EventName<> START_ESCORT{"start_escort"};   // the own one sets off
    static constexpr EventName<> ROAD_REFRESHED{"road_refreshed"};
    static constexpr EventName<> DRAGON_DATA_CALLBACK{"dragon_data_callback"};
    static constexpr EventName<> TAKE_BIBLE_INFO_CALL_BACK{"take_bible_info_call_back"};
    static constexpr EventName<Value> START_FRIEND_TAKE_BIBLE_BACK{"start_friend_take_bible_back"};   // the reply
    static constexpr EventName<> ALL_FRIENDS_INFO_CALL_BACK{"all_friends_info_call_back"};
    static constexpr EventName<int> WORSHIP_DRAGON_GOD_DATA_BACK{"worship_dragon_god_data_back"};   // fame won
    static constexpr EventName<Value> ROB_SOMEBODY_SUCCESS{"rob_somebody_success"};   // the recorded fight
    static constexpr EventName<> TAKE_BIBLE_AWARD_BACK{"take_bible_award_back"};
    static constexpr EventName<> TAKE_BIBLE_FINISHED{"take_bible_finished"};
    static constexpr EventName<int, int> SUPER_CALL_DATA_BACK{"super_call_data_back"};   // gold and fame
};

struct EscortGrade {
    int protection = 0;   // from 0
    int takeTime = 0;     // minutes
    int consumeNum = 0;   // refresh items for another dragon
    int awardCoin = 0, awardFame = 0;
    std::string name;
};

// One dragon on the road. Moments are seconds by the server's clock.
struct EscortTeam {
    int protection = 0;
    int distance = 0;   // seconds
    double playerId = 0;
    double startTime = 0, mainTime = 0, arrivalTime = 0;   // mainTime: when the server told of it
    bool isMainPlayer = false;

    std::string showName;
    int level = 0;
    std::string factionName;
    double protectId = 0;   // the friend who guards it
    std::string protectNickname;
    int beRobTimes = 0;
    static constexpr int totalCanRobTimes = 2;
    int robCoin = 0, robFame = 0;       // what the player would take
    int awardCoin = 0, awardFame = 0;   // what its owner keeps
};

struct DragonVO {
    int level = 0, currentExp = 0, maxExp = 0;
    int addition = 0;   // percent more for all escorts
};

class BibleFriendVO : public Object {
public:
    double userId = 0;
    std::string userName;
    int level = 0, remainProtectTimes = 0;
    std::string label() const;   // markup
    std::string timesDes() const;
};

class TakeBibleModel : public BaseModel {
public:
    static double now();   // in seconds, whatever the player does with the device's clock

    enum Worship { WORSHIP_TYPE_LONGZHU = 1, WORSHIP_TYPE_LONGLING, WORSHIP_TYPE_LONGHUN };
    static constexpr const char *REFRESH_ESCORT_ITEM_ID = ItemId::DRAGON_WHISTLE,
                                *CALL_ESCORT_ITEM_ID = ItemId::GOLDEN_DRAGON_CALL,
                                *INGOT_FINISH_TAKE_BIBLE_ITEM_ID = ItemId::TAILWIND_FLAG,
                                *WORSHIP_LEVEL_1_ITEM_ID = ItemId::DRAGON_SPIRIT_INCENSE,
                                *WORSHIP_LEVEL_2_ITEM_ID = ItemId::DRAGON_SOUL_INCENSE,
                                *CALL_JULONG_ITEM_ID = ItemId::DRAGON_DRUM;

    TakeBibleModel();

    // Left for today, as the server last said
    int canRobTimes = 4, protectTimes = 4, helpFriendTimes = 2, worshipTimes = 1;

    int robCDTime() const { return secondsTo(robAt_); }            // until he may rob again
    int superCallCDTime() const { return secondsTo(callEnds_); }   // as long as the dragon god flies
    std::string superCallUserName;                                 // who has called it
    double superCallUserId = 0;

    struct Info {   // of the choice of a dragon
        std::vector<EscortGrade> players;
        int refreshPrice = 0;    // items
        int canProtection = 0;   // the one that he has now
    };
    const std::optional<Info>& takeBibleInfo() const { return info_; }   // none until the road was seen once
    const EscortGrade* getEscortInfoById(int protection) const;          // the last one for an unknown; none of none

    const std::vector<EscortTeam>& bibleOnRoadData() const { return road_; }
    const EscortTeam* ownTeam() const;   // none if it is not on its way

    DragonVO dragonData;
    const std::vector<Ref<BibleFriendVO>>& allFriends() const { return friends_; }   // who may guard; the highest first

    struct RobAward {
        int awardCoin = 0, awardFame = 0;
        std::string robedName, escortName;
        bool isWin = false;
    };
    std::optional<RobAward> robAwardData;   // of the last robbery

    struct Award {
        int awardCoin = 0, awardFame = 0;
        struct Loss {
            std::string robName;
            int loseGold = 0, loseFame = 0;
        };
        std::vector<Loss> robInfoList;
        std::string escortName;
    };
    Award takeBibleAwardData;   // of the own one that arrived last

    bool hasAward() const { return hasAward_; }

    void get_take_bible_road_info();
    void request_take_bible_award();   // if the own one has arrived while nobody looked
    void refresh_take_bible_on_road_data();
    void get_take_bible_info() { everywhere->raise(TakeBibleEvent::TAKE_BIBLE_INFO_CALL_BACK); }
    void refresh_angel(bool call, int count = 1);   // another dragon, or the best one at once
    void start_take_bible();
    void get_all_friends_info();
    void start_friend_take_bible(const BibleFriendVO& guard);
    void rob_somebody_on_road(const EscortTeam& team);
    void accelerate_take_bible();                             // pays for the way that is left
    void accelerate_take_bible_request(bool speed = false);   // the own one is there
    void get_dragon_god_info();
    void worship_dragon_god(int type);
    void super_call_request();

private:
    void sendRefresh(const Value& params);
    void sendSpeedUp(const Value& params);
    void sendWorship(const Value& params);
    void sendSuperCall(const Value& params);

    void onRoad(const Value& reply);
    void onRoadRefreshed(const Value& reply);
    void refresh_angel_data_back(const Value& reply);
    void onStarted(const Value& reply);
    void onFriends(const Value& reply);
    void onGuarded(const Value& reply);
    void onRobbed(const Value& reply);
    void accelerate_take_bible_back(const Value& reply);
    void onDragon(const Value& reply);
    void worship_dragon_god_data_back(const Value& reply);
    void super_call_data_back(const Value& reply);

    void readGrade(const Value& reply);
    void readRoad(const Value& reply);
    void readCall(const Value& reply);
    void readRest(const Value& reply);
    void readDragon(const Value& reply);
    void setHasAward(bool has);
    int earn(const Value& reply);   // gold and fame; returns the fame
    void tick();
    static int secondsTo(double moment);

    std::optional<Info> info_;
    std::vector<EscortTeam> road_;
    std::vector<Ref<BibleFriendVO>> friends_;
    double robAt_ = 0, callEnds_ = 0;   // by the device's clock
    double ownArrives_ = 0;             // 0: nothing is on its way
    bool isFinishNotEnd_ = false, hasAward_ = false;

    Inject<ItemConusmerModel> paidReplies;
    Inject<TimeManager> timeMgr;
};

}   // namespace zenka
