// Chooses who comes along: the heroes who are not in the line-up. Slides in over the hero screen.
#pragma once

#include "game/ui/selectwindow.h"

namespace zenka {

class HeroCopyVO;
class ZenkaProcessBarComponent;

class HeroSelectListScrollCell : public SelectCell {
public:
    static constexpr EventName<HeroCopyVO&> HERO_SELECTED{"HERO_SELECTED"};   // goes up
    explicit HeroSelectListScrollCell(HeroCopyVO* hero);

    const Ref<HeroCopyVO> heroVO;

private:
    static const Layout LAYOUT;
    void onMouseClick() override { raiseUp(HERO_SELECTED, *heroVO); }

    HeroQualityIcon* head_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *exp_ = nullptr;
    ZenkaProcessBarComponent* bar_ = nullptr;
};

class HeroSelectWindow : public SelectWindow {
public:
    HeroSelectWindow();
    void initHeroList(const std::vector<Ref<HeroCopyVO>>& heroes);
};

}   // namespace zenka
