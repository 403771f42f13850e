// What the parts of a replay tell each other, within the replay unless something else is said.
#pragma once

#include "game/battle/frame/events.h"

namespace zenka::battle {
class CommonEffectDataVo;
class GameMapVo;
class MapTowerVo;
}   // namespace zenka::battle

namespace zenka::replay {

class BattlePVPDataVO;
class MapBulletVo;

struct GameMapEvent : battle::BaseEvent {
    static constexpr EventName<battle::GameMapVo&> ENTERTOMAP{"enterToMap"};
    static constexpr EventName<battle::MapTowerVo&> ADDTOWER{"addTower"};
    static constexpr EventName<MapBulletVo&> ADDBULLET{"addBullet"};
    static constexpr EventName<battle::CommonEffectDataVo&> ADD_COMMON_EFFECT{"add_common_effect"};
    static constexpr EventName<int> GAMETIMEADVANCED{"gameTimeAdvanced"};   // the frame, from 0 on
};

struct UserDataEvent : battle::BaseEvent {
    static constexpr EventName<BattlePVPDataVO&> IMPORTUSERDATA{"importUserData"};   // both line-ups stand
};

// Everywhere
struct BattleMainUIEvent : battle::BaseEvent {
    static constexpr EventName<> BEGINBATTLE{"beginBattle"};   // the opening motion is over
};

}   // namespace zenka::replay
