/*
 * Keeps the rows of the last imported map in one static table, filed by map and wave, and answers
 * lookups from it. importCSVString() has to come first, since the lookups work on what it left.
 * The lists of monster ids are built on the checked lookup of a single wave.
 */
#include "game/battle/core/waveunitconfigdata.h"

#include "game/tables/lists.h"
#include "runtime/files/table.h"

#include <algorithm>
#include <stdexcept>

namespace zenka::battle {

namespace {
// Appends in order of first appearance: {101, 102} and then {102, 103} give {101, 102, 103}.
void addOnce(std::vector<int>& ids, const std::vector<int>& others) {
    for (const int id : others)
        if (!std::ranges::count(ids, id)) ids.push_back(id);
}
}   // namespace

Keyed<Keyed<WaveUnitConfigData::Wave>>& WaveUnitConfigData::waveUnitConfigDataMap() {
    static Keyed<Keyed<Wave>> waves;
    return waves;
}

void WaveUnitConfigData::importCSVString(int mapId, std::string_view text) {
    // Emptied before the text is read: if reading throws, the former waves are gone as well.
    waveUnitConfigDataMap() = {};
    for (const auto& row : readTable<WaveUnitConfigData>(Table("waves of map " + std::to_string(mapId), text)))
        waveUnitConfigDataMap().at(mapId).at(row->waveId).push_back(row);
}

// The reference points into the static table, so it must not be kept across the next import.
const WaveUnitConfigData::Wave& WaveUnitConfigData::getWaveUnitVectorByLevelIdAndWaveId(int mapId, int waveId) {
    const auto& maps = waveUnitConfigDataMap();
    if (!maps.has(mapId)) throw std::runtime_error("该波次数据不存在!!" + std::to_string(waveId));
    if (!maps[mapId].has(waveId)) throw std::runtime_error("该波次数据不存在!" + std::to_string(waveId));
    return maps[mapId][waveId];
}

std::vector<int> WaveUnitConfigData::getMonsterIDListByLevelIdAndWaveId(int mapId, int waveId) {
    std::vector<int> ids;
    for (const auto& row : getWaveUnitVectorByLevelIdAndWaveId(mapId, waveId))
        for (const std::string& id : splitList(row->monsterIdStr, '^')) addOnce(ids, {toInt(readNumber(id))});
    return ids;
}

std::vector<int> WaveUnitConfigData::getAllMonsterIDListByLevelIdAndWaveId(int mapId) {
    std::vector<int> ids;
    for (const auto& [waveId, wave] : waveUnitConfigDataMap()[mapId])
        addOnce(ids, getMonsterIDListByLevelIdAndWaveId(mapId, waveId.number()));
    return ids;
}

// The highest id, not the count: waves 1, 2 and 5 give 5.
int WaveUnitConfigData::getLastWaveID(int mapId) {
    int last = -1;
    for (const auto& [waveId, wave] : waveUnitConfigDataMap()[mapId]) last = std::max(last, waveId.number());
    return last;
}

}   // namespace zenka::battle
