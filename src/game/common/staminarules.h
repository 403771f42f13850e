// How stamina comes back, and how much of it a player can have. The client counts it between replies as its server does.
#pragma once

namespace zenka {

struct StaminaRules {
    static constexpr int REFILL = 5, REFILL_SECONDS = 30 * 60;
    static constexpr int USUAL_MOST = 200;   // without any benefit

    // A player of this level has at least the benefit of this VIP grade.
    static constexpr int vipGradeFor(int level) {
        return level >= 90 ? 8 : level >= 80 ? 5 : level >= 70 ? 3 : level >= 60 ? 1 : 0;
    }
};

}   // namespace zenka
