// What lies over a replay: a bar with both players and how strong they are, and the opening motion, after which the fight
// begins. The player only watches; the replay ends by itself.
#pragma once

#include "game/battle/frame/basestaling.h"
#include "game/replay/recordedfight.h"
#include "runtime/text/label.h"

namespace zenka::replay {

class TowerModel;

class BattleMainUI : public Display {
public:
    BattleMainUI();

    Label *txt_defName = nullptr, *txt_defFightValue = nullptr;
    Label *txt_attackName = nullptr, *txt_attackFightValue = nullptr;
    Display *back = nullptr, *right = nullptr, *border = nullptr;
};

class BattleMainUIView : public battle::BaseStalingVoView {
public:
    static constexpr EventName<> MOTION_COMPLETE{"MotionComplete"};

    BattleMainUIView() { setTouchable(false); }
    void setUseDataVo(BattlePVPDataVO* fight) { setVo(fight); }
    void updateView() override;   // names and values
    void showMotion();
    void reSize(float width) { ui->setX((width - ui->back->width()) / 2); }

    BattleMainUI* const ui = addChild(make<BattleMainUI>());

private:
    void onMotionOver();

    Ref<Display> motion_;   // none if its pictures are missing
};

class BattleMainUIMediator : public battle::BaseStalingMediator<BattleMainUIView> {
    void onVoImport() override;
    void onReady() { view->showMotion(); }
    void onMotionOver();
    void onResize();

    Inject<TowerModel> towerModel;
};

}   // namespace zenka::replay
