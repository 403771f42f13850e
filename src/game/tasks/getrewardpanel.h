// What a task pays, and two ways to more: to finish it at once, and to double its reward. Opened by the panel that follows
// the tasks. Both cost things and need a VIP grade; a question comes first, unless the player has switched it off.
#pragma once

#include "game/common/itemid.h"
#include "game/ui/basepopuppanel.h"
#include "game/ui/layout.h"
#include "game/ui/zenkacheckbox.h"
#include "runtime/module/module.h"

namespace zenka {

class BackpackModel;
class ItemIcon;
class TaskModel;
class TaskVo;
class UserModel;

struct TaskStaticInfo {
    static constexpr const char *FINISHTASK_ITEMID = ItemId::ERRAND_SLIP, *UPDATEREWARD_ITEMID = ItemId::REWARD_DOUBLER;
};

class GetRewardPanel : public BasePopupPanelForOpenScreen {
public:
    static constexpr EventName<> FAST_COMPLETE{"fastComplete"}, PROMOTE{"promote"};

    GetRewardPanel();
    std::string taskId() const { return _params.empty() ? "" : _params.front().asText(); }
    void showTaskReward(const TaskVo& task);   // again after each promotion

private:
    static const Layout LAYOUT;
    void onFast() { raise(FAST_COMPLETE); }
    void onPromote() { raise(PROMOTE); }
    void onClose() { showOut(); }

    Display* items_ = nullptr;
    Label *promoteRewardNumTxt = nullptr, *rewardExpTxt = nullptr, *rewardMoneyTxt = nullptr, *fastLabel_ = nullptr;
};

// The question before either.
class PopUpPanel : public BasePopupPanelForOpenScreen {
public:
    enum Type { FAST_FINISH = 1, PROMOTION };
    static constexpr EventName<> SURE{"sure"};

    PopUpPanel();
    void ask(const std::string& title, const std::string& text, Type type, TaskVo* task);
    Type type() const { return type_; }
    TaskVo* task() const { return task_; }

private:
    static const Layout LAYOUT;
    void onChoose();
    void onSure();
    void onClose() { showOut(); }

    Label *titleTxt = nullptr, *contentTxt = nullptr;
    Type type_ = FAST_FINISH;
    Ref<TaskVo> task_;
    ZenkaCheckBox* btnChoose = nullptr;   // not to be asked again
};

// What the two panels do alike.
class TaskRewardActions : public Model {
public:
    void finish(TaskVo& task);
    void promote(TaskVo& task, bool mayBuy);   // from the panel itself, the mall is asked for what is missing

private:
    Inject<BackpackModel> backpackModel;
};

class GetRewardMediator : public Mediator<GetRewardPanel> {
public:
    GetRewardMediator();

private:
    void onFastComplete();
    void onPromote();
    void onPromoted(const Value& reply, TaskVo& task);
    bool hasGrade(int benefit, const char* text) const;

    Ref<TaskVo> taskVo;
    Inject<TaskModel> taskModel;
    Inject<UserModel> userModel;
    Inject<BackpackModel> backpackModel;
    Inject<TaskRewardActions> actions;
};

class PopUpPanelMediator : public Mediator<PopUpPanel> {
public:
    PopUpPanelMediator() { listen(view, PopUpPanel::SURE, &PopUpPanelMediator::onSure); }

private:
    void onSure();
    Inject<TaskRewardActions> actions;
};

}   // namespace zenka
