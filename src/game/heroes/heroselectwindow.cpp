#include "game/heroes/heroselectwindow.h"

#include "game/common/heroqualityflag.h"
#include "game/common/zenkaconfig.h"
#include "game/common/zenkastage.h"
#include "game/heroes/leftherolist.h"
#include "game/ui/processbar.h"

namespace zenka {

using namespace layout;

// clang-format off
const Layout HeroSelectListScrollCell::LAYOUT{{
    still("heroListCellBackMovie", {}).as(&HeroSelectListScrollCell::back),
    control<HeroQualityIcon>({16, 14}).as(&HeroSelectListScrollCell::head_).untouchable(),
    label({23, 110, 75}, {.size = 20, .align = Align::CENTER}).as(&HeroSelectListScrollCell::level_),
    label({126, 24, 247}, {.size = 26, .align = Align::CENTER}).as(&HeroSelectListScrollCell::name_),
    control<ZenkaProcessBarComponent>({126, 78}, 247.f).as(&HeroSelectListScrollCell::bar_),
    label({126, 79, 247}, {.size = 20, .align = Align::CENTER, .outline = 1}).as(&HeroSelectListScrollCell::exp_),
}};
// clang-format on

HeroSelectListScrollCell::HeroSelectListScrollCell(HeroCopyVO* copy) : heroVO(copy) {
    LAYOUT.build(this);
    const HeroVo& hero = *copy->heroVO;
    head_->setStarNum(toInt(hero.star_level()));
    head_->changeHeroHead(imageUrl(hero.heroInfo()->icon_id));
    name_->setText(hero.hero_name());
    name_->setColour(HeroQualityFlag::getColorByType(hero.heroInfo()->type));
    level_->setText("LV " + std::to_string(hero.level));
    const unsigned exp = hero.exp, next = hero.exp_next_level();
    bar_->setPercent(static_cast<float>(exp) / static_cast<float>(next));
    exp_->setText(std::to_string(exp) + "/" + std::to_string(next));
}

HeroSelectWindow::HeroSelectWindow()
    : SelectWindow({.away = screenWidth(), .open = 280, .light = {33, 135, 232, 445}}) {
    listen(this, HeroSelectListScrollCell::HERO_SELECTED, &HeroSelectWindow::hideView);
}

void HeroSelectWindow::initHeroList(const std::vector<Ref<HeroCopyVO>>& heroes) {
    std::vector<Ref<SelectCell>> cells;
    for (const auto& hero : heroes)
        if (hero->fieldNum == 0) cells.push_back(make<HeroSelectListScrollCell>(hero.get()));
    setCells(cells);
}

}   // namespace zenka
