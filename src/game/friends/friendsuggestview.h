// People whom one might like: the server proposes some, and more on request. Opened over the friend window.
#pragma once

#include "game/friends/friendmodel.h"
#include "game/ui/mywindoweffect.h"

namespace zenka {

class ZenkaScroller;

class FriendSuggestItem : public Display {
public:
    static constexpr float HEIGHT = 105;

    explicit FriendSuggestItem(const FriendSuggestVo& who);
    float height() const override { return HEIGHT; }

    const std::string data;   // the player's id
    GpuReelButton* addBtn = nullptr;

private:
    static const Layout LAYOUT;
    Display *manImage = nullptr, *womanImage = nullptr;
    Label *name_ = nullptr, *level_ = nullptr;
};

class FriendSuggestView : public MyWindowEffect {
public:
    void onLoadComplete();   // its pictures are there
    void createList(const std::vector<Ref<FriendSuggestVo>>& people);
    void hideView() override { dispose(); }   // at once

    GpuReelButton* nextBtn = nullptr;

private:
    static const Layout LAYOUT;
    ZenkaScroller* list_ = nullptr;
    Label* nobody_ = nullptr;
};

class FriendSuggestItemMediator : public Mediator<FriendSuggestItem> {
public:
    FriendSuggestItemMediator();

private:
    void onAdd() { friendModel->addFriend(FriendModel::SUGGESTED, "", 0, view->data); }
    Inject<FriendModel> friendModel;
};

class FriendSuggestMediator : public Mediator<FriendSuggestView> {
public:
    FriendSuggestMediator();

private:
    void onDispose() override;
    void onLoaded();
    void onGivenUp() { view->hideView(); }
    void askForPeople() { friendModel->suggestFriend(); }
    void showPeople() { view->createList(friendModel->suggestFriendList()); }
    void onAdded();

    Inject<FriendModel> friendModel;
};

}   // namespace zenka
