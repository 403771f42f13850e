// What goes along with the heroes: altar, beast and pets.
#include "server/chance.h"
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

// ---- The star altar

constexpr int SHIELD = 1, FIRST_STEP = 1;   // the only altar that has steps, and the one before any light

int altar(const Player& player) {
    const Value altar = player.part("altar");
    if (!altar["reached"].has()) altar.set("reached", FIRST_STEP);
    return altar["reached"].asInt();
}

Value viewStarskill(const Player& player, const Value&) {
    return {{"star_lists", {{std::to_string(SHIELD), altar(player)}}}};
}

Value starUpgrade(Player& player, const Value& asked) {
    check(asked["star_number"] == SHIELD, GONE);
    const int next = altar(player) + 1;
    const Value& step = row("s_starupgrade", {{"starupgrade_id", next}});
    check(step.has(), CONDITION_NOT_MET);
    check(player.level() >= step["need_user_level"].asInt(), LEVEL_TOO_LOW);
    player.take(ItemId::STAR_STONE, step["star_stone"].asInt());
    player.part("altar").set("reached", next);
    return {{"starupgrade_id", next}};
}

// ---- The beast: fed and trained until it is ready for the next stage

constexpr int FIRST_BEAST = 100001, FIRST_SKIN = 1;
constexpr int BY_GOLD = 1, BY_SNACK = 31, BY_MEAL = 32;   // ways to train it
constexpr int TRAINING_GOLD = 10000, CRITICAL_PERCENT = 10;

Value beast(const Player& player) {
    const Value beast = player.part("beast");
    if (!beast["id"].has()) {
        beast.set("id", FIRST_BEAST), beast.set("exp", 0);
        beast.set("skin", FIRST_SKIN), beast.set("skins", Value::List{FIRST_SKIN});
    }
    return beast;
}

Value viewBeast(const Player& player, const Value&) {
    const Value own = beast(player), today = player.today("beast");
    return {{"beastId", own["id"]},
            {"skinId", own["skin"]},
            {"skinList", own["skins"]},
            {"curExp", own["exp"]},
            {"trainGTimes", today["1"].asInt()},
            {"trainMTimes", today["31"].asInt()},
            {"trainHTimes", today["32"].asInt()}};
}

const Value& stateOf(const Value& beast) { return row("s_beast_stage_star_lv", {{"beast_id", beast["id"]}}); }

Value trainExp(Player& player, const Value& asked) {
    const Value own = beast(player), today = player.today("beast"), reply = Value::Map();
    int gained = 0;
    switch (asked["trainType"].asInt()) {
    case BY_GOLD:
        player.pay(money::GOLD, TRAINING_GOLD);
        gained = 20;
        break;
    case BY_SNACK:
        player.payFor(ItemId::BEAST_SNACK, 1, asked, reply);
        gained = 60;
        break;
    case BY_MEAL:
        player.payFor(ItemId::BEAST_MEAL, 1, asked, reply);
        gained = 200;
        break;
    default: refuse(IMPOSSIBLE);
    }
    const bool critical = between(1, 100) <= CRITICAL_PERCENT;
    if (critical) gained *= 2;

    int stars = 0;
    double exp = own["exp"].asNumber() + gained;
    for (; exp >= stateOf(own)["satr_need_exp"].asNumber() && stateOf(own)["stage_need_money"].asInt() == 0; ++stars) {
        exp -= stateOf(own)["satr_need_exp"].asNumber();
        own.set("id", own["id"].asInt() + 1);
    }
    own.set("exp", exp);
    const std::string kind = asked["trainType"].asText();
    today.set(kind, today[kind].asInt() + 1);
    reply.set("beastId", own["id"]);
    reply.set("trainExp", gained);
    reply.set("leftExp", exp);
    reply.set("upstar", stars);
    reply.set("turnTimes", 1);
    reply.set("isCrit", critical ? 1 : 0);
    reply.set("trainTimes", today[kind]);
    return reply;
}

Value upStage(Player& player, const Value&) {
    const Value own = beast(player), now = stateOf(own);
    check(own["exp"].asNumber() >= now["satr_need_exp"].asNumber(), CONDITION_NOT_MET);
    check(row("s_beast_stage_star_lv", {{"beast_id", own["id"].asInt() + 1}}).has(), CONDITION_NOT_MET);
    player.pay(money::GOLD, now["stage_need_money"].asNumber());
    own.set("exp", own["exp"].asNumber() - now["satr_need_exp"].asNumber());
    own.set("id", own["id"].asInt() + 1);
    return {{"beastId", own["id"]}, {"skinId", own["skin"]}, {"skinList", own["skins"]}, {"leftExp", own["exp"]}};
}

