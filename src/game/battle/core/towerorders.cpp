// The session, third part: the player's orders for towers. They are carried out at once; a sale waits for the server.
#include "game/battle/core/battleherodata.h"
#include "game/battle/core/field.h"
#include "game/battle/core/userdatamodel.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/remote/remotelist.h"
#include "game/resources/languagemanager.h"
#include "game/resources/soundmanager.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka::battle {

namespace {

// The server has refused; what was built stays.
void tellRefusal(const Value& code) {
    switch (code.asInt()) {
    case Refusal::WRONG_TOWER: return tell(_lang("fight_heroTowerErr"));
    case Refusal::TOWER_PLACE_CLOSED: return tell(_lang("fight_pointUnopenErr"));
    case Refusal::HERO_NOT_FREE: return tell(_lang("fight_heroUsed"));
    case Refusal::TOO_LITTLE_ENERGY: return tell(_lang("fight_noNengliang"));
    default: return tell("unknow error:" + code.asText());
    }
}

}   // namespace

// What the server is told with everything in a battle.
Value UserDataModel::order() const {
    return {{"pveType", userDataVo_->pveType},
            {"userId", userModel->userVo()->userId},
            {"battleType", userDataVo_->battleType},
            {"pointInstanceId", userDataVo_->pointInstanceId}};
}

void UserDataModel::needCreatTower(int point, int towerConfigId, BattleHeroDataVo* hero, const std::string& voice,
                                   int draggedFrom) {
    if (draggedFrom && towerModel->heroOn(draggedFrom)) towerModel->sellTower(draggedFrom);
    if (const Ref<BattleHeroDataVo> other = towerModel->heroOn(point)) {   // the two change places
        towerModel->sellTower(point);
        if (draggedFrom) towerModel->creatTower(draggedFrom, other->enabledTowerIdVector.front(), other);
    }
    towerModel->creatTower(point, towerConfigId, hero);

    const Value params = order();
    params.set("userHeroId", hero->userHeroId);
    params.set("towerType", towerConfigId);
    params.set("towerId", point);
    remote->load(userDataVo_->isEndless ? RemoteList::ENDLESSBATTLEFIELD_BUILDTOWER
                                        : RemoteList::BATTLEFIELD_BUILDTOWER,
                 params, bind(&UserDataModel::buildTowerCheck));
    if (voice.empty()) return;
    SoundManager::getInstance()->stopAllSound();
    SoundManager::getInstance()->playSound(voice);
}

void UserDataModel::buildTowerCheck(const Value& reply) {
    if (const Value* const code = refusal(reply)) return tellRefusal(*code);
    everywhere->raise(UserDataEvent::CHANGE_FIGHT_VALUE);
}

void UserDataModel::oneKeyAddAllTower() {
    Value::List placed;
    int last = 0;   // the point at which the walk ends
    const auto& heroes = battleHeroDataModel->battleHeroDataObj();
    auto hero = heroes.begin();
    for (const int point : towerModel->buildPoints()) {
        last = point;
        if (towerModel->heroOn(point)) continue;
        while (hero != heroes.end() && (*hero)->isUsed()) ++hero;
        if (hero == heroes.end()) break;
        const int type = (*hero)->enabledTowerIdVector.front();
        towerModel->creatTower(point, type, *hero);
        placed.push_back({{"userHeroId", (*hero)->userHeroId}, {"towerType", type}, {"towerId", point}});
    }
    if (placed.empty()) return;
    SoundManager::getInstance()->playSound("tower_build");

    const Value params = order();
    params.set("userHeroId", placed.back()["userHeroId"]);
    params.set("towerType", placed.back()["towerType"]);
    params.set("towerId", last);
    params.set("sendTowerData", placed);
    remote->load(RemoteList::BATTLEFIELD_BUILDTOWER_ONEKEY, params, bind(&UserDataModel::onAllBuilt));
}

void UserDataModel::onAllBuilt(const Value& reply) {
    buildTowerCheck(reply);
    if (!refusal(reply)) everywhere->raise(UserDataEvent::ESCSHOWTOWER);
}

void UserDataModel::needSellTower(int point) {
    soldPoint_ = point;
    const Value params = order();
    params.set("towerId", point);
    remote->load(userDataVo_->isEndless ? RemoteList::ENDLESSBATTLEFIELD_SELLTOWER : RemoteList::BATTLEFIELD_SELLTOWER,
                 params, bind(&UserDataModel::sellTowerHandler));
}

void UserDataModel::sellTowerHandler(const Value& reply) {
    if (!userDataVo_ || refusal(reply)) return;
    towerModel->sellTower(soldPoint_);
    userDataVo_->setEnergy(userDataVo_->energy() + reply["addEnergy"].asInt());
    userModel->updateMenoy(reply["addMoney"].asInt());
    tell(_lang("fight_sellTowerComplete"));
    everywhere->raise(UserDataEvent::CHANGE_FIGHT_VALUE);
    SoundManager::getInstance()->playSound("tower_sell");
}

}   // namespace zenka::battle
