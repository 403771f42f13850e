#include "server/strength.h"

#include "runtime/base/number.h"

#include <algorithm>
#include <sstream>

namespace zenka::server {

namespace {

constexpr const char *GEMS_SET = "1002", *GILD_LEVEL = "1003";
constexpr const char* PRIMARY[] = {"strength", "agile", "wisdom", "brave", "physique"};

// What a fight reads, and where it comes from. Fairies and the beast count attributes by "type", pets by "pet".
struct Derived {
    int Strength::*value;
    const char *column, *base;   // no base: the hero's own row has it
    int type, pet;
};
constexpr Derived DERIVED[] = {
    {&Strength::attack, "attack", "strength", 1, 6},      {&Strength::hit, "hit", "agile", 2, 7},
    {&Strength::critical, "crit", "wisdom", 3, 8},        {&Strength::slay, "slay", "brave", 4, 9},
    {&Strength::breakArmour, "armor", "physique", 5, 10}, {&Strength::speed, "attack_speed", nullptr, 6, 0},
    {&Strength::life, "life", "physique", 7, 15},         {&Strength::dodge, "dodge", "agile", 8, 14},
    {&Strength::toughness, "toughness", "wisdom", 9, 12}, {&Strength::parry, "parry", "brave", 10, 13},
    {&Strength::defence, "defense", "strength", 11, 11},  {&Strength::magicDefence, "m_defense", "strength", 11, 0}};

int number(const Value& row, const char* column) { return row[column].asInt(); }

// Each source is a list of rows, found once and then asked for every attribute.
class Sum {
public:
    Sum(const Player& player, const Value& hero)
        : hero_(hero), own_(row("s_hero", {{"hero_id", hero["heroId"]}})),
          star_(row("s_hero_star", {{"hero_id", hero["heroId"]}, {"star_level", hero["starLevel"]}})),
          level_(hero["level"].asInt()), trained_(numbers(hero["trainProperty"])) {
        trained_.resize(std::size(PRIMARY));
        wear(player.bag());
        const int soul = hero["soulLevel"].asInt(), altar = player.state()["altar"]["reached"].asInt();
        for (const Value& step : rows("s_fight_soul").list())
            if (soul > 0 && step["soul_level"].asInt() <= soul) souls_.push_back(step);
        for (const Value& step : rows("s_starupgrade").list())
            if (step["starupgrade_id"].asInt() <= altar && (own_["lead_role"] == 1 || own_["star_number"] == 1))
                altar_.push_back(step);
        if (hero["fieldNum"].asInt() > 0) beast_ = player.state()["beast"]["id"].asInt();
        const Value pets = player.state()["pets"]["list"];
        for (const Value& each : pets.list())
            if (each["userHeroId"] == hero["id"]) pet_ = each;
    }

    Strength all() const {
        Strength strength;
        for (const Derived& each : DERIVED) strength.*each.value = derived(each);
        return strength;
    }

private:
    struct Piece {
        Value row;
        int gild;   // percent more
    };

    void wear(const Value& bag) {
        for (const Value& each : bag.list()) {
            if (each["itemType"] != ItemType::EQUIPMENT || each["userHeroId"] != hero_["id"]) continue;
            worn_.push_back({item(each["itemId"]), each["ps"][GILD_LEVEL].asInt()});
            std::istringstream holes(each["ps"][GEMS_SET].asText());
            for (std::string hole; std::getline(holes, hole, ';');)
                if (const auto set = numbers(hole); set.size() == 2) gems_.push_back(item(set[1]));
        }
    }

    int equipment(const char* column) const {
        int sum = 0;
        for (const auto& [piece, gild] : worn_) {
            const Value& step = row("s_equipment_star_level", {{"star_level", gild}});
            const double rate = gild ? step[std::string(column) + "_rate"].asNumber() / 100 : 0;
            sum += toInt(number(piece, column) * (1 + rate));
        }
        return sum + total(gems_, column);
    }
    static int total(const std::vector<Value>& rows, const char* column) {
        int sum = 0;
        for (const Value& row : rows) sum += number(row, column);
        return sum;
    }

