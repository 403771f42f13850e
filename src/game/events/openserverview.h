// The launch weeks: who is ahead on the road, in the elite stages and in level, what the first three get, and the gifts for
// recharges. Opened from the player panel; each opening asks the server anew.
#pragma once

#include "game/events/chargegiftview.h"
#include "game/ui/displaygroup.h"
#include "game/ui/modulemediator.h"

namespace zenka {

class HuntingPointModel;

class RankFBView : public Display {   // on the road
public:
    RankFBView(const RushRankVo& data, const HuntingPointModel& stages);

    GpuReelButton* btnGoto = nullptr;

private:
    static const Layout LAYOUT;
};

class RankJYView : public Display {   // who has won an elite stage first
public:
    explicit RankJYView(const RushRankVo& data);
};

class RankLVView : public Display {   // in level
public:
    explicit RankLVView(const RushRankVo& data);
};

class OpenServerView : public UltimateEditionBaseView {
public:
    static constexpr EventName<> GO{"go"};   // to the road

    void setData(const RushRankVo& data, const HuntingPointModel& stages);
    void showUI(int index);

private:
    static const Layout LAYOUT;
    void $createChildren() override;
    void onSwitch(GpuReelButton* before, GpuReelButton* now);
    void onGo() { raise(GO); }

    const Ref<DisplayGroup> btnGroup = make<DisplayGroup>();
    std::vector<Ref<Display>> tabs_;   // in the buttons' order; none before the data is there
    Display* holder_ = nullptr;
    GpuReelButton *btnRankFB = nullptr, *btnRankJY = nullptr, *btnRankLV = nullptr, *btnChargeGift = nullptr,
                  *btnChargeFirst = nullptr;
};

class OpenServerMediator : public UltimateEditionBaseMediator<OpenServerView> {
public:
    OpenServerMediator() { load({.group = "newOpenServer", .name = "开服活动", .atlas = "new_openServer_gpu"}); }

private:
    void onResourceLoaded() override;
    void show();
    void onGo();

    Inject<OpenServerModel> model;
    Inject<HuntingPointModel> stages;
};

// Runs once when the main module starts.
class OpenServerStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
