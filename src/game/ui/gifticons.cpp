#include "game/ui/gifticons.h"

#include "game/common/gameclock.h"
#include "game/common/zenkaconfig.h"
#include "game/player/bagitems.h"
#include "game/resources/paster.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/itemicon.h"

namespace zenka {

namespace {

constexpr float PITCH = 94, HERO_SCALE = 0.885f;
constexpr float GLOW_RATE = 12;   // frames a second

}   // namespace

void GiftIcons::glow(ItemIcon& icon) {
    const auto clip = ZenkaTextureManager::getInstance()->getMCByPrefix1("base_effect2_gpu", light);
    if (!clip) return;
    clip->rate = GLOW_RATE;
    clip->setTouchable(false);
    clip->moveTo((icon.backWidth() - clip->width()) / 2, (icon.backHeight() - clip->height()) / 2);
    clip->playOn(gameClock());
    icon.addChild(clip);
}

void GiftIcons::show(const Gifts& gifts, Style style) {
    removeChildren();
    float x = 0;
    for (const auto& gift : gifts) add(*gift, style, std::exchange(x, x + PITCH));
}

void GiftIcons::add(const GiftVo& gift, Style style, float x) {
    const std::string picture = imageUrl(gift.itemIco());
    if (const HeroInfo* hero = style == FESTIVE ? gift.getHeroInfo() : nullptr) {
        auto* const icon = addChild(make<HeroQualityIcon>());
        icon->setScale(HERO_SCALE);
        icon->moveTo(x, 0);
        icon->changeHeroHead(picture);
        icon->setStarNum(hero->star_number);
        icon->setBase(hero);
        return;
    }
    auto* const icon = addChild(make<ItemIcon>());
    icon->moveTo(x, 0);
    icon->setItemNum(Paster::parseBigNumber(gift.itemCount));
    if (gift.itemType != GiftVo::ITEM) return icon->loadPic(picture);
    const BaseItemInfo* const item = StaticInfoManager::getInstance()->findBaseItemInfo(gift.itemId);
    icon->setItem(item);
    if (style == FESTIVE && item && item->item_type == ItemType::EQUIPMENT) glow(*icon);
}

}   // namespace zenka
