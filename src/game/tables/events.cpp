#include "game/tables/events.h"

#include "game/tables/items.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

namespace {

BaseItemInfo* item(const Key& id) { return StaticInfoManager::getInstance()->getBaseItemInfo(id); }

} // namespace

// Of a hero, fish or pet the amount is its id, and there is one of it.
Gifts OpenServerRewardInfo::gifts() const {
    Gifts gifts;
    addAssets(gifts, reward_assets, reward_assets_num);
    for (const auto& gift : gifts) {
        if (gift->itemType != GiftVo::HERO && gift->itemType != GiftVo::FISH && gift->itemType != GiftVo::PET) continue;
        gift->itemId = numberText(gift->itemCount);
        gift->itemCount = 1;
    }
    for (const std::string& hero : rewardList(reward_hero)) gifts.push_back(makeGift(GiftVo::HERO, hero, 1));
    addItems(gifts, reward_item, reward_item_num);
    return gifts;
}

std::string LimitGoodsInfo::itemId() const { return type == GiftVo::ITEM ? item_id : std::to_string(type); }
std::string LimitGoodsInfo::itemName() const {
    return type == GiftVo::ITEM ? item(item_id)->item_name : ItemHelp::getAssetNameById(std::to_string(type), item_id);
}
std::string LimitGoodsInfo::itemIco() const {
    return type == GiftVo::ITEM ? item(item_id)->item_pic : ItemHelp::getAssetPicById(std::to_string(type), item_id);
}

std::vector<std::string> ActivityRewardVo::rewardItemArr() const { return splitList(reward_item); }

std::string GiftPackVo::packName() const {
    switch (packId) {
    case 1: return "每日登录礼包";
    case 2: return "VIP登录礼包";
    case 3: return "竞技场排名礼包";
    case 4: return "晨曦跃每日礼包";
    case 5: return "晨曦跃每周礼包";
    case 7:
    case 8: return "XX礼包";
    }
    return "";
}

Gifts GiftPackVo::gifts() const {
    Gifts gifts;
    addAssets(gifts, assets, assetsCount);
    addItems(gifts, items, itemsCount);
    return gifts;
}

void BreakJarAwardVO::setAwardItemCount(double count) {
    if (itemnum != 0) itemnum = count;
    if (othernum != 0) othernum = count;
}
std::string BreakJarAwardVO::itemIcon() const {
    return itemid == "0" ? ItemHelp::getAssetPicById(other) : item(itemid)->item_pic;
}
std::string BreakJarAwardVO::itemName() const {
    return itemid == "0" ? ItemHelp::getAssetNameById(other) : item(itemid)->item_name;
}

BaseItemInfo* LotteryPrizeInfo::info() const { return item(item_id); }

Gifts ActiveRewardVo::gifts() const {
    Gifts gifts;
    addAssets(gifts, reward_assets, reward_assets_num);
    addItems(gifts, reward_item, reward_item_num);
    return gifts;
}

Gifts ActiveHallRewardVo::gifts() const {
    Gifts gifts;
    const auto kind = rewardList(reward_type), id = splitList(reward_item), count = splitList(reward_num);
    for (std::size_t i = 0; i < std::min({kind.size(), id.size(), count.size()}); ++i)
        gifts.push_back(makeGift(toInt(readNumber(kind[i])), id[i], readNumber(count[i])));
    return gifts;
}

} // namespace zenka
