// The player's own guild, a page a tab: members, activities, log, who wants to join, and what it says of itself.
#pragma once

#include "game/guild/guildparts.h"
#include "game/ui/selectbutton.h"

#include <array>

namespace zenka {

class MyConferenceUI : public Display {
public:
    enum Tab { PARTNERS, ACTIVITIES, LOG, DEALS, INFO, TABS };

    MyConferenceUI();
    void setDealViewVisible(bool visible);

    std::array<SelectButton*, TABS> tabs{};   // in the order of the strip
    Display* contentContainer = nullptr;

private:
    static const Layout LAYOUT;
};

class LogView : public Display {
public:
    LogView();
    void setData(const std::vector<Ref<GuildLogVO>>& logs);
    void clear() { setData({}); }

private:
    static const Layout LAYOUT;
    ZenkaScroller* list_ = nullptr;
};

class DealView : public Display {
public:
    DealView();
    void setData(const std::vector<Ref<GuildApplicationVO>>& applications);

private:
    static const Layout LAYOUT;
    ZenkaScroller* list_ = nullptr;
    Label* nobody_ = nullptr;
};

class InfoView : public Display {
public:
    InfoView();
    void setData(const GuildVO& guild);
    void setShowType(bool leads) { changeBtn->setVisible(leads); }

    GpuReelButton* changeBtn = nullptr;

private:
    static const Layout LAYOUT;
    Label *values_[6] = {}, *notice_ = nullptr;
};

class ChangeInfoView : public MyWindowEffect {
public:
    ChangeInfoView();
    void setData(const GuildVO& guild);

    InputField *jieshaoInput = nullptr, *gonggaoInput = nullptr;   // its description, its notice
    GpuReelButton *okBtn = nullptr, *cancelBtn = nullptr;

private:
    static const Layout LAYOUT;
    void onShowComplete() override;
};

// ---- Between the pages and the guild

class MyConferenceUIMediator : public GuildMediator<MyConferenceUI> {
public:
    MyConferenceUIMediator();

private:
    void onTab(const Event& event);
    void showDeals();
    void choose(int tab);

    int chosen_ = -1;
    std::array<Ref<Display>, MyConferenceUI::TABS> pages_;   // each made when it is first wanted
};

class LogMediator : public GuildMediator<LogView> {
public:
    LogMediator();

private:
    void onLog();
};

class DealMediator : public GuildMediator<DealView> {
public:
    DealMediator();

private:
    void refresh();
    void show() { view->setData(guildModel->myGuildApplication); }
    void onChosen(GuildApplicationVO& who, bool isReject);
    void handle(int userId, bool agree);
    void onHandled(int userId, bool agreed);
};

class InfoMediator : public GuildMediator<InfoView> {
public:
    InfoMediator();

private:
    void show();
    void onChange() { SYS::apps->addChild(make<ChangeInfoView>())->showFromRight(); }
};

class ChangeInfoMediator : public GuildMediator<ChangeInfoView> {
public:
    ChangeInfoMediator();

private:
    void onOk();
    void onChanged();
    void onCancel() { view->hideView(); }
    void close() override { view->hideView(); }
};

}   // namespace zenka
