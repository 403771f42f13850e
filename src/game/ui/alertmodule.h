// The game's message boxes: a question or a result, answered by a button or by a tap beside the board.
//
//   AlertModule::getInstance()->showAlert("确定删除好友？", {.labels = {"确定", "取消"}, .onOk = bind(&FriendList::remove)});
#pragma once

#include "game/ui/mywindoweffect.h"

namespace zenka {

struct AlertAnswers {
    // One button each. "取消" has a picture of its own; all others say "确定".
    std::vector<std::string> labels = {};
    Callback<> onOk = {};          // the first button
    Callback<> onCancel = {};      // the second one, or a tap beside the board
    Callback<int> onButton = {};   // any button, by its place; comes before the other two
};

class AlertPanel : public MyWindowEffect {
public:
    explicit AlertPanel(const std::string& text, const AlertAnswers& answers = {});

    void hideView() override;   // as if cancelled
    void hideView1();           // without an answer

    // For the tutorial, which points at them.
    GpuReelButton* okBtn = nullptr;
    GpuReelButton* cancelBtn = nullptr;

private:
    static const Layout LAYOUT;

    void addButtons();
    void onButton(int index);

    AlertAnswers answers_;
    Image* board_ = nullptr;
    Label* message_ = nullptr;
    Display* buttons_ = nullptr;
};

class AlertModule : public Object {
public:
    static AlertModule* getInstance();

    void initStage(Display* container);                                                 // the first one counts
    AlertPanel* showAlert(const std::string& text, const AlertAnswers& answers = {});   // none before initStage

private:
    Ref<Display> container_;
};

}   // namespace zenka
