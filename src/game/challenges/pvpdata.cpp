#include "game/challenges/pvpdata.h"

#include "game/resources/languagemanager.h"
#include "game/tables/lists.h"
#include "game/tables/monsters.h"
#include "game/tables/places.h"
#include "game/tables/tables.h"

namespace zenka {

void DefencePointVo::setPlaySystemId(int id) {
    playSystemId_ = id;
    const PlaySystemInfo* const row = tables().play_system_inf[id];
    if (!row) return;
    playName = row->playName, playPointName = row->playPointName;
    playId = row->playId, playPointId = row->playPointId;
    playAttribute = row->playAttribute;
    mapId = row->mapId;
    towerIds_.clear();
    for (const std::string& tower : splitList(row->allTowerId)) towerIds_.push_back(Value(tower).asInt());
    towerCount = static_cast<int>(towerIds_.size());
}

void DefencePointVo::importTowerData(const Value& towers) {
    points_.clear();
    for (int place = 1; place <= towerCount; ++place) {
        const auto point = make<TowerPointVo>();
        point->playSystemId = playSystemId_;
        point->towerId = towerIds_[static_cast<std::size_t>(place) - 1];
        points_.push_back(point);

        const Value& built = towers[std::to_string(place)];
        if (!built.has()) continue;
        point->status = TowerPointVo::STATUS_UNLOCK;
        if (built == "no") continue;
        const auto parts = splitList(built.asText());
        if (parts.size() != 2) continue;
        point->status = TowerPointVo::BUILT;
        point->fruitType = Value(parts[0]).asInt();
        point->userHeroId = Value(parts[1]).asInt();
    }
}

std::vector<TowerPointVo*> DefencePointVo::towerUnlockPoints() const {
    std::vector<TowerPointVo*> opened;
    for (const auto& point : points_)
        if (point->status != TowerPointVo::STATUS_LOCK) opened.push_back(point);
    return opened;
}

int DefencePointVo::towerBuiltCount() const {
    return static_cast<int>(
        std::ranges::count(points_, int{TowerPointVo::BUILT}, [](auto& each) { return each->status; }));
}

TowerPointVo* DefencePointVo::getTowerVoById(int towerId) const {
    const auto point = std::ranges::find(points_, towerId, [](const auto& each) { return each->towerId; });
    return point == points_.end() ? nullptr : point->get();
}

const OpenMapTowerInfo* DefencePointVo::nextPoint() const { return tables().open_tower_inf[playSystemId_][towerCount]; }

double DefencePointVo::getNextTowerPointPrice() const {
    const OpenMapTowerInfo* const row = nextPoint();
    return row ? row->deduct_gprice : 0;
}

bool DefencePointVo::isBuildable(int level) const {
    const OpenMapTowerInfo* const row = nextPoint();
    return row && level >= row->user_level;
}

MonsterTeamVo::MonsterTeamVo() : teamName(_lang("pvp_ts")) {}

void MonsterTeamVo::joinOtherTeam(MonsterTeamVo& other) {
    std::ranges::reverse(monsterList);
    std::ranges::move(monsterList, std::back_inserter(other.monsterList));
    monsterList.clear();
}

void PvpVo::importDefaultData() {
    teamList.clear();
    points_.clear();
    for (const auto& [id, row] : tables().play_system_inf) {
        points_.push_back(make<DefencePointVo>());
        points_.back()->setPlaySystemId(row->playSystemId);
    }
}

void PvpVo::importData(const Value& reply) {
    importDefaultData();
    for (const Value& entry : reply["userPlayProtectionList"].list())
        getDefenceVoByPlaySystemId(entry["play_systemId"].asInt())->importTowerData(entry["protectionPs"]);
    for (const Value& entry : reply["userPlayStationList"].list()) {
        const auto team = make<MonsterTeamVo>();
        team->teamStatus = MonsterTeamVo::AWAY;
        team->playSystemId = entry["playSystemId"].asInt();
        team->stationUserId = entry["targetUserId"].asInt();
        team->stationUserNick = entry["targetUserNick"].asText();
        teamList.push_back(team);
    }
}

Ref<DefencePointVo> PvpVo::getDefenceVoByPlaySystemId(int id) const {
    const auto own = std::ranges::find(points_, id, [](const auto& each) { return each->playSystemId(); });
    if (own != points_.end()) return *own;
    const auto stranger = make<DefencePointVo>();
    stranger->playName = stranger->playPointName = _lang("pvp_ts1");
    return stranger;
}

}   // namespace zenka
