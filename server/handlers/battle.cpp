// Battles: who may enter, which wave is on, and what it brings. Lost waves are never told: the player just tries again.
#include "server/battles.h"
#include "server/defence.h"
#include "server/room.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int WON = 1;   // how a wave ended

void checkEntry(const Player& player, int kind, int map) {
    switch (kind) {
    case CAMPAIGN: {
        const Value& stage = row("s_battle_huntresource", {{"id", map}});
        check(stage.has(), GONE);
        check(map <= player.info()["huntInfo"].asInt() + 1, CONDITION_NOT_MET);
        check(player.level() >= stage["need_level"].asInt(), LEVEL_TOO_LOW);
        return check(stage["point_type"] != 1 || !bagIsFull(player), BAG_FULL);
    }
    case ELITE: return check(mayFightElite(player, map), CONDITION_NOT_MET);
    case RENOWN: return check(mayFightRenown(player, map), CONDITION_NOT_MET);
    case HERO_STAGE: return check(mayFightHeroStage(player, map), CONDITION_NOT_MET);
    default: refuse(CLOSED);
    }
}

int wavesOf(int map) { return std::max(1, row("mapDataConfig", {{"configId", map}})["lastWaveConfigId"].asInt()); }

// On the stage that comes next the waves that were won stay won; anywhere else only the last one is fought.
Value enterBattlePoint(Player& player, const Value& asked) {
    const int kind = asked["pveType"].asInt(), map = asked["pointId"].asInt();
    if (isDefence(asked)) return enterDefence(player, asked);
    check(asked["battleType"].asInt() == 0, CLOSED);
    check(row("mapDataConfig", {{"configId", map}}).has(), GONE);
    checkEntry(player, kind, map);
    check(player.info()[money::STAMINA].asInt() >= staminaOf(kind), TOO_LITTLE_STAMINA);
    const bool next = kind == CAMPAIGN && map == player.info()["huntInfo"].asInt() + 1;
    return beginBattle(player, kind, map, next ? player.part("campaign")["waves"].asInt() + 1 : wavesOf(map));
}

void passWave(Player& player, const Value& battle, const Value& reply) {
    const int map = battle["map"].asInt(), wave = battle["wave"].asInt();
    const bool last = wave >= wavesOf(map);
    switch (battle["kind"].asInt()) {
    case CAMPAIGN:
        if (map == player.info()["huntInfo"].asInt() + 1) {
            player.part("campaign").set("waves", last ? 0 : wave);
            if (last) player.info().set("huntInfo", map);
        }
        break;
    case ELITE: winElite(player, map); break;
    case RENOWN: winRenown(player, map, reply); break;
    case HERO_STAGE: winHeroStage(player, map, reply); break;
    }
    if (last) battle.remove("id");
    else battle.set("wave", wave + 1);
}

Spoils spoilsOf(int kind, int map) {
    switch (kind) {
    case ELITE: return eliteSpoils(map);
    case RENOWN: return renownSpoils(map);
    case HERO_STAGE: return heroSpoils(map);
    default: return campaignSpoils(map);
    }
}

Value endBattle(Player& player, const Value& asked) {
    if (isDefence(asked)) return endDefence(player, asked);
    const Value battle = runningBattle(player, asked);
    check(asked["resultType"] == WON && asked["hpNow"].asInt() > 0, IMPOSSIBLE);
    check(asked["pointId"] == battle["map"] && asked["waveId"] == battle["wave"], IMPOSSIBLE);
    const int kind = battle["kind"].asInt(), map = battle["map"].asInt();
    player.pay(money::STAMINA, staminaOf(kind));

    const Spoils spoils = spoilsOf(kind, map);
    player.earn(money::GOLD, spoils.gold);
    const Value reply{{kind == HERO_STAGE ? "gmoney" : "money", spoils.gold}, {"addHeroExp", spoils.heroExp}};
    learn(player, spoils.userExp, reply);
    reply.set("heroExpList", train(player, spoils.heroExp));
    reply.set(kind == HERO_STAGE ? "pItemList" : "addPackageList", give(player, spoils));
    passWave(player, battle, reply);
    return reply;
}

const Commands commands{{"battle!enterBattlePoint", enterBattlePoint},
                        {"battle!endBattle", endBattle},
                        {"battle!buildTower", buildTower},
                        {"battle!buildTowers", buildTowers},
                        {"battle!saleTower", saleTower}};

}   // namespace

}   // namespace zenka::server
