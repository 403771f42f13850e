#include "game/battle/skills/bigeffectdrops.h"

#include "game/battle/core/battlemainuievent.h"
#include "game/battle/frame/timermanager.h"
#include "game/battle/map/chance.h"
#include "game/battle/map/effects.h"
#include "game/battle/map/gamemap.h"
#include "game/battle/map/gamemapevent.h"

namespace zenka::battle {

namespace {

constexpr int SHAKES = 1, CHAIN = 33;   // skills
constexpr int SECOND = 24;              // frames

enum class Pattern { SINGLE, VOLLEY, RINGS, LINE, CHAIN, BEAM };

Pattern patternOf(int skill) {
    switch (skill) {
    case 5:
    case 10:
    case 15:
    case 17:
    case 18:
    case 19:
    case 22:
    case 27:
    case 40:
    case 47:
    case 49:
    case 51: return Pattern::VOLLEY;
    case 13: return Pattern::RINGS;
    case 16: return Pattern::LINE;
    case CHAIN: return Pattern::CHAIN;
    case 21:
    case 36:
    case 41: return Pattern::BEAM;
    default: return Pattern::SINGLE;
    }
}

// One after the other, each anywhere in a square. Its size is that of the skill's first level.
BigEffectDrops volley(const UserSkillVO& skill, int strikes, const Vector2D& target, Chance& chance) {
    const HeroSkillLevelInfo* const first = skill.heroSkillInfo->getheroSkillLevelInfoByLevel(1);
    const double size = first && first->release_range > 0 ? first->release_range : 0;
    BigEffectDrops drops;
    for (int i = 0; i < strikes; ++i) {
        const double x = size / 2 - size * chance.draw(), y = size / 2 - size * chance.draw();
        drops.push_back({5 * i, target.add({x, y})});
    }
    return drops;
}

BigEffectDrops rings(int strikes, const Vector2D& target) {
    constexpr double GAP = 30;   // pixels
    BigEffectDrops drops;
    for (int ring = 1; ring == 1 || ring < strikes; ++ring) {
        const double far = GAP * ring;
        for (const Vector2D& way : {Vector2D(far, far), Vector2D(-far, -far), Vector2D(-far, far), Vector2D(far, -far)})
            drops.push_back({5 * (ring - 1), target.add(way)});
    }
    return drops;
}

// In steps of so many pixels; the last one falls on the end.
BigEffectDrops line(const Vector2D& from, const Vector2D& to, double step) {
    BigEffectDrops drops;
    const Vector2D way = to.subtract(from);
    const double length = way.length();
    for (double gone = 0; length - gone > step; gone += step)
        drops.push_back({3 * static_cast<int>(drops.size()), from.add(way.multiply(gone / length))});
    drops.push_back({3 * static_cast<int>(drops.size()), to});
    return drops;
}

// Links that each begin where the one before it ends; the last one is as long as what is left.
BigEffectDrops chain(const Vector2D& from, const Vector2D& to, double link) {
    BigEffectDrops drops = line(from, to, link);
    const Vector2D way = to.subtract(from);
    const double gone = link * static_cast<double>(drops.size() - 1), length = way.length();
    drops.back().target = length > 0 ? from.add(way.multiply(gone / length)) : from;
    drops.back().lastWidth = length - gone;
    for (BigEffectDrop& drop : drops) drop.begin = to;
    return drops;
}

}   // namespace

int strikesOf(const HeroSkillLevelInfo& level) { return std::max(1, toInt(std::ceil(level.attack_num))); }

BigEffectDrops dropsAt(const UserSkillVO& skill, const BigEffectTargetVO& target, Chance& chance) {
    const HeroSkillLevelInfo* const level = skill.getCurrentSkillLevelInfo();
    if (!level) return {};
    const Vector2D at{target.targetPoint.x, target.targetPoint.y};
    const Pattern pattern = patternOf(skill.skill_id);
    if (pattern == Pattern::SINGLE) return {{0, at}};
    if (pattern == Pattern::VOLLEY) return volley(skill, strikesOf(*level), at, chance);
    if (pattern == Pattern::RINGS) return rings(strikesOf(*level), at);

    constexpr double STEP = 40, LINK = 130;   // pixels
    if (target.pointList.size() < 2) return {};
    const Vector2D from{target.pointList[0].x, target.pointList[0].y}, to{target.pointList[1].x, target.pointList[1].y};
    if (pattern == Pattern::LINE) return line(from, to, STEP);
    if (pattern == Pattern::CHAIN) return chain(from, to, LINK);
    return {{0, to, from}};
}

BigEffectDrops dropsAnywhere(const UserSkillVO& skill, Point mapSize, Chance& chance) {
    const HeroSkillLevelInfo* const level = skill.getCurrentSkillLevelInfo();
    BigEffectDrops drops;
    for (int i = 0; level && i < strikesOf(*level); ++i) {
        const double x = 10 + chance.draw() * (mapSize.x - 20), y = 20 + chance.draw() * (mapSize.y - 40);
        drops.push_back({i, {x, y}, {x, -100}});
    }
    return drops;
}

void BigEffectModel::cast(UserSkillVO& skill, const BigEffectTargetVO* target) {
    GameMapVo* const map = gameMapModel->nowMap();
    if (!map) return;
    const BigEffectDrops drops =
        target ? dropsAt(skill, *target, *chance) : dropsAnywhere(skill, map->backgroundPicSize, *chance);
    if (drops.empty()) return;

    TimerManager& time = *TimerManager::getInstance();
    const bool shakes = !target && skill.skill_id == SHAKES;
    if (shakes) everywhere->raise(BattleMainUIEvent::StartShand);
    for (const BigEffectDrop& drop : drops) {
        if (drop.frame == 0) this->drop(&skill, drop);
        else time.addPerFrameOut(bind(&BigEffectModel::drop, &skill, drop), drop.frame - 1);
    }
    const int last = drops.back().frame;
    if (shakes) time.addPerFrameOut(bind(&BigEffectModel::calmDown), last);
    if (skill.skill_id == CHAIN) time.addPerFrameOut(bind(&BigEffectModel::endChain), last + 8 * SECOND);
}

void BigEffectModel::drop(UserSkillVO* skill, const BigEffectDrop& drop) {
    const auto strike = make<BigEffectVO>();
    strike->configVO = skill;
    strike->targetPoint = drop.target.toPoint();
    strike->beginPoint = drop.begin.toPoint();
    strike->lastWidth = drop.lastWidth;
    here->raise(GameMapEvent::ADD_BIG_EFFECT, *strike);
}

void BigEffectModel::calmDown() { everywhere->raise(BattleMainUIEvent::StopShand); }
void BigEffectModel::endChain() { here->raise(GameMapEvent::BIG_EFFECT33Complete); }

}   // namespace zenka::battle
