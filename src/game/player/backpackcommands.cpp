// The bag's commands to the server, and what their replies change.
#include "game/common/itemconsumeevent.h"
#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

namespace {

Ref<ItemConusemrVO> paidAction(int action, const std::string& itemId, int count, const Value& params) {
    StaticInfoManager* const tables = StaticInfoManager::getInstance();
    BaseItemInfo* const item = tables->getBaseItemInfo(itemId);
    tables->setMallType(item);

    const auto request = make<ItemConusemrVO>();
    request->itemID = itemId;
    request->itemCount = count;
    request->ConusemrID = action;
    request->ConusemrType = item->mall_type;
    request->payparam = params;
    return request;
}

}   // namespace

// The best equipment for a hero

void BackpackModel::oneKeyExchangeEquipment(int userHeroId) {
    netCall(RemoteList::ONE_KEY_EXCHANGE_EQUIPMENT, bindToTheEnd(&BackpackModel::onWorn), {{"userHeroId", userHeroId}});
}

void BackpackModel::onWorn(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    const int userHeroId = reply["userHeroId"].asInt();
    HeroVo* const hero = heroModel->getHeroByUserHeroId(userHeroId);
    const auto mark = [&](const char* list, int status, int wearer) {
        const Value ids = reply[list];
        for (const Value& id : ids.list()) {
            auto* const piece = dynamic_cast<EquipmentVo*>(getBagItemVo(id.asText()));
            if (!piece) continue;
            piece->equipmentStatus = status;
            piece->userHeroId = wearer;
            if (hero && status) hero->changeHeroEquipment(toInt(readNumber(piece->equipType())), piece->itemSoleId);
        }
    };
    mark("wearEquip", 1, userHeroId);
    mark("takeOffEquip", 0, 0);
    everywhere->raise(BackpackDataEvent::ONE_KEY_EXCHANGE_EQUIPMENT_BACK);
}

// The best gems for a piece

void BackpackModel::oneKeyExchangeGem(const std::string& soleId) {
    netCall(RemoteList::ONE_KEY_EXCHANGE_GEM, bindToTheEnd(&BackpackModel::onGemsSet), {{"ePackageId", soleId}});
}

void BackpackModel::onGemsSet(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    const Value used = reply["delList"], back = reply["addList"];
    for (const Value& entry : used.list())   // the count comes with either sign
        if (auto* stack = dynamic_cast<BagItemVo*>(getBagItemVoByItemId(entry["itemId"].asText())))
            stack->setItemCount(std::max(0, stack->itemCount() - std::abs(entry["itemCount"].asInt())));
    for (const Value& entry : back.list()) {
        if (auto* stack = dynamic_cast<BagItemVo*>(getBagItemVoByItemId(entry["itemId"].asText())))
            stack->setItemCount(stack->itemCount() + entry["itemCount"].asInt());
        else store(makeReward(entry));
    }

    if (auto* piece = dynamic_cast<EquipmentVo*>(getBagItemVo(reply["ePackageId"].asText()))) {
        piece->equipHoleObj.clear();
        initHoleInfo(*piece, reply["ps"]);
    }
    everywhere->raise(BackpackDataEvent::ONE_KEY_EXCHANGE_GEM_BACK);
}

// More cells

void BackpackModel::sendEnlargeBag(const Callback<const Value&>& done, const BagExtendInfo& price,
                                   const Value& params) {
    enlarged_ = done;
    const auto request = paidAction(ItemConsumeType::extendGrid, price.item_id, price.item_count,
                                    {{"userId", userModel->userVo()->userId}, {"count", params["count"]}});
    request->backFun = bind(&BackpackModel::sendFun);
    everywhere->raise(ItemConsumeEvent::ITEMCONSUME_EVENT, *request);
}

void BackpackModel::sendFun(const Value& params) {
    remote->load(RemoteList::SYS_ENLARGE_BAG, params, bindToTheEnd(&BackpackModel::expandBagResult));
}

void BackpackModel::expandBagResult(const Value& reply) { enlarged_(reply); }

// Several gems become a better one

void BackpackModel::sendGemHechengPay(const Value& params) {
    composing_ = params;
    const auto request =
        paidAction(ItemConsumeType::gemHeCheng, params["itemID"].asText(), params["pay_item_count"].asInt(), params);
    request->backFun = bind(&BackpackModel::sendGemHecheng);
    everywhere->raise(ItemConsumeEvent::ITEMCONSUME_EVENT, *request);
}

void BackpackModel::sendGemHecheng(const Value& params) {
    composing_ = params;
    remote->load(RemoteList::GEM_HECHENG_ITEMS, params, bindToTheEnd(&BackpackModel::sendGemHechengOver));
}

void BackpackModel::sendGemHechengOver(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    updateItemCountById(composing_["itemID"].asText(), -composing_["useCount"].asInt());
    if (const int paid = reply["payOmoney"].asInt()) userModel->updateZMenoy(-paid);
    autoInsert(reply["addPackageList"]);
    everywhere->raise(BackpackEvent::HECHENG_SUCCESS);
}

// Selling and using: the window that asks applies the reply

void BackpackModel::sendSellBagItem(const std::string& itemInfo, const Callback<const Value&>& done) {
    remote->load(RemoteList::SYS_SELL_ITEM, {{"userId", userModel->userVo()->userId}, {"itemInfo", itemInfo}},
                 bindToTheEnd(&BackpackModel::onSold, done));
}

void BackpackModel::onSold(const Callback<const Value&>& done, const Value& reply) {
    done(reply);
    if (!reply.find("f")) updateDataToView();
}

void BackpackModel::useBagItems(const Callback<const Value&>& done, const std::string& soleId) {
    remote->load(RemoteList::USE_ITEM, {{"userId", userModel->userVo()->userId}, {"userPackageId", soleId}}, done);
}

}   // namespace zenka
