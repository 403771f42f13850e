// The heroes: what they wear, who stands where, pills, stars, medals and big skills.
#include "server/command.h"

#include <algorithm>
#include <array>

namespace zenka::server {

namespace {

constexpr int SLOTS = 6, PLACES = 8, NOBODY = -1;

int slotOf(const Value& piece) { return item(piece["itemId"])["equipment_type"].asInt(); }

Value worn(const Player& player, const Value& userHeroId, int slot) {
    const Value bag = player.bag();
    for (const Value& each : bag.list())
        if (each["itemType"] == ItemType::EQUIPMENT && each["userHeroId"] == userHeroId && slotOf(each) == slot)
            return each;
    return {};
}

Value takeOnEquipment(Player& player, const Value& asked) {
    const Value hero = player.hero(asked["userHeroId"]), piece = player.piece(asked["userPackageId"]);
    check(piece["itemType"] == ItemType::EQUIPMENT, IMPOSSIBLE);
    if (const Value before = worn(player, hero["id"], slotOf(piece)); before.has()) before.set("userHeroId", NOBODY);
    piece.set("userHeroId", hero["id"]);
    return Value::Map();
}

Value takeOffEquipment(Player& player, const Value& asked) {
    player.piece(asked["userPackageId"]).set("userHeroId", NOBODY);
    return Value::Map();
}

// The best piece for each place where it is better than what he has. Whoever stays at home lends him his.
Value onekeyWearEquipment(Player& player, const Value& asked) {
    const Value hero = player.hero(asked["userHeroId"]), bag = player.bag();
    const auto isFree = [&](const Value& piece) {
        return piece["userHeroId"] == NOBODY || player.hero(piece["userHeroId"])["fieldNum"] == 0;
    };
    const auto worth = [](const Value& piece) {
        const Value& known = item(piece["itemId"]);
        return known["stage_count"].asInt() * 10 + known["equipment_level"].asInt();
    };
    Value::List on, off;
    for (int slot = 1; slot <= SLOTS; ++slot) {
        const Value before = worn(player, hero["id"], slot);
        Value best = before;
        for (const Value& each : bag.list())
            if (each["itemType"] == ItemType::EQUIPMENT && slotOf(each) == slot && isFree(each) &&
                (!best.has() || worth(each) > worth(best)))
                best = each;
        if (!best.has() || best == before) continue;
        if (before.has()) {
            before.set("userHeroId", NOBODY);
            off.push_back(before["userPackageId"]);
        }
        best.set("userHeroId", hero["id"]);
        on.push_back(best["userPackageId"]);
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

// Heroes learn much faster than their team: whoever has fought a lot could wait for days until one may eat again.
bool aTaskWants(const Player& player, const Value& pill) {
    constexpr int USE_ITEM = 15;
    const Value open = player.part("tasks")["open"];
    return std::ranges::any_of(open.map(), [&](const auto& each) {
        const Value& task = row("s_task", {{"task_id", each.name}});
        return task["target_type"] == USE_ITEM && task["target"] == pill["item_id"];
    });
}

Value heroDevourPill(Player& player, const Value& asked) {
    const Value hero = player.hero(asked["uHeroId"]);
    const Value& pill = item(asked["itemId"]);
    check(pill["item_type"] == ItemType::HERO_POTION, IMPOSSIBLE);
    const Value& step = row("s_level_relate", {{"level", hero["level"]}});
    check(hero["exp"].asNumber() < step["hero_exp"].asNumber() || aTaskWants(player, pill), HERO_AT_PLAYERS_LEVEL);
    player.take(asked["itemId"]);   // what is more than the player's level allows waits for it, as after a battle
    player.train(hero, pill["item_effect_value"].asNumber());
    return {{"addHeroExp", {{"exp", hero["exp"]}, {"level", hero["level"]}}}};
}

// ---- Souls buy a hero, and his next stars

constexpr int MOST_STARS = 5;

// The souls of the form that he was recruited in, as many as this star costs.
void paySouls(Player& player, const Value& heroId, int star) {
    const Value& price = row("s_hero_star", {{"hero_id", heroId}, {"star_level", star}});
    const Value& soul = row("s_recruit_hero", {{"hero_id", firstForm(heroId)}});
    check(price.has() && soul.has(), IMPOSSIBLE);
    player.take(soul["soul_id"], price["up_soul_count"].asInt());
}

Value heroUpStar(Player& player, const Value& asked) {
    const Value hero = player.hero(asked["uHeroId"]);
    const int star = hero["starLevel"].asInt();
    check(star < MOST_STARS, CONDITION_NOT_MET);
    paySouls(player, hero["heroId"], star);
    hero.set("starLevel", star + 1);
    return Value::Map();
}

Value recruitHero(Player& player, const Value& asked) {
    check(!player.hasRecruited(asked["heroId"]), CLAIMED);
    paySouls(player, asked["heroId"], 0);
    return {{"addHero", player.recruit(asked["heroId"])}, {"addSkillList", Value::List{skillOf(asked["heroId"])}}};
}

// ---- Medals: those of a stage in their order, once the stages before it are full

Value openMedal(Player& player, const Value& asked) {
    const Value hero = player.hero(asked["userHeroId"]);
    const int type = asked["type"].asInt(), stage = asked["stage"].asInt();
    const Value& medal = row("s_medal", {{"type", type}, {"stage", stage}});
    check(medal.has(), GONE);
    check(hero["level"].asInt() >= medal["level"].asInt(), LEVEL_TOO_LOW);

    const Value types = hero["medal"], stages = types.list()[static_cast<std::size_t>(type - 1)];
    const auto opened = [&](int of) { return stages.list()[static_cast<std::size_t>(of - 1)].asInt(); };
    for (int before = 1; before < stage; ++before)
        check(opened(before) == row("s_medal", {{"type", type}, {"stage", before}})["max_count"].asInt(),
              CONDITION_NOT_MET);
    check(opened(stage) < medal["max_count"].asInt(), CLAIMED);

    const auto items = numbers(medal["item_id"]), counts = numbers(medal["item_count"]);
    for (std::size_t i = 0; i < items.size(); ++i) player.take(items[i], counts[i]);
    Value::List newStages = stages.list(), newTypes = types.list();
    newStages[static_cast<std::size_t>(stage - 1)] = opened(stage) + 1;
    newTypes[static_cast<std::size_t>(type - 1)] = newStages;
    hero.set("medal", newTypes);
    return {{"type", type}, {"stage", stage}, {"userHeroId", hero["id"]}};
}

// ---- Big skills: each hero brings his own; the player says which go along

const AtLogin skills{[](const Player& player, const Value& reply) {
    const Value heroes = player.heroes(), places = player.part("skills");
    Value::List all;
    for (const Value& hero : heroes.list()) {
        const Value skill = skillOf(hero["heroId"]);
        skill.set("fieldNum", places[skill["skillId"].asText()].asInt());
        all.push_back(skill);
    }
    reply.set("heroSkillList", all);
}};

Value embattleSkill(Player& player, const Value& asked) {
    const Value wanted = asked["skillList"], heroes = player.heroes(), places = player.part("skills");
    std::array<bool, PLACES + 1> taken{};
    for (const Value& hero : heroes.list()) places.remove(skillOf(hero["heroId"])["skillId"].asText());
    for (const Value& each : wanted.list()) {
        const auto place = static_cast<std::size_t>(each["fieldNum"].asUnsigned());
        check(place >= 1 && place <= PLACES && !taken[place], IMPOSSIBLE);
        check(row("s_open_hero_skill_slot", {{"slot_id", place}})["user_level"].asInt() <= player.level(),
              LEVEL_TOO_LOW);
        check(std::ranges::any_of(
                  heroes.list(),
                  [&](const Value& hero) { return skillOf(hero["heroId"])["skillId"] == each["skillId"]; }),
              GONE);
        taken[place] = true;
        places.set(each["skillId"].asText(), place);
    }
    return Value::Map();
}

const Commands commands{{"userPackage!takeOnEquipment", takeOnEquipment},
                        {"userPackage!takeOffEquipment", takeOffEquipment},
                        {"userPackage!onekeyWearEquipment", onekeyWearEquipment},
                        {"embattleAction!embattleHero", embattleHero},
                        {"embattleAction!embattleSkill", embattleSkill},
                        {"build!heroDevourPill", heroDevourPill},
                        {"build!heroUpStar", heroUpStar},
                        {"build!recruitHero", recruitHero},
                        {"build!openMedal", openMedal}};

}   // namespace

}   // namespace zenka::server
