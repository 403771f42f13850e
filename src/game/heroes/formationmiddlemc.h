// The selected hero on the hero screen: his picture, name, stars and level, and below it his strength and experience, with
// the ways to his levels and to all that is known about him.
#pragma once

#include "game/player/herovo.h"
#include "game/ui/gpureelbutton.h"
#include "game/ui/layout.h"
#include "game/ui/mouseintractive.h"

namespace zenka {

class ZenkaProcessBarComponent;

// A hero's large picture. Each is read once while the hero screen is open.
class HeroPicture : public Image {
public:
    void show(const HeroInfo* hero);

    static void loadAll(const std::vector<HeroVo*>& heroes, const Callback<>& done, const Callback<>& givenUp = {});
    static void unloadAll();

private:
    void onLoaded(const HeroInfo* hero);

    Ref<const HeroInfo> hero_;
};

struct NewFormationEventNames {   // go up to the hero screen
    static constexpr EventName<> HERO_UPDATE_BUTTON_CLICK{"HERO_UPDATE_BUTTON_CLICK"};
    static constexpr EventName<> HERO_DETAIL_BUTTON_CLICK{"HERO_DETAIL_BUTTON_CLICK"};
};

namespace formation {

class HeroDetailPanel : public Display {
public:
    HeroDetailPanel();
    void setAttribute(const HeroVo* hero);

    GpuReelButton* heroUpdateButton = nullptr;

private:
    static const Layout LAYOUT;
    void onUpdate() { raiseUp(NewFormationEventNames::HERO_UPDATE_BUTTON_CLICK); }
    void onDetail() { raiseUp(NewFormationEventNames::HERO_DETAIL_BUTTON_CLICK); }

    Label *fightForceLabel = nullptr, *exp_ = nullptr;
    ZenkaProcessBarComponent* process = nullptr;
};

}   // namespace formation

class FormationMiddleMC : public Display {
public:
    static constexpr EventName<> ICONCLICK{"ICONCLICK"};   // the player wants to know all about the hero

    FormationMiddleMC();
    void resetHeroVO(HeroVo* hero);   // none: only his strength goes

    formation::HeroDetailPanel* heroDetail = nullptr;

private:
    static const Layout LAYOUT;
    void onDetail() { raise(ICONCLICK); }

    HeroPicture* picture_ = nullptr;
    Label* title_ = nullptr;
};

}   // namespace zenka
