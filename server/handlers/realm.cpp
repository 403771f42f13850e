// The secret realm: monsters that follow whoever feeds them. The better the food, the better the monster that comes.
#include "server/chance.h"
#include "server/command.h"

#include <algorithm>
#include <cmath>

namespace zenka::server {

namespace {

constexpr int FOODS[] = {1090010, 1090011, 1090012};   // its quality is one more than the place here
constexpr int PLACES = 3, MOST_PLACES = 12, SEATS = 1, MOST_SEATS = 6, SKILLS = 1, MOST_SKILLS = 4;
constexpr int FEEDINGS = 10, FEEDING_BENEFIT = 11, FULL = 100, MEAL = 20;
constexpr int TRAINING = 3600, EXP_A_MINUTE = 2, HURRY = 500;   // seconds; gold to end it at once

Value realm(const Player& player) {
    const Value all = player.part("realm");
    if (!all["pets"].has()) {
        all.set("pets", Value::List());
        all.set("places", PLACES);
        all.set("seats", SEATS);
    }
    return all;
}

Value pet(const Player& player, const Value& id) {
    const Value pets = realm(player)["pets"];
    for (const Value& each : pets.list())
        if (each["userPetId"] == id) return each;
    refuse(GONE);
}

Value::List trainings(const Player& player) {
    Value::List busy;
    const Value pets = realm(player)["pets"];
    for (const Value& each : pets.list())
        if (each["trainedFrom"].has())
            busy.push_back({{"userPetId", each["userPetId"]},
                            {"leftTime", std::max(0.0, TRAINING - (player.now() - each["trainedFrom"].asNumber()))}});
    return busy;
}
Value seatsOf(const Player& player) { return {{"60", trainings(player)}}; }

Value getUserPetInfo(const Player& player, const Value&) {
    return {{"allPetInfo", realm(player)["pets"]}, {"ps", seatsOf(player)}};
}

Value gainPet(Player& player, const Value& asked) {
    const Value all = realm(player), pets = all["pets"];
    const auto food = std::ranges::find(FOODS, asked["itemId"].asInt());
    check(food != std::end(FOODS), IMPOSSIBLE);
    check(std::ssize(pets.list()) < all["places"].asInt(), BAG_FULL);
    player.take(asked["itemId"]);

    const auto quality = food - std::begin(FOODS) + 1;
    Value::List kinds;
    for (const Value& monster : rows("monster_inf").list())
        if (monster["monster_quality_type"].asInt() == quality && monster["showblood"].asInt() == 0)
            kinds.push_back(monster);
    check(!kinds.empty(), GONE);
    const Value& kind = kinds[static_cast<std::size_t>(between(0, static_cast<int>(kinds.size()) - 1))];
    const Value come{{"userPetId", player.newId()},
                     {"petId", kind["monster_id"].asInt()},
                     {"petName", kind["monsterName"]},
                     {"userHeroId", 0},
                     {"level", 1},
                     {"exp", 0},
                     {"food", 0},
                     {"skillCount", SKILLS},
                     {"skills", Value::List()}};
    pets.add(come);
    return {{"itemId", asked["itemId"]}, {"itemNum", 1}, {"petName", come["petName"]}};
}

Value changeOwner(Player& player, const Value& asked) {
    const Value chosen = pet(player, asked["userPetId"]), pets = realm(player)["pets"];
    const int hero = asked["userHeroId"].asInt();
    if (hero != 0) {
        player.hero(hero);   // one of his own
        for (const Value& each : pets.list())
            if (each["userHeroId"] == hero) each.set("userHeroId", 0);
    }
    chosen.set("userHeroId", hero);
    return {{"userPetId", chosen["userPetId"]}};
}

// Food that is not named is what the realm has growing.
Value feedPet(Player& player, const Value& asked) {
    const Value today = player.today("realm"), pets = realm(player)["pets"];
    const int most = FEEDINGS + vipBenefit(FEEDING_BENEFIT, player.vip());
    int fed = today["fed"].asInt();
    Value::List full;
    const auto feed = [&](const Value& each) {
        check(fed < most, DAY_LIMIT);
        ++fed;
        each.set("food", std::min(FULL, each["food"].asInt() + MEAL));
        full.push_back({{"userPetId", each["userPetId"]}, {"food", each["food"]}});
    };
    if (asked["feedType"].asInt() == 0) {
        feed(pet(player, asked["userPetId"]));
    } else {
        check(!pets.list().empty(), GONE);
        for (const Value& each : pets.list())
            if (fed < most && each["food"].asInt() < FULL) feed(each);
        check(!full.empty(), DAY_LIMIT);
    }
    today.set("fed", fed);
    return {{"petList", full}, {"leftCount", most - fed}};
}

Value trainPet(Player& player, const Value& asked) {
    const Value chosen = pet(player, asked["userPetId"]);
    check(!chosen["trainedFrom"].has(), CLAIMED);
    check(std::ssize(trainings(player)) < realm(player)["seats"].asInt(), CONDITION_NOT_MET);
    chosen.set("trainedFrom", player.now());
    return {{"f", 0}, {"ps", seatsOf(player)}};   // a success, for this one
}

// What it would cost to end it now, or its end.
Value endTrainPet(Player& player, const Value& asked) {
    const Value chosen = pet(player, asked["userPetId"]);
    check(chosen["trainedFrom"].has(), TOO_EARLY);
    const double trained = std::clamp<double>(player.now() - chosen["trainedFrom"].asNumber(), 0, TRAINING);
    const int price = trained < TRAINING ? HURRY : 0;
    if (asked["exec"].asInt() == 0) return {{"userPetId", chosen["userPetId"]}, {"money", price}};
    chosen.remove("trainedFrom");
    chosen.set("exp", chosen["exp"].asInt() + toInt(trained / 60) * EXP_A_MINUTE);
    return {{"userPetId", chosen["userPetId"]}, {"exp", chosen["exp"]}, {"ps", seatsOf(player)}};
}

Value addPetCount(Player& player, const Value&) {
    const Value all = realm(player);
    check(all["places"].asInt() < MOST_PLACES, DAY_LIMIT);
    all.set("places", all["places"].asInt() + 1);
    return {{"petCount", all["places"]}};
}

Value addPetTrain(Player& player, const Value& asked) {
    const Value all = realm(player);
    const int seats = all["seats"].asInt() + std::max(1, countIn(asked["count"]));
    check(seats <= MOST_SEATS, DAY_LIMIT);
    all.set("seats", seats);
    return {{"trainCount", seats}};
}

Value addPetSkill(Player& player, const Value& asked) {
    const Value chosen = pet(player, asked["userPetId"]);
    check(chosen["skillCount"].asInt() < MOST_SKILLS, DAY_LIMIT);
    chosen.set("skillCount", chosen["skillCount"].asInt() + 1);
    return {{"userPetId", chosen["userPetId"]}, {"skillCount", chosen["skillCount"]}};
}

Value petSkillStudy(Player& player, const Value& asked) {
    const Value chosen = pet(player, asked["userPetId"]), skills = chosen["skills"];
    check(row("s_pet_second_skill", {{"skill_id", asked["skillId"]}}).has(), GONE);
    const bool known = std::ranges::count(skills.list(), asked["skillId"]) > 0;
    check(known || std::ssize(skills.list()) < chosen["skillCount"].asInt(), CONDITION_NOT_MET);
    if (!known) skills.add(asked["skillId"]);
    return {{"userPetId", chosen["userPetId"]}, {"skillList", skills}};
}

Value forgetSkill(Player& player, const Value& asked) {
    const Value chosen = pet(player, asked["userPetId"]);
    Value::List skills = chosen["skills"].list();
    check(std::erase(skills, asked["skillId"]) > 0, IMPOSSIBLE);
    chosen.set("skills", skills);
    return {{"userPetId", chosen["userPetId"]}, {"skillList", skills}};
}

const Commands commands{{"science!getUserPetInfo", getUserPetInfo},
                        {"science!gainPet", gainPet},
                        {"science!changeOwner", changeOwner},
                        {"science!feedPet", feedPet},
                        {"science!trainPet", trainPet},
                        {"science!endTrainPet", endTrainPet},
                        {"science!addPetCount", addPetCount},
                        {"science!addPetTrain", addPetTrain},
                        {"science!addPetSkill", addPetSkill},
                        {"science!petSkillStudy", petSkillStudy},
                        {"science!forgetSkill", forgetSkill}};

}   // namespace

}   // namespace zenka::server
