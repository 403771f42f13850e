// Who comes along the roads, wave after wave: the table of the map that is played. A row sends some monsters; the rows of
// a wave run side by side.
#pragma once

#include "game/tables/attributes.h"
#include "game/tables/keyed.h"

namespace zenka::battle {

class WaveUnitConfigData : public Record {
public:
    using Wave = std::vector<Ref<WaveUnitConfigData>>;    // in the order of the file
    static Keyed<Keyed<Wave>>& waveUnitConfigDataMap();   // by map, then by wave

    static void importCSVString(int mapId, std::string_view text);                       // instead of the map before
    static const Wave& getWaveUnitVectorByLevelIdAndWaveId(int mapId, int waveId);       // an error if there is none
    static std::vector<int> getMonsterIDListByLevelIdAndWaveId(int mapId, int waveId);   // each once; the same error
    static std::vector<int> getAllMonsterIDListByLevelIdAndWaveId(int mapId);            // of all its waves
    static int getLastWaveID(int mapId);                                                 // -1: it has no waves

    double waveId = NO_NUMBER;   // from 1
    double mapID = 0;            // has to be the map that is played
    int monsterNum = 0;
    int beginFrame = 0;                         // of the wave: the first one comes
    int spaceFrameMin = 0, spaceFrameMax = 0;   // between two of them; stays below the second
    double hpParameter = NO_NUMBER;             // makes them so much stronger
    std::string monsterIdStr;                   // "101^102": each is one of these
    std::string beginPointIdStr;                // each starts at one of these road points; "-1": at any of the map's
    FIELDS(WaveUnitConfigData, Record, waveId, mapID, monsterNum, beginFrame, spaceFrameMin, spaceFrameMax, hpParameter,
           monsterIdStr, beginPointIdStr)
};

}   // namespace zenka::battle
