// The player's experience: a bar with the figures on it.
#pragma once

#include "game/ui/processbar.h"
#include "game/ui/strokelabel.h"

namespace zenka {

class ExpBar : public ZenkaProcessBarComponent {
public:
    static constexpr float LENGTH = 210;

    ExpBar();

    void setBackWidth(float length) override;

    StrokeLabel* const txtExp;
};

}   // namespace zenka
