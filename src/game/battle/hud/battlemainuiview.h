// The HUD of a battle. It shows, and its mediator decides.
#pragma once

#include "game/battle/core/selecttowerdata.h"
#include "game/battle/core/userdatavo.h"
#include "game/battle/frame/basestaling.h"
#include "game/battle/hud/battlemainui.h"
#include "game/battle/hud/bigeffectbar.h"
#include "game/battle/hud/bossbars.h"
#include "game/battle/hud/handbook.h"

namespace zenka::battle {

class BattleMainUIView : public BaseStalingVoView {
public:
    static constexpr EventName<> MOTION_COMPLETE{"MotionComplete"};   // the clip that announces a wave is over

    BattleMainUIView();

    void setUseDataVo(UserDataVo* session) { setVo(session); }
    UserDataVo* getUseDataVo() const { return static_cast<UserDataVo*>(vo()); }

    // The heroes who are not on the field, eight a page
    void updateUI() { resetSelectTowerBar(); }
    void resetSelectTowerBar(bool checkEmpty = false);   // whether the bar closes when nobody is left
    void leftPage();
    void rightPage();

    void showMotion(int wave, int last);   // announces the wave

    // Big skills
    void setBigEffectBar(const Ref<BigEffectBar>& bar);
    void initSlot(int count);
    void initBigEffectByHeroSkillList(const std::vector<Ref<UserSkillVO>>& skills);
    bool isHasBIgEffect() const { return bigEffectButtonList->isHasBIgEffect(); }

    void reSize();

    // An endless battle
    void showEndlessUI();
    void setDangQianJiShaNumber(int killed);
    void setZongJiShaNumber(int killed);
    void setEndlessMoneyItem(double gold);
    void setEndlessRewardItem(double souls);

    // Bottom to top
    Display* const layer_bloodBar = addChild(make<Display>());
    Display* const layer_upLv = addChild(make<Display>());
    Display* const layer_ui = addChild(make<Display>());
    Display* const layer_towerFunction = addChild(make<Display>());
    Display* const layer_showTower = addChild(make<Display>());
    Display* const layer_tip = addChild(make<Display>());
    Display* const layer_popUp = addChild(make<Display>());   // results, questions, the countdown
    Display* const layer_popUp2 = addChild(make<Display>());

    BattleMainUI* const ui = layer_ui->addChild(make<BattleMainUI>());
    BossBloodListComponent* const bossBloodListComponent = ui->addChild(make<BossBloodListComponent>());
    HandBookListComponent* const handBookListComponent = layer_tip->addChild(make<HandBookListComponent>());
    BigEffectBar* bigEffectButtonList = nullptr;

private:
    void onDispose() override;
    void onMotionOver();
    void showPage();

    std::vector<Ref<SelectTowerDataVo>> _unUsedTowerVector;
    std::size_t page_ = 0;
    int maxSlot = 0;
    Ref<Display> motion_;   // lies above the game
};

}   // namespace zenka::battle
