/*
 * Works out a hero's attributes on demand from its static row, level, points, equipment and the
 * bonus systems. attribute() is the way in: it returns delivered numbers where those count, and
 * otherwise asks primary() for the first five or derived() for the rest, which mostly starts from
 * a primary one. Two tables of member pointers tell both methods which column of each source to
 * read. No sum is stored, so a change in a source shows at the next call.
 */
#include "game/player/herovo.h"

#include "game/player/attributehelp.h"
#include "game/player/backpackmodel.h"
#include "game/player/herobonus.h"
#include "game/tables/staticinfomanager.h"

#include <numeric>

namespace zenka {

namespace {

// Where each attribute comes from. Numbers of 0 and missing columns: it gets nothing from there.
struct Primary {
    const char* name;   // of its column in the rows of the star altar and of the fight soul
    EquipmentVo::Attribute equipment;
    int HeroInfo::*base;
    double HeroInfo::*grow;
    int BeastInfo::*beast;
    int PropertyQualityVo::*quality;
    double HeroStarInfo::*star;
};
// One word gives both the column's name as text and the member of every struct, so all of them
// have to spell it alike.
#define PRIMARY(name, NAME)                                                                                            \
    {                                                                                                                  \
#name, EquipmentVo::NAME, &HeroInfo::name, &HeroInfo::name##_grow, &BeastInfo::name, &PropertyQualityVo::name, \
            &HeroStarInfo::name                                                                                        \
    }
// primary() indexes this with the attribute itself, so the order must be that of
// HeroVo::Attribute.
const Primary PRIMARIES[] = {PRIMARY(strength, STRENGTH), PRIMARY(agile, AGILE), PRIMARY(wisdom, WISDOM),
                             PRIMARY(brave, BRAVE), PRIMARY(physique, PHYSIQUE)};
#undef PRIMARY

struct Derived {
    HeroVo::Attribute base;   // ATTRIBUTES: the hero's own row has it
    int HeroInfo::*own;
    const char* name;
    EquipmentVo::Attribute equipment;
    int type;   // for fairies and the beast
    double HeroStarInfo::*star;
    // The pet's numbering, which differs from type: dodge is 8 there and 14 here. 0 leaves the pet
    // out.
    int pet;
};
constexpr auto OWN = HeroVo::ATTRIBUTES;
// derived() subtracts GONGJI to get the index. Both defenses have type 11, so one fairy or beast
// bonus of that type raises the two together.
const Derived DERIVED[] = {
    // in the order of HeroVo::Attribute
    {HeroVo::STRENGTH, nullptr, "attack", EquipmentVo::ATTACK, 1, &HeroStarInfo::attack, 6},
    {HeroVo::AGILE, nullptr, "hit", EquipmentVo::HIT, 2, &HeroStarInfo::hit, 7},
    {HeroVo::WISDOM, nullptr, "crit", EquipmentVo::CRIT, 3, &HeroStarInfo::crit, 8},
    {HeroVo::BRAVE, nullptr, "slay", EquipmentVo::SLAY, 4, nullptr, 9},
    {HeroVo::PHYSIQUE, nullptr, "armor", EquipmentVo::ARMOR, 5, &HeroStarInfo::armor, 10},
    {OWN, &HeroInfo::attack_speed, "attack_speed", EquipmentVo::ATTACK_SPEED, 6, &HeroStarInfo::attack_speed, 0},
    {HeroVo::PHYSIQUE, nullptr, "life", EquipmentVo::LIFE, 7, &HeroStarInfo::life, 15},
    {HeroVo::AGILE, nullptr, "dodge", EquipmentVo::DODGE, 8, &HeroStarInfo::dodge, 14},
    {HeroVo::WISDOM, nullptr, "toughness", EquipmentVo::TOUGHNESS, 9, &HeroStarInfo::toughness, 12},
    {HeroVo::BRAVE, nullptr, "parry", EquipmentVo::PARRY, 10, nullptr, 13},
    {HeroVo::STRENGTH, nullptr, "defense", EquipmentVo::DEFENSE, 11, &HeroStarInfo::defense, 11},
    {HeroVo::STRENGTH, nullptr, "m_defense", EquipmentVo::M_DEFENSE, 11, &HeroStarInfo::m_defense, 0},
    {OWN, &HeroInfo::attack_range, "attack_range", EquipmentVo::ATTACK_RANGE, 13, &HeroStarInfo::attack_range, 0},
};

// A single NaN would otherwise make the whole sum NaN.
double given(double value) { return std::isnan(value) ? 0 : value; }   // a column may be missing

int totem(int heroId, const char* attribute) {
    const ITotemBonus* const totems = ITotemBonus::get();
    return totems ? toInt(totems->getTotemVoAttribute(heroId, attribute)) : 0;
}

// The callers take the result as the complete attribute, not as the pet's share, so without a pet
// system the value comes back unchanged.
int withPet(int userHeroId, int value, int attribute) {
    const IPetBonus* const pets = IPetBonus::get();
    return pets ? pets->getPetPropertiesAddition(userHeroId, value, attribute) : value;
}

int soul(const FightSoulVo* reached, const char* attribute) {
    return StaticInfoManager::getInstance()->getSoulTotalAttributeByName(reached, attribute);
}

}   // namespace

HeroVo::HeroVo() : heroFightSoulInfo(make<FightSoulVo>()), heroSkill(make<UserSkillVO>()) {}

void HeroVo::setHeroId(int id) {
    hero_id_ = id;
    // The star row depends on id and star level together, so both setters look it up again;
    // whichever is called last finds the right one.
    heroStarInfo_ = StaticInfoManager::getInstance()->getHeroStarInfoByHeroId(hero_id_, star_level_);
}

void HeroVo::setStarLevel(double level) {
    star_level_ = level;
    heroStarInfo_ = StaticInfoManager::getInstance()->getHeroStarInfoByHeroId(hero_id_, star_level_);
}

const HeroInfo* HeroVo::heroInfo() const { return StaticInfoManager::getInstance()->heroInfoDic[hero_id_]; }

std::string HeroVo::hero_name() const {
    // A stored name wins over the table's. In target mode the table is not asked even if the
    // stored name is empty.
    const HeroInfo* const info = targetMode || !hero_name_.empty() ? nullptr : heroInfo();
    return info ? info->hero_name : hero_name_;
}

bool HeroVo::lead_role() const {
    const HeroInfo* const info = heroInfo();
    return info && info->lead_role == 1;
}

unsigned HeroVo::exp_total() const { return HeroExpHelp::getTotalExpByLevel(level) + exp; }
unsigned HeroVo::exp_next_level() const { return HeroExpHelp::getNextExpByLevel(level); }
int HeroVo::totalPoint() const { return std::accumulate(addPoint.begin(), addPoint.end(), 0); }

int HeroVo::getAllMedalNum() const {
    int sum = 0;
    // The running sum is the start value for the next medal, so all stages end up in one total.
    for (const auto& stages : heroMedalStaticArr) sum = std::accumulate(stages.begin(), stages.end(), sum);
    return sum;
}

const PropertyQualityVo* HeroVo::propertyQualityVo() const {
    // The lowest of the points decides: 30, 12, 40, 25 and 18 are looked up as 12, so raising only
    // the highest changes nothing here.
    return StaticInfoManager::getInstance()->getPropertyQualityByPoint(std::ranges::min(addPoint));
}

void HeroVo::changeHeroEquipment(int slot, const std::string& soleId) {
    // Slots count from 1 and the array from 0; any other slot is ignored.
    if (slot >= 1 && slot <= EQUIP_SLOTS) heroEquip[slot - 1] = soleId;
}

int HeroVo::attribute(Attribute attribute) const {
    // Comes before the table lookup, so a target hero's numbers show even if the tables lack that
    // hero.
    if (targetMode || (isFirst && attribute == GONGJI)) return delivered[attribute];
    // primary() and derived() use heroInfo() without a check of their own and rely on this one.
    if (!heroInfo()) return 0;
    return attribute <= PHYSIQUE ? primary(attribute) : derived(attribute);
}

// Each sum is a whole number, so fractions are lost at every step and not only at the end.
int HeroVo::primary(Attribute attribute) const {
    const Primary& from = PRIMARIES[attribute];
    const HeroInfo& info = *heroInfo();
    const int type = attribute + 1;
    const IMedalBonus* const medals = IMedalBonus::get();

    // Growth counts from level 2 on: base 20, growth 1.5 and level 11 give 20 + 10 * 1.5 = 35
    // before the other sources. The cast stands before the subtraction, so that it is done in
    // double and cannot wrap for an unsigned level.
    int sum =
        toInt(info.*from.base + (static_cast<double>(level) - 1) * given(info.*from.grow) +
              getEquipVoAttribute(from.equipment) + (medals ? medals->getMedalTypeValue(type, heroMedalStaticArr) : 0) +
              addPoint[attribute] + totem(hero_id_, from.name) + soul(heroFightSoulInfo, from.name));
    const IBeastBonus* const beasts = fieldNum > 0 ? IBeastBonus::get() : nullptr;
    if (const BeastInfo* beast = beasts ? beasts->getPetInfo() : nullptr) sum += beast->*from.beast;
    if (const PropertyQualityVo* quality = propertyQualityVo()) sum += quality->*from.quality;
    if (heroStarInfo_) sum = toInt(sum + given(heroStarInfo_.get()->*from.star));
    // Stays last, because the pet system is handed the sum of all the other sources.
    return withPet(userHeroId, sum, type);
}

int HeroVo::derived(Attribute which) const {
    const Derived& from = DERIVED[which - GONGJI];
    // The primary attribute goes in one for one, with its star and pet bonuses already inside:
    // strength 120 starts attack and both defenses at 120. The bases are all primary, so this goes
    // only one step deeper.
    int sum = from.own ? heroInfo()->*from.own : attribute(from.base);
    sum += getEquipVoAttribute(from.equipment) + totem(hero_id_, from.name) + getFairyAttribute(from.type);
    // Attack speed has no primary attribute to bring the soul's share along, so it is added here.
    if (which == GONGJISUDU) sum += soul(heroFightSoulInfo, from.name);

    const IBeastBonus* const beasts = fieldNum > 0 ? IBeastBonus::get() : nullptr;
    if (beasts) sum += beasts->getPetSecondAttribute(from.type);
    if (heroStarInfo_ && from.star) sum = toInt(sum + given(heroStarInfo_.get()->*from.star));
    return from.pet ? withPet(userHeroId, sum, from.pet) : sum;
}

int HeroVo::getEquipVoAttribute(EquipmentVo::Attribute attribute) const {
    const ITargetBag* const target = ITargetBag::get();
    int sum = 0;
    for (const std::string& soleId : heroEquip) {
        if (soleId.empty()) continue;
        // A target hero's pieces are looked up in the target's bag, one's own in the player's.
        // What is not found, or is no equipment, fails the cast below and adds nothing.
        const BaseItemVo* const item = !targetMode ? BackpackModel::getBagItemVo(soleId)
                                       : target    ? target->getBagItemVo(soleId)
                                                   : nullptr;
        if (const auto* piece = dynamic_cast<const EquipmentVo*>(item)) sum += piece->attribute(attribute);
    }
    return sum;
}

int HeroVo::getFairyAttribute(int type) const {
    int sum = 0;
    // Empty places are skipped, and several fairies with the same attribute add up. The type is
    // the table's type column, not the pet's number.
    for (const auto& fairy : heroFairyInfo)
        if (fairy && fairy->fairyInfo->fairy_attribute_1 == type) sum += fairy->fairyInfo->add_value_1;
    return sum;
}

}   // namespace zenka
