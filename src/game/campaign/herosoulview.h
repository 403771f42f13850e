// The fight souls of a hero, a page of the hero screen: six stages as balls, the stars of one of them, and the button that
// lights the next star. Opened by links.
#pragma once

#include "game/campaign/infsoulmodel.h"
#include "game/common/imageguiderevent.h"
#include "game/ui/heropage.h"
#include "game/ui/layout.h"
#include "game/ui/mouseintractive.h"
#include "runtime/module/module.h"

namespace zenka {

class ImageGuiderModel;

class HeroSoulBall : public Display {   // a stage
public:
    static constexpr EventName<HeroSoulBall> CHOSEN{"heroSoulBallChosen"};

    explicit HeroSoulBall(int number);   // 1 to 6, from the left
    void show(int stage, bool lit, bool answers);

    int curStage = 0;

private:
    void onTap() { raise(CHOSEN, *this); }

    MouseIntractiveReel* ball;
    Label* txtLv;
};

class HeroSoulView : public HeroPage {
public:
    HeroSoulView();
    int imageGuiderID() const { return ImageGuiderModuleConst::ZHAN_HUN; }

    enum Occasion { SHOWN, ACTIVATED };   // a star was lit just now: it is seen
    void setHeroData(HeroVo* hero) override { setHeroData(hero, SHOWN); }
    void setHeroData(HeroVo* hero, Occasion occasion);
    void setItem(unsigned stock);

    Ref<HeroVo> heroVo;
    Ref<const FightSoulVo> hasVo, vo;   // the last star that is lit, and the next one
    bool isFull = false;                // there is no next one
    GpuReelButton* btnActivate = nullptr;

private:
    static const Layout LAYOUT;
    static constexpr std::size_t BALLS = 6, PLACES = 3, TOTALS = 6;

    void showBig();
    void mark(const HeroSoulBall& ball);
    void onBall(const HeroSoulBall& ball);
    void showRect(const FightSoulVo& shown);
    void showStars(const FightSoulVo& shown, int middle);
    void showBonuses(const std::string& left, const std::string& middle, const std::string& right);
    void celebrate();
    void moveOn();
    void endEffect() { btnActivate->setEnabled(true); }
    void showTotalProps();

    std::array<HeroSoulBall*, BALLS> souls_{};
    std::array<Label*, PLACES> bonuses_{};
    std::array<Label*, TOTALS> totals_{};
    FrameClip* marker_ = nullptr;
    Display *window_ = nullptr, *strip_ = nullptr, *cost_ = nullptr;
    Label *tip_ = nullptr, *price_ = nullptr, *stock_ = nullptr;
};

class HeroSoulMediator : public Mediator<HeroSoulView> {
public:
    HeroSoulMediator();

private:
    void onActivate();
    void onActivated();
    void showStock();

    Inject<InfSoulModel> model;
    Inject<UserModel> userModel;
    Inject<BackpackModel> backpackModel;
    Inject<ImageGuiderModel> imageGuiderModel;
};

}   // namespace zenka
