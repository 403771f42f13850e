// Opens what the right column leads to, and says on the task button how the tasks stand.
#pragma once

#include "game/common/taskevents.h"
#include "game/town/mainscreen/rightactionview.h"
#include "runtime/module/module.h"

namespace zenka {

class CheckModel;
class EveryDayTaskServer;
class TaskModel;
class GuiderModel;

class RightActionMediator : public Mediator<RightActionView> {
public:
    RightActionMediator();

private:
    enum TaskState { NOTHING = 0, CLAIMABLE = 1, OPEN = 2 };   // OPEN: some are left, but none pays yet

    void onClaimable(TaskDataEvent::Tasks tasks) { setState(tasks, CLAIMABLE); }
    void onOpen(TaskDataEvent::Tasks tasks) { setState(tasks, OPEN); }
    void onNothing(TaskDataEvent::Tasks tasks) { setState(tasks, NOTHING); }
    void setState(TaskDataEvent::Tasks tasks, int state);

    void onTask();
    void onActive();
    void onDungeons();
    void onArena();

    void tellPlace(int id);
    void checkGuider();
    void pointAtButton();

    RightActionUI* const ui = view->ui;
    Inject<CheckModel> checkModel;
    Inject<GuiderModel> guiderModel;
    Inject<EveryDayTaskServer> everyDayTasks;
    Inject<TaskModel> taskModel;
    int taskState = NOTHING;
    int eTaskState;   // of the daily ones
};

}   // namespace zenka