    int medals(int type) const {
        int sum = 0;
        const Value types = hero_["medal"];
        if (type > std::ssize(types.list())) return 0;
        const Value stages = types.list()[static_cast<std::size_t>(type - 1)];
        for (const Value& medal : rows("s_medal").list()) {
            const auto stage = static_cast<std::size_t>(medal["stage"].asInt() - 1);
            if (medal["type"] != type || stage >= stages.list().size()) continue;
            for (int lit = 0; lit < stages.list()[stage].asInt(); ++lit)
                sum += number(medal, "init_value") - lit * number(medal, "decrease_value");
        }
        return sum;
    }

    const Value& trainedEvenly() const {
        const auto& steps = rows("s_train_quality_increase").list();
        const int least = std::ranges::min(trained_);
        const auto step = std::ranges::find_if(steps, [&](const Value& each) {
            return number(each, "min_value") <= least && (least <= number(each, "max_value") || &each == &steps.back());
        });
        static const Value none;
        return step == steps.end() ? none : *step;
    }

    int starred(int sum, const char* column) const {
        const double more = star_[column].asNumber();
        return star_.has() && more > 0 ? toInt(sum + more) : sum;
    }

    // A pet adds its own points, its skills, and thousandths of all that.
    int withPet(int sum, int attribute) const {
        if (!pet_.has() || attribute == 0) return sum;
        const Value& kind = row("s_pet", {{"pet_id", pet_["petId"]}});
        std::int64_t all = sum;
        if (attribute <= std::ssize(PRIMARY)) all += number(pet_, PRIMARY[attribute - 1]);
        const Value skills = pet_["petPs"]["1"];
        for (const Value& skill : skills.list()) {
            const Value& known = row("s_pet_second_skill", {{"skill_id", skill}});
            if (known["attr_type"] == attribute || known["attr_type"] == 0) all += number(known, "attr_value");
        }
        const bool talented =
            pet_["raceSkillOpen"] == 1 && (kind["race_skill_type"] == 0 || kind["race_skill_type"] == attribute);
        return static_cast<int>(all * (1000 + (talented ? number(kind, "race_skill") : 0)) / 1000);
    }

    int primary(int type) const {
        const char* const column = PRIMARY[type - 1];
        const double grown = (level_ - 1) * own_[std::string(column) + "_grow"].asNumber();
        int sum = toInt(number(own_, column) + grown + equipment(column) + medals(type) +
                        trained_[static_cast<std::size_t>(type - 1)] + total(altar_, column) + total(souls_, column));
        if (beast_) sum += number(row("s_beast_stage_star_lv", {{"beast_id", beast_}}), column);
        return withPet(starred(sum + number(trainedEvenly(), column), column), type);
    }

    int derived(const Derived& from) const {
        int sum = from.base ? primary(static_cast<int>(std::ranges::find(PRIMARY, std::string_view(from.base)) -
                                                       std::begin(PRIMARY)) +
                                      1)
                            : number(own_, from.column);
        sum += equipment(from.column) + total(altar_, from.column) + fairies(from.type);
        if (from.value == &Strength::speed) sum += total(souls_, from.column);
        if (beast_)
            for (const Value& step : rows("s_beast_stage_star_lv").list())
                if (step["beast_id"].asInt() <= beast_ && step["two_property_type"] == from.type)
                    sum += number(step, "property_value");
        const bool starless = from.value == &Strength::slay || from.value == &Strength::parry;
        return withPet(starless ? sum : starred(sum, from.column), from.pet);
    }

    int fairies(int type) const {
        int sum = 0;
        const Value worn = hero_["fairyLoad"];
        for (const Value& each : worn.list())
            if (const Value& fairy = row("s_fairy", {{"fairy_id", each["fairyId"]}});
                fairy["fairy_attribute_1"] == type)
                sum += number(fairy, "add_value_1");
        return sum;
    }

    const Value hero_;
    const Value &own_, &star_;
    const int level_;
    std::vector<int> trained_;
    std::vector<Piece> worn_;
    std::vector<Value> gems_, souls_, altar_;
    int beast_ = 0;
    Value pet_;
};

}   // namespace

Strength strengthOf(const Player& player, const Value& hero) { return Sum(player, hero).all(); }

int fightValueOf(const std::vector<Strength>& lineUp) {
    int total = 0;   // whole after each hero
    for (const Strength& hero : lineUp) {
        const double sum = static_cast<double>(hero.attack) + hero.hit + hero.slay + hero.breakArmour + hero.critical +
                           2.0 * hero.speed - 48;
        total = toInt(total + sum * 30 / 24);
    }
    return total;
}

}   // namespace zenka::server
