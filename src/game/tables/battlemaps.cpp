#include "game/tables/battlemaps.h"

#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/files/table.h"

namespace zenka {

Keyed<Ref<const BattleMapConfigData>>& BattleMapConfigData::battleMapConfigDataMap() {
    return StaticInfoManager::getInstance()->battleMaps;
}

void BattleMapConfigData::importCSVString(const Table& rows) {
    for (std::size_t i = 0; i < rows.size(); ++i) addBattleMapConfigData(rows.raw(i));
}

const BattleMapConfigData* BattleMapConfigData::addBattleMapConfigData(const Value& row) {
    const auto map = make<BattleMapConfigData>();
    map->fill(row);
    battleMapConfigDataMap().put(map->configId, map);
    return map;
}

const BattleMapConfigData* BattleMapConfigData::getBattleMapConfigDataByConfigId(double id) {
    const BattleMapConfigData* map = battleMapConfigDataMap()[id];
    if (!map) throw std::runtime_error("该战斗地图数据不存在!");
    return map;
}

BattleMapConfigData::Size BattleMapConfigData::mapSizePoint() const {
    if (mapSize.empty()) return {760, 600};
    const auto parts = splitList(mapSize, '^');
    return {readNumber(parts[0]), parts.size() > 1 ? readNumber(parts[1]) : NO_NUMBER};
}

}   // namespace zenka
