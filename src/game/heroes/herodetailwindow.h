// One hero in full: his picture, and the sheet that tells about him. Souls bring him his next star; or him himself, if the
// player does not have him yet. Opened from the hero screen and from the recruit altar:
//
//   FeatureWindows::getInstance()->open<HeroDetailWindow>({heroId});
#pragma once

#include "game/common/imageguiderevent.h"
#include "game/player/herovo.h"
#include "game/ui/mywindoweffect.h"
#include "runtime/module/module.h"

namespace zenka {

class AttributeValuePanel;
class BackpackModel;
class BaseItemInfo;
class HeroModel;
class ImageGuiderModel;
class MiniLoader;
class PubModel;
class StarBar;

class HeroDetailWindow : public MyWindowEffect {
public:
    enum Source { HERO_SCREEN, PUB };
    explicit HeroDetailWindow(Source source = HERO_SCREEN);

    void setHeroByHeroVO(HeroVo* hero) { setHeroVO(hero->heroInfo(), hero); }
    void setHeroVO(const HeroInfo* info, HeroVo* hero);   // no hero: the player does not have him
    void update();
    void hideView() override;
    int imageGuiderID() const {
        return source_ == PUB ? ImageGuiderModuleConst::YXSJ_KP : ImageGuiderModuleConst::YXSJ_YX;
    }

    Ref<HeroVo> heroVo;
    Ref<const HeroInfo> heroInfo;
    GpuReelButton *btnExchange = nullptr, *btnUpgrade = nullptr;

private:
    static const Layout LAYOUT;
    void onHideComplete() override { removeFromParent(); }   // the hero screen shows it again
    void loadPicture();

    const Source source_;
    Label* name_ = nullptr;
    MiniLoader* picture_ = nullptr;
    StarBar* stars_ = nullptr;
    AttributeValuePanel* sheet_ = nullptr;
};

class HeroDetailWindowMediator : public Mediator<HeroDetailWindow> {
public:
    HeroDetailWindowMediator();

private:
    void onUpgrade();
    void onExchange();
    bool hasSouls(const HeroStarInfo* price);   // or he is told where to find them
    void onGoGet(const BaseItemInfo* item, bool& closes);
    void onStarRaised();
    void onExchanged();
    void paySouls(const HeroStarInfo* price);

    Inject<PubModel> pubModel;
    Inject<BackpackModel> bagModel;
    Inject<HeroModel> heroModel;
    Inject<ImageGuiderModel> imageGuiderModel;
};

}   // namespace zenka
