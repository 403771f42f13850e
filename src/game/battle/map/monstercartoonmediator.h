// Moves a monster: along its way, back while it is afraid, and not at all while it casts its spell.
#pragma once

#include "game/battle/map/mapmonsterview.h"

namespace zenka::battle {

// Declares the link between a monster's figure and its records. The overrides follow the life of
// the figure, from its making to the last frame of a clip, while goAhead is run by the timer and
// uses checkSkill and walk.
class Chance;
class MapMonsterModel;
class MapTowerModel;

struct MapMoveTargetOnRoadEvent : BaseEvent {   // here
    static constexpr EventName<MapMonsterVo&> ARRIVETOENDPOINT{"arriveToEndPoint"};
};

class MonsterCartoonMediator : public BaseCartoonTargetMediator<MonsterCartoonView> {
    Ref<CartoonTarget> creatCartoonTarget() override;
    void onCartoonTargetImport() override;
    void onCartoonChanged() override;
    void onAction(const ActionPoint&) override;
    void onPlayLastFrame(const std::string& clip) override;

    void goAhead(double passedTime);
    // The way is 1 for forward and -1 for back; besides returning the new place, it moves
    // currentPathIndex.
    Vector2D walk(double step, int way);
    bool checkSkill();
    bool isAnybodyInReach() const;
    void castOnMonsters(const BuffVO& buff);
    void castOnTowers(const BuffVO& buff);
    void changeMonsterSpeed();
    void playBuffHitHpMovie(double change);

    // All four are filled in creatCartoonTarget, which the other methods rely on.
    Ref<MapMonsterVo> monster_;
    Ref<MonsterDataVo> data_;
    Ref<MonsterCartoonVo> cartoon_;
    Ref<const MonsterConfigData> config_;

    Inject<MonsterDataModel> monsterDataModel;
    Inject<MapMonsterModel> mapMonsterModel;
    Inject<MapTowerModel> mapTowerModel;
    Inject<Chance> chance;
};

}   // namespace zenka::battle
