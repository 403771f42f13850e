// A window asks for its picture guide, which explains it once.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct ImageGuiderEvent : MyEvent {
    static constexpr EventName<int> START_IMAGE_GUIDER{"startImageGuider"};   // within the main module
};

struct ImageGuiderModuleConst {
    enum : int {
        XXJT = 1,         // star altar
        XGC = 2,          // starlight pool
        JYD = 3,          // a hero's levels
        YXSJ_YX = 5,      // a hero, opened from the line-up
        KP = 6,           // the pub's heroes
        YXSJ_KP = 7,      // a hero, opened from the pub
        JJC = 8,          // arena
        JYFB = 9,         // elite stages
        DIAO_YU = 10,     // fishing
        JING_LING = 11,   // fairies
        ZHAN_HUN = 12,    // fight souls
    };
};

}   // namespace zenka
