// The arena: a ladder on which the player challenges others. The server fights each challenge; its record is replayed, and
// it counts when the first replay is over, with what is left of the rest after it. Extra challenges and the end of a rest
// are paid for. Opened from the town's bar and by jump links.
#pragma once

#include "game/common/myevent.h"
#include "game/events/giftcentermodel.h"
#include "game/player/basemodel.h"

namespace zenka {

class ItemConusmerModel;
class TimeManager;

struct ArenaEvent : MyEvent {
    // Within the module
    static constexpr EventName<> ARENA_STATE_CHANGE{"arena_state_change"};   // the rest before the next challenge
    static constexpr EventName<Value> ARENA_GET_DATA_OVER{"arena_get_data_over"};   // a fight's reply

    // Everywhere: a fight counts, once its first replay is over
    static constexpr EventName<> ARENA_WIN{"arena_win"};
    static constexpr EventName<> ARENA_LOASET{"arena_loaset"};
};

class ArenaModel : public BaseModel, public IArenaReward {
public:
    static constexpr const char *CLEARCD_ITEM = ItemId::SOBERING_SOUP, *ADDCOUNT_ITEM = ItemId::ARENA_CHALLENGE;

    ArenaModel();

    int leftChanageTime = 0;     // challenges left today
    int _tiaozhanLeftTime = 0;   // seconds of rest before the next one
    bool isFirst = false;        // the last fight has not been watched to its end yet
    Value pvpData;               // its reply; none before the first one
    bool canAddCount() const;

    // The callbacks get the reply, unless the server refuses.
    void enterArena(const Callback<const Value&>& callback);
    void ranking(const Callback<const Value&>& callback);
    void startArena(const Value& enemyId, int playSystemId);
    void onFightOver();                                            // the first time that a fight was watched
    void addChanageTime(const Callback<const Value&>& callback);   // these two are paid for
    void clearCD(const Callback<const Value&>& callback);
    void getReward() override;   // for the last day's rank

    void addTimeDataBack(const Value& reply);
    void clearCDBack(const Value& reply);

private:
    bool refused(const Value& reply);
    void onEntered(const Value& reply);
    void onRanking(const Callback<const Value&>& callback, const Value& reply);
    void onFight(const Value& reply);
    void onReward(const Value& reply);
    void sendAddCount(const Value& params);
    void sendClearCD(const Value& params);
    void rest(int seconds);
    void tick();
    void count();
    void onMidnight() { counts_ = false; }   // the server has counted it for the last day
    void onNewDay();

    double foughtAt_ = 0;   // by the steady clock
    bool wasThere_ = false;
    bool counts_ = false;                                     // the last fight has yet to count for tasks
    bool nightPassed_ = false;                                // since the fight that is being watched
    int arenaExtraCount_ = 0;                                 // bought today
    Callback<const Value&> enterBack_, countBack_, cdBack_;   // whoever asked last

    Inject<TimeManager> timeMgr;
    Inject<ItemConusmerModel> paidReplies;
};

}   // namespace zenka
