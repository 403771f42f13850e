// What the chat announces: numbers of s_chat_gonggao, which has the words. The server says what has happened, and to whom;
// the client fills the words with it.
#pragma once

namespace zenka {

struct Announced {
    enum : int {
        EQUIPMENT_RAISED = 1,
        EQUIPMENT_FOUND = 2,
        FAIRY_FOUND = 3,
        MEDAL_LIT = 4,
        BEAST_RAISED = 5,
        HERO_CAME_TO_ALTAR = 6,
        HERO_PERSUADED = 7,
        STAGE_REPEATED = 8,
        ELITE_STAGE_PASSED = 9,
        ARENA_RANK = 10,
        STAGE_PASSED = 11,
        VIP_GRADE = 12,
        EQUIPMENT_IN_JAR = 15,
        GEM_IN_JAR = 16,
        DRAGON_CALLED = 17,
        DRAGON_ROBBED = 18,
        DRUM_BEATEN = 19,
        HERO_FOR_MISSED_DAYS = 20,
        HERO_FOR_SIGNING_IN = 21,
        SEVEN_DAYS_GIFT = 22,
        EQUIPMENT_GILDED = 23,
        HERO_REMADE = 24,
        CHEST_OPENED = 25,
        GEMS_JOINED = 26,
        FEAST_GIFT = 27,
        FLOWERS_SENT = 28,

        GUILD_RAISED = 29,
        SEATS_LEFT = 30,   // at the guild's altar
        JOINED_GUILD = 31,
        LEFT_GUILD = 32,
        PROMOTED = 33,
        DEMOTED = 34,
        STONE_GIVEN = 35,
        GUILD_HANDED_OVER = 36,

        BOSS_COMES = 37,
        BOSS_HALF_FELLED = 38,
        BOSS_FELLED = 39,
        BOSS_LEAVES = 40,
        BOSS_HIT_HARDEST = 41,

        EVENT_REWARD = 42,
        EVENT_BEGINS = 43,
    };
};

}   // namespace zenka
