// Sweeping a campaign stage: the server fights as many battles as the player asks for. Opened from the stage's row.
#pragma once

#include "game/campaign/huntingpointvo.h"
#include "game/ui/mywindoweffect.h"
#include "game/ui/zenkacheckbox.h"
#include "runtime/module/module.h"

namespace zenka {

class BackpackModel;
class TopFightModel;
class UserModel;

class SaoDangSelectorView : public MyWindowEffect {
public:
    static constexpr int STAMINA = 5;   // for a wave, and for a sweep

    SaoDangSelectorView();
    void injectData(HuntingPointVo* stage) { huntingPointVo = stage; }

    Ref<HuntingPointVo> huntingPointVo;
    double physicalValue = 0;   // the player's stamina

    double saoDangCount() const { return saoDangCount_; }
    bool usesAll() const { return xiaohaoQuanbuTiliCheck->checked(); }   // battles until the stamina is used up
    bool sells() const { return chuShouCheck->checked(); }               // what is found

    GpuReelButton* startSaoDangButton = nullptr;

private:
    static constexpr float WIDE = 490, HIGH = 380;
    static const Layout LAYOUT;
    void setSaoDangCount(double count);
    void onMore();
    void onLess();
    void onAllTicked() { saoDangCheck->setChecked(!xiaohaoQuanbuTiliCheck->checked()); }
    void onCountTicked() { xiaohaoQuanbuTiliCheck->setChecked(!saoDangCheck->checked()); }
    void tickCount();

    ZenkaCheckBox *xiaohaoQuanbuTiliCheck = nullptr, *saoDangCheck = nullptr, *chuShouCheck = nullptr;
    Label *saoDangNumText = nullptr, *stamina_ = nullptr;
    double saoDangCount_ = 1;
};

class SaoDangSelectorMediator : public Mediator<SaoDangSelectorView> {
public:
    SaoDangSelectorMediator();

private:
    void onStamina();
    void onStart();
    void onSwept(const Value& reply);

    Inject<TopFightModel> topFightModel;
    Inject<UserModel> userModel;
    Inject<BackpackModel> backpackModel;
};

}   // namespace zenka
