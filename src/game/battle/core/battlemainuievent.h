// Between the battle's HUD and everybody else in the battle. Raised everywhere, unless something else is said.
#pragma once

#include "game/battle/frame/events.h"
#include "runtime/display/geometry.h"

namespace zenka {
class UserSkillVO;
}

namespace zenka::battle {

class BigEffectTargetVO;

struct BattleMainUIEvent : BaseEvent {
    static constexpr EventName<> BEGINBATTLE{"beginBattle"};   // the prepared wave starts
    static constexpr EventName<Point> MAPMOVE{"mapMove"};      // by so much
    static constexpr EventName<> StartShand{"StartShand"};     // the picture shakes
    static constexpr EventName<> StopShand{"StopShand"};
    static constexpr EventName<> SHOWTOWERSELECTBAR{"showTowerSelectBar"};   // the free build points show, too
    static constexpr EventName<> HIDETOWERSELECTBAR{"hideTowerSelectBar"};

    // Big skills
    static constexpr EventName<UserSkillVO&, BigEffectTargetVO*> BALLET_BIG{
        "BALLET_BIG"};                                                           // cast; most need no target
    static constexpr EventName<UserSkillVO&> BIGEFFECTCLICK{"BigEffectClick"};   // here: a ready button was tapped
    static constexpr EventName<BigEffectTargetVO&> EFFECTTARGETCLICK{"EffectTargetClick"};
    static constexpr EventName<BigEffectTargetVO&> EFFECTTARGETHIDE{"EffectTargetHide"};
    static constexpr EventName<BigEffectTargetVO&> EFFECTTARGETPOINTCLICK{"EffectTargetPointClick"};
    static constexpr EventName<Point> GUIDADDTARGETPOINT33{"guidAddTargetPoint33"};
    static constexpr EventName<double> SHOWHEROBIGEFFECTREEL{"showHeroBigEffectReel"};   // of the hero with this id

    static constexpr EventName<> ENDLESSGUWUSTATUSCHANGE{"endlessGuWuStatusChange"};   // here
};

}   // namespace zenka::battle
