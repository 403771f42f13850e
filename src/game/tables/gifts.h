// What a reward consists of. Kinds: 0 an item, 1 gold, 2 coupons, 3 fairy chips, 4 experience, 5 fame, 6 to 8 blue,
// purple and gold souls, 9 a hero, 10 stamina, 11 premium currency, 12 a fish, 13 a pet.
#pragma once

#include "runtime/base/record.h"

namespace zenka {

class HeroInfo;

class GiftVo : public Record {
public:
    enum Kind { ITEM = 0, HERO = 9, FISH = 12, PET = 13 };

    int itemType = ITEM;
    std::string itemId;   // of an item, hero, fish or pet
    double itemCount = 0;
    FIELDS(GiftVo, Record, itemType, itemId, itemCount)

    std::string itemIco() const;
    bool isHero() const { return itemType == HERO; }
    const HeroInfo* getHeroInfo() const;
};
using Gifts = std::vector<Ref<GiftVo>>;

Ref<GiftVo> makeGift(int kind, std::string id, double count);

// Adds what two lists of a row give, "1120001,1120006" and "2,5". The shorter list ends it.
void addItems(Gifts& gifts, std::string_view ids, std::string_view counts);
void addAssets(Gifts& gifts, std::string_view kinds, std::string_view counts);

// The names and pictures of what is no item.
class ItemHelp {
public:
    static std::string getAssetNameById(const std::string& kind, const std::string& id = "");
    static std::string getAssetPicById(const std::string& kind, const std::string& id = "");
};

}   // namespace zenka
