// The story told by talk: a speaker, his name and his line at the foot of the screen. Speakers take turns at the left and
// the right; each tap brings the next line, and the last one leads the guide on. Rows of the guide open it.
#pragma once

#include "game/player/uservo.h"
#include "game/ui/miniloader.h"
#include "runtime/base/value.h"
#include "runtime/display/touch.h"
#include "runtime/module/module.h"
#include "runtime/text/label.h"

namespace zenka {

class Apps;
class DialogInfo;
class GuiderModel;
class UserModel;

class GuDialog : public Display {
public:
    GuDialog(const std::string& dialogId, const UserVo* player, bool isRunGuider);

    int stepId = 1;           // the line that is shown
    const bool isRunGuider;   // its end leads the guide on

    const DialogInfo* line() const;   // of this step; none behind the last one
    void createDialog();              // draws it, still unseen
    void showDialog(bool shown = true);

private:
    const std::string dialogId_;
    const Ref<const UserVo> userVo_;
    Display* box_ = nullptr;   // turned round when the speaker stands at the right
    MiniLoader* portrait_ = nullptr;
    Label *name_ = nullptr, *text_ = nullptr;
    Display* goesOn_ = nullptr;
};

class GuDialogMediator : public Mediator<GuDialog> {
public:
    GuDialogMediator();

private:
    void onTouch(const Touch& touch);
    void showNextLine() { view->showDialog(); }
    void end();
    void onDispose() override;

    bool hidesTown_ = false;
    Inject<Apps> apps;
    Inject<GuiderModel> guiderModel;
};

class AddGuDialogCommand : public Command {
public:
    static inline Weak<GuDialog> PlayingGuDialog;   // one at a time

    void run(const Value& row);

private:
    Inject<Apps> apps;
    Inject<GuiderModel> guiderModel;
    Inject<UserModel> userModel;
};

}   // namespace zenka
