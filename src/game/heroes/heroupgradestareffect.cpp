#include "game/heroes/heroupgradestareffect.h"

#include "game/common/zenkaconfig.h"
#include "game/ui/miniloader.h"

namespace zenka {

using namespace layout;

namespace {

constexpr TextStyle ATTRIBUTE{.size = 18, .lineSpacing = 6, .outline = 1};
constexpr TextStyle BEFORE{.size = 18, .colour = 0xFFFF66, .lineSpacing = 6, .outline = 1};
constexpr TextStyle AFTER{.size = 18, .colour = 0x00FF00, .lineSpacing = 6, .outline = 1};
constexpr const char* ATTRIBUTES = "星级\n体质\n幸运\n力量\n神勇\n机敏";

std::string valuesOf(const HeroVo& hero) {
    std::string text = "+" + std::to_string(toInt(hero.star_level()));
    for (const int value : {hero.physique(), hero.wisdom(), hero.strength(), hero.brave(), hero.agile()})
        text += "\n" + std::to_string(value);
    return text;
}

}   // namespace

// clang-format off
const Layout HeroUpgradeStarEffect::LAYOUT{{
    group({}, {
        clip("HeroUpgradeMC", {-42, -15}).from("base_effect2_gpu"),
        control<MiniLoader>({-12, 0}, 340.f, 370.f).as(&HeroUpgradeStarEffect::picture_),
        slice("innerBg", {-20, 360, 356, 184}).from("base_ui2_gpu"),
        text(ATTRIBUTES, {0, 372, 60}, ATTRIBUTE),
        label({60, 372, 80}, BEFORE).as(&HeroUpgradeStarEffect::before_),
        image("sanjiaoTipImage", {138, 430}),
        text(ATTRIBUTES, {190, 372, 60}, ATTRIBUTE),
        label({250, 372, 80}, AFTER).as(&HeroUpgradeStarEffect::after_),
    }).untouchable(),   // a tap anywhere closes it
}};
// clang-format on

HeroUpgradeStarEffect::HeroUpgradeStarEffect() {
    build(LAYOUT);
    centre(316, 536);
}

void HeroUpgradeStarEffect::setVo(HeroVo* hero) {
    picture_->load(imageUrl(hero->heroInfo()->pic_mid_id));
    before_->setText(valuesOf(*hero));
    hero->setStarLevel(hero->star_level() + 1);
    after_->setText(valuesOf(*hero));
}

}   // namespace zenka
