// At the top of the HUD: which wave it is, and what is left of the base.
#pragma once

#include "runtime/text/label.h"

namespace zenka::battle {

class FightWaveListComponent : public Display {
public:
    FightWaveListComponent();

    void setWave(int wave, int last) { waveLabel->setText(std::to_string(wave) + "/" + std::to_string(last)); }
    void setLife(int life) { lifeLabel->setText(std::to_string(life)); }

    Label* waveLabel;
    Label* lifeLabel;
};

}   // namespace zenka::battle
