// The session, first part: from the shell's record of a battle to a field with its first towers and its HUD.
#include "game/battle/core/battleherodata.h"
#include "game/battle/core/field.h"
#include "game/battle/core/maincontextevent.h"
#include "game/battle/core/selecttowerdata.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/frame/timermanager.h"
#include "game/common/battletomoduleevent.h"
#include "game/common/gameclock.h"
#include "game/common/usermevent.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/remote/remotelist.h"
#include "game/tables/battlemaps.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/alertmodule.h"
#include "runtime/base/errors.h"

namespace zenka::battle {

namespace {

constexpr double TO_FIRST_TOWER = 1, TO_NEXT_TOWER = 0.3, TO_HUD = 0.6;   // seconds
constexpr int MOST_SKILLS = 8, MOST_ENDLESS_SKILLS = 5;

// The first battle of a new player is fought without the server. Five heroes stand there already: his own and these.
struct FirstTower {
    int point, hero;
};
constexpr FirstTower FIRST_TOWERS[] = {{7, 14}, {3, 1}, {4, 7}, {5, 2}};
constexpr int FIRST_SKILLS[] = {20, 6, 19, 49};

Value firstTower(int point, int hero) {
    return {{"towerId", point}, {"towerLevel", 1}, {"type", hero}, {"userHeroId", hero}};
}

Value firstBattle(const HeroModel& heroes) {
    const int own = heroes.starArr().empty() ? 1001 : heroes.starArr().front()->hero_id();
    Value::List towers{firstTower(1, own)};
    for (const auto& [point, hero] : FIRST_TOWERS) towers.push_back(firstTower(point, hero));
    return {{"s", 0}, {"pointInstanceId", 468}, {"surplusEnergy", 10000}, {"waveId", 1}, {"pointData", towers}};
}

template <class R> std::vector<Ref<R>> readEach(const Value& rows) {   // of a map
    std::vector<Ref<R>> records;
    for (const auto& [key, row] : rows.map()) {
        records.push_back(make<R>());
        records.back()->fill(row);
    }
    return records;
}

}   // namespace

void UserDataModel::tryToEnter(const std::function<void()>& step) {
    try {
        step();
    } catch (const std::exception& error) {
        reportError(classOf(*this), "entering");
        tellAndLeave(error.what());
    }
}

Ref<UserDataVo> UserDataModel::creatUserDataVoByCreatObj(const BattleDataVo& battle) {
    auto session = make<UserDataVo>();
    session->battleType = battle.battleType;
    session->pveType = battle.pveType;
    session->isFirst = battle.isFirst;
    session->isEndless = battle.isEndless;
    session->setLevelId(battle.mapId);
    session->hpMax =
        battle.hpMax ? battle.hpMax : BattleMapConfigData::getBattleMapConfigDataByConfigId(battle.mapId)->hpMax;
    if (battle.battleType != BattleDataVo::BATTLETYPE_COMMON) {
        session->monsterAry = readList<MonsterInfoVo>(battle.monsterAry);
        session->hpMax = static_cast<int>(session->monsterAry.size());
        session->spaceFrame = battle.spaceFrame;
        session->targetUserId = battle.targetUserId;
        session->playSystemId = battle.playSystemId;
        session->userPetIds = battle.userPetIds;
        session->pvpUserName = battle.pvpUserName;
    }
    session->setHp(session->hpMax);

    session->sendInHeroArr = battle.heroAry;
    for (const auto& hero : battle.heroAry) {
        BattleHeroDataVo* const fighter = battleHeroDataModel->creatHeroDataVoByHeroVo(*hero);
        session->selectTowerVector.push_back(selectTowerDataModel->creatSelectTowerVo(fighter));
        session->selectTowerVector.back()->rangeNum = fighter->attRange;
    }
    return session;
}

void UserDataModel::setUserDataVo(UserDataVo* session) {
    userDataVo_ = session;
    phase_ = Phase::BUILDING;
    getBattleData();
}

void UserDataModel::getBattleData() {
    if (userDataVo_->isFirst) return dataGetOver(firstBattle(*heroModel));

    Value params{{"pveType", userDataVo_->pveType}, {"userId", userModel->userVo()->userId}};
    if (userDataVo_->isEndless)
        return remote->load(RemoteList::ENDLESSBATTLEFIELD_GETDATA, params, bind(&UserDataModel::dataGetOver));

    params.set("battleType", userDataVo_->battleType);
    params.set("pointId", userDataVo_->levelId());
    params.set("targetUserId", userDataVo_->targetUserId);
    params.set("playSystemId", userDataVo_->playSystemId);
    remote->load(RemoteList::BATTLEFIELD_GETDATA, params, bind(&UserDataModel::dataGetOver));
}

void UserDataModel::dataGetOver(const Value& reply) {
    if (!userDataVo_) return;   // the battle was left
    returnData_ = reply;
    if (const Value* const code = refusal(reply)) {
        if (userDataVo_->isEndless) {
            tellAndLeave(refusedFor(reply, Refusal::NO_ENDLESS_RUN_LEFT) ? "无法进入\n剩余次数已经用完！"
                                                                         : "进入晨曦跃失败");
            return onError();
        }
        return tellAndLeave("无法进入战斗 " + (refusedFor(reply, Refusal::IMPOSSIBLE) ? " -1" : code->asText()));
    }

    userDataVo_->pointInstanceId = reply["pointInstanceId"].asNumber();
    userDataVo_->setEnergy(reply["surplusEnergy"].asInt());
    readEndless(reply);
    chooseSkills();
    here->raise(LoadBattleResourceEvent::LOAD_RESOURCE_START, *userDataVo_);
}

// Whichever way the player closes it, there is no battle behind it.
void UserDataModel::tellAndLeave(const std::string& text) {
    const Callback<> leave = bind(&UserDataModel::onError);
    AlertModule::getInstance()->showAlert(text, {.labels = {"确定"}, .onOk = leave, .onCancel = leave});
}

void UserDataModel::onError() { everywhere->raise(UserMEvent::ExitBattleByError); }

void UserDataModel::readEndless(const Value& reply) {
    endlessBuffVOList = readEach<EndlessBuffVO>(reply["buff"]);
    userDataVo_->endlessBigSkillLockList = readEach<EndlessBigSkillLockVO>(reply["skill"]);
    readRewards(reply);
    if (reply["maxWave"].has()) userDataVo_->maxWave = reply["maxWave"].asInt();
    if (reply["killedCount"].has()) userDataVo_->setZongJiSha(reply["killedCount"].asInt());
    if (reply["currKilled"].has()) userDataVo_->setDangqianJiSha(reply["currKilled"].asInt());
}

void UserDataModel::chooseSkills() {
    auto& skills = userDataVo_->heroSkillList;
    userDataVo_->maxSlot = userDataVo_->isEndless ? MOST_ENDLESS_SKILLS : MOST_SKILLS;
    if (userDataVo_->isFirst) {
        for (const int id : FIRST_SKILLS) {
            const auto skill = make<UserSkillVO>();
            skill->skill_id = id;
            skill->skill_level = 1;
            skill->heroSkillInfo = StaticInfoManager::getInstance()->getHeroSkillInfoBySkillID(id);
            skills.push_back(skill);
            skill->skill_fieldNum = static_cast<int>(skills.size());
        }
    } else if (userDataVo_->isEndless) {
        skills = heroModel->getEndlessSkillList();
        for (const auto& skill : skills)
            if (const auto* lock = userDataVo_->getEndlessBigSkillLockVo(skill->skill_id))
                skill->enabled = lock->isOpen;
    } else {
        skills = heroModel->getHeroSlillList();
    }
}

void UserDataModel::allResourceComplete() {
    tryToEnter([this] {
        gameMapModel->enterToMap(userDataVo_->levelId());
        currentT_ = 0;
        gameClock()->after(TO_FIRST_TOWER, bind(&UserDataModel::addTowerByFrame));
    });
}

// One starting tower after the other.
void UserDataModel::addTowerByFrame() {
    if (!userDataVo_) return;
    const auto& towers = returnData_["pointData"].list();
    if (currentT_ >= towers.size()) return onCreateTowerComplete();

    gameClock()->after(TO_NEXT_TOWER, bind(&UserDataModel::addTowerByFrame));
    placeTower(towers[currentT_++]);
}

void UserDataModel::placeTower(const Value& entry) {
    const int point = entry["towerId"].asInt(), type = entry["type"].asInt(), heroId = entry["userHeroId"].asInt();
    if (!type && !heroId) return towerModel->openBuildPoint(point);

    const bool ready = userDataVo_->battleType == 2;   // there they come from the table
    const Ref<BattleHeroDataVo> hero = ready ? battleHeroDataModel->creatHeroDataVoByHeroId(heroId)
                                             : Ref(battleHeroDataModel->getHeroDataVoByUserHeroId(heroId));
    if (!hero) return towerModel->openBuildPoint(point);

    const bool attack = userDataVo_->battleType == BattleDataVo::BATTLETYPE_PVP && !userDataVo_->isDefenceType();
    if (attack && hero->lead_role) hero->heroName = userDataVo_->pvpUserName;
    if (towerModel->hasBuildPoint(point)) towerModel->creatTower(point, type, hero, entry["towerLevel"].asInt());
}

void UserDataModel::onCreateTowerComplete() {
    for (const Value& upgrade : returnData_["upgradeData"].list())
        if (const int point = upgrade["towerId"].asInt(); towerModel->heroOn(point))
            towerModel->setLeftTime(point, upgrade["leftTime"].asInt());
    gameClock()->after(TO_HUD, bind(&UserDataModel::importUserData));
}

void UserDataModel::importUserData() {
    if (userDataVo_) everywhere->raise(UserDataEvent::IMPORTUSERDATA, *userDataVo_);
}

EndlessBuffVO* UserDataModel::getEndlessBuffByType(int type) const {
    for (const auto& buff : endlessBuffVOList)
        if (buff->type == type) return buff;
    return nullptr;
}

void UserDataModel::init() {
    TimerManager::getInstance()->addPerSecondTarget(bind(&UserDataModel::perSecondHandler));
    listen(everywhere, BattleToModuleEvent::ENDLESSBUYBUFFOK, &UserDataModel::goldBuyBuffOK);
    listen(everywhere, BattleToModuleEvent::ENDLESSBUYBIGEFFECTOK, &UserDataModel::goldBuyBigEffectOK);
}

void UserDataModel::reset() {
    userDataVo_ = nullptr;
    phase_ = Phase::BUILDING;
}

}   // namespace zenka::battle
