// A small panel that follows the player's tasks beside the game: those that can be claimed, then the rest of the main road
// and its branches. No screen shows it yet.
#pragma once

#include "game/tasks/taskmodel.h"
#include "game/ui/layout.h"
#include "runtime/display/touch.h"

namespace zenka {

class SelectButton;
class UserModel;
class ZenkaScroller;

class ItemTaskFollowsView : public Display {
public:
    static constexpr EventName<TaskVo&> CLICK{"taskFollowsClick"};          // goes up
    static constexpr EventName<TaskVo&> FAST_COMPLETE{"taskFollowsFast"};   // the same

    ItemTaskFollowsView(TaskVo* task, int playerLevel);
    TaskVo* taskVo() const { return task_; }
    void updateTaskData(int playerLevel);

private:
    static const Layout LAYOUT;
    void onTouch(const Touch& touch);
    void onFastComplete() { raiseUp(FAST_COMPLETE, *task_); }
    void colour(unsigned colour);

    const Ref<TaskVo> task_;
    Label *title_ = nullptr, *name_ = nullptr, *wanted_ = nullptr;
    GpuReelButton* fast_ = nullptr;
    unsigned colour_ = 0;   // while no finger is over it
    Tap tap_{this, taps::AXIS_15};
};

class TaskFollowsView : public Display {
public:
    TaskFollowsView();
    void showTaskView(const TaskModel::Tasks& tasks, int playerLevel);
    void oneChangeItem(const TaskVo& task, int playerLevel);
    void controlPanelVisible(bool visible);

private:
    static const Layout LAYOUT;
    void onFold() { controlPanelVisible(!ground_->visible()); }

    Display* ground_ = nullptr;
    SelectButton *tasks_ = nullptr, *fold_ = nullptr;
    ZenkaScroller* scroller_ = nullptr;
    std::vector<Ref<ItemTaskFollowsView>> rows_;
};

class TaskFollowsMediator : public Mediator<TaskFollowsView> {
public:
    TaskFollowsMediator();

private:
    TaskModel::Tasks followed() const;
    int level() const;
    void show() { view->showTaskView(followed(), level()); }
    void showOne(const TaskVo& task) { view->oneChangeItem(task, level()); }
    void onClick(TaskVo& task);
    void onFastComplete(TaskVo& task);

    Inject<TaskModel> taskModel;
    Inject<UserModel> userModel;
};

}   // namespace zenka