Value changeSkin(Player& player, const Value& asked) {
    const Value own = beast(player);
    const Value skins = own["skins"];
    check(std::ranges::count(skins.list(), asked["skinId"]) > 0, GONE);
    own.set("skin", asked["skinId"].asInt());
    return {{"skinId", own["skin"]}};
}

// ---- Pets

constexpr int FREE_RESETS = 3, GOLD_FOR_EACH_LEVEL = 100;
constexpr int FIRST_PETS[] = {1, 4};
constexpr const char* BASES[] = {"strength", "agile", "wisdom", "brave", "physique"};

Value pets(Player& player) {
    if (!player.part("pets")["list"].has())
        for (const int pet : FIRST_PETS) (void)player.adopt(pet);
    return player.part("pets")["list"];
}
Value pet(Player& player, const Value& id) {
    const Value all = pets(player);
    for (const Value& each : all.list())
        if (each["userPetId"] == id) return each;
    refuse(GONE);
}
const Value& kindOf(const Value& pet) { return row("s_pet", {{"pet_id", pet["petId"]}}); }

void countBases(const Value& pet) {
    for (const char* base : BASES)
        pet.set(base, kindOf(pet)[base].asInt() + pet["growValue"].asInt() * pet["petLevel"].asInt());
}

Value takeOnPet(Player& player, const Value& asked) {
    const Value hero = player.hero(asked["userHeroId"])["id"], chosen = pet(player, asked["userPetId"]),
                all = pets(player);
    for (const Value& each : all.list())
        if (each["userHeroId"] == hero) each.set("userHeroId", -1);
    chosen.set("userHeroId", hero);
    return {{"userHeroId", hero}, {"userPetId", chosen["userPetId"]}, {"petId", chosen["petId"]}};
}

Value takeOffPet(Player& player, const Value& asked) {
    const Value chosen = pet(player, asked["userPetId"]);
    check(chosen["userHeroId"] == asked["userHeroId"].asInt() && chosen["userHeroId"] != -1, GONE);
    const Value hero = chosen["userHeroId"];
    chosen.set("userHeroId", -1);
    return {{"userHeroId", hero}, {"userPetId", chosen["userPetId"]}};
}

Value refineGrow(Player& player, const Value& asked) {
    const Value chosen = pet(player, asked["userPetId"]), reply = Value::Map();
    player.payFor(ItemId::GROWTH_BRUSH, 1, asked, reply);
    const int type = kindOf(chosen)["type"].asInt();
    chosen.set("growValue", between(type + 1, 2 * type + 3));
    countBases(chosen);
    for (const char* name : {"petId", "userPetId", "growValue"}) reply.set(name, chosen[name]);
    return reply;
}

Value eatPet(Player& player, const Value& asked) {
    const Value eater = pet(player, asked["userPetId"]);
    const auto expOf = [](int level) { return row("s_level_relate", {{"level", level}})["pet_exp"].asInt(); };
    int exp = eater["petExp"].asInt(), level = eater["petLevel"].asInt(), gold = 0;
    const Value all = pets(player);
    Value::List left = all.list();
    for (const int id : numbers(asked["deadPetIds"])) {
        const Value eaten = pet(player, id);
        check(eaten["userHeroId"] == -1 && id != eater["userPetId"].asInt(), IMPOSSIBLE);
        check(std::erase_if(left, [&](const Value& each) { return each["userPetId"] == id; }) == 1, IMPOSSIBLE);
        exp += kindOf(eaten)["exp"].asInt() + eaten["petExp"].asInt();
        for (int i = 1; i < eaten["petLevel"].asInt(); ++i) exp += expOf(i);
        gold += GOLD_FOR_EACH_LEVEL * level;
    }
    player.pay(money::GOLD, gold);
    for (; level < player.level() && exp >= expOf(level); ++level) exp -= expOf(level);
    eater.set("petExp", exp), eater.set("petLevel", level);
    countBases(eater);
    player.part("pets").set("list", left);
    return {{"petExp", {{"exp", exp}, {"level", level}}}, {"money", gold}};
}

