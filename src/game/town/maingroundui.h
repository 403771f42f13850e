// The ground of the town, which scrolls: its picture, the buildings, and what lives between them.
#pragma once

#include "game/town/onebuildingview.h"

#include <vector>

namespace zenka {

class MainGroundUI : public Display {
public:
    MainGroundUI();

    void createBuildings();   // the buildings themselves come a moment later, above what is added meanwhile
    void showBuildingsLevel(int type, int level);

    Image* backImage = nullptr;
    OneBuildingView *mcSMZS = nullptr, *mcXGC = nullptr, *mcXZTT = nullptr, *mcADJG = nullptr, *mcCSM = nullptr,
                    *mcplant = nullptr, *mcLJGF = nullptr, *mcSSDD = nullptr, *mcKD = nullptr, *mcGHDT = nullptr;
    Display* icon_shouhuo = nullptr;   // over the sky garden: something is ripe

private:
    void addBuildings();

    std::vector<Ref<OneBuildingView>> buildings_;   // the lowest first
};

}   // namespace zenka
