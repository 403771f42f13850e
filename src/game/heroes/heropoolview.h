// The starlight pool, a page of the hero screen: how far each attribute is trained, what evenly trained ones add, and two
// ways to train. Opened from the pool in the town and by links.
#pragma once

#include "game/common/imageguiderevent.h"
#include "game/heroes/starlightmodel.h"
#include "game/ui/heropage.h"
#include "game/ui/mouseintractive.h"
#include "runtime/module/module.h"

namespace zenka {

class GpuReelButton;
class HeroPicture;
class ImageGuiderModel;
class Label;
class Layout;
class ZenkaProcessBarComponent;

class HeroPoolView : public HeroPage {
public:
    static constexpr int ATTRIBUTES = 5, BALLS = 4;

    HeroPoolView();
    int imageGuiderID() const { return ImageGuiderModuleConst::XGC; }

    void setHeroData(HeroVo* hero) override;
    void setVip(int grade);
    void showTraining(const Value& reply, int qualityBefore);   // what has just been gained

    Ref<HeroVo> heroVo;
    int buildLv = 1;   // the player's level, which says how far he can train
    GpuReelButton *btnBaseTrain = nullptr, *btnAdvanceTrain = nullptr;

    int goldPrice() const;
    int stones() const;
    int quality() const;   // that all attributes have reached; 0: none

private:
    static const Layout LAYOUT;
    void showValues(const Value& reply);
    void showQuality();
    void checkBtnTrain();
    void showGain(std::size_t attribute, int gain);
    void onGainSeen(Display* number);
    void onBall(const Event& event);

    int vip_ = 0;
    HeroPicture* picture_ = nullptr;
    Label *name_ = nullptr, *goldPrice_ = nullptr, *ingotPrice_ = nullptr, *vipTip_ = nullptr, *tip_ = nullptr;
    Display *gold_ = nullptr, *ingots_ = nullptr;
    std::array<MouseIntractiveReel*, BALLS> balls_{};
    std::array<Label*, BALLS> bonuses_{};
    std::array<ZenkaProcessBarComponent*, ATTRIBUTES> bars_{};
    std::array<Label*, ATTRIBUTES> values_{};
};

class HeroPoolMediator : public Mediator<HeroPoolView> {
public:
    HeroPoolMediator();

private:
    void showVip();
    void trainForGold();
    void trainWithStones();
    void onTrained(HeroVo& hero, const Value& reply);

    int quality_ = 0;   // before the training
    Inject<StarlightModel> starlightModel;
    Inject<UserModel> userModel;
    Inject<ImageGuiderModel> imageGuiderModel;
};

}   // namespace zenka
