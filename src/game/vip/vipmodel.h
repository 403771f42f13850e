// The rewards of the VIP grades, each claimed once and in order. The VIP window shows them.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"

namespace zenka {

class BackpackModel;

struct VipEvent : MyEvent {
    static constexpr EventName<int> VIP_ITEM_CLICK{"item_click"};   // the grade
    static constexpr EventName<> VIP_GET_REWARD_SUCCESS{"vip_get_reward_success"};
};

class VipModel : public BaseModel {
public:
    int curClickVip = 0;   // the grade that is chosen in the window

    void getVipReward(int vipId);

private:
    void onReward(const Value& reply);

    Inject<BackpackModel> bagModel;
};

}   // namespace zenka
