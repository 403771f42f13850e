// What the guild does together: the page with the ways into it, the altar where five members seal a demon, and the statue
// that is built up and gets incense.
#pragma once

#include "game/guild/guildparts.h"
#include "game/ui/miniloader.h"
#include "game/ui/modulemediator.h"

#include <array>

namespace zenka {

class ActiveView : public Display {
public:
    ActiveView();
    void show(bool statue, bool altar);   // those that are open already

    Display *shenxiang = nullptr, *fengmotai = nullptr;

private:
    static const Layout LAYOUT;
};

class FengmotaiUI : public Display {
public:
    static constexpr std::size_t SEATS = 5;

    FengmotaiUI();
    void setData(const GuildBuildVO* altar, const std::vector<Ref<GuildMemberVO>>& seated);
    void setActiveCompleteType();   // the player has done his part

    GpuReelButton *goldBtn = nullptr, *constructBtn = nullptr, *inviteBtn = nullptr;

private:
    static const Layout LAYOUT;

    struct Seat {
        MiniLoader* picture = nullptr;
        Label* name = nullptr;
    };
    std::array<Seat, SEATS> seats_;
    Label *level_ = nullptr, *exp_ = nullptr, *tip_ = nullptr;
    Label *goldExp_ = nullptr, *goldFame_ = nullptr, *ingotExp_ = nullptr, *ingotFame_ = nullptr;
    Display* success_ = nullptr;
};

class FengmotaiView : public UltimateEditionBaseView {
private:
    void $createChildren() override;
};

class ShenxiangUI : public Display {
public:
    static constexpr std::size_t GRADES = 3;

    ShenxiangUI();
    void setData(const GuildBuildVO* statue);
    void setLog(const std::vector<Ref<GuildLogVO>>& logs);

    GpuReelButton *goldBtn = nullptr, *constructBtn = nullptr;
    std::array<GpuReelButton*, GRADES> getBtns{};   // by grade

private:
    static const Layout LAYOUT;
    Label *level_ = nullptr, *exp_ = nullptr;
    Label *goldExp_ = nullptr, *goldFame_ = nullptr, *ingotExp_ = nullptr, *ingotFame_ = nullptr;
    std::array<Label*, GRADES> fames_{};
    ZenkaScroller* log_ = nullptr;
};

class ShenxiangView : public UltimateEditionBaseView {
private:
    void $createChildren() override;
};

// ---- Between the windows and the guild

class ActiveMediator : public GuildMediator<ActiveView> {
public:
    ActiveMediator();

private:
    void refresh();
    void onStates();
    void onStatue(const Touch& touch);
    void onAltar(const Touch& touch);
};

// Both windows lead back to the guild's, and go with it.
template <class View> class GuildActivityMediator : public BaseModuleMediator<View> {
public:
    GuildActivityMediator();

private:
    void onResourceLoaded() override;
    void onReturn();
    void onGuildChanged();

    Inject<GuildModel> guildModel;
};
class FengmotaiViewMediator : public GuildActivityMediator<FengmotaiView> {};
class ShenxiangViewMediator : public GuildActivityMediator<ShenxiangView> {};

class FengmotaiUIMediator : public GuildMediator<FengmotaiUI> {
public:
    FengmotaiUIMediator();

private:
    void show();
    void onSeal();
    void seal();
    void onSealed();
    void onConstruct();
    void onInvite();
    void onInvited();
    void onNewDay() { view->goldBtn->setEnabled(true), view->constructBtn->setEnabled(true); }
    void goBack();

    int costGold_ = 0;
};

class ShenxiangUIMediator : public GuildMediator<ShenxiangUI> {
public:
    ShenxiangUIMediator();

private:
    void refresh();
    void show();
    void onGold();
    void build();
    void onConstruct();
    void onBuilt();
    void onIncense(const Event& event);

    int costGold_ = 0;
};

}   // namespace zenka
