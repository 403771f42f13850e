#include "server/player.h"

#include "server/chance.h"
#include "server/daytime.h"

#include <algorithm>
#include <cmath>

namespace zenka::server {

namespace {

constexpr int A_HERO = 9;   // the kind of reward whose amount is the hero's id

int refusalFor(std::string_view kind) {
    return kind == money::GOLD      ? TOO_LITTLE_GOLD
           : kind == money::INGOTS  ? TOO_FEW_INGOTS
           : kind == money::SILVER  ? TOO_LITTLE_SILVER
           : kind == money::FAME    ? TOO_LITTLE_FAME
           : kind == money::STAMINA ? TOO_LITTLE_STAMINA
                                    : TOO_FEW_ITEMS;
}

void add(const Value& map, std::string_view name, double amount) {
    const double before = map[name].has() ? map[name].asNumber() : 0;
    map.set(name, before + amount);
}

void append(const Value& map, std::string_view name, Value row) {
    if (!map.find(name)) map.set(name, Value::List());
    map[name].add(std::move(row));
}

// Goes up as many levels as the experience lasts for. The table says what each level takes.
void rise(const Value& who, std::string_view levelName, std::string_view expName, const char* column, double gained,
          int highest) {
    int level = who[levelName].asInt();
    double exp = who[expName].asNumber() + gained;
    for (; level < highest; ++level) {
        const Value& step = row("s_level_relate", {{"level", level}});
        if (!step.has() || exp < step[column].asNumber()) break;
        exp -= step[column].asNumber();
    }
    who.set(levelName, level);
    who.set(expName, exp);
}

}   // namespace

double Player::until(const Value& moment) const {
    return moment.has() ? std::max(0.0, std::ceil(moment.asNumber() - now_)) : 0;
}

int Player::day() const { return static_cast<int>(std::floor((now_ + secondsAhead) / (24 * 3600))); }

int Player::vip() const { return std::atoi(info()["vipName"].asText().substr(3).c_str()); }

Value mapIn(const Value& map, std::string_view name) {
    if (!map[name].has()) map.set(name, Value::Map());
    return map[name];
}

Value Player::part(std::string_view feature) const { return mapIn(state_, feature); }

Value Player::today(std::string_view feature) const {
    const Value days = part("today");
    if (!days.find(feature) || days[feature]["day"] != day()) days.set(feature, {{"day", day()}});
    return days[feature];
}

void Player::pay(std::string_view kind, double amount) {
    check(amount >= 0, IMPOSSIBLE);
    check(info()[kind].asNumber() >= amount, refusalFor(kind));
    add(info(), kind, -amount);
    if (amount > 0 && (kind == money::GOLD || kind == money::INGOTS)) noteSpent(kind, amount);
}

// Events give some of it back.
void Player::noteSpent(std::string_view kind, double amount) {
    constexpr std::size_t DAYS = 14;
    const Value spent = part("spent");
    add(mapIn(spent, std::to_string(day())), kind, amount);
    if (spent.map().size() > DAYS) spent.remove(std::string(spent.map().front().name));
}

void Player::earn(std::string_view kind, double amount) {
    add(info(), kind, amount);
    if (kind == money::STAMINA) info().set(kind, std::min<double>(info()[kind].asNumber(), mostStamina(*this)));
}

void Player::payFor(const Value& itemId, int count, const Value& asked, const Value& reply) {
    check(count > 0, IMPOSSIBLE);
    const int owned = std::min(count, this->count(itemId)), missing = count - owned;
    const int price = item(itemId)["z_price"].asInt();
    check(missing == 0 || price > 0, TOO_FEW_ITEMS);
    take(itemId, owned);
    buy(static_cast<double>(price) * missing, asked, reply);
    if (owned > 0) reply.set("payItems", Value::List{{{"itemId", itemId}, {"itemCount", owned}}});
}

void Player::buy(double ingots, const Value& asked, const Value& reply) {
    check(ingots <= asked["omoney"].asInt(), CONDITION_NOT_MET);
    const double price = info()["isGlint"].asInt() > 0 ? std::floor(ingots * 4 / 5) : ingots;
    pay(money::INGOTS, price);
    reply.set("payOmoney", price);
    reply.set("payCprice", 0);
}

Value Player::bagRow(const Value& itemId) const {
    const Value all = bag();
    for (const Value& each : all.list())
        if (each["itemId"] == itemId && each["itemType"] != ItemType::EQUIPMENT) return each;
    return {};
}

int Player::count(const Value& itemId) const {
    const Value row = bagRow(itemId);
    return row.has() ? row["itemCount"].asInt() : 0;
}

void Player::take(const Value& itemId, int count) {
    check(count >= 0, IMPOSSIBLE);
    if (count == 0) return;
    const Value row = bagRow(itemId);
    check(row.has() && row["itemCount"].asInt() >= count, TOO_FEW_ITEMS);
    row.set("itemCount", row["itemCount"].asInt() - count);
}

Value Player::give(const Value& itemId, int count) {
    const Value& known = item(itemId);
    const int type = known["item_type"].asInt();
    Value given{{"userPackageId", 0}, {"itemId", itemId}, {"itemCount", count}, {"itemType", type}};
    Value row = type == ItemType::EQUIPMENT ? Value() : bagRow(itemId);
    const bool begins = !row.has() || row["itemCount"] == 0;
    if (row.has()) {
        row.set("itemCount", row["itemCount"].asInt() + count);
    } else {
        row = {{"userPackageId", newId()}, {"itemId", itemId}, {"itemCount", count},
               {"itemType", type},         {"userHeroId", -1}, {"ps", Value::Map()}};
        bag().add(row);
    }
    if (begins) filled_.add(row);
    given.set("userPackageId", row["userPackageId"]);
    return given;
}

Value Player::recruit(const Value& heroId, int star) {
    check(row("s_hero", {{"hero_id", heroId}}).has(), GONE);
    const int id = newId();
    Value::List medals;
    for (int type = 0; type < 5; ++type) medals.push_back(Value::List(6, 0));
    heroes().add({{"id", id},
                  {"heroId", heroId},
                  {"starLevel", star},
                  {"exp", 0},
                  {"level", 1},
                  {"fieldNum", 0},
                  {"medal", medals},
                  {"trainProperty", "0,0,0,0,0"},
                  {"fairyLoad", Value::List()},
                  {"soulLevel", 0}});
    return {{"heroId", heroId}, {"userHeroId", id}, {"starLevel", star}};
}

Value Player::adopt(const Value& petId) {
    const Value& known = row("s_pet", {{"pet_id", petId}});
    check(known.has(), GONE);
    const int type = known["type"].asInt(), growth = between(type + 1, 2 * type + 3);
    Value pet{{"petId", petId},        {"userPetId", newId()},     {"userHeroId", -1},   {"petLevel", 1},
              {"petExp", 0},           {"growValue", growth},      {"raceSkillOpen", 0}, {"openSecondSkillCount", 0},
              {"petPs", Value::Map()}, {"name", known["pet_name"]}};
    for (const char* base : {"strength", "agile", "wisdom", "brave", "physique"})
        pet.set(base, known[base].asInt() + growth);
    if (!part("pets")["list"].has()) part("pets").set("list", Value::List());
    part("pets")["list"].add(pet);
    return pet;
}

Value Player::hero(const Value& userHeroId) const {
    const Value all = heroes();
    for (const Value& each : all.list())
        if (each["id"] == userHeroId) return each;
    refuse(GONE);
}

Value Player::piece(const Value& userPackageId) const {
    const Value all = bag();
    for (const Value& each : all.list())
        if (each["userPackageId"] == userPackageId) return each;
    refuse(GONE);
}

void Player::learn(double experience) {
    rise(info(), "expLevel", "expValue", "user_exp", experience,
         static_cast<int>(rows("s_level_relate").list().size()));
    const Value waiting = heroes();   // for the next level, as theirs is never above it
    for (const Value& hero : waiting.list()) train(hero, 0);
}

void Player::train(const Value& hero, double experience) {
    rise(hero, "level", "exp", "hero_exp", experience, level());
}

void Player::reward(const Value& reply, int kind, const Value& itemId, double amount) {
    const auto pays = [&](std::string_view field, std::string_view kindOfMoney) {
        earn(kindOfMoney, amount);
        add(reply, field, amount);
    };
    switch (kind) {
    case 0: return append(reply, "itembonus", give(itemId, static_cast<int>(amount)));
    case 1: return pays("money", money::GOLD);
    case 2: return pays("cprice", money::SILVER);
    case 3: add(part("fairies"), "chip", amount); return add(reply, "chip", amount);
    case 4: learn(amount); return reply.set("userExp", info()["expValue"]);
    case 5: return pays("reputation", money::FAME);
    case A_HERO: {
        if (!hasRecruited(itemId)) return reply.set("addHero", recruit(itemId));
        const Value& worth = row("s_recruit_hero", {{"hero_id", firstForm(itemId)}});   // nobody comes twice
        return append(reply, "itembonus", give(worth["soul_id"], worth["soul_count"].asInt()));
    }
    case 10: return pays("physicalVal", money::STAMINA);
    case 11: return pays("zkMoney", money::INGOTS);
    case 13: return append(reply, "userPet", adopt(itemId));
    default: throw std::runtime_error("nothing gives rewards of kind " + std::to_string(kind));
    }
}

void Player::rewardAll(const Value& reply, const Value& row) {
    const auto items = numbers(row["reward_item"]), counts = numbers(row["reward_item_num"]);
    for (std::size_t i = 0; i < items.size() && i < counts.size(); ++i)
        if (items[i] != 0) reward(reply, 0, items[i], counts[i]);
    const auto kinds = numbers(row["reward_assets"]), amounts = numbers(row["reward_assets_num"]);
    for (std::size_t i = 0; i < kinds.size() && i < amounts.size(); ++i)
        if (kinds[i] != 0) reward(reply, kinds[i], kinds[i] == A_HERO ? amounts[i] : 0, amounts[i]);
}

int Player::newId() {
    add(state_, "lastId", 1);
    return state_["lastId"].asInt();
}

Value firstForm(Value heroId) {
    while (row("s_hero_stage", {{"next_id", heroId}}).has())
        heroId = row("s_hero_stage", {{"next_id", heroId}})["hero_id"];
    return heroId;
}

bool Player::hasRecruited(const Value& heroId) const {
    const Value all = heroes();
    return std::ranges::any_of(all.list(),
                               [&](const Value& hero) { return firstForm(hero["heroId"]) == firstForm(heroId); });
}

Value skillOf(const Value& heroId) {
    return {{"skillId", row("s_hero", {{"hero_id", heroId}})["bigeffectId"]}, {"level", 1}, {"fieldNum", 0}};
}

int vipBenefit(int benefit, int grade) {
    return row("s_vip_benefit", {{"id", benefit}})["vip" + std::to_string(grade)].asInt();
}

}   // namespace zenka::server
