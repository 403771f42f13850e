// Tells the second half of a double tap, for deeds that cost much and can't be undone: the first one is often done by then.
#pragma once

#include "game/common/gameclock.h"

namespace zenka {

class QuickTap {
public:
    bool isSecond() {
        constexpr double QUICK = 0.7;   // seconds
        const double now = gameClock()->now();
        if (now - last_ < QUICK) return true;
        last_ = now;
        return false;
    }

private:
    double last_ = -1;   // that was meant
};

}   // namespace zenka
