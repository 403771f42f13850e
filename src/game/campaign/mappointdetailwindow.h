// The stages of one point of the campaign map: what each brings, how far the player is there, and the ways to fight or
// sweep it. The world map opens it and keeps it for the next point.
#pragma once

#include "game/campaign/huntingpointmodel.h"
#include "game/ui/guirdstarbutton.h"
#include "game/ui/miniloader.h"
#include "game/ui/mywindoweffect.h"
#include "game/ui/zenkascroller.h"
#include "runtime/module/module.h"

namespace zenka {

class BackpackModel;
class BattleMapConfigData;
class BaseItemInfo;
class GuiderModel;
class UserModel;

class AttackPointListScrollCell : public BaseGuiderSprite {   // one stage
public:
    static constexpr float PITCH = 95;

    explicit AttackPointListScrollCell(int position);   // in its group, from 0 on
    void importHuntingData(HuntingPointVo* stage);

    Ref<HuntingPointVo> huntingPointVo;
    GpuReelButton *saodangButton = nullptr, *zhandouButton = nullptr;

private:
    static const Layout LAYOUT;

    const int position_;
    FrameClip *back_ = nullptr, *icon_ = nullptr;
    Label *gold_ = nullptr, *exp_ = nullptr, *progress_ = nullptr;
    Image* passed_ = nullptr;
};

class AttackPointListScrollPanel : public BaseScrollPanel {
public:
    void initDataList(const HuntingPointModel::Points& stages);
};

class MapPointDetailWindow : public MyWindowEffect {
public:
    MapPointDetailWindow();
    void initData(int region, int point, const HuntingPointModel::Points& stages);
    void clear() { setVisible(false); }   // at once

    int mapID = 0, pointID = 0;
    HuntingPointModel::Points huntingPointList;

private:
    static const Layout LAYOUT;
    void onHideComplete() override { clear(); }   // it comes again
    void showDrops(int stage);
    void showPlace(const BattleMapConfigData* map);
    void onGoGet(const BaseItemInfo* item, bool& closes);

    ZenkaScroller *rows_ = nullptr, *drops_ = nullptr;
    Label *bossReward_ = nullptr, *name_ = nullptr;
    MiniLoader* ground_ = nullptr;
    Ref<AttackPointListScrollPanel> list_ = make<AttackPointListScrollPanel>();
};

class AttackPointListScrollCellMediator : public Mediator<AttackPointListScrollCell> {
public:
    AttackPointListScrollCellMediator();

private:
    void onFight();
    void onSweep();

    Inject<HuntingPointModel> huntingPointModel;
    Inject<BackpackModel> backpackModel;
    Inject<GuiderModel> guiderModel;
    Inject<UserModel> userModel;
};

}   // namespace zenka
