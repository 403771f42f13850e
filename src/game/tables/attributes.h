// The 19 attributes that many rows give a bonus to, each in a column of its own.
#pragma once

#include "runtime/base/record.h"

#include <limits>

namespace zenka {

constexpr double NO_NUMBER = std::numeric_limits<double>::quiet_NaN();   // a real number that no column has set

template <class Base, class Number> class WithAttributes : public Base {
    static constexpr Number UNSET = std::numeric_limits<Number>::quiet_NaN();   // 0 for whole numbers

public:
    Number strength = UNSET, agile = UNSET, wisdom = UNSET, brave = UNSET, physique = UNSET;
    Number attack = UNSET, attack_speed = UNSET, attack_range = UNSET;
    Number crit = UNSET, slay = UNSET, hit = UNSET, armor = UNSET;
    Number defense = UNSET, m_defense = UNSET, toughness = UNSET, parry = UNSET, dodge = UNSET;
    Number move_speed = UNSET, life = UNSET;
    FIELDS(WithAttributes, Base, strength, agile, wisdom, brave, physique, attack, attack_speed, attack_range, crit,
           slay, hit, armor, defense, m_defense, toughness, parry, dodge, move_speed, life)
};

}   // namespace zenka
