// What travels with the scene's events: effects that appear on the field for a moment.
#pragma once

#include "game/battle/frame/logicmanager.h"
#include "game/battle/frame/vector2d.h"
#include "game/tables/skills.h"

namespace zenka::battle {

// What floats up. Any other text is the beginning of a clip's name.
struct EffectCartoonFlag {
    static constexpr const char *EffectFont_MonsterState_NormalAttack = "#NormalAttack",   // numbers
        *EffectFont_MonsterState_BaoJi = "#BaoJi", *EffectFont_MonsterState_Miss = "#Miss",
                                *EffectFont_MonsterState_Heal = "#Heal",
                                *LIFE_LOST = "#LifeLost";   // of the base
};

class CommonEffectDataVo : public BaseVo {
public:
    enum Layer { GROUND = 1, UNITS = 2, TOP = 3 };

    CommonEffectDataVo(std::string flag, const Vector2D& position, double count = 0)
        : carttonFlag(std::move(flag)), count(count), position(position.toPoint()) {}

    std::string carttonFlag;
    double count;         // the number that is shown
    Point position;       // where, on the map
    Point realPosition;   // what it is about
    int showLayerIndex = UNITS;
    std::string resourceLinkName;   // a clip's atlas
};

// One strike of a big skill.
class BigEffectVO : public BaseVo {
public:
    Ref<UserSkillVO> configVO;
    Point targetPoint;      // where it lands, on the map
    Point beginPoint;       // where it comes from, if it has a direction
    double lastWidth = 0;   // of the last link of a chain
};

// The aim of a big skill.
class BigEffectTargetVO : public BaseVo {
public:
    Ref<UserSkillVO> bigeffectVO;
    Point targetPoint;              // on the map
    std::vector<Point> pointList;   // of skills that need more than one
};

}   // namespace zenka::battle
