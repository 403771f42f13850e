// The task window: the player's tasks, and those of the day. Opened by the town's task button and by links.
#pragma once

#include "game/tasks/everydaytaskvo.h"
#include "game/tasks/taskmodel.h"
#include "game/ui/modulemediator.h"

namespace zenka {

class EveryDayTaskModel;
class EveryDayTaskServer;
class SelectButton;
class TaskRow;
class ZenkaScroller;

class NewTaskView : public UltimateEditionBaseView {
public:
    static constexpr EventName<> CHANGE{"change"};   // the other tab
    static constexpr EventName<TaskVo&> REQUEST_GET_AWARD{"request_get_award"};
    static constexpr EventName<int> REQUEST_DAILY_AWARD{"request_daily_award"};   // the task's id

    bool isTask() const { return isTask_; }
    void changeShowType(bool tasks);   // and shows the top of the list
    void ShowTaskItems(const TaskModel::Tasks& tasks, int playerLevel);
    void showEveryDayTaskItems(const std::vector<Ref<EveryDayTaskVO>>& tasks);

private:
    static const Layout LAYOUT;
    void $createChildren() override;
    void onTab(bool tasks);
    void showRows(const std::vector<Ref<TaskRow>>& rows);
    void onClaim(TaskVo* task) { raise(REQUEST_GET_AWARD, *task); }
    void onDailyClaim(int id) { raise(REQUEST_DAILY_AWARD, id); }

    bool isTask_ = true;
    SelectButton *taskTab_ = nullptr, *dailyTab_ = nullptr;
    ZenkaScroller* scroller_ = nullptr;
    Label* nothing_ = nullptr;
};

class NewTaskViewMediator : public UltimateEditionBaseMediator<NewTaskView> {
public:
    NewTaskViewMediator() { load({.group = "newTask", .name = "任务", .atlas = "new_task_gpu_ui"}); }

private:
    void onResourceLoaded() override;
    void show();
    void onTaskChange() {
        if (view->isTask()) show();
    }
    void onDailyChange() {
        if (!view->isTask()) show();
    }
    void onClaim(TaskVo& task);
    void onDailyClaim(int id);

    Inject<TaskModel> taskModel;
    Inject<EveryDayTaskModel> everyDayTasks;
    Inject<EveryDayTaskServer> everyDayState;
};

// Runs once when the main module starts.
class NewTaskStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
