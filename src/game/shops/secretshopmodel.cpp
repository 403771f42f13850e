#include "game/shops/secretshopmodel.h"

#include "game/common/itemconsumetype.h"
#include "game/common/timemanager.h"
#include "game/player/checkmodel.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/spending/jsandas.h"
#include "game/tables/gifts.h"
#include "game/tables/items.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

namespace {

// The last one comes first.
SecretShopModel::Goods read(const Value& rows) {
    SecretShopModel::Goods goods;
    for (const Value& row : rows.list()) {
        const auto one = make<SecretShopVo>();
        one->fill(row);
        goods.insert(goods.begin(), one);
    }
    return goods;
}

}   // namespace

std::string SecretShopVo::itemName() const {
    return type == 0 ? StaticInfoManager::getInstance()->getBaseItemInfo(itemId)->item_name
                     : ItemHelp::getAssetNameById(std::to_string(type), itemId);
}

std::string SecretShopVo::itemIco() const {
    return type == 0 ? StaticInfoManager::getInstance()->getBaseItemInfo(itemId)->item_pic
                     : ItemHelp::getAssetPicById(std::to_string(type), itemId);
}

int SecretShopVo::realMoneyType() const {
    return moneyType == "100" ? GOLD : moneyType == "011" ? ALSO_PREMIUM : PREMIUM;
}

SecretShopModel::SecretShopModel() {
    paidReplies->answer(ItemConsumeType::shopRest, bind(&SecretShopModel::refreshGoodsComplete));
    paidReplies->answer(ItemConsumeType::magicShopItem, bind(&SecretShopModel::buyGoodsComplete));
}

// No window shows the goods that come by themselves, so the player doesn't wait for them.
void SecretShopModel::getInfo() {
    netCall(RemoteList::ENTER_SECRET_SHOP, bind(&SecretShopModel::onInfo), {}, {.ifModal = false});
}

void SecretShopModel::onInfo(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    commList_ = read(reply["commList"]);
    specialList_ = read(reply["specialList"]);
    wait(reply["cdTime"]);
    everywhere->raise(SecretShopEvent::GET_INFO_SUCCESS);
}

// New goods

void SecretShopModel::wait(const Value& seconds) {
    cdTime_ = seconds.asInt();
    timeManager->addSecFun(bind(&SecretShopModel::countDown));
}

void SecretShopModel::countDown() {
    if (cdTime_ > 0) {
        --cdTime_;
        everywhere->raise(SecretShopEvent::COUNT_DOWN);
    }
    if (cdTime_ != 0) return;
    timeManager->deleteSecFun(bind(&SecretShopModel::countDown));
    refreshGoods();
}

void SecretShopModel::refreshGoods(Refresh way) {
    const Value params{{"userId", userModel->userVo()->userId}, {"isProps", way == PAID}};
    if (way == FREE) return sendRefresh(params);
    useIngot(REFRESH_ITEM_ID, ItemConsumeType::shopRest, params, bind(&SecretShopModel::sendRefresh));
}

void SecretShopModel::sendRefresh(const Value& params) {
    netCall(RemoteList::REFRESH_SECRET_GOODS, bindToTheEnd(&SecretShopModel::refreshGoodsComplete), params,
            {.ifModal = params["isProps"].asFlag()});
}

void SecretShopModel::refreshGoodsComplete(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    takePayment(reply);
    commList_ = read(reply["commList"]);
    wait(reply["cdTime"]);
    everywhere->raise(SecretShopEvent::GET_INFO_SUCCESS);
}

// Buying

void SecretShopModel::buyGoods(const SecretShopVo& goods) {
    const int money = goods.realMoneyType();
    const Value params{{"userId", userModel->userVo()->userId},
                       {"goodsId", goods.goodsId},
                       {"goodsType", goods.goodsType},
                       {"moneyType", money}};
    const auto done = bindToTheEnd(&SecretShopModel::buyGoodsComplete);
    if (money == SecretShopVo::GOLD) return netCall(RemoteList::BUY_SECRET_GOODS, done, params);

    constexpr int ZONE = 1;
    const int price = userModel->priceOf(goods.itemPrice);
    if (price > userModel->userVo()->userZMenoy) return jsAndAs->AsToJsDeltaFun(price);
    jsAndAs->CousumerItemFun(ZONE, ItemConsumeType::magicShopItem, goods.itemPrice, params, done);
}

void SecretShopModel::buyGoodsComplete(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    checkModel->insertItemToBag(reply);
    if (const int gold = reply["costGold"].asInt(); gold > 0) userModel->updateMenoy(-gold);
    takePayment(reply);
    everywhere->raise(SecretShopEvent::BUY_GOODS_SUCCESS, reply["buyGoodsId"].asInt());
}

}   // namespace zenka
