#include "game/battle/skills/bigeffectscripts.h"

#include <map>

namespace zenka::battle {

namespace {

constexpr float SMALL = 1 / 0.6f, SLIGHTLY = 1 / 0.8f;   // pictures that were drawn smaller
constexpr float PI = 3.14159265f;

using Stage = BigEffectStage;
using Script = BigEffectScript;

Stage hold(const char* clip, Point pivot, float scale = 1, const char* hitSound = "") {
    return {.clip = clip,
            .pivot = pivot,
            .scale = scale,
            .length = Stage::LEVEL,
            .loop = true,
            .gaps = true,
            .hitSound = hitSound};
}
Stage beside(const char* clip, Point pivot) {
    return {.clip = clip, .pivot = pivot, .length = Stage::LEVEL, .loop = true};
}
Stage mine(const char* clip, Point pivot, double seconds, float scale = 1) {
    return {.clip = clip, .pivot = pivot, .scale = scale, .cue = Stage::WITH_HIT, .seconds = seconds, .ground = true};
}
Stage strike(const char* clip, Point pivot, int hit, float scale = 1, const char* sound = "",
             const char* hitSound = "") {
    return {.clip = clip, .pivot = pivot, .scale = scale, .hits = {hit}, .sound = sound, .hitSound = hitSound};
}
Stage blast(const char* clip, Point pivot, double delay, int hit) {
    return {
        .clip = clip, .pivot = pivot, .scale = SMALL, .delay = delay, .length = Stage::PASS_OR_LEVEL, .hits = {hit}};
}
Stage then(const char* clip, Point pivot, float scale = 1) {
    return {.clip = clip, .pivot = pivot, .scale = scale, .cue = Stage::AFTERWARDS};
}

Script sixStrikes() {
    Script script{"Nirvana_28", {}};
    for (int i = 0; i < 6; ++i) {
        Stage one = strike("28_End", {108, 540}, 5, 1, "", "sound_28");
        one.delay = 2 + 0.3 * i;
        script.stages.push_back(one);
    }
    script.stages.push_back(
        {.clip = "28_Tishiquan", .pivot = {145, 176}, .seconds = 3.8, .loop = true, .ground = true});
    return script;
}

Script threeTurns() {
    Script script{"Nirvana_2", {}};
    for (const float turn : {0.f, PI / 2, PI / 4})
        script.stages.push_back({.clip = "11_Hold",
                                 .pivot = {111, 69},
                                 .scale = 3,
                                 .turn = turn,
                                 .cue = Stage::AFTERWARDS,
                                 .hits = {turn == 0 ? 8 : 0}});
    script.stages.front().cue = Stage::AT_ONCE;
    return script;
}

const std::map<int, Script> SCRIPTS{
    // These fall anywhere.
    {1, {"Nirvana_1", {strike("1", {160, 350}, 6)}}},
    {2, {"Nirvana_1", {strike("2", {94, 90}, 6)}}},

    // These last as long as their level says.
    {3, {"Nirvana_1", {hold("3", {140, 140})}}},
    {6, {"Nirvana_6", {hold("6_Hold", {53, 98}, 1, "sound_06")}}},
    {8, {"Nirvana_2", {hold("8_Hold", {95, 95})}}},
    {10, {"Nirvana_2", {hold("10_Light", {34, 333}), beside("10_Back", {84, 174})}}},
    {12, {"Nirvana_2", {hold("12_Hold", {82, 72}, 2)}}},
    {13,
     {"Nirvana_2",
      {{.clip = "13_Hold", .pivot = {87, 87}, .length = Stage::LEVEL, .gaps = true}, then("13_End", {43, 38})}}},
    {16,
     {"Nirvana_2",
      {hold("10_Light", {37, 353}),
       {.clip = "10_Back", .pivot = {84, 174}, .length = Stage::LEVEL, .loop = true, .anywhere = true}}}},
    {17, {"Nirvana_2", {hold("10_Light", {37, 353}), beside("10_Back", {84, 174})}}},
    {33, {"Nirvana_33", {hold("33_Hold", {0, 50}, 1, "sound_33")}, Script::CHAIN}},
    {41, {"Nirvana_41", {hold("41_End", {288, 55}, SMALL)}, Script::BEAM}},
    {45,
     {"Nirvana_45",
      {{.clip = "45_End",
        .pivot = {130, 173},
        .length = Stage::LEVEL,
        .loop = true,
        .ground = true,
        .gaps = true,
        .sound = "sound_45"}}}},
    {47, {"Nirvana_47", {hold("47_Hold", {36, 480}, 1, "sound_47"), beside("47_End", {80, 52})}}},
    {52,
     {"Nirvana_52",
      {{.clip = "52_Hold",
        .pivot = {105, 115},
        .scale = SMALL,
        .length = Stage::LEVEL,
        .loop = true,
        .gaps = true,
        .sound = "sound_45"}}}},

    // These strike once; some leave something behind.
    {9,
     {"Nirvana_2",
      {strike("9_Hold", {81, 117}, 6, 2), {.clip = "9_End", .pivot = {65, 73}, .scale = 2, .cue = Stage::WITH_HIT}}}},
    {22, {"Nirvana_22", {strike("22_Hold", {147, 546}, 5, 1, "", "sound_22"), mine("22_Dilei", {134, 183}, 3)}}},
    {27, {"Nirvana_27", {strike("27_End", {142, 606}, 5, 1, "sound_27")}}},
    {32,
     {"Nirvana_32",
      {{.clip = "32_End", .pivot = {143, 106}, .scale = SMALL, .ground = true, .hits = {16}, .sound = "sound_32"}}}},
    {37, {"Nirvana_37", {strike("37_End", {104, 190}, 16, SMALL, "sound_37")}}},
    {39, {"Nirvana_39", {strike("39_End", {207, 406}, 16, 1, "", "sound_39"), mine("39_Dilei", {145, 90}, 3)}}},
    {40, {"Nirvana_40", {strike("40_Hold", {173, 316}, 16, 1, "sound_40"), mine("40_Dilei", {175, 105}, 5)}}},
    {42, {"Nirvana_42", {strike("42_End", {140, 377}, 16, SMALL, "sound_42")}}},
    {51, {"Nirvana_51", {strike("51_End", {147, 546}, 5, 1, "", "sound_51")}}},

    // These come after a warning.
    {25,
     {"Nirvana_25",
      {{.clip = "25_dilie", .pivot = {145, 135}, .scale = SMALL, .ground = true, .sound = "sound_25"},
       blast("25_End", {144, 252}, 0.8, 11)}}},
    {31,
     {"Nirvana_31",
      {{.clip = "31_guangquan", .pivot = {100, 140}, .scale = SMALL, .ground = true, .sound = "sound_31"},
       blast("31_End", {110, 260}, 1, 11)}}},
    {46,
     {"Nirvana_46",
      {{.clip = "46_mogu",
        .pivot = {31, 42},
        .scale = SMALL,
        .seconds = 3,
        .loop = true,
        .ground = true,
        .sound = "sound_46"},
       blast("46_End", {147, 187}, 3, 10)}}},
    {28, sixStrikes()},
    {49,
     {"Nirvana_49",
      {{.clip = "49_Quyu", .pivot = {21, 17}, .scale = SMALL, .seconds = 0.5, .loop = true, .ground = true},
       {.clip = "49_Hold",
        .pivot = {105, 291},
        .scale = SMALL,
        .cue = Stage::AFTERWARDS,
        .hits = {5},
        .hitSound = "sound_49"},
       mine("49_Dilei", {43, 30}, 8, SMALL)}}},

    // These fly from their hero past the target.
    {21,
     {"Nirvana_21",
      {{.clip = "21_End", .pivot = {30, 105}, .length = Stage::IN_FLIGHT, .loop = true, .hits = {0}, .every = 6}},
      Script::FLIES,
      8,
      2}},
    {36,
     {"Nirvana_36",
      {{.clip = "36_Hold",
        .pivot = {15, 88},
        .length = Stage::IN_FLIGHT,
        .loop = true,
        .hits = {0},
        .every = 1,
        .hitSound = "sound_36"}},
      Script::FLIES,
      15}},

    // These have their own course.
    {4, {"Nirvana_1", {strike("4_Endsion", {73, 420}, 7)}, Script::SCATTERED}},
    {5, {"Nirvana_1", {{.clip = "5", .pivot = {146, 400}, .hits = {5}, .lastHit = true}}}},
    {11, threeTurns()},
    {14,
     {"Nirvana_2",
      {{.clip = "14_Hold", .pivot = {70, 70}, .scale = 2, .seconds = 2, .loop = true, .lastHit = true},
       then("14_End", {45, 45}, 2)}}},
    {15,
     {"Nirvana_15",
      {{.clip = "15_Hold", .pivot = {42, 441}, .lastHit = true, .sound = "sound_15"}, then("15_Back", {110, 100}, 2)}}},
    {19,
     {"Nirvana_19",
      {strike("19_Hold", {67, 438}, 5, SMALL, "", "sound_19"), {.cue = Stage::AFTERWARDS, .seconds = 1}}}},
    {20, {"Nirvana_20", {strike("20_Hold", {85, 135}, 6, SLIGHTLY, "sound_20")}}},
    {23,
     {"Nirvana_23",
      {{.clip = "23_End", .pivot = {123, 326}, .scale = SMALL, .hits = {6}, .every = 6, .sound = "sound_23"}}}},
    {35,
     {"Nirvana_35",
      {{.clip = "35_End", .pivot = {147, 199}, .sound = "sound_35_1"},
       {.clip = "35_Dilei",
        .pivot = {170, 100},
        .seconds = 8,
        .loop = true,
        .ground = true,
        .hits = {9},
        .every = 10,
        .hitSound = "sound_35"}}}},
    {50,
     {"Nirvana_50",
      {{.clip = "50_End", .pivot = {147, 149}, .hits = {2, 6, 9, 13, 16}, .sound = "sound_50"},
       {.clip = "50_Dilei", .pivot = {170, 170}, .seconds = 3, .ground = true}}}},
};

}   // namespace

const BigEffectScript& bigEffectScriptOf(int skill) {
    const auto found = SCRIPTS.find(skill);
    static const Script UNSEEN{"", {{.lastHit = true}}};
    return found == SCRIPTS.end() ? UNSEEN : found->second;
}

}   // namespace zenka::battle
