// What the server tells one player slides up in a small board at the bottom of the town, with two buttons. Several come
// one after the other. The chat makes the board when the player comes to the town.
#pragma once

#include "game/chat/iguild.h"
#include "game/ui/commombutton.h"
#include "game/ui/layout.h"
#include "runtime/module/module.h"

#include <deque>

namespace zenka {

class IGuild;
class MasterModel;
class UserModel;

class BubbleTipsUI : public Display {
public:
    static constexpr float WIDTH = 430, HEIGHT = 135;

    BubbleTipsUI();

    Label* _Msg = nullptr;
    CommomButton *_SureBtn = nullptr, *_CancelBtn = nullptr;

private:
    static const Layout LAYOUT;
};

class BubbleTipsView : public Display {
public:
    void create();   // with the first tip

    void changeMouseEnable(bool enabled) { setTouchable(enabled); }
    void setBtnLabel(const std::string& sure = "确定", const std::string& cancel = "取消");
    void setText(const std::string& markup) { ui->_Msg->setMarkup(markup); }
    void slide(bool up, Callback<> then = {});

    BubbleTipsUI* ui = nullptr;
};

class BubbleTipsViewMediator : public Mediator<BubbleTipsView> {
public:
    BubbleTipsViewMediator();

private:
    struct Tip {
        std::string text;
        Callback<> action = {};   // of the first button
        std::string sure = "确定", cancel = "取消";
    };
    void onTip(const std::string& message);
    void onSealed(const std::vector<std::string>& fields);
    void show(const Tip& tip);
    void showNext();
    void onSure();
    void onCancel();
    void onDone(const std::string& markup);
    void onRefused(const std::string& code);
    void openMail();
    void becomeDisciple(int masterId, const std::string& name);

    std::deque<Tip> tips_;   // the first one is shown

    Inject<IGuild> guild;
    Inject<MasterModel> masterModel;
    Inject<UserModel> userModel;
};

// Puts the board into the town, once.
class ShowTipsCommand : public Command {
public:
    void run();
};

// ---- The world boss

class ChatWorldBossTipsUI : public Display {
public:
    ChatWorldBossTipsUI();

    Label* _Name = nullptr;
    GpuReelButton* _Link = nullptr;   // into the fight

private:
    static const Layout LAYOUT;
};

// Fades in while a world boss can be fought. Nothing makes it yet, since the fight has no screen.
class ChatWorldBossTipsView : public Display {
public:
    ChatWorldBossTipsView();

    void changeMouseEnabled(bool enabled = true) { setTouchable(enabled); }
    void reposition(float x, float y);   // from the screen's corner

    ChatWorldBossTipsUI* const ui;
};

class WorldBossModel;

class ChatWorldBossTipsViewMediator : public Mediator<ChatWorldBossTipsView> {
public:
    ChatWorldBossTipsViewMediator();

private:
    void onBoss(const Value& boss);
    void onEntered();
    void onRefused(const Value& code);
    void onDoll() { fade(0); }
    void enter();
    void fade(float alpha, Callback<> then = {});
    void hide() { view->setVisible(false); }

    int activityId_ = 0;
    Inject<WorldBossModel> worldBossModel;
};

}   // namespace zenka
