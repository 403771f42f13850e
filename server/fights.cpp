#include "server/fights.h"

#include <algorithm>
#include <cmath>
#include <random>

namespace zenka::server {

namespace {

constexpr int PLACES = 8;                      // of a line-up; they stand opposite each other
constexpr int LIFE = 4;                        // times his own: enough for a hero to be charged before he falls
constexpr double FIRST = 0.5, REST = 3.5;      // seconds: before the first attack, and between two of a hero
constexpr double APART = 0.4, LONGEST = 75;    // between any two attacks, and until the fight is over at the latest
constexpr int HE = 1001, SHE = 1003;           // the two that a player may be
enum DamageType { PHYSICAL = 1, MAGIC = 2 };   // of s_hero

struct Attack {   // a row of the effects
    bool harms = true, spreads = false;
};

struct Standing {   // a hero in the fight
    Standing(const Fighter& fighter, int side, int place) : who(fighter), side(side), place(place) {
        const Value& hero = row("s_hero", {{"hero_id", who.heroId}});
        const Value& tower = row("towerConfig", {{"configId", who.heroId}});
        check(hero.has() && tower.has(), GONE);
        damageType = hero["damage_type"].asInt();
        quality = hero["type"].asInt();
        most = hero["maxEnergy"].asInt(), more = hero["addEnergy"].asInt();
        strikes = static_cast<int>(std::max<std::size_t>(1, numbers(tower["attackRightDownFrame"]).size()));
        normal = attackOf(tower["effectStr"]);
        isCharged = tower["effectStr2"].asInt() != 0;
        if (isCharged) charged = attackOf(tower["effectStr2"]);
        left = life = std::max(1, LIFE * who.strength.life);
        const double own = hero["attack_speed"].asNumber(), bonus = std::max(0., who.strength.speed - own);
        rest = REST / (1 + 2 * bonus / (1.5 * bonus + 3000));
    }

    static Attack attackOf(const Value& id) {
        const Value& effect = row("towerEffectConfig", {{"configId", id}});
        return {effect["hurtTarget"].asInt() != 0, effect["effectRange"].asNumber() > 0};
    }

    const Fighter& who;
    const int side, place;
    int damageType = 0, quality = 0, most = 0, more = 0, strikes = 1;
    bool isCharged = false;   // has a stronger attack, with full energy
    Attack normal, charged;
    int life = 1, left = 1, energy = 0;
    double rest = REST, ready = 0;
};

class Field {
public:
    Field(const LineUp& attacker, const LineUp& defender, std::uint32_t seed) : chance_(seed) {
        for (const LineUp* const side : {&attacker, &defender})
            for (const auto& [place, fighter] : side->places)
                all_.emplace_back(fighter, side == &attacker ? ATTACKER : DEFENDER, place);
        for (Standing& each : all_) each.ready = FIRST + draw() * each.rest;
    }

    enum Side { ATTACKER = 1, DEFENDER = 2 };

    Value::List fight() {
        Value::List rounds;
        for (double now = 0; left(ATTACKER) > 0 && left(DEFENDER) > 0;) {
            Standing& next = *std::ranges::min_element(
                all_, {}, [](const Standing& each) { return each.left > 0 ? each.ready : LONGEST * 2; });
            now = std::max(next.ready, now + APART);
            if (now > LONGEST) break;
            next.ready = now + next.rest;
            rounds.push_back(attack(next, now, std::ssize(rounds) + 1));
        }
        return rounds;
    }

    // If time has ended the fight, whoever has kept more of his strength; a draw is the defender's.
    bool isWon() const { return left(ATTACKER) > left(DEFENDER); }

    Value heroes(const LineUp& lineUp, Side side) const {
        Value::List places;
        for (int place = 1; place <= PLACES; ++place) {
            const Value entry{{"posID", place}};
            for (const Standing& each : all_)
                if (each.side == side && each.place == place)
                    entry.set("hInfo", {{"heroID", each.who.heroId},
                                        {"heroName", each.who.name},
                                        {"level", each.who.level},
                                        {"hp", each.life},
                                        {"heroType", each.quality}});
            places.push_back(entry);
        }
        return {{"type", static_cast<int>(side)},
                {"userName", lineUp.name},
                {"fightValue", lineUp.fightValue()},
                {"hList", places}};
    }

private:
    double draw() { return chance_() / 4294967296.0; }

    double left(int side) const {   // of its life, 0 to 1
        double left = 0, life = 0;
        for (const Standing& each : all_)
            if (each.side == side) left += each.left, life += each.life;
        return life > 0 ? left / life : 0;
    }

    // Who stands opposite, or the nearest to him.
    Standing* targetOf(const Standing& attacker) {
        Standing* nearest = nullptr;
        const auto way = [&](const Standing& other) { return std::abs(other.place - attacker.place); };
        for (Standing& each : all_)
            if (each.side != attacker.side && each.left > 0 && (!nearest || way(each) < way(*nearest))) nearest = &each;
        return nearest;
    }

    // A hero who strikes twice finds his target anew.
    Value attack(Standing& attacker, double now, std::ptrdiff_t step) {
        const bool charged = attacker.isCharged && attacker.energy >= attacker.most;
        attacker.energy = charged ? 0 : std::min(attacker.most, attacker.energy + attacker.more);
        Value::List groups;
        for (int strike = 0; strike < attacker.strikes; ++strike)
            if (Standing* const target = targetOf(attacker)) groups.push_back(this->strike(attacker, *target, charged));
        return {{"attTime", std::round(now * 100) / 100},
                {"step", step},
                {"attInfo",
                 {{"attPosID", attacker.place},
                  {"type", attacker.side},
                  {"attPoint", attacker.energy},
                  {"isBound", charged ? 1 : 0}}},
                {"accept", groups}};
    }

