#include "game/events/giftcentermodel.h"

#include "game/common/giftcenterevent.h"
#include "game/common/initevent.h"
#include "game/common/usermevent.h"
#include "game/player/checkmodel.h"
#include "game/tables/items.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

namespace {

std::string namesOf(const Gifts& gifts) {   // "金币+5000、热汤面+1"
    std::string text;
    for (const auto& gift : gifts) {
        const std::string name = gift->itemType == GiftVo::ITEM
                                     ? StaticInfoManager::getInstance()->itemName(gift->itemId)
                                     : ItemHelp::getAssetNameById(std::to_string(gift->itemType));
        text += (text.empty() ? "" : "、") + name + "+" + numberText(gift->itemCount);
    }
    return text;
}

}   // namespace

GiftCenterModel::GiftCenterModel() {
    listen(everywhere, InitEvent::INIT_UPDATASERVER_TIMER, &GiftCenterModel::getInfo);
    listen(everywhere, UserMEvent::UPDATE_USER_VIP, &GiftCenterModel::onVip);
}

void GiftCenterModel::getInfo() { netCall(RemoteList::GET_GIFT_INFO, bind(&GiftCenterModel::onInfo)); }

// The grade's own pack comes on the day on which he reaches it.
void GiftCenterModel::onVip() {
    if (packs_) getInfo();   // a login asks by itself
}

void GiftCenterModel::onInfo(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    packs_.emplace();
    for (const Value& row : reply["rewardList"].list()) {
        const auto pack = make<GiftPackVo>();
        pack->packId = row["rewardType"].asInt();
        pack->packLv = row["rewardId"].asInt();
        pack->items = row["rewardItem"].asText();
        pack->itemsCount = row["rewardItemNum"].asText();
        pack->assets = row["rewardAssets"].asText();
        pack->assetsCount = row["rewardAssetsNum"].asText();
        packs_->push_back(pack);
    }
    if (const Value& arena = reply["arenaReward"]; arena.has()) {
        const auto pack = make<GiftPackVo>();
        pack->packId = ARENA;
        pack->assets = "1";   // gold
        pack->assetsCount = arena["money"].asText();
        packs_->push_back(pack);
    }
    checkHasGift();
    everywhere->raise(GiftCenterEvent::GET_INFO_SUCCESS);
}

void GiftCenterModel::getGift(const GiftPackVo* pack) {
    curVo_ = pack;
    netCall(RemoteList::GET_GIFT, bindToTheEnd(&GiftCenterModel::getGiftComplete),
            {{"rewardType", pack->packId}, {"rewardId", pack->packLv}});
}

void GiftCenterModel::getGiftComplete(const Value& reply) {
    if (!judgeNetCallSuccess(reply) || !curVo_) return;

    checkModel->insertItemToBag(reply);
    gone(curVo_->packId, curVo_->packLv);
    everywhere->raise(GiftCenterEvent::GET_GIFT_SUCCESS, {.msg = namesOf(curVo_->gifts()),
                                                          .packId = curVo_->packId,
                                                          .type = reply["rewardClass"].asInt(),
                                                          .rank = reply["rankId"].asInt()});
}

void GiftCenterModel::gone(int packId, int packLv) {
    if (!packs_) return;
    const auto pack = std::ranges::find_if(
        *packs_, [&](const auto& each) { return each->packId == packId && each->packLv == packLv; });
    if (pack != packs_->end()) packs_->erase(pack);
    checkHasGift();
}

void GiftCenterModel::checkHasGift() {
    if (packs_) everywhere->raise(packs_->empty() ? GiftCenterEvent::HAS_NO_GIFT : GiftCenterEvent::HAS_UNGET_GIFT);
}

}   // namespace zenka
