// The guild's window, opened from the guild hall: the player's guild, or the guilds that there are. There he looks at one,
// applies, and founds one of his own.
#pragma once

#include "game/guild/guildparts.h"
#include "game/ui/modulemediator.h"

namespace zenka {

// A guild in the list
class ConfeItemView : public Display {
public:
    static constexpr float HEIGHT = 64;

    explicit ConfeItemView(GuildVO* guild);

private:
    static const Layout LAYOUT;
    void onView();

    const Ref<GuildVO> guild_;
    Label *order_ = nullptr, *name_ = nullptr, *leader_ = nullptr, *level_ = nullptr, *members_ = nullptr;
};

class ConListView : public Display {
public:
    ConListView();
    void setData(const GuildModel::Guilds& guilds);

    HintedField *searchTxt = nullptr, *searchNameTxt = nullptr;   // by its own name, and by its leader's
    GpuReelButton *searchBtn = nullptr, *creatBtn = nullptr;

private:
    static const Layout LAYOUT;
    ZenkaScroller* list_ = nullptr;
};

class ConferenceView : public UltimateEditionBaseView {
public:
    enum Content { GUILD_LIST, MY_GUILD } content = GUILD_LIST;   // set before it is built

private:
    void $createChildren() override;
};

// Another guild, and the way into it
class ConDetailView : public MyWindowEffect {
public:
    explicit ConDetailView(GuildVO* guild);
    void setData(const GuildVO& guild);

    const Ref<GuildVO> _vo;   // as the list has it
    GpuReelButton *okBtn = nullptr, *closeButtonNew = nullptr;

private:
    class PartnerItemView;   // one of its members
    static const Layout LAYOUT;
    Label *values_[6] = {}, *about_ = nullptr;
    ZenkaScroller* members_ = nullptr;
};

class ConCreateView : public BaseSmallPopupPanel {
public:
    ConCreateView();

    HintedField* searchTxt = nullptr;   // there once the window has come
    GpuReelButton *okBtn = nullptr, *cancelBtn = nullptr;

private:
    static const Layout LAYOUT;
    void onShowComplete() override;
};

// ---- Between the windows and the guilds

class ConferenceViewMediator : public BaseModuleMediator<ConferenceView> {
public:
    ConferenceViewMediator();

private:
    void onGuilds();
    void onError();
    void onGuildChanged();
    void onResourceLoaded() override;
    void onReturn() { view->showOut(); }

    bool asked_ = true;   // until the first answer
    Inject<GuildModel> guildModel;
};

class ConListMediator : public GuildMediator<ConListView> {
public:
    ConListMediator();

private:
    void onChosen(GuildVO& guild);
    void onSearch();
    void onFound();
    void onCreate();
    void onGuilds();
    void close() override { showAnew(); }   // he was let in, or is out of his own
    void showAnew();

    bool changed_ = false;   // his guild: it comes in place of the list
};

class ConDetailMediator : public GuildMediator<ConDetailView> {
public:
    ConDetailMediator();

private:
    void onData(GuildVO& guild) { view->setData(guild); }
    void onJoin();
    void onApplied();
    void onClose() { view->hideView(); }
    void close() override { view->hideView(); }
};

class ConCreateMediator : public GuildMediator<ConCreateView> {
public:
    ConCreateMediator();

private:
    void onOk();
    void onCreated();
    void onCancel() { view->hideView(); }
    void close() override { view->hideView(); }
};

// Runs once when the main module starts.
class ConferenceStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
