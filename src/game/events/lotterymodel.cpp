#include "game/events/lotterymodel.h"

#include "game/common/activityevent.h"
#include "game/common/feedevent.h"
#include "game/common/initevent.h"
#include "game/common/itemconsumetype.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/events.h"
#include "game/tables/tables.h"

namespace zenka {

namespace {

constexpr int LOTTERY_ACTIVITY = 2, FREE_A_DAY = 2, PLACES = 5, LUCKY = 10;
constexpr const char* LOTTERY_FEED = "18";

bool isPurse(const std::string& itemId) { return itemId == "1120042" || itemId == "1120043" || itemId == "1120044"; }

std::vector<LotteryPrizeVo> prizesOf(const Value& ids) {
    std::vector<LotteryPrizeVo> ring;
    for (const Value& id : ids.list()) ring.push_back({id.asInt()});
    return ring;
}

std::vector<RankVo> ranks(const Value& rows) {
    std::vector<RankVo> all;
    for (const Value& row : rows.list()) all.push_back({row["userName"].asText(), row["luckValue"].asInt()});
    return all;
}

}   // namespace

const LotteryPrizeInfo* LotteryPrizeVo::lotteryPrizeInfo() const { return tables().LoginPrizeDataInfoDic[id]; }
const BaseItemInfo* LotteryPrizeVo::baseItemInfo() const {
    const LotteryPrizeInfo* const row = lotteryPrizeInfo();
    return row ? row->info() : nullptr;
}

const LotteryRankStepInfo* RankIconVo::rankStepInfo() const { return tables().rankPrizeDataInfoDic[rankListNum]; }
const BaseItemInfo* RankIconVo::baseItemInfo() const {
    const LotteryRankStepInfo* const row = rankStepInfo();
    return row ? tables().getBaseItemInfo(row->get("item_id" + std::to_string(rankId)).asText()) : nullptr;
}

LotteryModel::LotteryModel() {
    paidReplies->answer(ItemConsumeType::clickLottery, bind(&LotteryModel::starLotteryDataComplete));
    listen(everywhere, InitEvent::NEW_DAY, &LotteryModel::resetFreeTimes);
}

int LotteryModel::itemCount() const { return static_cast<int>(bagModel->getBagItemCountByItemId(LOTTERY_ITEM)); }

bool LotteryModel::refused(const Value& reply) {
    const Value* const code = refusal(reply);
    if (code) everywhere->raise(LotteryEvent::ERROR_SERVER, *code);
    return code != nullptr;
}

void LotteryModel::initData() { netCall(RemoteList::INIT_LOGINLOTTERY, bind(&LotteryModel::onData)); }

void LotteryModel::onData(const Value& reply) {
    if (refused(reply)) return;
    prizeId = reply["prizeId"].asInt();
    loginCount = reply["loginCount"].asInt();
    freeCount = reply["freeLotteryCount"].asInt();
    luckyValue = reply["userLuckValue"].asInt();
    if (reply["rankId"].has()) rankId = reply["rankId"].asInt();
    rankIconVec.clear();
    for (int place = 1; place <= PLACES; ++place) rankIconVec.push_back({place, prizeId});
    rankVec = ranks(reply["rankList"]);
    lotteryPrizeVec = prizesOf(reply["itemList"]);
    everywhere->raise(LotteryEvent::INIT_DATA_SUCCESS);
}

void LotteryModel::startLottery() {
    const Value params{{"userId", userModel->userVo()->userId}};
    if (freeCount > 0) return send(params);
    useIngot(LOTTERY_ITEM, ItemConsumeType::clickLottery, params, bind(&LotteryModel::send));
}

void LotteryModel::send(const Value& params) {
    netCall(RemoteList::START_LOTTERY, bindToTheEnd(&LotteryModel::starLotteryDataComplete), params);
}

void LotteryModel::starLotteryDataComplete(const Value& reply) {
    if (refused(reply)) return;
    luckyValue = reply["luckValue"].asInt();
    targetId = reply["itemId"].asInt();
    if (reply["freeLotteryCount"].has()) freeCount = reply["freeLotteryCount"].asInt();
    else if (!reply["payOmoney"].asInt()) bagModel->updateItemCountById(LOTTERY_ITEM, -1);   // a slip has paid
    const Value reward = reply["itemReward"];
    prize_ = BackpackModel::makeReward({{"userPackageId", reward["userPackageId"]},
                                        {"itemId", reply["itemId"]},
                                        {"itemType", reward["itemType"]},
                                        {"itemCount", 1}});
    prizeGold_ = reward["money"].asInt();
    tmplotteryPrizeVec = prizesOf(reply["itemList"]);
    rankVec = ranks(reply["rankList"]);
    takePayment(reply);
    everywhere->raise(LotteryEvent::LOTTERY_SUCCESS);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, LOTTERY_ACTIVITY, 1);
    if (luckyValue >= LUCKY) everywhere->raise(FeedEvent::FEED_SEND, LOTTERY_FEED);
}

void LotteryModel::addPrizeTobag() {
    const Ref<BaseItemVo> prize = std::exchange(prize_, nullptr);
    if (!prize) return;
    if (isPurse(prize->itemStaticId())) userModel->updateMenoy(prizeGold_);
    else bagModel->insetItemIntoBag(prize);
}

void LotteryModel::resetFreeTimes() { freeCount = FREE_A_DAY; }

// The luckiest

void LotteryModel::refreshRank() { netCall(RemoteList::UPDATE_RANKLIST, bind(&LotteryModel::onRank)); }

void LotteryModel::onRank(const Value& reply) {
    if (refused(reply)) return;
    rankVec = ranks(reply["rankList"]);
    everywhere->raise(LotteryEvent::REFRESH_RANK_SUCCESS);
}

void LotteryModel::getPrize() { netCall(RemoteList::GET_PRIZE, bindToTheEnd(&LotteryModel::onPrize)); }

void LotteryModel::onPrize(const Value& reply) {
    if (refused(reply)) return;
    rankId = 0;
    const Value count = reply["count"];
    bagModel->insetItemIntoBag(BackpackModel::makeReward({{"userPackageId", reply["userPackageId"]},
                                                          {"itemId", reply["itemId"]},
                                                          {"itemType", reply["itemType"]},
                                                          {"itemCount", count}}));
    everywhere->raise(LotteryEvent::GET_PRIZE_SUCCESS,
                      tables().itemName(reply["itemId"].asText()) + "+" + count.asText());
}

}   // namespace zenka
