// The members of the player's guild, and what those who lead it may do with them.
#pragma once

#include "game/guild/guildparts.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/display/touch.h"

namespace zenka {

class PartnerView : public Display {
public:
    PartnerView();
    void setData(const std::vector<Ref<GuildMemberVO>>& members);
    void setShowType(bool leads);

    GpuReelButton *soldBtn = nullptr, *desolveBtn = nullptr, *otherBtn = nullptr;   // hand over, disband, other guilds

private:
    static const Layout LAYOUT;
    ZenkaScroller* list_ = nullptr;
};

// What can be done with a member: which buttons there are depends on the viewer, which of them work on the member.
class PopupView : public BaseSmallPopupPanel {
public:
    explicit PopupView(GuildMemberVO* member);
    void setShowType(int viewersPosition);

    const Ref<GuildMemberVO> vo;
    GpuReelButton *addFriendBtn = nullptr, *upBtn = nullptr, *downBtn = nullptr, *gooutBtn = nullptr;

private:
    static const Layout LAYOUT;
};

// The guild goes to one of its vice-presidents.
class SoldConView : public BaseSmallPopupPanel {
public:
    static constexpr std::size_t SLOTS = 2;

    SoldConView();
    void setData(const std::vector<GuildMemberVO*>& candidates);   // the first ones fill the slots
    void setSelected(std::size_t slot);

    Label* slots[SLOTS] = {};
    GpuReelButton *okBtn = nullptr, *cancelBtn = nullptr;

private:
    static const Layout LAYOUT;
};

// ---- Between the windows and the guild

class PartnerMediator : public GuildMediator<PartnerView> {
public:
    PartnerMediator();

private:
    void show();
    void onChosen(GuildMemberVO& member);
    void onTransfer();
    void onDisband();
    void disband(int position);
    void onDisbanded();
    void onOthers();
};

class PopupMediator : public GuildMediator<PopupView> {
public:
    PopupMediator();

private:
    void onAddFriend();
    void onFriend() { tell("添加成功"); }
    void onNoFriend(const std::string& code);
    void onPromote();
    void onDemote();
    void onKick();
    void setPosition(int position);
    void kick();
    void onDone();
    void close() override { view->hideView(); }
};

class SoldConMediator : public GuildMediator<SoldConView> {
public:
    SoldConMediator();

private:
    void onSlot(const Touch& touch, const Event& event);
    void onOk();
    void transfer();
    void onTransferred();
    void onCancel() { view->hideView(); }
    void close() override { view->hideView(); }

    std::vector<int> candidates_;   // their ids, slot by slot
    std::size_t selected_ = 0;
};

}   // namespace zenka
