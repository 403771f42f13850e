// Celebrates a hero's new star, and gives it to him: what he can do stands there before and after.
#pragma once

#include "game/player/herovo.h"
#include "game/ui/mywindoweffect.h"

namespace zenka {

class MiniLoader;

class HeroUpgradeStarEffect : public MyWindowEffect {
public:
    HeroUpgradeStarEffect();
    void setVo(HeroVo* hero);   // raises his star by one

private:
    static const Layout LAYOUT;

    MiniLoader* picture_ = nullptr;
    Label *before_ = nullptr, *after_ = nullptr;
};

}   // namespace zenka
