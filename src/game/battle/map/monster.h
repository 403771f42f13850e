// A monster on the field: its place and way, how it looks, and what it can stand (monsterdata.h). One record ties the
// three together, and they end with it.
#pragma once

#include "game/battle/frame/basecartoon.h"
#include "game/battle/map/mappoints.h"
#include "game/battle/map/monsterdata.h"

namespace zenka::battle {

class MonsterVo;

class MapMonsterVo : public MapMoveTargetVo {
public:
    MapMonsterVo() { clickRange = 20; }

    MonsterVo* monsterVo = nullptr;   // none once it has ended

    MapRoadPointVo* beginPointVo = nullptr;
    MapRoadPointVo* nowTargetRoadPointVo = nullptr;
    int excursionPro = 0;             // how far beside it the monster starts, in percent of its spread
    std::vector<Vector2D> pathList;   // the road point itself, then a point near each of those that follow
    int currentPathIndex = 1;         // it walks to this one; its length: it has arrived. Afraid, it may be -1
    double priorValue = NO_NUMBER;    // what is left of its way; towers that look for a target set it

    int skillCountFrame = 0;   // since its last spell
    bool isSkillTime() const;

    void goingToDie() { raise(MonsterDataEvent::GOING_TO_DIE); }
};

class MonsterCartoonVo : public BaseCartoonVo {
public:
    static constexpr const char *MOVE = "move", *CAST = "cast", *DIE = "die";

    MonsterVo* monsterVo = nullptr;
    std::string cartoonState;   // what it does: one of these; empty until it is shown
};

class MonsterVo : public BaseVo {
public:
    Ref<MapMonsterVo> mapMonsterVo;
    Ref<MonsterDataVo> monsterDataVo;
    Ref<MonsterCartoonVo> monsterCartoonVo;

    const MonsterInfoVo* row() const { return monsterDataVo->configData(); }
    const MonsterConfigData* config() const { return row()->getMonsterConfigData(); }
};

}   // namespace zenka::battle
