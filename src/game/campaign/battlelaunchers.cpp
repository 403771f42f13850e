// The stages' other half: what each kind of battle starts from.
#include "game/campaign/huntingpointmodel.h"
#include "game/common/huntinggroundevent.h"
#include "game/player/battledatavo.h"
#include "game/player/heromodel.h"

namespace zenka {

namespace {

constexpr int ENDLESS_MAP = 2001, FIRST_MAP = 1009;

// Takes along the heroes that have a place on the field, which is a fieldNum other than 0, in the
// order of starArr. If none has one, heroAry stays empty and the battle is returned all the same.
Ref<BattleDataVo> battleOn(int mapId, int pveType, const HeroModel& heroes) {
    const auto battle = make<BattleDataVo>();
    battle->mapId = mapId;
    battle->pveType = pveType;
    for (const auto& hero : heroes.starArr())
        if (hero->fieldNum != 0) battle->heroAry.push_back(hero);
    return battle;
}

// Of the opening battle, in the order of their places; the player's own one stands before them.
constexpr int FIRST_HEROES[] = {14, 1, 7, 2};
constexpr int OWN_HERO = 1001;   // as long as he has none
constexpr unsigned FIRST_LEVEL = 99, FIRST_EXP = 2'000'000;
constexpr int FIRST_ATTACK = 100'000;

// These heroes are made up for the battle and don't come from the player's list, so the hero id
// also serves as userHeroId.
Ref<HeroVo> firstHero(int heroId, int place) {
    const auto hero = make<HeroVo>();
    hero->setHeroId(heroId);
    hero->userHeroId = heroId;
    hero->exp = FIRST_EXP;
    hero->level = FIRST_LEVEL;
    hero->fieldNum = place;
    return hero;
}

}   // namespace

void HuntingPointModel::enterToBattle(const HuntingPointVo& stage) {
    // The battle is a temporary that lives until raise returns; a listener that needs it longer
    // has to hold a Ref of its own.
    everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE,
                      *battleOn(stage.map_id, BattleDataVo::PVETYPE_COMMON, *heroModel));
}

void HuntingPointModel::enterEliteBattle(int mapId) {
    everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE, *battleOn(mapId, BattleDataVo::PVETYPE_JINYING, *heroModel));
}

void HuntingPointModel::enterEndless() {
    const auto battle = battleOn(ENDLESS_MAP, BattleDataVo::PVETYPE_COMMON, *heroModel);
    // The type is the common one, so this flag tells the battle apart. It has to be set before the
    // event goes out.
    battle->isEndless = true;
    everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE, *battle);
}

void HuntingPointModel::enterHeroBattle(int mapId) {
    everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE, *battleOn(mapId, BattleDataVo::PVETYPE_HERO, *heroModel));
}

void HuntingPointModel::enterShengWang(int mapId) {
    everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE,
                      *battleOn(mapId, BattleDataVo::PVETYPE_SHENGWANG, *heroModel));
}

// Does without battleOn: the line-up is fixed, whatever places the player has given his heroes.
void HuntingPointModel::enterToFirstBattle() {
    const auto battle = make<BattleDataVo>();
    battle->mapId = FIRST_MAP;
    battle->isFirst = true;

    const auto& heroes = heroModel->starArr();
    // The first hero of the player's list is raised to the opening battle's level and keeps his
    // name; with an empty list, hero 1001 stands in.
    const auto own = firstHero(heroes.empty() ? OWN_HERO : heroes.front()->hero_id(), 1);
    if (!heroes.empty()) own->setHeroName(heroes.front()->hero_name());
    own->isFirst = true;
    own->delivered[HeroVo::GONGJI] = FIRST_ATTACK;
    battle->heroAry.push_back(own);
    // The place follows from how many are in already. The player's hero is the first, so hero 14
    // gets place 2, then 1, 7 and 2 get places 3, 4 and 5.
    for (const int heroId : FIRST_HEROES)
        battle->heroAry.push_back(firstHero(heroId, static_cast<int>(battle->heroAry.size()) + 1));
    everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE, *battle);
}

void HuntingPointModel::enterPVBBattle() {
    everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE_PVB, *make<BattleDataVo>());
}

}   // namespace zenka
