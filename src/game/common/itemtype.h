// The kinds of things in the bag that have rules of their own.
#pragma once

namespace zenka {

struct ItemType {
    static constexpr int EQUIPMENT = 1;   // of which each piece has a row of its own
    static constexpr int GEM = 2;
    static constexpr int HERO_CRYSTAL = 3;
    static constexpr int SEED = 5;
    static constexpr int NOT_KEPT = 6;   // no list has it
    static constexpr int SKILL_BOOK = 10;
    static constexpr int FARM_PROP = 13;
    static constexpr int CHEST = 15;
    static constexpr int WITHOUT_CELL = 17;   // fits into a full bag, too
    static constexpr int HERO_POTION = 19;
};

}   // namespace zenka
