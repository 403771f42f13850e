// What holders of the social platform's badge get: gold each day, more with a year's badge, and once as a new player. No
// window asks for it.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"

namespace zenka {

struct GlintEvent : MyEvent {   // each brings the reply, refusals too
    static constexpr EventName<Value> GLINT_EVERYDAY_UPDATA{"GlintEveryDayUpdata"};
    static constexpr EventName<Value> GLINT_NEWPLAYER_UPDATA{"GlintNewPlayerUpdata"};
    static constexpr EventName<Value> GLINT_YEARS_UPDATA{"GlintYearsUpdata"};
};

class GlintModel : public BaseModel {
public:
    void getGlintEveryDay();
    void getNewPlayer();
    void getGlintYears();

private:
    void onEveryDay(const Value& reply) { take(reply, GlintEvent::GLINT_EVERYDAY_UPDATA); }
    void onNewPlayer(const Value& reply) { take(reply, GlintEvent::GLINT_NEWPLAYER_UPDATA); }
    void onYears(const Value& reply) { take(reply, GlintEvent::GLINT_YEARS_UPDATA); }
    void take(const Value& reply, const EventName<Value>& event);
};

}   // namespace zenka
