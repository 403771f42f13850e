// A stage of the campaign, as the map shows it.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

class HuntingPointVo : public Record {
public:
    enum Phase { PASSED = 1, LOCKED = -1, CURRENT = -2 };

    int id = 0;           // its number, from 1 on
    int map_id = 0;       // of its battle map; the same number
    int point_type = 0;   // 1: a boss
    int need_level = 0;
    double exp = 0, money = 0;
    int items = 0;

    int huntingPhase() const { return huntingPhase_; }
    void setHuntingPhase(Phase phase);   // told on the record itself

    // Of its region
    std::string map_name;
    int map_level = 1;         // the stage's number once more
    int map_start_level = 1;   // the first stage there
    unsigned count = 0;        // so many stages

    std::string fullMapName() const;    // "灶房-4": the fourth of its region
    std::string levelMapName() const;   // "灶房2-3": groups of four, numbered on from stage 7; those before have none

    FIELDS(HuntingPointVo, Record, id, map_id, point_type, need_level, exp, money, items, map_name, map_level,
           map_start_level, count)

private:
    int huntingPhase_ = LOCKED;
};

}   // namespace zenka
