// The rebate: once, a share of what the player has spent in the event's days comes back to him. No window asks for it.
#pragma once

#include "game/events/activeevent.h"
#include "game/player/basemodel.h"

namespace zenka {

class BackpackModel;

struct RebateDay {
    std::string date;
    int rebateGold = 0, rebateItem = 0, rebateOmoney = 0;
    int status = 0;   // 1: claimed
};

class ActiveModel : public BaseModel {
public:
    struct RebData {
        std::vector<RebateDay> rebList;
        int status = 0;                                                           // 1: claimed
        double totalGold = 0, totalOmoney = 0, totalItem = 0;                     // spent
        double rebateTotalGold = 0, rebateTotalOmoney = 0, rebateTotalItem = 0;   // coming back
    };

    void rebInitData();
    void rebGetReward();
    const std::optional<RebData>& rebData() const { return rebData_; }   // none before it is loaded

private:
    bool refused(const Value& reply);
    void onData(const Value& reply);
    void onReward(const Value& reply);

    std::optional<RebData> rebData_;
    Inject<BackpackModel> bagModel;
};

}   // namespace zenka
