#include "game/events/activehallmodel.h"

#include "game/common/itemconsumetype.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/usermodel.h"
#include "game/tables/tables.h"

#include <algorithm>

namespace zenka {

namespace {

constexpr int OFFERS = 2;   // the hall's event with the gifts
enum OpenStatus { CLOSED = 1, OPEN, NEXT };

Ref<GiftVo> giftOf(const Value& entry) {
    return makeGift(entry["type"].asInt(), entry["itemId"].asText(), entry["itemCount"].asInt());
}

Ref<MahjongCardVo> cardOf(const Value& entry, int index) {
    const auto card = make<MahjongCardVo>();
    card->index = index;
    card->id = entry["id"].asInt();
    card->color = entry["color"].asInt();
    card->giftVo = giftOf(entry);
    return card;
}

void readTable(MahjongData& game, const Value& reply) {
    game.itemList.clear(), game.cardList.clear();
    for (const Value& entry : reply["itemList"].list()) game.itemList.push_back(giftOf(entry));
    for (const Value& entry : reply["cardList"].list())
        game.cardList.push_back(cardOf(entry, static_cast<int>(game.cardList.size())));
}

void readTurns(MahjongData& game, const Value& reply) {
    game.leftTimes = reply["leftTimes"].asInt();
    game.nextNeedCount = reply["nextNeedCount"].asInt();
    game.nextRestTime = reply["nextRestTime"].asInt();
}

}   // namespace

bool ActiveHallModel::refused(const Value& reply) {
    const Value* const code = refusal(reply);
    if (code) everywhere->raise(ActiveHallEvent::ERROR_SERVER, *code);
    return code != nullptr;
}

void ActiveHallModel::initData() {
    netCall(RemoteList::ACTIVEHALL_VIEW, bind(&ActiveHallModel::onHall), {{"type", 0}});
}

void ActiveHallModel::onHall(const Value& reply) {
    if (refused(reply)) return;
    if (activeArr.empty()) activeArr = copyOf(tables().activeHallInfoArr);
    if (const int open = reply["openActiveId"].asInt()) {
        curActiveId = open;
        const ActiveHallVo* const row = tables().getActiveHallInfoByActiveId(open);
        for (const auto& each : activeArr)
            each->openStatus = each->active_id == open                         ? OPEN
                               : row && each->active_id == row->next_active_id ? NEXT
                                                                               : CLOSED;
    }
    everywhere->raise(ActiveHallEvent::ACTIVEHALL_INIT_SUCCESS);
}

// The wheel

void ActiveHallModel::turntableInit() {
    netCall(RemoteList::ACTIVEHALL_TURNTABLE_VIEW, bind(&ActiveHallModel::onTurntable));
}

void ActiveHallModel::onTurntable(const Value& reply) {
    if (refused(reply)) return;
    turnData = make<TurntableData>();
    turnData->fill(reply);
    everywhere->raise(ActiveHallEvent::TURNTABLE_INIT_SUCCESS);
}

void ActiveHallModel::turntableLottery() {
    netCall(RemoteList::ACTIVEHALL_TURNTABLE_LOTTERY, bindToTheEnd(&ActiveHallModel::onDrawn));
}

void ActiveHallModel::onDrawn(const Value& reply) {
    if (refused(reply)) return;
    checkModel->insertItemToBag(reply);
    if (turnData) {
        for (const char* field : {"lotteryTimes", "leftLotteryTimes", "singleScore", "totalScore", "rankList"})
            turnData->set(field, reply[field]);
    }
    everywhere->raise(ActiveHallEvent::TURNTABLE_LOTTERY_SUCCESS, reply);
}

void ActiveHallModel::turntableRefreshRank() {
    netCall(RemoteList::ACTIVEHALL_TURNTABLE_REFRESH_RANK, bind(&ActiveHallModel::onRank));
}

void ActiveHallModel::onRank(const Value& reply) {
    if (!refused(reply)) everywhere->raise(ActiveHallEvent::TURNTABLE_REFRESH_RANK_SUCCESS, reply["rankList"]);
}

void ActiveHallModel::turntableGetReward() {
    netCall(RemoteList::ACTIVEHALL_TURNTABLE_GET_REWARD, bindToTheEnd(&ActiveHallModel::onRankReward));
}

void ActiveHallModel::onRankReward(const Value& reply) {
    if (refused(reply)) return;
    checkModel->insertItemToBag(reply);
    everywhere->raise(ActiveHallEvent::TURNTABLE_GET_REWARD_SUCCESS);
}

// Offers

void ActiveHallModel::offerInit() { netCall(RemoteList::ACTIVEHALL_OFFER_VIEW, bind(&ActiveHallModel::onOffers)); }

void ActiveHallModel::onOffers(const Value& reply) {
    if (refused(reply)) return;
    offData = make<OfferData>();
    offData->fill(reply);
    for (const ActiveHallRewardVo* const row : tables().getActiveHallRewardArrByIdAndPeriod(OFFERS, offData->period))
        offData->dataList.push_back(copyOf(*row));
    for (const Value& id : reply["hasGetList"].list()) {
        const auto gift = std::ranges::find(offData->dataList, id.asInt(), &ActiveHallRewardVo::reward_id);
        if (gift != offData->dataList.end()) (*gift)->isGot = true;
    }
    everywhere->raise(ActiveHallEvent::OFFER_INIT_SUCCESS);
}

void ActiveHallModel::offerGetFreeReward() {
    netCall(RemoteList::ACTIVEHALL_OFFER_GET_FREE_REWARD, bindToTheEnd(&ActiveHallModel::onFreeGift));
}

void ActiveHallModel::onFreeGift(const Value& reply) {
    if (refused(reply)) return;
    checkModel->insertItemToBag(reply);
    if (offData) offData->freeStatus = reply["freeStatus"].asInt();
    everywhere->raise(ActiveHallEvent::OFFER_GET_FREE_REWARD_SUCCESS);
}

void ActiveHallModel::offerGetReward(int rewardId) {
    netCall(RemoteList::ACTIVEHALL_OFFER_GET_REWARD, bindToTheEnd(&ActiveHallModel::onGift), {{"rewardId", rewardId}});
}

void ActiveHallModel::onGift(const Value& reply) {
    if (refused(reply)) return;
    checkModel->insertItemToBag(reply);
    if (offData) offData->freeStatus = reply["freeStatus"].asInt();
    const Value claimed = reply["hasGetList"];
    everywhere->raise(ActiveHallEvent::OFFER_GET_REWARD_SUCCESSS,
                      claimed.list().empty() ? 0 : claimed.list().back().asInt());
}

// The rebate

void ActiveHallModel::rebInit() { netCall(RemoteList::ACTIVEHALL_REBATE_VIEW, bind(&ActiveHallModel::onRebate)); }

void ActiveHallModel::onRebate(const Value& reply) {
    if (refused(reply)) return;
    rebData = make<RebateData>();
    rebData->fill(reply);
    for (const Value& entry : reply["consumeList"].list()) {
        const auto day = make<RebateEntry>();
        day->fill(entry);
        day->status = rebData->status;
        rebData->rebList.push_back(day);
    }
    everywhere->raise(ActiveHallEvent::REBATE_INIT_SUCCESS);
}

void ActiveHallModel::rebGetReward() {
    netCall(RemoteList::ACTIVEHALL_REBATE_GET_REWARD, bindToTheEnd(&ActiveHallModel::onRebatePaid));
}

void ActiveHallModel::onRebatePaid(const Value& reply) {
    if (refused(reply)) return;
    const int gold = reply["rebateTotalGold"].asInt(), premium = reply["rebateTotalOmoney"].asInt();
    if (gold > 0) userModel->updateMenoy(gold);
    if (premium > 0) userModel->updateZMenoy(premium);
    for (const Value& row : reply["itembonus"].list()) bagModel->insetItemIntoBag(BackpackModel::makeReward(row));
    if (rebData) {
        rebData->status = 1;
        for (const auto& day : rebData->rebList) day->status = 1;
    }
    everywhere->raise(ActiveHallEvent::REBATE_GET_REWARD_SUCCESS,
                      {{"money", gold}, {"oMoney", premium}, {"item", reply["rebateTotalItem"]}});
}

// The game of cards

void ActiveHallModel::mahInit() { netCall(RemoteList::ACTIVEHALL_MAHJONG_VIEW, bind(&ActiveHallModel::onCards)); }

void ActiveHallModel::onCards(const Value& reply) {
    if (refused(reply)) return;
    mahData = make<MahjongData>();
    mahData->fill(reply);
    readTable(*mahData, reply);
    everywhere->raise(ActiveHallEvent::MAHJONG_INIT_SUCCESS);
}

void ActiveHallModel::mahTurnCard(int index) {
    const Value params{{"userId", userModel->userVo()->userId}, {"index", index}};
    const int price = mahData ? mahData->nextNeedCount : 0;
    if (price == 0) return sendTurn(params);
    useIngot(TURN_ITEM, ItemConsumeType::mahjongTurncards, params, bind(&ActiveHallModel::sendTurn), price);
}

void ActiveHallModel::sendTurn(const Value& params) {
    netCall(RemoteList::ACTIVEHALL_MAHJONG_TURN_CARD, bindToTheEnd(&ActiveHallModel::onTurned), params);
}

void ActiveHallModel::onTurned(const Value& reply) {
    if (refused(reply)) return;
    const auto card = cardOf(reply["cardData"], reply["index"].asInt());
    if (mahData) readTurns(*mahData, reply);
    takePayment(reply);
    checkModel->insertItemToBag(reply);
    everywhere->raise(ActiveHallEvent::MAHJONG_TURN_CARD_SUCCESS, *card);
}

void ActiveHallModel::mahResetCard(Reset way) {
    const Value params{{"userId", userModel->userVo()->userId}, {"isPay", way == PAID}};
    if (way == FREE) return sendReset(params);
    useIngot(RESET_ITEM, ItemConsumeType::mahjongResetcards, params, bind(&ActiveHallModel::sendReset));
}

void ActiveHallModel::sendReset(const Value& params) {
    netCall(RemoteList::ACTIVEHALL_MAHJONG_RESET_CARD, bindToTheEnd(&ActiveHallModel::onReset), params);
}

void ActiveHallModel::onReset(const Value& reply) {
    if (refused(reply)) return;
    if (mahData) {
        readTable(*mahData, reply);
        readTurns(*mahData, reply);
    }
    takePayment(reply);
    everywhere->raise(ActiveHallEvent::MAHJONG_RESET_CARD_SUCCESS);
}

}   // namespace zenka
