// Which way a figure looks, and the names of a tower's clips. Two ways have pictures, the other two are mirrored.
#pragma once

#include "runtime/display/geometry.h"

#include <string>

namespace zenka::battle {

enum class CartoonDirectConst { RIGHT_UP, LEFT_UP, LEFT_DOWN, RIGHT_DOWN };

struct CartoonActionConst {
    static constexpr const char *STAND_RIGHTDOWN = "standRightDown", *STAND_LEFTUP = "standLeftUp";
    static constexpr const char *ATTACK_RIGHTDOWN = "attackRightDown", *ATTACK_LEFTUP = "attackLeftUp";
    static constexpr const char *ATTACKBOUND_RIGHTDOWN = "attackBoundRightDown",
                                *ATTACKBOUND_LEFTUP = "attackBoundLeftUp";
};

struct BattleCartoonUtil {
    // Straight up counts as left, straight down and the point itself as right.
    static CartoonDirectConst getDirectByPoint(Point from, Point to) {
        const float x = to.x - from.x, y = to.y - from.y;
        if (y < 0) return x > 0 ? CartoonDirectConst::RIGHT_UP : CartoonDirectConst::LEFT_UP;
        return x < 0 ? CartoonDirectConst::LEFT_DOWN : CartoonDirectConst::RIGHT_DOWN;
    }
    static bool looksUp(CartoonDirectConst direct) {
        return direct == CartoonDirectConst::RIGHT_UP || direct == CartoonDirectConst::LEFT_UP;
    }
    static bool isMirrored(CartoonDirectConst direct) {
        return direct == CartoonDirectConst::LEFT_DOWN || direct == CartoonDirectConst::RIGHT_UP;
    }
    static bool stands(const std::string& clip) {
        return clip == CartoonActionConst::STAND_LEFTUP || clip == CartoonActionConst::STAND_RIGHTDOWN;
    }
    static std::string getStandCartoonNameByDirect(CartoonDirectConst direct) {
        return looksUp(direct) ? CartoonActionConst::STAND_LEFTUP : CartoonActionConst::STAND_RIGHTDOWN;
    }
};

}   // namespace zenka::battle
