// A game of forty seconds: hit as many mice as you can. No window shows it yet.
#pragma once

#include "game/common/encoded.h"
#include "game/common/myevent.h"
#include "game/player/basemodel.h"

namespace zenka {

class BackpackModel;
class ItemConusmerModel;

struct KillMouseType {
    static constexpr const char* KILL_MOUSE_ID = ItemId::MOUSE_HAMMER;   // its price is that of one more game
};

// Raised everywhere, with the server's reply
struct KillMouseEvent : MyEvent {
    static constexpr EventName<Value> KILL_MOUSE_INIT{"kill_mouse_init"};
    static constexpr EventName<Value> KILL_MOUSE_START{"kill_mouse_start"};
    static constexpr EventName<Value> KILL_MOUSE_END{"kill_mouse_end"};
    static constexpr EventName<Value> BUY_TIMES{"buy_times"};
    static constexpr EventName<Value> ERROR_SERVER{"error_server"};   // the code
};

class KillMouseModel : public BaseModel {
public:
    KillMouseModel();

    int SurplusNum = 0;     // games left
    Encoded<int> AllTime;   // seconds of a game
    int HitCount() const { return hitCount_; }
    void setHitCount(int hits) { hitCount_ = std::max(0, hits); }

    void ReqOpen();
    void ReqStart();
    void ReqEnd();
    void ReqBuy();

private:
    bool refused(const Value& reply);
    void onOpen(const Value& reply);
    void onStart(const Value& reply);
    void onEnd(const Value& reply);
    void sendBuy(const Value& params);
    void onBought(const Value& reply);

    Encoded<int> hitCount_;

    Inject<BackpackModel> backpackModel;
    Inject<ItemConusmerModel> paidReplies;
};

}   // namespace zenka