    Value strike(const Standing& attacker, Standing& target, bool charged) {
        Value::List hits{hit(attacker, target, charged)};
        if ((charged ? attacker.charged : attacker.normal).spreads)
            for (Standing& each : all_)
                if (each.side == target.side && each.left > 0 && std::abs(each.place - target.place) == 1)
                    hits.push_back(hit(attacker, each, charged));
        return {{"tnum", hits.size()}, {"targets", hits}};
    }

    // As a tower's hit on a monster
    Value hit(const Standing& attacker, Standing& target, bool charged) {
        const Strength &own = attacker.who.strength, &other = target.who.strength;
        const double aim = 3. * own.hit;
        const bool missed = std::max(0.05, 1 - (aim + 50) / (aim + other.dodge)) > draw();
        const bool critical = !missed && own.critical / (own.critical + 4. * other.toughness + 300) > draw();
        int lost = 0;
        if (!missed && (charged ? attacker.charged : attacker.normal).harms) {
            const int armour = attacker.damageType == PHYSICAL ? other.defence
                               : attacker.damageType == MAGIC  ? other.magicDefence
                                                               : 0;
            double damage = own.attack - (armour - own.breakArmour);
            if (charged) damage *= 1.5;
            if (critical) damage = (damage + own.slay - other.parry) * 1.5;
            lost = std::clamp(static_cast<int>(damage), 1, target.left);
        }
        target.left -= lost;
        return {{"posID", target.place},
                {"type", target.side},
                {"accInfo",
                 {{"addHP", -lost},
                  {"hp", target.left},
                  {"isDie", target.left == 0 ? 1 : 0},
                  {"isCrit", critical ? 1 : 0},
                  {"isMiss", missed ? 1 : 0}}}};
    }

    std::vector<Standing> all_;
    std::mt19937 chance_;
};

}   // namespace

int LineUp::fightValue() const {
    std::vector<Strength> heroes;
    for (const auto& [place, fighter] : places) heroes.push_back(fighter.strength);
    return fightValueOf(heroes);
}

LineUp lineUpOf(const Player& player) {
    LineUp lineUp{player.info()["userNickName"].asText(), {}};
    const Value heroes = player.heroes();
    for (const Value& hero : heroes.list()) {
        const int place = hero["fieldNum"].asInt();
        if (place == 0) continue;
        const Value& known = row("s_hero", {{"hero_id", hero["heroId"]}});
        lineUp.places[place] = {hero["heroId"].asInt(),
                                known["lead_role"] == 1 ? lineUp.name : known["hero_name"].asText(),
                                hero["level"].asInt(), strengthOf(player, hero)};
    }
    return lineUp;
}

Fight fightOut(const LineUp& attacker, const LineUp& defender, std::uint32_t seed) {
    Field field(attacker, defender, seed);
    const Value::List rounds = field.fight();
    const bool won = field.isWon();
    return {won,
            {{"win", won ? 1 : 0},
             {"roundInfo", {{"steps", rounds.size()}, {"roundList", rounds}}},
             {"info",
              {{"pvp1", field.heroes(attacker, Field::ATTACKER)}, {"pvp2", field.heroes(defender, Field::DEFENDER)}}}}};
}

// ---- who else plays here

int levelOf(int stranger) {
    constexpr int WEAKEST = 5, STRONGEST = 60;
    return STRONGEST - (stranger - 1) * (STRONGEST - WEAKEST) / (STRANGERS - 1);
}

Player strangerOf(int number, int level) {
    std::mt19937 chance(static_cast<std::uint32_t>(number));
    const auto drawn = [&](std::size_t count) { return chance() % count; };
    const auto& names = rows("randomName").list();
    const bool isMan = drawn(2) == 0;
    const std::string name = names[drawn(names.size())]["familyName"].asText() +
                             "家" +   // no newcomer is offered such a name
                             names[drawn(names.size())][isMan ? "manName" : "womanName"].asText();
    Player player(
        {{"lastId", 0},
         {"UserInfo",
          {{"userId", -number}, {"userNickName", name}, {"userAvatarImageUrl", isMan ? HE : SHE}, {"expLevel", level}}},
         {"HeroList", Value::List()},
         {"UserPackageItemList", Value::List()}},
        0);

    std::vector<int> heroes;   // his own character goes first, then whoever has joined him
    for (const Value& each : rows("s_hero").list())
        if (each["phase"] == 1 && each["lead_role"] != 1) heroes.push_back(each["hero_id"].asInt());
    for (std::size_t i = heroes.size(); i > 1; --i) std::swap(heroes[i - 1], heroes[drawn(i)]);
    heroes.insert(heroes.begin(), isMan ? HE : SHE);

    constexpr int WORN = 5, LEVELS_A_STAGE = 5, STAGES = 10;
    const int stage = std::clamp(level / LEVELS_A_STAGE, 1, STAGES);
    const Value bag = player.bag();
    for (std::size_t place = 0; place < rows("s_embattle_field").list().size(); ++place) {
        if (rows("s_embattle_field").list()[place]["user_level"].asInt() > level) break;
        const Value hero = player.hero(player.recruit(heroes[place])["userHeroId"]);
        hero.set("fieldNum", place + 1);
        hero.set("level", std::max(1, level - static_cast<int>(place) / 2));
        for (int slot = 1; slot <= WORN; ++slot) {
            player.give(2'100'000 + slot * 10'000 + 100 * stage);
            bag.list().back().set("userHeroId", hero["id"]);
        }
    }
    return player;
}

const char* pictureOf(const Player& player) {
    const int avatar = player.info()["userAvatarImageUrl"].asInt();
    return avatar == HE ? "../role/roleman.png" : "../role/rolefemale.png";
}

}   // namespace zenka::server
