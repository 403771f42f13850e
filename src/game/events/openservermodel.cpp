#include "game/events/openservermodel.h"

#include "game/common/activityevent.h"
#include "game/common/initevent.h"
#include "game/common/itemconsumetype.h"
#include "game/events/openserverevent.h"
#include "game/player/checkmodel.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/spending/jsandas.h"
#include "game/tables/tables.h"

namespace zenka {

// Rewards of which each is claimed by its id. The reply lists all that were claimed, the new one last.
struct OpenServerModel::Claim {
    std::string_view key;
    const char* claimed;
    const EventName<int>& event;
};
const OpenServerModel::Claim OpenServerModel::LEVEL{RemoteList::OPEN_SERVER_GET_LVGROW_REWARD, "hasGetLvList",
                                                    OpenServerEvent::GET_LEVELGROW_REWARD_SUCCESS};
const OpenServerModel::Claim OpenServerModel::INVITE{RemoteList::OPEN_SERVER_GET_FRIENDINVITE_REWARD,
                                                     "hasGetInviteList",
                                                     OpenServerEvent::GET_FRIENDINVITE_REWARD_SUCCESS};
const OpenServerModel::Claim OpenServerModel::CHARGE{RemoteList::OPEN_SERVER_GET_TOTALCHARGE_REWARD, "hasGetBuyList",
                                                     OpenServerEvent::GET_TOTALCHARGE_REWARD_SUCCESS};

namespace {

constexpr int DAILY_CHARGE_ACTIVITY = 25;
constexpr int ZONE = 1;   // of the payment

}   // namespace

OpenServerModel::OpenServerModel() {
    listen(everywhere, InitEvent::NEW_DAY, &OpenServerModel::resetDailyCharge);
    paidReplies->answer(ItemConsumeType::limitBuy, bind(&OpenServerModel::buyLimitGoodsComplete));
}

OpenServerRewards OpenServerModel::rewards(int type, const Value& claimed) {
    OpenServerRewards& all = rewards_[type];
    if (all.empty())
        for (const auto* const row : tables().getOpenServerRewardByActiveId(type)) all.push_back(copyOf(*row));
    for (const auto& reward : all)
        if (std::ranges::count(claimed.list(), Value(reward->reward_id))) reward->isGot = true;
    return all;
}

OpenServerRewardInfo* OpenServerModel::onlyReward(int type, int status) {
    const OpenServerRewards all = rewards(type);
    if (all.empty()) return nullptr;
    all.front()->isGot = status == 1;
    return all.front();
}

void OpenServerModel::initData() { netCall(RemoteList::OPEN_SERVER_VIEW, bind(&OpenServerModel::onData)); }

void OpenServerModel::onData(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    const Value &invite = reply["invite"], &levels = reply["lvGrow"], &charge = reply["charge"],
                &ranks = reply["rankList"];
    friendInviteData_ = {.isOpen = invite["isInviteOpen"] == 1,
                         .dataList = rewards(FRIEND_INVITE, invite[INVITE.claimed]),
                         .count = invite["inviteCount"].asInt()};
    levelGrowData_ = {.isOpen = levels["isLvGrowOpen"] == 1,
                      .dataList = rewards(LEVEL_GROW, levels[LEVEL.claimed]),
                      .lv = userModel->userVo()->userLv};
    totalChargeData_ = {.isOpen = charge["isBuyOpen"] == 1,
                        .dataList = rewards(TOTAL_CHARGE, charge[CHARGE.claimed]),
                        .oZmoney = charge["chargeValue"].asNumber()};
    rushRankData_ = {.lvRewardList = rewards(LEVEL_RANK),
                     .arenaRewardList = rewards(ARENA_RANK),
                     .huntRewardList = rewards(HUNT_RANK),
                     .pvcRewardList = rewards(FIRST_KILLS),
                     .LvList = ranks["userLvList"],
                     .arenaList = ranks["arenaList"],
                     .huntList = ranks["huntList"],
                     .pvcList = ranks["pvcList"]};
    everywhere->raise(OpenServerEvent::INIT_DATA_SUCCESS);
}

void OpenServerModel::setFirstGot(int status) { firstChargeData_ = onlyReward(FIRST_CHARGE, status); }

void OpenServerModel::setDailyFirstCharge(double amount, int status) {
    dailyChargeData_ = onlyReward(DAILY_CHARGE, status);
    userModel->updateDailyChargeOmoney(amount, UserModel::SET);
}

void OpenServerModel::resetDailyCharge() {
    if (dailyChargeData_) dailyChargeData_->isGot = false;
    userModel->updateDailyChargeOmoney(0, UserModel::SET);
}

// Claims

void OpenServerModel::getLevelGrowReward(int rewardId) { claim(LEVEL, rewardId); }
void OpenServerModel::getFriendInviteReward(int rewardId) { claim(INVITE, rewardId); }
void OpenServerModel::getTotalChargeReward(int rewardId) { claim(CHARGE, rewardId); }

void OpenServerModel::claim(const Claim& kind, int rewardId) {
    netCall(kind.key, bindToTheEnd(&OpenServerModel::onClaimed, std::cref(kind)), {{"rewardId", rewardId}});
}

void OpenServerModel::onClaimed(const Claim& kind, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    checkModel->insertItemToBag(reply);
    const auto& claimed = reply[kind.claimed].list();
    everywhere->raise(kind.event, claimed.empty() ? 0 : claimed.back().asInt());
}

void OpenServerModel::getFirstChargeReward() {
    netCall(RemoteList::OPEN_SERVER_GET_FIRSTCHARGE_REWARD, bindToTheEnd(&OpenServerModel::onFirstCharge));
}

void OpenServerModel::onFirstCharge(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    checkModel->insertItemToBag(reply);
    if (firstChargeData_) firstChargeData_->isGot = true;
    everywhere->raise(OpenServerEvent::GET_FIRSTCHARGE_REWARD_SUCCESS);
}

void OpenServerModel::getDailyChargeReward() {
    netCall(RemoteList::OPEN_SERVER_GET_DAILY_CHARGE_REWARD, bindToTheEnd(&OpenServerModel::onDailyCharge));
}

void OpenServerModel::onDailyCharge(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    checkModel->insertItemToBag(reply);
    if (dailyChargeData_) dailyChargeData_->isGot = true;
    everywhere->raise(OpenServerEvent::GET_DAILY_CHARGE_REWARD_SUCCESS);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, DAILY_CHARGE_ACTIVITY, 1);
}

