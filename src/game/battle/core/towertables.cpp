#include "game/battle/core/towertables.h"

#include "csv/tables.h"
#include "game/common/zenkaconfig.h"
#include "game/resources/resourcefacade.h"
#include "game/tables/lists.h"
#include "game/tables/monsters.h"
#include "runtime/files/table.h"

#include <stdexcept>

namespace zenka::battle {

namespace {

template <class Row> Keyed<Ref<Row>>& store() {
    static Keyed<Ref<Row>> rows;   // they outlive the battle; the next one puts the same rows in their places
    return rows;
}

template <class Row, class T> void import(const Table& table, T Row::*key) {
    for (const auto& row : readTable<Row>(table)) store<Row>().put(row.get()->*key, row);
}

template <class Row> Row* find(const Key& id, const std::string& unknown) {
    Row* const row = store<Row>()[id];
    if (!row) throw std::runtime_error(unknown);
    return row;
}

// "12^-30"; whatever else is written there is no point.
Point pointOf(std::string_view text, char separator) {
    const auto parts = splitList(text, separator);
    if (parts.size() != 2) return {};
    return {static_cast<float>(readNumber(parts[0])), static_cast<float>(readNumber(parts[1]))};
}

Point wholePointOf(std::string_view text, char separator) {
    const Point point = pointOf(text, separator);
    return {static_cast<float>(toInt(point.x)), static_cast<float>(toInt(point.y))};
}

}   // namespace

Keyed<Ref<TowerConfigData>>& TowerConfigData::towerConfigDataMap() { return store<TowerConfigData>(); }
void TowerConfigData::importCSVString(const Table& rows) { import(rows, &TowerConfigData::configId); }
TowerConfigData* TowerConfigData::getTowerConfigDataByConfigId(const Key& id) {
    return find<TowerConfigData>(id, "该塔的数据不存在!");
}

int TowerConfigData::firstFormOf(int heroId) {
    const TowerConfigData* const row = towerConfigDataMap()[heroId];
    return row ? toInt(row->baseConfigId) : heroId;
}

std::vector<std::string> TowerConfigData::updateInfoArr() const { return splitList(updateInfo, '^'); }

Point TowerConfigData::bulletBeginLeftUpOffsetPoint() const { return pointOf(bulletBeginPointLeftUp, '^'); }
Point TowerConfigData::bulletBeginRightDownOffsetPoint() const { return pointOf(bulletBeginPointRightDown, '^'); }
Point TowerConfigData::bulletBeginLeftUpOffsetPoint2() const { return pointOf(bulletBeginPointLeftUp2, '^'); }
Point TowerConfigData::bulletBeginRightDownOffsetPoint2() const { return pointOf(bulletBeginPointRightDown2, '^'); }
Point TowerConfigData::getBuffoffsetPoint() const { return wholePointOf(buffoffset, '^'); }
Point TowerConfigData::standCartoonOffsetPoint() const { return pointOf(standCartoonOffset, ','); }
Point TowerConfigData::attackCartoonOffsetPoint() const { return pointOf(attackCartoonOffset, ','); }
Point TowerConfigData::boundCartoonAttackOffsetPoint() const { return pointOf(boundCartoonAttackOffset, ','); }

Point TowerConfigData::cartoonOffset(const std::string& clip) const {
    const bool isBound =
        clip == CartoonActionConst::ATTACKBOUND_LEFTUP || clip == CartoonActionConst::ATTACKBOUND_RIGHTDOWN;
    return BattleCartoonUtil::stands(clip) ? standCartoonOffsetPoint()
           : isBound                       ? boundCartoonAttackOffsetPoint()
                                           : attackCartoonOffsetPoint();
}

Point TowerConfigData::bulletOffset(CartoonDirectConst direct, bool isBound) const {
    const bool up = BattleCartoonUtil::looksUp(direct);
    const Point drawn = isBound ? up ? bulletBeginLeftUpOffsetPoint2() : bulletBeginRightDownOffsetPoint2()
                        : up ? bulletBeginLeftUpOffsetPoint()
                                : bulletBeginRightDownOffsetPoint();
    return {BattleCartoonUtil::isMirrored(direct) ? -drawn.x : drawn.x, drawn.y};
}

Keyed<Ref<TowerEffectConfigData>>& TowerEffectConfigData::fightEffectConfigDataMap() {
    return store<TowerEffectConfigData>();
}
void TowerEffectConfigData::importCSVString(const Table& rows) { import(rows, &TowerEffectConfigData::configId); }
TowerEffectConfigData* TowerEffectConfigData::getTowerEffectConfigDataByConfigId(const Key& id) {
    return find<TowerEffectConfigData>(id, "该战斗特效数据不存在!" + id.text());
}

Point TowerEffectConfigData::bulletOffsetPoint() const { return wholePointOf(effectCartoonOffsetPoint, ','); }
Point TowerEffectConfigData::endOffsetPoint() const { return wholePointOf(endEffectCartoonOffsetPoint, ','); }

Keyed<Ref<TowerLvUpConfigData>>& TowerLvUpConfigData::towerLvUpConfigDataMap() { return store<TowerLvUpConfigData>(); }
void TowerLvUpConfigData::importCSVString(const Table& rows) { import(rows, &TowerLvUpConfigData::level); }
TowerLvUpConfigData* TowerLvUpConfigData::getTowerLvUpInfoByLv(int level) { return towerLvUpConfigDataMap()[level]; }

Keyed<Ref<BattleHeroConfigData>>& BattleHeroConfigData::battleHeroConfigDataMap() {
    return store<BattleHeroConfigData>();
}
void BattleHeroConfigData::importCSVString(const Table& rows) { import(rows, &BattleHeroConfigData::hero_id); }
BattleHeroConfigData* BattleHeroConfigData::getBattleHeroConfigDataByConfigId(const Key& id) {
    return find<BattleHeroConfigData>(id, "该英雄数据不存在!");
}

Keyed<Ref<MonsterSkillConfigData>>& MonsterSkillConfigData::monsterSkillConfigDataMap() {
    return store<MonsterSkillConfigData>();
}
void MonsterSkillConfigData::importCSVString(const Table& rows) { import(rows, &MonsterSkillConfigData::configId); }
MonsterSkillConfigData* MonsterSkillConfigData::getMonsterSkillByConfigId(const Key& id) {
    return find<MonsterSkillConfigData>(id, "该怪物技能的数据不存在!");
}

namespace {

// Compiled ones, or loose texts of the same names.
template <class Compiled> void import(const char* name, void (*into)(const Table&)) {
    if (!ZenkaConfig::getInstance()->isInLocal) return into(Compiled().arr);
    const ResourceData text = ResourceFacade::getData(name);
    into(Table(name, text ? text.text() : ""));
}

}   // namespace

void importBattleTables() {
    import <csv::monsterConfig>("monsterConfig", &MonsterConfigData::importCSVString);
    import <csv::towerConfig>("towerConfig", &TowerConfigData::importCSVString);
    import <csv::towerEffectConfig>("towerEffectConfig", &TowerEffectConfigData::importCSVString);
    import <csv::battleHeroConfig>("battleHeroConfig", &BattleHeroConfigData::importCSVString);
    import <csv::upgradeTower_inf>("upgradeTower_inf", &TowerLvUpConfigData::importCSVString);
    import <csv::monsterSkillConfig>("monsterSkillConfig", &MonsterSkillConfigData::importCSVString);
}

}   // namespace zenka::battle
