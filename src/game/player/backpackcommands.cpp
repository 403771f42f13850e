// The bag's commands to the server, and what their replies change.
#include "game/common/itemconsumeevent.h"
#include "game/common/stagemessageevent.h"
#include "game/common/usermevent.h"
#include "game/player/attributehelp.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

// The best equipment for a hero

void BackpackModel::oneKeyExchangeEquipment(int userHeroId) {
    netCall(RemoteList::ONE_KEY_EXCHANGE_EQUIPMENT, bindToTheEnd(&BackpackModel::onWorn), {{"userHeroId", userHeroId}});
}

void BackpackModel::onWorn(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    const auto mark = [&](const char* list, int status, int wearer) {
        const Value ids = reply[list];
        for (const Value& id : ids.list()) {
            auto* const piece = dynamic_cast<EquipmentVo*>(getBagItemVo(id.asText()));
            if (!piece) continue;
            piece->equipmentStatus = status;
            const int before = std::exchange(piece->userHeroId, wearer);
            if (!status) continue;
            const int slot = toInt(readNumber(piece->equipType()));
            heroModel->updateHeroEquip(before, "", slot);   // somebody at home may have lent it
            heroModel->updateHeroEquip(wearer, piece->itemSoleId, slot);
            everywhere->raise(StageMessageEvent::SEND_MESSAGE,
                              StaticInfoManager::getInstance()->itemName(piece->itemStaticId()) + " " +
                                  attributeText(AttributeHelp::getAttributeArr(piece)));
        }
    };
    mark("wearEquip", 1, reply["userHeroId"].asInt());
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
    useIngot(price.item_id, ItemConsumeType::extendGrid,
             {{"userId", userModel->userVo()->userId}, {"count", params["count"]}}, bind(&BackpackModel::sendFun),
             price.item_count);
}

void BackpackModel::sendFun(const Value& params) {
    remote->load(RemoteList::SYS_ENLARGE_BAG, params, bindToTheEnd(&BackpackModel::expandBagResult));
}

void BackpackModel::expandBagResult(const Value& reply) { enlarged_(reply); }

// Several gems become a better one

// The player has some of them, "useCount", and buys the others.
void BackpackModel::sendGemHechengPay(const Value& params) {
    composing_ = params;
    useIngot(params["itemID"].asText(), ItemConsumeType::gemHeCheng, params, bind(&BackpackModel::sendGemHecheng),
             params["useCount"].asInt() + params["pay_item_count"].asInt());
}

void BackpackModel::sendGemHecheng(const Value& params) {
    remote->load(RemoteList::GEM_HECHENG_ITEMS, params, bindToTheEnd(&BackpackModel::onComposed, params));
}

void BackpackModel::sendGemHechengOver(const Value& reply) { onComposed(composing_, reply); }

void BackpackModel::onComposed(const Value& asked, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    updateItemCountById(asked["itemID"].asText(), -asked["useCount"].asInt());
    takePayment(reply);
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
    if (!refusal(reply)) updateDataToView();
}

void BackpackModel::useBagItems(const Callback<const Value&>& done, const std::string& soleId) {
    remote->load(RemoteList::USE_ITEM, {{"userId", userModel->userVo()->userId}, {"userPackageId", soleId}}, done);
}

}   // namespace zenka
