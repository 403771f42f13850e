// What counts toward tasks, toward the small tasks of each day and toward the day's activity, in one list for both sides:
// the client counts when it hears the event, the local server when the command went well, and what the server has counted
// is what the client begins with the next time. A feature with something that counts has its line here; tests hold the
// lines against the tables, against the commands and against what the client raises.
//
// Tasks that ask how things stand (levels, what is in the bag) are counted anew by the client each time: see ProcessMap.
#pragma once

#include "game/common/itemid.h"

#include <string_view>

namespace zenka {

struct Deed {
    enum Goal { TASK, DAILY, ACTIVITY };

    Goal goal;
    int number;                       // a task's "target_type", a daily one's "event_type", or the "activity_id"
    const char* event;                // by its text: the features that raise them stand above
    std::string_view command;         // "action!method"
    std::string_view only = {}, is;   // counts only if this field of the request, or of the answer, is one of these
    std::string_view count = {};      // the answer's field that says how many times, or lists them; once without it
    int times = 1;
};

// Every activity has the same event, with its number.
inline constexpr const char* ACTED = "trigger_activity";

// clang-format off
inline constexpr Deed DEEDS[] = {
    {Deed::TASK, 2, "qianghuaSucced", "mania!equipmentUpLevel"},
    {Deed::TASK, 4, "gainSuccess", "build!imposeMoney", "imposeType", "0"},
    {Deed::TASK, 5, "hunting_gain_success", "battle!impose"},
    {Deed::TASK, 9, "arena_win", "pvp!playArena", "win", "1"},
    {Deed::TASK, 16, "UPDATE_EXERCISE_SUCCESS", "science!trainPet"},
    {Deed::TASK, 22, "gainSuccess", "build!imposeMoney", "imposeType", "0", "imposeMoney"},
    {Deed::TASK, 23, "hunting_gain_success", "battle!impose", {}, {}, "money"},
    {Deed::TASK, 24, "plantSucced", "plant!cropPlant"},
    {Deed::TASK, 32, "gainSucced", "plant!gainPlant"},
    {Deed::TASK, 33, "fishingSucced", "fishing!getFish", {}, {}, "countUsed"},
    {Deed::TASK, 33, "oneKeyFishingSucced", "fishing!getAllFish", {}, {}, "countUsed"},
    {Deed::TASK, 33, "oneKeyFishingSucced", "fishing!goldFishing", {}, {}, "countUsed"},

    {Deed::DAILY, 2, "qianghuaSucced", "mania!equipmentUpLevel"},
    {Deed::DAILY, 25, "plantSucced", "plant!cropPlant"},
    {Deed::DAILY, 39, "fishingSucced", "fishing!getFish"},
    {Deed::DAILY, 39, "oneKeyFishingSucced", "fishing!getAllFish"},
    {Deed::DAILY, 39, "oneKeyFishingSucced", "fishing!goldFishing"},
    {Deed::DAILY, 46, "hero_pool_hero_update", "starlight!trainHeroPropertyByGold"},
    {Deed::DAILY, 46, "hero_pool_hero_update", "starlight!trainHeroProperty"},
    {Deed::DAILY, 51, "call_fairy_success", "fairy!fairyCall"},
    {Deed::DAILY, 51, "call_fairy_all_success", "fairy!fairyCallAll"},
    {Deed::DAILY, 53, "exchange_success", "exchange!luckyExchange"},
    {Deed::DAILY, 53, "exchange_success", "exchange!batchExchange"},
    {Deed::DAILY, 61, "totemLvUp", "starskill!starUpgrade"},
    {Deed::DAILY, 61, "totemGradeUp", "starskill!starUpgrade"},
    {Deed::DAILY, 62, "start_escort", "dart!startDart"},
    {Deed::DAILY, 62, "start_escort", "dart!guardDart"},
    {Deed::DAILY, 69, "crossWave", "battle!endBattle", "pveType", "1 2 3"},
    {Deed::DAILY, 69, "crossWave", "endless!endBattle"},
    {Deed::DAILY, 69, "lie_chang_sao_dang", "battle!againBattle", "pveType", "1", "tNum"},
    {Deed::DAILY, 70, "topfight_battle_data", "battle!endBattle", "pveType", "2"},
    {Deed::DAILY, 70, "jing_ying_fu_ben_sao_dang", "battle!againBattle", "pveType", "2", "pointList"},
    {Deed::DAILY, 71, "pub_call_hero_success", "build!recruitYouXiu"},
    {Deed::DAILY, 71, "pub_call_hero_success", "build!recruitShiShi"},
    {Deed::DAILY, 71, "pub_call_hero_success", "build!recruitChuanQi"},
    {Deed::DAILY, 72, "give_phythong_success", "friend!givePhystrength"},
    {Deed::DAILY, 73, "ENDLESSGETAWARD", "endless!endBattle"},
    {Deed::DAILY, 74, "add_fight_soul_success", "endless!addFightSoul"},
    {Deed::DAILY, 75, "arena_win", "pvp!playArena"},
    {Deed::DAILY, 75, "arena_loaset", "pvp!playArena"},
    {Deed::DAILY, 76, "HEROCROSSWAVE", "battle!endBattle", "pveType", "4"},
    {Deed::DAILY, 76, "hero_saodang_data", "battle!againBattle", "pveType", "4", "tNum"},

    {Deed::ACTIVITY, 1, ACTED, "userlogin!userLogin"},
    {Deed::ACTIVITY, 2, ACTED, "lottery!clickLottery"},
    {Deed::ACTIVITY, 3, ACTED, "battle!addPhysicalStrength"},
    {Deed::ACTIVITY, 4, ACTED, "exchange!luckyExchange"},
    {Deed::ACTIVITY, 4, ACTED, "exchange!batchExchange", {}, {}, {}, 10},
    {Deed::ACTIVITY, 5, ACTED, "fishing!getFish"},
    {Deed::ACTIVITY, 5, ACTED, "fishing!getAllFish", {}, {}, "countUsed"},
    {Deed::ACTIVITY, 5, ACTED, "fishing!goldFishing", {}, {}, "countUsed"},
    {Deed::ACTIVITY, 6, ACTED, "sign!signIn"},
    {Deed::ACTIVITY, 7, ACTED, "plant!cropPlant"},
    {Deed::ACTIVITY, 8, ACTED, "beast!trainExp", "trainType", "1"},
    {Deed::ACTIVITY, 10, ACTED, "beast!trainExp", "trainType", "32"},
    {Deed::ACTIVITY, 11, ACTED, "build!imposeMoney", "imposeType", "0"},
    {Deed::ACTIVITY, 12, ACTED, "build!imposeMoney", "imposeType", "1"},
    {Deed::ACTIVITY, 13, ACTED, "starlight!trainHeroPropertyByGold"},
    {Deed::ACTIVITY, 14, ACTED, "starlight!trainHeroProperty"},
    {Deed::ACTIVITY, 15, ACTED, "build!obtainFromMine"},
    {Deed::ACTIVITY, 16, ACTED, "battle!impose"},
    {Deed::ACTIVITY, 17, ACTED, "battle!forceImpose"},
    {Deed::ACTIVITY, 18, ACTED, "battle!againBattle", "pveType", "2"},
    {Deed::ACTIVITY, 19, ACTED, "build!quickQueue"},
    {Deed::ACTIVITY, 20, ACTED, "market!buyMarketGoods"},
    {Deed::ACTIVITY, 21, ACTED, "fairy!fairyCall", "isProps", "true"},
    {Deed::ACTIVITY, 22, ACTED, "fairy!fairyCall"},
    {Deed::ACTIVITY, 22, ACTED, "fairy!fairyCallAll"},
    {Deed::ACTIVITY, 23, ACTED, "build!useBuffItem", "itemId", ItemId::TREE_WATER},
    {Deed::ACTIVITY, 24, ACTED, "build!useBuffItem", "itemId", ItemId::ABACUS_BEADS},
    {Deed::ACTIVITY, 25, ACTED, "openServe!getDayBuyReward"},
    {Deed::ACTIVITY, 26, ACTED, "pvp!playArena", "win", "1"},
    {Deed::ACTIVITY, 27, ACTED, "shake!shakeJar"},
    {Deed::ACTIVITY, 28, ACTED, "build!upgradeBuilding"},
    {Deed::ACTIVITY, 29, ACTED, "endless!cleanOut"},
    {Deed::ACTIVITY, 30, ACTED, "endless!addOmoneyCount"},
    {Deed::ACTIVITY, 31, ACTED, "starskill!starUpgrade"},
    {Deed::ACTIVITY, 32, ACTED, "mania!equipmentUpLevel"},
    {Deed::ACTIVITY, 33, ACTED, "dart!endDart"},
    {Deed::ACTIVITY, 34, ACTED, "dart!robDart"},
    {Deed::ACTIVITY, 35, ACTED, "dart!oblationDragon"},
    {Deed::ACTIVITY, 36, ACTED, "battle!againBattle", "pveType", "3"},
    {Deed::ACTIVITY, 37, ACTED, "friend!giveFlower"},
    {Deed::ACTIVITY, 38, ACTED, "pet!refineGrow"},
    {Deed::ACTIVITY, 39, ACTED, "pet!resetSecondSkill"},
    {Deed::ACTIVITY, 40, ACTED, "devil!driveDevil"},
    {Deed::ACTIVITY, 41, ACTED, "fuzz!feedFuzzBeast"},
};
// clang-format on

// Some events are raised by several commands; whoever listens to the events listens once.
constexpr bool isFirstOfItsEvent(const Deed& deed) {
    for (const Deed& earlier : DEEDS) {
        if (&earlier == &deed) return true;
        if (earlier.goal == deed.goal && earlier.number == deed.number && std::string_view(earlier.event) == deed.event)
            return false;
    }
    return true;
}

}   // namespace zenka
