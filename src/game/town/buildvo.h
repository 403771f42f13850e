// One building of the player's town. Commands about a building carry its userBuildingId.
#pragma once

#include "runtime/base/object.h"
#include "runtime/base/value.h"

namespace zenka {

class BuildingInfo;

class BuildVo : public Object {
public:
    enum Type {
        LIFE_TREE = 1,
        FAIRY_HALL,
        TAX_STATION,
        HERO_ALTAR,
        STAR_ACADEMY,
        SECRET_SPACE,
        BEAST_HALL,
        FAN_TOWER,
        STARLIGHT_POOL,
        DWARF_MINE,
        STAR_ALTAR
    };

    int userBuildingId = 0;
    int buildType = 0;
    int buildLevel = 0;
    int buildRemainTime = 0;   // seconds, as last reported; nothing counts them down
    int totalTime = 0;
    int getDataTime = 0;   // of the login, by the device's clock: seconds since 1970
    int buildState = 0;
    Value buildPs;   // what the server keeps for it, by numbers as texts
    bool isOpen = false;

    const BuildingInfo* buildInfoVo() const;   // the row of its level; an error if there is none
};

}   // namespace zenka
