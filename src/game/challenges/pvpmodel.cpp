#include "game/challenges/pvpmodel.h"

#include "game/challenges/secrectmodel.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/stagemessageevent.h"
#include "game/common/usermevent.h"
#include "game/player/usermodel.h"
#include "game/remote/remotelist.h"
#include "game/tables/monsters.h"
#include "game/tables/places.h"
#include "game/tables/staticinfomanager.h"
#include "game/tables/town.h"
#include "game/town/buildmodel.h"
#include "runtime/files/json.h"

namespace zenka {

namespace {

constexpr const char* TEAMS = "12";   // of what the secret realm's level is good for
constexpr int NOT_WORN = -1;
constexpr int EMBER_SPACE = 2;

}   // namespace

BaseItemVo* TargetBagModel::getBagItemVo(const std::string& soleId) const {
    const auto item = items_.find(soleId);
    return item == items_.end() ? nullptr : item->second.get();
}

bool PvpModel::accepted(const Value& reply) {
    const Value* const code = refusal(reply);
    if (code) everywhere->raise(UserMEvent::ERROR_SERVER, *code);
    return !code;
}

void PvpModel::getDataFromServer() { remote->load(RemoteList::PVP_GETDATA, Value::Map(), bind(&PvpModel::onData)); }

void PvpModel::onData(const Value& reply) {
    if (!accepted(reply)) return;
    pvpVo->importData(reply);
    changed();
}

// Towers. A refusal changes nothing.

TowerPointVo* PvpModel::getTowerVo(int playSystemId, int towerId) const {
    return getDefenceVoByPlaySystemId(playSystemId)->getTowerVoById(towerId);
}

void PvpModel::openTowerPoint(int playSystemId, int towerId) {
    remote->load(RemoteList::PVP_OPEN_TOWER_POINT, {{"playSystemId", playSystemId}, {"towerId", towerId}},
                 bind(&PvpModel::onOpened, playSystemId, towerId));
}

void PvpModel::onOpened(int playSystemId, int towerId, const Value& reply) {
    if (!accepted(reply)) return;
    if (TowerPointVo* const point = getTowerVo(playSystemId, towerId)) point->status = TowerPointVo::STATUS_UNLOCK;
    changed();
}

void PvpModel::setTowerPoint(int playSystemId, int towerId, int fruitType, int userHeroId) {
    remote->load(
        RemoteList::PVP_OPEN_TOWER_POINT,
        {{"playSystemId", playSystemId}, {"towerId", towerId}, {"fruitType", fruitType}, {"userHeroId", userHeroId}},
        bind(&PvpModel::onBuilt, playSystemId, towerId, fruitType, userHeroId));
}

void PvpModel::onBuilt(int playSystemId, int towerId, int fruitType, int userHeroId, const Value& reply) {
    if (!accepted(reply)) return;
    if (TowerPointVo* const point = getTowerVo(playSystemId, towerId)) {
        point->fruitType = fruitType;
        point->userHeroId = userHeroId;
        point->status = TowerPointVo::BUILT;
    }
    getDataFromServer();
}

void PvpModel::changeTowerPointHero(int playSystemId, int towerId, int userHeroId) {
    remote->load(
        RemoteList::PVP_TOWER_POINT_CHANGE,
        {{"playSystemId", playSystemId}, {"towerId", towerId}, {"userHeroId", userHeroId}, {"resetType", HERO}},
        bind(&PvpModel::onHeroChanged, playSystemId, towerId, userHeroId));
}

void PvpModel::onHeroChanged(int playSystemId, int towerId, int userHeroId, const Value& reply) {
    if (!accepted(reply)) return;
    if (TowerPointVo* const point = getTowerVo(playSystemId, towerId)) point->userHeroId = userHeroId;
    changed();
}

void PvpModel::changeTowerPointFruit(int playSystemId, int towerId, int fruitType) {
    remote->load(RemoteList::PVP_TOWER_POINT_CHANGE,
                 {{"playSystemId", playSystemId}, {"towerId", towerId}, {"fruitType", fruitType}, {"resetType", FRUIT}},
                 bind(&PvpModel::onFruitChanged, playSystemId, towerId, fruitType));
}

void PvpModel::onFruitChanged(int playSystemId, int towerId, int fruitType, const Value& reply) {
    if (!accepted(reply)) return;
    if (TowerPointVo* const point = getTowerVo(playSystemId, towerId)) point->fruitType = fruitType;
    changed();
}

// Monster teams

MonsterTeamVo* PvpModel::getMonsterTeam(int playSystemId, int stationUserId) const {
    for (const auto& team : pvpVo->teamList)
        if (team->playSystemId == playSystemId && team->stationUserId == stationUserId) return team;
    return nullptr;
}

void PvpModel::callBackTeam(int playSystemId, int targetUserId) {
    remote->load(RemoteList::PVP_CALL_BACK_MONSTER_TEAM,
                 {{"playSystemId", playSystemId}, {"targetUserId", targetUserId}},
                 bind(&PvpModel::onCalledBack, playSystemId, targetUserId));
}

void PvpModel::onCalledBack(int playSystemId, int targetUserId, const Value& reply) {
    if (refusal(reply)) {
        everywhere->raise(StageMessageEvent::SEND_MESSAGE, "撤回小队失败！");
    } else {
        const MonsterTeamVo* const back = getMonsterTeam(playSystemId, targetUserId);
        std::erase_if(pvpVo->teamList, [=](const auto& team) { return team.get() == back; });
        changed();
    }
    everywhere->raise(PvpDataEvent::CALL_BACK_FINISH, reply);
}

Ref<MonsterTeamVo> PvpModel::getEmptyMonsterTeam() const {
    const auto isAway = [this](const Ref<MonsterInfoVo>& monster) {
        return std::ranges::any_of(pvpVo->teamList, [&](const auto& team) {
            return team->teamStatus == MonsterTeamVo::AWAY && std::ranges::count(team->monsterList, monster) > 0;
        });
    };
    const auto team = make<MonsterTeamVo>();
    for (const auto& monster : monsterModel->monsterVoVect())
        if (!isAway(monster)) team->monsterList.push_back(monster);
    return team;
}

int PvpModel::getMonsterTeamMax() const {
    const BuildVo* const realm = buildModel->getBuildVo(BuildVo::SECRET_SPACE);
    return realm ? readJson(realm->buildInfoVo()->ps)[TEAMS].asInt() : 0;
}

// Battles

void PvpModel::parsePVP(const MonsterTeamVo& team, const Ref<BattleDataVo>& battle) {
    battle->battleType = BattleDataVo::BATTLETYPE_PVP;
    battle->waveId = battle->lastWaveId = 1;
    battle->playSystemId = team.playSystemId;
    battle->targetUserId = team.stationUserId;
    if (const PlaySystemInfo* const row = StaticInfoManager::getInstance()->play_system_inf[team.playSystemId]) {
        battle->spaceFrame = row->waveSpace;
        battle->beginPointConfigId = row->startPosition;
        battle->hpMax = row->hpMax;
        battle->mapId = row->mapId;
    }
    battleDataVoBuf = battle;
    remote->load(RemoteList::PVP_GET_TARGET_DATA,
                 {{"targetUserId", battle->targetUserId}, {"playSystemId", battle->playSystemId}},
                 bind(&PvpModel::readyAttack));
}

void PvpModel::parseEmberlane(const MonsterTeamVo& team, const Ref<BattleDataVo>& battle) {
    battle->battleType = team.playSystemId;
    battle->waveId = battle->lastWaveId = 1;
    battle->playSystemId = battle->targetUserId = 0;
    battle->spaceFrame = EMBER_SPACE;
    battle->hpMax = 1;
    battleDataVoBuf = battle;
    remote->load(RemoteList::Emberlane_GET_TARGET_DATA, {{"userId", userModel->userVo()->userId}},
                 bind(&PvpModel::readyAttack));
}

void PvpModel::readyAttack(const Value& reply) {
    if (!accepted(reply)) return;

    targetBag->clean();
    const HeroModel::Heroes heroes = heroModel->parseHeroData(reply["userHeroList"], true);
    for (const Value& row : reply["userPackageList"].list()) {
        const auto piece = make<EquipmentVo>();
        piece->itemSoleId = row["userPackageId"].asText();
        piece->setItemStaticId(row["itemId"].asText());
        piece->type = row["itemType"].asInt();
        targetBag->addItem(piece);
        const int wearer = row["userHeroId"].asInt();
        if (wearer == NOT_WORN) continue;
        piece->equipmentStatus = 1;
        for (const auto& hero : heroes)
            if (hero->userHeroId == wearer)
                hero->changeHeroEquipment(Value(piece->equipType()).asInt(), piece->itemSoleId);
    }
    battleDataVoBuf->heroAry = heroes;
    if (Value(nowType) == PvpType::EMBER_LANE) return;
    everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE, *battleDataVoBuf);
}

