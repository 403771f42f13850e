/*
 * Counts the pages that the player's heroes fill, and finds the page of a selected hero from its
 * place in the list.
 */
#include "game/player/herotabbasemodel.h"

#include "game/player/heromodel.h"

#include <algorithm>

namespace zenka {

int HeroTabBaseModel::getHeroTotalPageNum() {
    const int heroes = static_cast<int>(heroModel->starArr().size());
    // Rounds up, with one page even for no heroes: 9 heroes make 2.
    return std::max(1, (heroes + Hero_Per_Page - 1) / Hero_Per_Page);
}

void HeroTabBaseModel::setHero(HeroVo* hero) {
    _hero = hero;
    const auto& heroes = heroModel->starArr();
    const auto place = std::ranges::find_if(heroes, [hero](const auto& one) { return &*one == hero; });
    // Place 8 is on page 2; an unlisted hero leaves the page alone.
    if (hero && place != heroes.end()) page_ = static_cast<int>(place - heroes.begin()) / Hero_Per_Page + 1;
}

}   // namespace zenka