// A skill that pets of this type may learn.
Value learned(const Value& pet) {
    std::vector<int> skills, rates;
    for (const Value& gain : rows("s_pet_skill_gain").list()) {
        if (gain["pet_type"] != kindOf(pet)["type"]) continue;
        skills.push_back(gain["skill_id"].asInt());
        rates.push_back(gain["rate"].asInt());
    }
    check(!skills.empty(), CONDITION_NOT_MET);
    return skills[drawn(rates)];
}
Value::List skillsOf(const Value& pet) { return pet["petPs"]["1"].list(); }
void setSkills(const Value& pet, const Value::List& skills) {
    pet["petPs"].set("1", skills);
    pet.set("openSecondSkillCount", skills.size());
}

Value openSecondSkill(Player& player, const Value& asked) {
    const Value chosen = pet(player, asked["userPetId"]), reply = Value::Map();
    Value::List skills = skillsOf(chosen);
    check(std::ssize(skills) < kindOf(chosen)["second_skill_count"].asInt(), CONDITION_NOT_MET);
    player.payFor(ItemId::PET_SKILL_BOOK, 1, asked, reply);
    skills.push_back(learned(chosen));
    setSkills(chosen, skills);
    reply.set("skillList", skills);
    return reply;
}

void tellResets(const Player& player, const Value& reply) {
    const Value today = player.today("pets");
    reply.set("leftResetCount", std::max(0, FREE_RESETS - today["free"].asInt()));
    reply.set("resetOmoneyCount", today["paid"].asInt());
}

// The first ones of a day are free unless skills are kept; each paid one costs more than the one before.
Value resetSecondSkill(Player& player, const Value& asked) {
    const Value chosen = pet(player, asked["userPetId"]), today = player.today("pets"), reply = Value::Map();
    const auto kept =
        asked["fixedSkillIndex"].asText().empty() ? std::vector<int>{} : numbers(asked["fixedSkillIndex"]);
    const bool isFree = kept.empty() && today["free"].asInt() < FREE_RESETS;
    if (!isFree)
        player.payFor(ItemId::FORGETTING_WATER,
                      5 * static_cast<int>(kept.size()) + std::min(today["paid"].asInt(), 9) + 1, asked, reply);
    const char* const count = isFree ? "free" : "paid";
    today.set(count, today[count].asInt() + 1);

    Value::List skills = skillsOf(chosen);
    for (std::size_t i = 0; i < skills.size(); ++i)
        if (std::ranges::count(kept, static_cast<int>(i)) == 0) skills[i] = learned(chosen);
    setSkills(chosen, skills);
    tellResets(player, reply);
    reply.set("skillList", skills);
    return reply;
}

Value openRaceSkill(Player& player, const Value& asked) {
    const Value chosen = pet(player, asked["userPetId"]), reply = Value::Map();
    check(kindOf(chosen)["race_skill"].asInt() > 0, CONDITION_NOT_MET);
    check(chosen["raceSkillOpen"].asInt() == 0, CLAIMED);
    player.payFor(ItemId::FAMILY_LETTER, 1, asked, reply);
    chosen.set("raceSkillOpen", 1);
    return reply;
}

Value getUserPetDetail(const Player& player, const Value&) {
    const Value reply = Value::Map();
    tellResets(player, reply);
    return reply;
}

Value finishTrade(const Player& player, const Value&) {
    return {{"omoney", player.info()["userZkMoney"]}, {"vip", player.vip()}};
}

const AtLogin companions{[](Player& player, const Value& reply) {
    reply.set("petList", pets(player));
    reply.set("beastId", beast(player)["id"]);
}};

const Commands commands{{"starskill!viewStarskill", viewStarskill},
                        {"starskill!starUpgrade", starUpgrade},
                        {"beast!viewBeast", viewBeast},
                        {"beast!trainExp", trainExp},
                        {"beast!upStage", upStage},
                        {"beast!changeSkin", changeSkin},
                        {"pet!takeOnPet", takeOnPet},
                        {"pet!takeOffPet", takeOffPet},
                        {"pet!refineGrow", refineGrow},
                        {"pet!eatPet", eatPet},
                        {"pet!openSecondSkill", openSecondSkill},
                        {"pet!resetSecondSkill", resetSecondSkill},
                        {"pet!openRaceSkill", openRaceSkill},
                        {"pet!getUserPetDetail", getUserPetDetail},
                        {"buyOmoney!finishTrade", finishTrade}};

}   // namespace

}   // namespace zenka::server
