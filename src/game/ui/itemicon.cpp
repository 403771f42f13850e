#include "game/ui/itemicon.h"

#include "game/common/zenkaconfig.h"
#include "game/ui/layout.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float PICTURE = 64, HEAD = 77;
constexpr int STARS = 5;

// clang-format off
const Layout ITEM{"base_ui2_gpu", {
    still("BagItemBackMovie", {}).as(&ItemIcon::backMovie),
    control<MiniLoader>({}, PICTURE, PICTURE).as(&ItemIcon::pic),
    control<StrokeLabel>({0, 53}, TextStyle{.size = 20, .align = Align::RIGHT}, 77, 24).as(&ItemIcon::itemNumLabel),
}};

const Layout HERO{"base_ui2_gpu", {
    still("heroIcoMc", {}).as(&HeroQualityIcon::back),
    control<MiniLoader>({5, 5}, HEAD, HEAD).named("head"),
    control<StarBar>({1, 63.5}, STARS, -2).named("stars"),
    control<StrokeLabel>({6, 4.5}, TextStyle{.size = 20, .align = Align::RIGHT}, 75, 20).as(&HeroQualityIcon::levelLabel),
}};
// clang-format on

}   // namespace

ItemIcon::ItemIcon() {
    ITEM.build(this);
    pic->moveTo((backWidth() - PICTURE) / 2, (backHeight() - PICTURE) / 2);
}

void ItemIcon::setItem(const BaseItemInfo* item) {
    setBase(item);
    if (item) loadPic(imageUrl(item->item_pic));
    else unloadPic();
}

void ItemIcon::onMouseClick() {
    MouseIntractiveSprite::onMouseClick();
    if (baseItemVo) ItemModule::getInstance()->showItem(baseItemVo, onItemDetailsInfoClickHandler);
}

HeroQualityIcon::HeroQualityIcon() {
    HERO.build(this);
    head_ = static_cast<MiniLoader*>(child("head"));
    stars_ = static_cast<StarBar*>(child("stars"));
}

// None count as one. The last frame is for no hero.
void HeroQualityIcon::setStarNum(int stars) {
    stars_->setProgress(stars);
    back->setVisible(true);
    back->setFrame(std::clamp(stars, 1, std::max(1, back->count() - 1)) - 1);
}

void HeroQualityIcon::hideSome() {
    back->setVisible(false);
    head_->unload();
}

void HeroQualityIcon::onMouseClick() {
    MouseIntractiveSprite::onMouseClick();
    if (heroInfo) ItemModule::getInstance()->showHero(heroInfo);
}

}   // namespace zenka
