// The friends on the screen: the list with what one does for each of them, a field to add one by name, and the button to
// those whom the server proposes. Opened by the friends' button of the town and by links.
#pragma once

#include "game/friends/friendmodel.h"
#include "game/ui/modulemediator.h"
#include "runtime/display/touch.h"
#include "runtime/text/inputfield.h"

namespace zenka {

class ChatModel;
class ZenkaScroller;

// Fades out a list at its edge. Its middle lies on its place, so that it can be turned over there.
class Masker : public Display {
public:
    explicit Masker(float width, bool upsideDown = false);
};

class FriendItemView : public Display {
public:
    static constexpr float HEIGHT = 105;

    explicit FriendItemView(FriendVo* who) { setData(who); }
    void setData(FriendVo* who);
    float height() const override { return HEIGHT; }

    Ref<FriendVo> vo;
    Display* back = nullptr;
    GpuReelButton *trainBtn = nullptr, *deleteBtn = nullptr, *interestBtn = nullptr;   // feed, delete, give stamina

private:
    static const Layout LAYOUT;
    Label *txtName = nullptr, *txtLv = nullptr;
};

class FriendUI : public Display {
public:
    FriendUI();
    void createList(const std::vector<Ref<FriendVo>>& friends);
    std::string wantedName() const { return searchTxt->text() == HINT ? "" : searchTxt->text(); }
    void clearName();

    InputField* searchTxt = nullptr;
    GpuReelButton *addFriendBtn = nullptr, *adviceFriendBtn = nullptr;

private:
    static constexpr const char* HINT = "点击输入";
    static const Layout LAYOUT;
    void onFocus();
    void onFocusLeft();

    Label *txtCount = nullptr, *nobody_ = nullptr;
    ZenkaScroller* list_ = nullptr;
};

class FriendView : public UltimateEditionBaseView {
private:
    void $createChildren() override;
};

// Between the window and the model

class FriendItemMediator : public Mediator<FriendItemView> {
public:
    FriendItemMediator();

private:
    void ask(const std::string& question, Callback<> onOk);
    void askToFeed() { ask("确定给好友宠物喂食？", bind(&FriendItemMediator::feed)); }
    void askToDelete() { ask("确定删除好友？", bind(&FriendItemMediator::remove)); }
    void askToGive() { ask("确定给好友赠送体力？", bind(&FriendItemMediator::give)); }
    void feed() { friendModel->feedPet(view->vo->friendID); }
    void remove() { friendModel->deleteFriend(view->vo); }
    void give() { friendModel->sendPhythong(view->vo->friendID); }
    void onRow(const Touch& touch);   // opens a talk with him
    void onGiven(const std::string& id);
    void onFed(const Value& reply);
    void onNotFed(const Value& reply);

    Tap tap_{view->back, taps::AXIS_15};
    Inject<FriendModel> friendModel;
};

class FriendUIMediator : public Mediator<FriendUI> {
public:
    FriendUIMediator();

private:
    void showFriends() { view->createList(friendModel->friendVect()); }
    void onAdd();
    void onAdvice();
    void onAdded();
    void onDeleted();
    void onRefused(const std::string& code);

    Inject<FriendModel> friendModel;
    Inject<ChatModel> chatModel;
};

class FriendMediator : public UltimateEditionBaseMediator<FriendView> {
public:
    FriendMediator() { load({.group = "friend", .name = "好友", .atlas = "new_friend_gpu"}); }
};

// Runs once when the main module starts.
class FriendStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
