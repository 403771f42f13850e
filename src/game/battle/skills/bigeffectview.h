// A big skill where it strikes. The view plays the skill's script; its mediator hits the monsters around.
#pragma once

#include "game/battle/frame/basestaling.h"
#include "game/battle/map/effects.h"
#include "game/battle/skills/bigeffectscripts.h"
#include "runtime/display/image.h"

#include <deque>

namespace zenka::battle {

class Chance;
class EffectOnMonsterService;
class MapMonsterModel;

class CommonBigEffectView : public BaseStalingVoView {
public:
    static constexpr EventName<Point> OnHitGround{"OnHitGround"};      // so far from its place
    static constexpr EventName<Display*> AddGroundMC{"AddGroundMC"};   // this clip belongs below the units
    static constexpr EventName<> BigEffectEndEffectOver{"BigEffectEndEffectOver"};

    void setBigEffectCarttonDataVo(BigEffectVO* strike) { setVo(strike); }
    BigEffectVO* getCommonEffectCarttonDataVo() const { return static_cast<BigEffectVO*>(vo()); }

    void playEffect(Chance& chance);
    double angle = 0;   // of a beam

private:
    struct Stage {
        const BigEffectStage* script;
        Ref<FrameClip> clip;   // none if its pictures are missing, or for a pause
        Point offset;
        int frame = 0;
        bool hasHit = false, over = false;
    };
    struct Coming {
        const BigEffectStage* script;
        double frame;
        Point offset;
    };

    void takeAim();
    void onFrame();
    void fly();
    void begin(const BigEffectStage& script, Point offset);
    void beginNext(const Stage& stage, BigEffectStage::Cue cue);
    void step(Stage& stage);
    bool hits(const BigEffectStage& script, int frame) const;
    void hit(Stage& stage);
    bool isOver(const Stage& stage) const;
    void onDispose() override;

    const BigEffectScript* script_ = nullptr;
    Chance* chance_ = nullptr;
    std::deque<Stage> stages_;
    std::vector<Coming> coming_;
    int frame_ = 0;
    double gapFrame_ = 0, durFrame_ = 0;   // as the skill's level says
    double speed_ = 0;
};

class CommonBigEffectMediator : public BaseStalingMediator<CommonBigEffectView> {
    void onVoImport() override;
    void onHit(const Point& offset);
    void onGroundClip(Display* clip);
    void onOver();

    Inject<Chance> chance;
    Inject<MapMonsterModel> mapMonsterModel;
    Inject<EffectOnMonsterService> effectOnMonsterService;
};

// The crater that one of the skills leaves for a while.
class BigEffectKengView : public Display {
public:
    explicit BigEffectKengView(Point place);

private:
    void onStage();
    void fade();
    void end() { dispose(); }
};

}   // namespace zenka::battle
