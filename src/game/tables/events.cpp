#include "game/tables/events.h"

#include "game/resources/languagemanager.h"
#include "game/tables/heroes.h"
#include "game/tables/items.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

namespace {

const BaseItemInfo* item(const Key& id) { return StaticInfoManager::getInstance()->getBaseItemInfo(id); }

// One line a gift; a gift without a text has none.
template <class Say> std::string lines(const Gifts& gifts, Say say) {
    std::string all;
    for (const auto& gift : gifts)
        if (const std::string line = say(*gift); !line.empty()) all += line + "\n";
    return all;
}

std::string itemLine(const GiftVo& gift, const char* between) {
    return StaticInfoManager::getInstance()->itemName(gift.itemId) + between + numberText(gift.itemCount);
}

// What the sign-in and hall gifts call gold, souls and the like.
std::string giftText(const GiftVo& gift) {
    return _lang("gift_txt" + std::to_string(gift.itemType), {{"num", gift.itemCount}});
}

}   // namespace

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

std::string OpenServerRewardInfo::rewardInfo() const {
    return lines(gifts(), [](const GiftVo& gift) -> std::string {
        constexpr const char* TEXTS[] = {"", "4", "6", "12", "3", "11", "13_1", "13_2", "13_3", "", "14"};
        if (gift.itemType == GiftVo::ITEM) return itemLine(gift, "+");
        if (const HeroInfo* hero = gift.getHeroInfo()) return hero->hero_name + "+1";
        if (gift.itemType < 0 || gift.itemType >= std::ssize(TEXTS) || !*TEXTS[gift.itemType]) return "";
        return _lang(std::string("active_txt") + TEXTS[gift.itemType], {{"num", gift.itemCount}});
    });
}

std::string LimitGoodsInfo::itemId() const { return type == GiftVo::ITEM ? item_id : std::to_string(type); }
std::string LimitGoodsInfo::itemName() const {
    return type == GiftVo::ITEM ? item(item_id)->item_name : ItemHelp::getAssetNameById(std::to_string(type), item_id);
}
std::string LimitGoodsInfo::itemIco() const {
    return type == GiftVo::ITEM ? item(item_id)->item_pic : ItemHelp::getAssetPicById(std::to_string(type), item_id);
}

std::vector<std::string> ActivityRewardVo::rewardItemArr() const { return splitList(reward_item); }

std::string ActivityRewardVo::rewardInfo() const {
    Gifts gifts;
    addAssets(gifts, reward_assets, reward_assets_num);
    addItems(gifts, reward_item, reward_item_num);
    return lines(gifts, [](const GiftVo& gift) {
        if (gift.itemType == GiftVo::ITEM) return itemLine(gift, "+");
        return ItemHelp::getAssetNameById(std::to_string(gift.itemType)) + "+" + numberText(gift.itemCount);
    });
}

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

const BaseItemInfo* LotteryPrizeInfo::info() const { return item(item_id); }

Gifts ActiveRewardVo::gifts() const {
    Gifts gifts;
    addAssets(gifts, reward_assets, reward_assets_num);
    addItems(gifts, reward_item, reward_item_num);
    return gifts;
}

std::string ActiveRewardVo::rewardInfo() const {
    return lines(gifts(), [](const GiftVo& gift) -> std::string {
        if (gift.itemType == GiftVo::ITEM) return itemLine(gift, " *");
        return gift.itemType <= 8 || gift.itemType == 10 ? giftText(gift) : "";
    });
}

Gifts ActiveHallRewardVo::gifts() const {
    Gifts gifts;
    const auto kind = rewardList(reward_type), id = splitList(reward_item), count = splitList(reward_num);
    for (std::size_t i = 0; i < std::min({kind.size(), id.size(), count.size()}); ++i)
        gifts.push_back(makeGift(toInt(readNumber(kind[i])), id[i], readNumber(count[i])));
    return gifts;
}

std::string ActiveHallRewardVo::rewardInfo() const {
    return lines(gifts(), [](const GiftVo& gift) -> std::string {
        switch (gift.itemType) {
        case GiftVo::ITEM: return itemLine(gift, " *");
        case GiftVo::HERO: return "";
        case GiftVo::FISH:
        case GiftVo::PET:
            return ItemHelp::getAssetNameById(std::to_string(gift.itemType), gift.itemId) + " *" +
                   numberText(gift.itemCount);
        }
        return giftText(gift);
    });
}

}   // namespace zenka
