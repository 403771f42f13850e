#include "game/shops/mallmodel.h"

#include "game/common/activityevent.h"
#include "game/common/initevent.h"
#include "game/common/itemconsumeevent.h"
#include "game/common/timemanager.h"
#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/items.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

namespace {

constexpr int ACTIVITY = 20;

bool isForPremium(const std::string& flags) { return flags == "001" || flags == "011"; }

}   // namespace

MallItemVo::MallItemVo(const Value& row)
    : itemId(row["itemId"].asText()), type(row["type"].asInt()), leftTime(row["leftTime"].asInt()),
      tuangouCurrent(row["buyPeople"].asInt()), tuangouMax(row["totalPeople"].asInt()),
      tuangouFinish(row["buy"].asText() == "true"),
      baseInfo(StaticInfoManager::getInstance()->findBaseItemInfo(itemId)),
      isForGold_(!isForPremium(row["moneyType"].asText())), price_(row["newPrice"].asInt()),
      oprice_(row["newOprice"].asInt()) {}

std::string MallItemVo::name() const { return baseInfo ? baseInfo->item_name : _lang("mall_unknowItem"); }
int MallItemVo::new_price() const { return price_ > 0 || !baseInfo ? price_ : baseInfo->item_price; }
int MallItemVo::new_oprice() const { return oprice_ > 0 || !baseInfo ? oprice_ : baseInfo->z_price; }

MallModel::MallModel() { paidReplies->answer(ItemConsumeType::buyItem, bind(&MallModel::buyHandler)); }

void MallModel::getDataFromServer() { netCall(RemoteList::MALL_GETDATA, bind(&MallModel::onGoods)); }

void MallModel::onGoods(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    goods_.clear();
    for (const Value& row : reply["marketList"].list()) goods_.push_back(make<MallItemVo>(row));
    timeManager->addSecFun(bind(&MallModel::countDown));
    everywhere->raise(MallEvent::MALL_UPDATE_COMPLETE);
    everywhere->raise(InitEvent::INIT_TASKINFO);
}

void MallModel::countDown() {
    for (const int type : {0, 1})
        for (const auto& goods : getItemByType(type))
            if (--goods->leftTime == 0) everywhere->raise(MallEvent::MALL_UPDATE_COMPLETE);
}

MallItemVo* MallModel::getMallItemByItemId(const std::string& itemId) const {
    for (const auto& goods : goods_)
        if (goods->itemId == itemId) return goods.get();
    return nullptr;
}

MallModel::Goods MallModel::getItemByType(int type) const {
    Goods found;
    for (const auto& goods : goods_)
        if (goods->type == type && (!goods->isTimed() || goods->leftTime > 0)) found.push_back(goods);
    return found;
}

void MallModel::buy(MallItemVo* goods, int count, Order order) {
    const int money = goods->selectMoneyType;
    if (goods->cost(money) <= 0) return everywhere->raise(UserMEvent::ERROR_SERVER, int{Refusal::GONE});
    latest_ = make<Purchase>();
    latest_->goods = goods, latest_->count = count, latest_->money = money, latest_->order = order;
    const Value params{{"moneyType", money},
                       {"count", count},
                       {"discountId", goods->discountId},
                       {"itemId", goods->itemId},
                       {"type", goods->type}};
    if (money != MallItemVo::PREMIUM) return send(latest_, params);

    const auto request = make<BuyItemVO>();
    request->itemID = goods->itemId;
    request->itemCount = count;
    request->ConusemrID = ItemConsumeType::buyItem;
    request->ConusemrType = ItemConusemrVO::BAG_ITEMS;
    request->oprice = goods->new_oprice();
    request->payparam = params;
    request->backFun = bind(&MallModel::send, latest_);
    everywhere->raise(ItemConsumeEvent::BUY_ITEMCONSUME_EVENT, *request);
}

// Each reply is booked for what it was asked for, whatever is bought meanwhile.
void MallModel::send(const Ref<Purchase>& purchase, const Value& params) {
    netCall(RemoteList::MALL_BUY, bindToTheEnd(&MallModel::book, purchase), params);
}

void MallModel::buyHandler(const Value& reply) {
    if (latest_) book(latest_, reply);
}

void MallModel::book(const Ref<Purchase>& purchase, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    const int total = purchase->goods->cost(purchase->money) * purchase->count;
    switch (purchase->money) {
    case MallItemVo::GOLD: userModel->updateMenoy(-total); break;
    case MallItemVo::COUPONS: userModel->updateScore(-total); break;
    case MallItemVo::PREMIUM: userModel->updateZMenoy(-userModel->priceOf(total)); break;
    }
    bagModel->autoInsert(reply["userPackageItemBeans"]);
    if (purchase->order == FOR_WORKSHOP) {
        std::string piece;
        for (const Value& row : reply["userPackageItemBeans"].list())
            if (row["itemType"].asInt() == ItemType::EQUIPMENT) piece = row["userPackageId"].asText();
        everywhere->raise(MallEvent::MALL_BUY_EQUIP, piece);
    }
    everywhere->raise(MallEvent::MALL_BUY_COMPELTE, reply);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, ACTIVITY, 1);
}

}   // namespace zenka
