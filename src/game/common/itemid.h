// Things that actions cost or bring, by rules which the client and its server share.
#pragma once

namespace zenka {

struct ItemId {
    // The town
    static constexpr const char *CHISEL = "1120001", *TREE_WATER = "1120010", *FOREMANS_WHISTLE = "1120011",
                                *ABACUS_BEADS = "1120012", *WORK_BADGE = "1120050", *NOODLE_SOUP = "1120032",
                                *MOUSE_HAMMER = "1120145", *GOLD_BAIT = "1120151", *FLY_SWATTER = "1120121";

    // Heroes and their companions
    static constexpr const char *TRAINING_INCENSE = "1120006", *WAKING_TEA = "1120007", *TRAINING_STONE = "1120056",
                                *PURPLE_INVITATION = "1120149", *GOLDEN_INVITATION = "1120150", *STAR_STONE = "1120055",
                                *FAIRY_BELL = "1120109", *BEAST_SNACK = "1120053", *BEAST_MEAL = "1120054",
                                *GROWTH_BRUSH = "1120133", *PET_SKILL_BOOK = "1120134", *FAMILY_LETTER = "1120135",
                                *FORGETTING_WATER = "1120136";

    // Battles
    static constexpr const char *SOBERING_SOUP = "1120031", *ARENA_CHALLENGE = "1120035", *BATTLE_SOUL = "1120122",
                                *DAWN_TICKET = "1120123", *HERO_INVITATION = "1120153", *GINGER_SOUP = "1120143",
                                *GINSENG_SOUP = "1120144", *STRAW_MAN = "1120049";

    // Dragons
    static constexpr const char *DRAGON_WHISTLE = "1120124", *GOLDEN_DRAGON_CALL = "1120125",
                                *TAILWIND_FLAG = "1120126", *DRAGON_SPIRIT_INCENSE = "1120127",
                                *DRAGON_SOUL_INCENSE = "1120128", *DRAGON_DRUM = "1120129";

    // Friends, masters and the guild
    static constexpr const char *FLOWER = "1120132", *MASTERS_LETTER = "1120146", *GUILD_INCENSE = "1120137",
                                *GUILD_STONE = "1120138";

    // Tasks, events and shops
    static constexpr const char *ERRAND_SLIP = "1120045", *REWARD_DOUBLER = "1120046", *TREASURE_MAP = "1120040",
                                *SIGNING_PEN = "1120041", *LOTTERY_SLIP = "1120047", *JAR_HAMMER = "1120130",
                                *TURNING_SLIP = "1120140", *SHUFFLING_SLIP = "1120141", *SECRET_SHOP_TAG = "1120112",
                                *PRESTIGE_SHOP_TAG = "1120152";
};

}   // namespace zenka