void PvpModel::setDefence(const Ref<DefencePointVo>& map) {
    setDefenceVoBuf = map;
    const auto battle = make<BattleDataVo>();
    battle->battleType = BattleDataVo::BATTLETYPE_PVPSET;
    battle->mapId = map->mapId;
    battle->heroAry = getEmptyHeros();
    battle->playSystemId = map->playSystemId();
    battle->targetUserId = static_cast<int>(userModel->userVo()->userId);
    battle->userPetIds = "";   // so the battle knows that nobody attacks
    if (const PlaySystemInfo* const row = StaticInfoManager::getInstance()->play_system_inf[map->playSystemId()])
        battle->hpMax = row->hpMax;
    everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE, *battle);
}

void PvpModel::attackWin() {
    if (!attackMonsterTeamBuf) return;
    pvpVo->teamList.push_back(attackMonsterTeamBuf);
    changed();
}

HeroModel::Heroes PvpModel::getEmptyHeros() const {
    HeroModel::Heroes lineUp;
    for (HeroVo* const hero : heroModel->getChangZhangHeroArr()) lineUp.push_back(hero);
    return lineUp;
}

std::vector<HeroVo*> PvpModel::getHerosByDefencePoint(const DefencePointVo& map) const {
    std::vector<HeroVo*> heroes;
    for (const TowerPointVo* const point : map.towerUnlockPoints())
        if (point->status == TowerPointVo::BUILT) heroes.push_back(heroModel->getHeroByUserHeroId(point->userHeroId));
    return heroes;
}

}   // namespace zenka
