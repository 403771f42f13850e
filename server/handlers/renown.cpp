// The prestige dungeon: toll gates that the player's fame opens, each once a day. A pet may come along
// when they are swept, for only then does the client look for one; who has gone through often enough can claim his.
#include "server/battles.h"
#include "server/chance.h"
#include "server/room.h"

namespace zenka::server {

namespace {

constexpr int PETS_IN_A_HUNDRED = 15, CLAIM = 10;   // times through a gate

const Value& gateOf(const Value& id) { return row("s_reputation_battle_reward", {{"point_id", id}}); }

Value crossedToday(const Player& player) { return mapIn(player.today("renown"), "crossed"); }
Value balls(const Player& player) { return mapIn(player.part("renown"), "balls"); }

Value stateOf(const Player& player, const Value& gate) {
    const std::string id = gate["point_id"].asText();
    return {{"pointId", gate["point_id"].asInt()},
            {"pointInstanceId", gate["point_id"].asInt()},
            {"energyBall", balls(player)[id].asInt()},
            {"isCrossed", crossedToday(player)[id].asInt()}};
}

Value petOf(Player& player, const Value& gate) {
    Value::List pets;
    for (const Value& gain : rows("s_reputation_pet_gain").list())
        if (gain["point_id"] == gate["point_id"]) pets.push_back(gain["pet_id"]);
    check(!pets.empty(), GONE);
    return player.adopt(pets[drawn(std::vector<int>(pets.size(), 1))]);
}

// Its state after that.
Value cross(Player& player, const Value& gate) {
    const std::string id = gate["point_id"].asText();
    crossedToday(player).set(id, 1);
    balls(player).set(id, balls(player)[id].asInt() + 1);
    const Value all = player.part("renown");
    all.set("last", std::max(all["last"].asInt(), gate["point_id"].asInt()));
    return stateOf(player, gate);
}

Value openReputationDlg(const Player& player, const Value&) {
    Value::List gates;
    for (const Value& gate : rows("s_reputation_battle_reward").list()) gates.push_back(stateOf(player, gate));
    return {{"maxPointId", player.part("renown")["last"].asInt()}, {"reputationPointList", gates}};
}

Value gainPet(Player& player, const Value& asked) {
    const Value& gate = gateOf(asked["pointId"]);
    check(gate.has(), GONE);
    const std::string id = gate["point_id"].asText();
    check(balls(player)[id].asInt() >= CLAIM, CONDITION_NOT_MET);
    balls(player).set(id, 0);
    return {{"pointId", gate["point_id"].asInt()}, {"userPet", petOf(player, gate)}};
}

const Commands commands{{"battle!openReputationDlg", openReputationDlg}, {"battle!gainPet", gainPet}};

}   // namespace

bool mayFightRenown(const Player& player, int gate) {
    const Value& known = gateOf(gate);
    return known.has() && player.info()[money::FAME].asInt() >= known["need_regulation"].asInt() &&
           crossedToday(player)[std::to_string(gate)].asInt() == 0;
}

Spoils renownSpoils(int gate) {
    const Value& known = gateOf(gate);
    Spoils spoils{known["money"].asNumber(), known["heroExp"].asNumber(), known["userExp"].asNumber()};
    const auto items = numbers(known["item_ids"]), amounts = numbers(known["item_counts"]);
    for (std::size_t i = 0; i < std::min(items.size(), amounts.size()); ++i)
        spoils.items.emplace_back(items[i], amounts[i]);
    return spoils;
}

void winRenown(Player& player, int gate, const Value& reply) {
    reply.set("reputationPointList", Value::List{cross(player, gateOf(gate))});
    reply.set("maxPointId", player.part("renown")["last"]);
}

// All gates that he has been through before and could go through today.
Value sweepRenown(Player& player, const Value&) {
    Value::List crossed, found;
    Spoils all;
    for (const Value& gate : rows("s_reputation_battle_reward").list()) {
        const int id = gate["point_id"].asInt();
        if (id > player.part("renown")["last"].asInt() || !mayFightRenown(player, id)) continue;
        if (player.info()[money::STAMINA].asInt() < staminaOf(RENOWN)) break;
        check(!bagIsFull(player), BAG_FULL);
        player.pay(money::STAMINA, staminaOf(RENOWN));
        const Spoils spoils = renownSpoils(id);
        all.gold += spoils.gold, all.heroExp += spoils.heroExp, all.userExp += spoils.userExp;
        const Value given = give(player, spoils);
        found.insert(found.end(), given.list().begin(), given.list().end());
        crossed.push_back(cross(player, gate));
        if (between(1, 100) <= PETS_IN_A_HUNDRED) crossed.back().set("userPetInf", petOf(player, gate));
    }
    check(!crossed.empty(),
          player.info()[money::STAMINA].asInt() < staminaOf(RENOWN) ? TOO_LITTLE_STAMINA : CONDITION_NOT_MET);
    player.earn(money::GOLD, all.gold);
    const Value reply{{"money", all.gold},
                      {"physicalStrength", player.info()[money::STAMINA]},
                      {"addPackageList", found},
                      {"reputationPointList", crossed},
                      {"maxPointId", player.part("renown")["last"]}};
    reply.set("heroExpList", train(player, all.heroExp));
    learn(player, all.userExp, reply);
    return reply;
}

}   // namespace zenka::server
