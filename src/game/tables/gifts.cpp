#include "game/tables/gifts.h"

#include "game/tables/companions.h"
#include "game/tables/heroes.h"
#include "game/tables/items.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"
#include "game/tables/town.h"

namespace zenka {

std::string GiftVo::itemIco() const {
    if (itemType == ITEM) {
        const BaseItemInfo* const item = StaticInfoManager::getInstance()->findBaseItemInfo(itemId);
        return item ? item->item_pic : "";
    }
    return ItemHelp::getAssetPicById(std::to_string(itemType), itemId);
}

const HeroInfo* GiftVo::getHeroInfo() const {
    return isHero() ? StaticInfoManager::getInstance()->getHeroInfoByHeroId(itemId) : nullptr;
}

Ref<GiftVo> makeGift(int kind, std::string id, double count) {
    auto gift = make<GiftVo>();
    gift->itemType = kind;
    gift->itemId = std::move(id);
    gift->itemCount = count;
    return gift;
}

void addItems(Gifts& gifts, std::string_view ids, std::string_view counts) {
    const auto id = rewardList(ids), count = splitList(counts);
    for (std::size_t i = 0; i < std::min(id.size(), count.size()); ++i)
        gifts.push_back(makeGift(GiftVo::ITEM, id[i], readNumber(count[i])));
}

void addAssets(Gifts& gifts, std::string_view kinds, std::string_view counts) {
    const auto kind = rewardList(kinds), count = splitList(counts);
    for (std::size_t i = 0; i < std::min(kind.size(), count.size()); ++i)
        gifts.push_back(makeGift(toInt(readNumber(kind[i])), "0", readNumber(count[i])));
}

namespace {

struct Asset {
    const char* name;
    const char* picture;
};
constexpr Asset ASSETS[] = {
    {"", ""},
    {"金币", "money_gold.png"},
    {"银锭", "money_yinding.png"},
    {"精灵碎片", "money_fairy.png"},
    {"经验", "money_exp.png"},
    {"声望", "money_reputation.png"},
    {"蓝魂", "money_starsoul1.png"},
    {"紫魂", "money_starsoul2.png"},
    {"金魂", "money_starsoul3.png"},
    {"", ""},   // a hero
    {"体力", "money_physical.png"},
    {"元宝", "money_yuanbao.png"},
};

struct Shown {
    std::string name, picture;
};

Shown assetOf(const std::string& kind, const std::string& id) {
    const auto* store = StaticInfoManager::getInstance();
    const int number = Value(kind).asInt();
    switch (number) {
    case GiftVo::HERO:
        if (const HeroInfo* hero = store->getHeroInfoByHeroId(id)) return {hero->hero_name, hero->icon_id};
        return {};
    case GiftVo::FISH:
        if (const FishInfo* fish = store->fishInfoDic[id]) return {fish->fish_name, fish->fish_pic};
        return {};
    case GiftVo::PET:
        if (const PetStaticVO* pet = store->heroPetDataById(Value(id).asInt()))
            return {pet->pet_name, "peticon/" + pet->pet_icon};
        return {};
    }
    if (number < 0 || number >= std::ssize(ASSETS)) return {};
    return {ASSETS[number].name, ASSETS[number].picture};
}

}   // namespace

std::string ItemHelp::getAssetNameById(const std::string& kind, const std::string& id) {
    return assetOf(kind, id).name;
}
std::string ItemHelp::getAssetPicById(const std::string& kind, const std::string& id) {
    return assetOf(kind, id).picture;
}

}   // namespace zenka
