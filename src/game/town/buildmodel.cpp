/*
 * Keeps the player's buildings, one of each type, and carries out what the server grants for them:
 * upgrades, water for the life tree, and its gold. Each request has a reply handler that first
 * checks for success, then changes the user, the queues or the building, and raises events for the
 * rest of the game. The gold runs by itself once addTimer was called, with a counter of seconds
 * and a flag that keeps a second automatic claim from starting while one is open.
 */
#include "game/town/buildmodel.h"

#include "game/common/activityevent.h"
#include "game/common/guiderevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/stagemessageevent.h"
#include "game/common/timemanager.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/staticinfomanager.h"
#include "game/tables/town.h"
#include "game/town/buildevent.h"
#include "game/town/buildqueuemodel.h"
#include "runtime/files/json.h"

namespace zenka {

namespace {

constexpr int USUAL_PERIOD = 600;              // of the life tree's gold, when the server names none
constexpr int UPGRADES = 28, WATERINGS = 23;   // among the day's activities

}   // namespace

// The reply to a watering can also come by way of the paid replies, so both ways end in the same
// handler.
BuildModel::BuildModel() {
    paidReplies->answer(ItemConsumeType::treeBuffItem, bind(&BuildModel::useEffectItemHandler));
}

BuildVo* BuildModel::getBuildVo(int type) const {
    const auto found = std::ranges::find(buildVect_, type, [](const Ref<BuildVo>& vo) { return vo->buildType; });
    return found == buildVect_.end() ? nullptr : found->get();
}

int BuildModel::buildLevel(int type) const {
    const BuildVo* const building = getBuildVo(type);
    return building ? building->buildLevel : 0;
}

// The value stands under the key "6" in the JSON text of the tree's info. It is parsed anew on
// each call, so it follows the tree's level without a cache to refresh.
int BuildModel::baseBuildPower() const {
    const BuildVo* const tree = getBuildVo(BuildVo::LIFE_TREE);
    return tree ? readJson(tree->buildInfoVo()->ps)["6"].asInt() : 0;
}

void BuildModel::addBuildVo(const Ref<BuildVo>& vo, bool isLast) {
    if (getBuildVo(vo->buildType)) return;

    buildVect_.push_back(vo);
    // Raised after the building was added, so that listeners find the last one too.
    if (isLast) everywhere->raise(BuildEvent::UPDATE_INITBUILD_DATA);
}

// Upgrades

void BuildModel::sendUpBuildingMsg(const Value& request) {
    const int type = request["buildType"].asInt();
    netCall(RemoteList::SYS_CONSTRUCT_UP, bindToTheEnd(&BuildModel::onUpgraded, type, request["useMoney"].asNumber()),
            {{"type", type}, {"userBuildingId", request["userBuildingId"]}});
}

// The cost comes from the request, as bound when it was sent. The order below matters: the queue
// is brought up to date before the building rises, and the user's experience comes last because
// rise() compares the reply with the old value.
void BuildModel::onUpgraded(int type, double cost, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    userModel->updateMenoy(-cost);
    BuildVo* const building = getBuildVo(type);
    if (building) building->buildRemainTime = reply["cdTime"].asInt();
    buildQueueModel->useQueue(reply);
    if (building) rise(*building, reply);
    const Value levelUp = reply["levelUpObj"];
    if (reply["exp"].has())
        userModel->updateExp(reply["exp"].asNumber(), levelUp.has() ? levelUp["level"].asInt() : -1, levelUp);
    // Reached after a granted upgrade even if the reply carried no experience.
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, UPGRADES, 1);
}

void BuildModel::rise(BuildVo& building, const Value& reply) {
    building.buildState = 0;
    ++building.buildLevel;
    everywhere->raise(BuildEvent::BUILD_LEVEL_UP, building);
    everywhere->raise(GuiderEvent::CHECK);

    const StaticInfoManager* const store = StaticInfoManager::getInstance();
    // Looked up with the level already raised, so the message names the new one. A level without a
    // row gives no message, but BUILD_UPDATE is still raised.
    if (const BuildingInfo* const row = store->buildingInfo[building.buildType][building.buildLevel]) {
        // With a new level of the player his experience starts again.
        const int gained = std::max(0, toInt(reply["exp"].asNumber() - userModel->userVo()->userExp));
        everywhere->raise(StageMessageEvent::SEND_MESSAGE,
                          row->building_name + _lang("tree_levelUpComplete") + "！EXP+" + std::to_string(gained));
    }
    everywhere->raise(BuildEvent::BUILD_UPDATE, building);
}

// Water for the life tree

void BuildModel::useEffectItem() {
    useIngot(buildItemId, ItemConsumeType::treeBuffItem, {{"itemId", buildItemId}}, bind(&BuildModel::sendEffectItem));
}

void BuildModel::sendEffectItem(const Value& params) {
    remote->load(RemoteList::SYS_BANK_EFFECT_ITEM_USE, params, bindToTheEnd(&BuildModel::useEffectItemHandler));
}

void BuildModel::useEffectItemHandler(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    buildItemCd = reply["treeItemLeftTime"].asInt();
    takePayment(reply);
    everywhere->raise(BuildEvent::UPDATE_ITEM);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, WATERINGS, 1);
}

// The life tree's gold

void BuildModel::addTimer() { timeManager->addSecFun(bind(&BuildModel::countGold)); }

void BuildModel::countGold() {
    // With a period of 600 the claim goes out on the 601st second. At the initial 0 it goes out on
    // the first. Seconds are still counted while a claim is open, but the answer sets them back to
    // 0.
    if (++grown_ <= getRewardTime || claiming_) return;

    grown_ = 0;
    sendGetPrizeMoneyMsg();
}

void BuildModel::sendGetPrizeMoneyMsg() {
    const BuildVo* const tree = getBuildVo(BuildVo::LIFE_TREE);
    if (!tree) return;

    // Set only once the tree is known to exist. Without a request no answer would come to clear
    // the flag, and the timer would never claim again.
    claiming_ = true;
    netCall(RemoteList::SYS_GETBUILD_MONEY, bindToTheEnd(&BuildModel::onGold),
            {{"isLogin", 0}, {"userBuildingId", tree->userBuildingId}}, {.ifModal = false});
}

void BuildModel::onGold(const Value& reply) {
    // Cleared before the reply is judged, so that a refusal does not stop later claims.
    claiming_ = false;
    grown_ = 0;
    if (!judgeNetCallSuccess(reply)) {
        if (getRewardTime <= 0) getRewardTime = USUAL_PERIOD;   // or it would ask again every second
        return;
    }

    const Value& period = reply["productMoneyTime"];
    // The server can change the period with each payment. A reply without one brings back the
    // usual period, not the last one named.
    getRewardTime = period.has() ? period.asInt() : USUAL_PERIOD;
    userModel->updateMenoy(reply["productMoney"].has() ? reply["productMoney"].asNumber() : 0);
    if (const int played = reply["todayTotalLoginTime"].asInt(); played > 0) userModel->setTodayTotalLoginTime(played);
}

}   // namespace zenka
