#include "game/shops/perstigemerchantmodel.h"

#include "game/common/itemconsumetype.h"
#include "game/common/zenkaconfig.h"
#include "game/player/checkmodel.h"
#include "game/player/usermodel.h"
#include "game/tables/items.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/device/program.h"

#include <algorithm>

namespace zenka {

namespace {

// The last one comes first.
Value::List entries(const Value& reply) {
    const Value rows = reply["commList"];
    return {rows.list().rbegin(), rows.list().rend()};
}

double now() { return program()->loop->times->steady(); }

}   // namespace

void PerstigeMerchantItemVO::update(const Value& entry) {
    id = entry["gId"].asInt();
    type = entry["type"].asInt();
    count = entry["iCount"].asInt();
    currencyCount = entry["rep"].asInt();
    itemID = entry["item"].asInt();
    raise(CHANGE);
}

void PerstigeMerchantItemVO::buyed() {
    id = type = count = itemID = 0;
    raise(CHANGE);
}

void PerstigeMerchantModel::init() {
    asked_ = true;
    netCall(RemoteList::PERSTIGE_MERCHANT_INIT, bind(&PerstigeMerchantModel::onEntered));
}

void PerstigeMerchantModel::onEntered(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    data_.clear();
    for (const Value& entry : entries(reply)) {
        data_.push_back(make<PerstigeMerchantItemVO>());
        data_.back()->update(entry);
    }
    setCdTime(reply["cdTime"]);
    asked_ = false;
    everywhere->raise(PerstigeMerchantEvent::PERSTIGE_MERCHANT_INITED, reply);
    keepWatch();
}

// New goods

double PerstigeMerchantModel::remainingTime() const { return end_ ? std::max(0.0, (*end_ - now()) * 1000) : 0; }

void PerstigeMerchantModel::setCdTime(const Value& seconds) {
    end_ = now() + seconds.asInt();
    asked_ = isTimeOver();   // a server that sends nothing fresh is not asked again and again
}

void PerstigeMerchantModel::keepWatch() {
    if (isTimeOver() && !asked_) refresh();
}

void PerstigeMerchantModel::refresh() {
    const MaterialStaticInfo* const card = StaticInfoManager::getInstance()->materialStaticInfoDic[CARD];
    if (!card) return;
    const bool free = isTimeOver();
    const Value params{{"omoney", card->item_price},
                       {"newMoneyType", 11},
                       {"loginSession", ZenkaConfig::getInstance()->loginSession},
                       {"userId", userModel->userVo()->userId},
                       {"isProps", !free}};
    if (!free)
        return useIngot(CARD, ItemConsumeType::PERSTIGE_MERCHANT_REFRESH, params,
                        bind(&PerstigeMerchantModel::sendRefresh));
    asked_ = true;
    sendRefresh(params);
}

void PerstigeMerchantModel::sendRefresh(const Value& params) {
    netCall(RemoteList::PERSTIGE_MERCHANT_REFRESH, bindToTheEnd(&PerstigeMerchantModel::onRefreshed), params);
}

void PerstigeMerchantModel::onRefreshed(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    takePayment(reply);
    const Value::List fresh = entries(reply);
    if (fresh.size() > data_.size()) onEntered(reply);   // what he had bought before he came lay there no more
    for (std::size_t i = 0; i < std::min(fresh.size(), data_.size()); ++i) data_[i]->update(fresh[i]);
    setCdTime(reply["cdTime"]);
    everywhere->raise(PerstigeMerchantEvent::PERSTIGE_MERCHANT_BUY_REFRESH_RETURN, reply);
}

// Buying

void PerstigeMerchantModel::buyItem(int goodsId) {
    const auto goods = std::ranges::find(data_, goodsId, &PerstigeMerchantItemVO::id);
    netCall(RemoteList::PERSTIGE_MERCHANT_BUY_ITEM,
            bindToTheEnd(&PerstigeMerchantModel::onBought, goodsId, goods == data_.end() ? 0 : (*goods)->currencyCount),
            {{"goodsId", goodsId}, {"loginSession", ZenkaConfig::getInstance()->loginSession}});
}

// New goods may have come into its place meanwhile.
void PerstigeMerchantModel::onBought(int goodsId, int price, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    const auto placeOf = [&](int id) { return std::ranges::find(data_, id, &PerstigeMerchantItemVO::id); };
    for (const Value& entry : entries(reply))
        if (const auto place = placeOf(entry["gId"].asInt()); place != data_.end()) (*place)->update(entry);
    checkModel->insertItemToBag1(reply);
    if (const auto place = placeOf(goodsId); place != data_.end()) (*place)->buyed();
    userModel->updateUserFame(-price);
    everywhere->raise(PerstigeMerchantEvent::PERSTIGE_MERCHANT_BUY_ITEM_RETURN, reply);
}

}   // namespace zenka