// Goods that are cheap for a time

void OpenServerModel::viewLimitGoods() {
    netCall(RemoteList::OPEN_SERVER_VIEW_LIMIT_GOODS, bind(&OpenServerModel::onGoods));
}

void OpenServerModel::onGoods(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    if (limitBuyData_.empty()) limitBuyData_ = copyOf(tables().limitGoodsInfoArr);
    for (const Value& state : reply["goods"].list())
        for (const auto& goods : limitBuyData_)
            if (state["goodsId"] == goods->id && state["isBuy"] == 1) goods->isBuy = true;
    everywhere->raise(OpenServerEvent::VIEW_LIMIT_GOODS_SUCCESS);
}

void OpenServerModel::buyLimitGoods(LimitGoodsInfo* goods) {
    buying_ = goods;
    const UserVo& user = *userModel->userVo();
    const int price = toInt(goods->omoney), forThePlayer = userModel->priceOf(price);
    if (forThePlayer > user.userZMenoy) return jsAndAs->AsToJsDeltaFun(forThePlayer);
    jsAndAs->CousumerItemFun(ZONE, ItemConsumeType::limitBuy, price, {{"userId", user.userId}, {"goodsId", goods->id}},
                             bindToTheEnd(&OpenServerModel::onBought, goods));
}

void OpenServerModel::buyLimitGoodsComplete(const Value& reply) { onBought(buying_, reply); }

void OpenServerModel::onBought(LimitGoodsInfo* goods, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    checkModel->insertItemToBag(reply);
    userModel->takePayment(reply);
    if (goods) everywhere->raise(OpenServerEvent::BUY_LIMIT_GOODS_SUCCESS, *goods);
}

}   // namespace zenka
