// The world boss: at certain hours all players of a server fight one monster. The chat's notices open and close it. Here
// a player joins, attacks, comes back to life, cheers his heroes or sends a doll; the model holds the field and the list
// of who has hit it hardest.
#pragma once

#include "game/challenges/worldbossdata.h"
#include "game/common/myevent.h"
#include "game/player/basemodel.h"

namespace zenka {

// Raised everywhere.
struct WorldBossBattleEvent : MyEvent {
    static constexpr EventName<> WB_SHOW_CHAT{"WB_SHOW_CHAT"};
    static constexpr EventName<> Has_Daily_Activity_Open{"Has_Daily_Activity_Open"};   // or not: see hasActivity()
    static constexpr EventName<Value> Request_World_Boss_Data_Error{
        "Request_World_Boss_Data_Error"};   // the error code
    static constexpr EventName<> Enter_World_Boss_Data_Back{"Enter_World_Boss_Data_Back"};
    static constexpr EventName<> Open_Daily_Activity_Data_Back{"Open_Daily_Activity_Data_Back"};
    static constexpr EventName<> Encourage_Success_Data_Back{"Encourage_Success_Data_Back"};
    static constexpr EventName<int> Rebirth_Success_Data_Back{"Rebirth_Success_Data_Back"};     // its kind
    static constexpr EventName<int> Use_Doll_Success_Data_Back{"Use_Doll_Success_Data_Back"};   // the activity
    static constexpr EventName<> Enter_Battle_Success_Data_Back{"Enter_Battle_Success_Data_Back"};
    static constexpr EventName<> BOSS_KILLED_SOCKET_DATA{"BOSS_KILLED_SOCKET_DATA"};   // by somebody else
    static constexpr EventName<> WORLD_BOSS_TIME_OUT{"WORLD_BOSS_TIME_OUT"};
};

class WorldBossModel : public BaseModel {
public:
    std::vector<Ref<DailyActivityVO>> dailyActivityDatas;
    int currentActivityId = 0;                                             // the last one that he joined
    int activityReadyCountDown = 0, activityCountDown = 0, attackCD = 0;   // seconds, as the server last said
    Ref<PlayerInfo> playerInfo;                                            // of the player; the others:
    std::vector<Ref<PlayerInfo>> otherPlayersInfo;
    Ref<MapInfo> mapData;
    Ref<BossInfo> bossInfo;
    Ref<WBossEncourageVO> wbEncourageData;
    std::vector<Ref<AttackRankVO>> attackRankDatas;
    Ref<AttackRankVO> myAttackRank;
    Value onBattleData;   // the last attack, until its end is shown

    // Open activities
    bool hasActivity() const { return hasActivity_; }
    void setHasActivity(bool has);
    void addActivityIdToArr(int activityId);
    void removeActivityIdFromArr(int activityId);
    const std::vector<int>& openActivities() const { return open_; }

    void request_daily_activity_data();
    void request_wboss_check();
    void enter_world_boss(int activityId);
    void request_enter_battle();
    void battleEndHandler();   // what the last attack has brought
    void request_rebirth_hero(int rebirthType);
    void request_encourage_hero(int moneyType, int price);
    void request_use_doll(int activityId);

private:
    bool accepted(const Value& reply);
    void onActivities(const Value& reply);
    void onChecked(const Value& reply);
    void onJoined(const Value& reply);
    void onAttacked(const Value& reply);
    void sendRebirth(const Value& params);
    void onReborn(const Value& reply);
    void onEncouraged(const Value& reply);
    void sendDoll(const Value& params);
    void onDoll(const Value& reply);

    void encourage(const Value& reply);
    void rank(const Value& reply);
    void placePlayers(const Value& joiners);

    std::vector<int> open_;   // in the order in which they were told; one may stand there twice
    bool hasActivity_ = false;
};

}   // namespace zenka
