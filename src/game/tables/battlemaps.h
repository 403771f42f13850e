// The map that a battle is fought on: its files, its markers and what the stage list says about it.
#pragma once

#include "game/tables/attributes.h"
#include "game/tables/keyed.h"

namespace zenka {

class Table;

class BattleMapConfigData : public Record {
public:
    struct Size {
        double x, y;
    };
    static Keyed<Ref<const BattleMapConfigData>>& battleMapConfigDataMap();   // by configId
    static void importCSVString(const Table& rows);
    static const BattleMapConfigData* addBattleMapConfigData(const Value& row);
    static const BattleMapConfigData* getBattleMapConfigDataByConfigId(double id);   // an error if there is none

    double configId = NO_NUMBER;
    std::string mapDataConfigName, waveDataConfigName, backgroundPicName;
    std::string beginPointsConfigIdStr;   // "1^2^3"
    double endPointConfigId = NO_NUMBER;
    double lastWaveConfigId = NO_NUMBER;   // as the stage list shows it; a battle asks the wave table
    std::string mapSize;
    int hpMax = 0;
    int gmoney = 0, heroExp = 0;
    FIELDS(BattleMapConfigData, Record, configId, mapDataConfigName, waveDataConfigName, backgroundPicName,
           beginPointsConfigIdStr, endPointConfigId, lastWaveConfigId, mapSize, hpMax, gmoney, heroExp)

    Size mapSizePoint() const;
};

}   // namespace zenka
