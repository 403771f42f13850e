// The heroes: what they wear, who stands where, and the pills.
#include "server/command.h"

#include <array>

namespace zenka::server {

namespace {

constexpr int EQUIPMENT = 1, SLOTS = 6, PLACES = 8, PILL = 19;
constexpr int NOBODY = -1;

int slotOf(const Value& piece) { return item(piece["itemId"])["equipment_type"].asInt(); }

Value worn(const Player& player, const Value& userHeroId, int slot) {
    const Value bag = player.bag();
    for (const Value& each : bag.list())
        if (each["itemType"] == EQUIPMENT && each["userHeroId"] == userHeroId && slotOf(each) == slot) return each;
    return {};
}

Value takeOnEquipment(Player& player, const Value& asked) {
    const Value hero = player.hero(asked["userHeroId"]), piece = player.piece(asked["userPackageId"]);
    check(piece["itemType"] == EQUIPMENT, IMPOSSIBLE);
    if (const Value before = worn(player, hero["id"], slotOf(piece)); before.has()) before.set("userHeroId", NOBODY);
    piece.set("userHeroId", hero["id"]);
    return Value::Map();
}

Value takeOffEquipment(Player& player, const Value& asked) {
    player.piece(asked["userPackageId"]).set("userHeroId", NOBODY);
    return Value::Map();
}

// The best piece that nobody wears, for each place where it is better than what he has.
Value onekeyWearEquipment(Player& player, const Value& asked) {
    const Value hero = player.hero(asked["userHeroId"]), bag = player.bag();
    const auto worth = [](const Value& piece) {
        const Value& known = item(piece["itemId"]);
        return known["stage_count"].asInt() * 10 + known["equipment_level"].asInt();
    };
    Value::List on, off;
    for (int slot = 1; slot <= SLOTS; ++slot) {
        const Value before = worn(player, hero["id"], slot);
        Value best = before;
        for (const Value& each : bag.list())
            if (each["itemType"] == EQUIPMENT && each["userHeroId"] == NOBODY && slotOf(each) == slot
                && (!best.has() || worth(each) > worth(best)))
                best = each;
        if (!best.has() || best == before) continue;
        if (before.has()) before.set("userHeroId", NOBODY), off.push_back(before["userPackageId"]);
        best.set("userHeroId", hero["id"]), on.push_back(best["userPackageId"]);
    }
    return {{"userHeroId", hero["id"]}, {"wearEquip", on}, {"takeOffEquip", off}};
}

// The whole line-up at once: who is not named stands nowhere.
Value embattleHero(Player& player, const Value& asked) {
    const Value places = asked["embattle"], heroes = player.heroes();
    std::array<bool, PLACES + 1> taken{};
    for (const Value& hero : heroes.list()) hero.set("fieldNum", 0);
    for (const Value& each : places.list()) {
        const auto place = static_cast<std::size_t>(each["fieldNum"].asUnsigned());
        check(place >= 1 && place <= PLACES && !taken[place], IMPOSSIBLE);
        check(rows("s_embattle_field").list()[place - 1]["user_level"].asInt() <= player.level(), LEVEL_TOO_LOW);
        taken[place] = true;
        player.hero(each["userHeroId"]).set("fieldNum", place);
    }
    return Value::Map();
}

Value heroDevourPill(Player& player, const Value& asked) {
    const Value hero = player.hero(asked["uHeroId"]);
    const Value& pill = item(asked["itemId"]);
    check(pill["item_type"] == PILL, IMPOSSIBLE);
    check(hero["level"].asInt() < player.level(), LEVEL_TOO_LOW);
    player.take(asked["itemId"]);
    player.train(hero, pill["item_effect_value"].asNumber());
    return {{"addHeroExp", {{"exp", hero["exp"]}, {"level", hero["level"]}}}};
}

const Commands commands{{"userPackage!takeOnEquipment", takeOnEquipment},
                        {"userPackage!takeOffEquipment", takeOffEquipment},
                        {"userPackage!onekeyWearEquipment", onekeyWearEquipment},
                        {"embattleAction!embattleHero", embattleHero},
                        {"build!heroDevourPill", heroDevourPill}};

} // namespace

} // namespace zenka::server
