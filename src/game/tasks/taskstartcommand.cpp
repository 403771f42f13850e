/*
 * Registers the task classes with the context: the objects it hands out, the mediators, the reward
 * window, and the commands that answer events. Commands for the day's timer and the service's
 * replies listen everywhere, while those for checking, finishing and improving a task listen only
 * here.
 */
#include "game/tasks/taskstartcommand.h"

#include "game/common/initevent.h"
#include "game/common/taskevents.h"
#include "game/tasks/everydaytaskmodel.h"
#include "game/tasks/getrewardpanel.h"
#include "game/tasks/processmap.h"
#include "game/tasks/taskcommands.h"
#include "game/tasks/taskfollowsview.h"
#include "game/ui/featurewindows.h"

namespace zenka {

void TaskStartCommand::run() {
    context->map<ProcessMap>();
    // Mapping comes first, since get looks up what was mapped. The result is dropped because only
    // the object's existence matters.
    context->get<ProcessMap>();   // counts from now on, too

    context->map<TaskRewardActions>();
    context->mediate<TaskFollowsMediator>();
    context->mediate<GetRewardMediator>();
    context->mediate<PopUpPanelMediator>();
    // The list given to the window is handed to the panel unchanged as its params.
    FeatureWindows::getInstance()->add<GetRewardPanel>(
        [](const Value::List& task) { PopupManager::getInstance()->showPanel<GetRewardPanel>({.params = task}); });
    context->command<GetTaskListCommand>(everywhere, InitEvent::INIT_UPDATASERVER_TIMER);   // each day has its own
    context->command<GetTaskListCallBackCommand>(everywhere, TaskServiceEvent::GET_TASK_LIST_CALL_BACK);
    context->command<FinishTaskCallBackCommand>(everywhere, TaskServiceEvent::COMPLETE_TASK_CALL_BACK);
    context->command<NextTasksCommand>(everywhere, TaskServiceEvent::NEXT_TASKS);
    context->command<AllTaskCheckCommand>(here, TaskEvent::CHECK_ALL_TASK);
    context->command<FinishTaskCommand>(here, TaskEvent::FINISH_TASK);
    context->command<UpdateTaskRewardCommand>(here, TaskEvent::UPDATE_TASK_REWATD);
}

}   // namespace zenka
