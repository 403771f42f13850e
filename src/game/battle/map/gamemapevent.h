// What shall appear on the field. The models raise these, the scene makes the views.
#pragma once

#include "game/battle/frame/events.h"
#include "runtime/display/geometry.h"

namespace zenka {
class Display;
class UserSkillVO;
}   // namespace zenka

namespace zenka::battle {

class BigEffectTargetVO;
class BigEffectVO;
class CommonEffectDataVo;
class GameMapVo;
class MapBulletVo;
class MapMonsterVo;
class MapTowerVo;
class SelectTowerDataVo;

struct GameMapEvent : BaseEvent {
    // Within the battle
    static constexpr EventName<GameMapVo&> ENTERTOMAP{"enterToMap"};
    static constexpr EventName<MapTowerVo&> ADDTOWER{"addTower"};
    static constexpr EventName<MapBulletVo&> ADDBULLET{"addBullet"};
    static constexpr EventName<CommonEffectDataVo&> ADD_COMMON_EFFECT{"add_common_effect"};
    static constexpr EventName<BigEffectVO&> ADD_BIG_EFFECT{"AddBigEffect"};
    static constexpr EventName<> BIG_EFFECT33Complete{"bigEffect33Complete"};

    // Everywhere
    static constexpr EventName<MapMonsterVo&> ADDMONSTER{"addMonster"};
    static constexpr EventName<Point> ADD_BIG_EFFECT_KENG{"AddBigEffectKeng"};
    static constexpr EventName<Display*> ADD_GROUND_MC{"addGroundMc"};
    static constexpr EventName<BigEffectTargetVO&> SHOWBIGEFFECTTARGET{"showBigEffectTarget"};
    static constexpr EventName<SelectTowerDataVo&> ADDSHOWTOWER{
        "addShowTower"};   // this hero is dragged out of the bar

    // On the map's record
    static constexpr EventName<> CHANGED_EXCURSIONPOINT{"changed_excursionPoint"};
    static constexpr EventName<> CHANGED_MAPSCALE{"changed_mapScale"};
};

// Everywhere: the two big skills that are aimed on the map itself
struct GameMapViewEvent : BaseEvent {
    static constexpr EventName<UserSkillVO&> START_DAZHAO_6{"START_DAZHAO_6"};
    static constexpr EventName<> START_DAZHAO_6_BEGIN{"START_DAZHAO_6_BEGIN"};
    static constexpr EventName<UserSkillVO&> CANCEL_DAZHAO_6{"CANCEL_DAZHAO_6"};
    static constexpr EventName<UserSkillVO&> CANCEL_DAZHAO_33_POINT{"CANCEL_DAZHAO_33_POINT"};
};

}   // namespace zenka::battle
