#include "game/tables/monsters.h"

#include "game/tables/staticinfomanager.h"
#include "runtime/files/table.h"

namespace zenka {

namespace {
constexpr const char* UNKNOWN = "该怪物数据不存在!";
}

Keyed<Ref<const MonsterConfigData>>& MonsterConfigData::monsterConfigDataMap() {
    return StaticInfoManager::getInstance()->monsterConfigs;
}

const MonsterConfigData* MonsterConfigData::getMonsterConfigDataByConfigId(double base_id) {
    const MonsterConfigData* config = monsterConfigDataMap()[base_id];
    if (!config) throw std::runtime_error(UNKNOWN);
    return config;
}

void MonsterConfigData::importCSVString(const Table& rows) {
    monsterConfigDataMap() = {};
    for (std::size_t i = 0; i < rows.size(); ++i) addMonsterConfigData(rows.raw(i));
}

const MonsterConfigData* MonsterConfigData::addMonsterConfigData(const Value& row) {
    const auto config = make<MonsterConfigData>();
    config->fill(row);
    monsterConfigDataMap().put(config->base_id, config);
    return config;
}

void MonsterConfigData::monsterHeight(double pixels) { height = pixels == 0 || std::isnan(pixels) ? 50 : pixels; }

const MonsterConfigData* MonsterInfoVo::getMonsterConfigData() const {
    if (!config_) config_ = MonsterConfigData::getMonsterConfigDataByConfigId(base_id);
    return config_;
}

const MonsterInfoVo* MonsterInfoVo::getMonsterVo() const {
    const MonsterInfoVo* row = StaticInfoManager::getInstance()->monsterStaticInfoDic[base_id];
    if (!row) throw std::runtime_error(UNKNOWN);
    return row;
}

Ref<MonsterInfoVo> MonsterInfoVo::clone() const {
    const MonsterInfoVo& row = *getMonsterVo();
    auto copy = make<MonsterInfoVo>();
    for (const char* field : {"monster_id",   "monster_desc",        "monster_flee_attack",
                              "life",         "lifeValue",           "defense",
                              "defense_grow", "m_defense",           "dodge",
                              "dodge_grow",   "kill_monster_energy", "monster_pic",
                              "move_speed",   "monster_type",        "monster_quality_type",
                              "monster_name", "toughness",           "toughness_grow",
                              "parry",        "parry_grow",          "monsterName"})
        copy->set(field, row.get(field));
    return copy;
}

}   // namespace zenka
