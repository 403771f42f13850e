// Where and when a big skill strikes once it is cast: at its target, scattered around it, in rings, or along a line.
#pragma once

#include "game/battle/frame/logicmanager.h"
#include "game/battle/frame/vector2d.h"
#include "game/tables/skills.h"

namespace zenka::battle {

class BigEffectTargetVO;
class Chance;
class GameMapModel;

struct BigEffectDrop {
    int frame = 0;         // after the cast
    Vector2D target;       // on the map
    Vector2D begin = {};   // see BigEffectVO
    double lastWidth = 0;
};
using BigEffectDrops = std::vector<BigEffectDrop>;

int strikesOf(const HeroSkillLevelInfo& level);   // at least one
BigEffectDrops dropsAt(const UserSkillVO& skill, const BigEffectTargetVO& target, Chance& chance);
BigEffectDrops dropsAnywhere(const UserSkillVO& skill, Point mapSize,
                             Chance& chance);   // of a skill that needs no target

class BigEffectModel : public Model {
public:
    void cast(UserSkillVO& skill, const BigEffectTargetVO* target);   // none for a skill that needs none

private:
    void drop(UserSkillVO* skill, const BigEffectDrop& drop);
    void calmDown();
    void endChain();

    Inject<Chance> chance;
    Inject<GameMapModel> gameMapModel;
};

}   // namespace zenka::battle
