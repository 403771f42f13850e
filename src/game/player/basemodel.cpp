#include "game/player/basemodel.h"

#include "game/common/itemconsumeevent.h"
#include "game/common/usermevent.h"
#include "game/player/usermodel.h"
#include "game/tables/items.h"
#include "game/tables/tables.h"

namespace zenka {

void BaseModel::updateAsset(int gold, int premium, Premium way) {
    userModel->updateMenoy(gold);
    const int change = std::max(premium, 0);
    userModel->updateZMenoy(way == SPENT ? -change : change);
}

void BaseModel::updateFame(int fame, bool set) {
    userModel->updateUserFame(fame, set ? UserModel::SET : UserModel::ADD);
}

Ref<ItemConusemrVO> paidAction(const std::string& itemId, int consumeType, const Value& params,
                               const Callback<const Value&>& send, int count) {
    const StaticInfoManager* const store = StaticInfoManager::getInstance();
    const Ref<BaseItemInfo> item = copyOf(*store->getBaseItemInfo(itemId));
    store->setMallType(item);

    const auto request = make<ItemConusemrVO>();
    request->itemID = itemId;
    request->itemCount = count;
    request->ConusemrID = consumeType;
    request->ConusemrType = item->mall_type;
    request->payparam = params;
    request->backFun = send;
    return request;
}

void BaseModel::useIngot(const std::string& itemId, int consumeType, const Value& params,
                         const Callback<const Value&>& send, int count, Question question) {
    const auto request = paidAction(itemId, consumeType, params, send, count);
    request->isPass = question == ALWAYS_ASK;
    everywhere->raise(ItemConsumeEvent::ITEMCONSUME_EVENT, *request);
}

void BaseModel::takePayment(const Value& reply) { userModel->takePayment(reply); }

int BaseModel::getIngotItemPrice(const std::string& itemId, bool discount) {
    const int price = StaticInfoManager::getInstance()->getBaseItemInfo(itemId)->z_price;
    return discount ? userModel->priceOf(price) : price;
}

void BaseModel::netCall(std::string_view key, Callback<const Value&> callback, Value params,
                        const CallOptions& options) {
    if (!params.has()) params = Value::Map();
    params.set("userId", userModel->userVo()->userId);
    remote->load(key, params, callback, options);
}

bool BaseModel::judgeNetCallSuccess(const Value& reply) {
    const Value* const code = refusal(reply);
    if (code) everywhere->raise(UserMEvent::ERROR_SERVER, *code);
    return !code;
}

}   // namespace zenka
