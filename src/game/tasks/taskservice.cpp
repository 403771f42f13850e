/*
 * Sends the requests about tasks and passes each reply on as an event raised everywhere. The two
 * requests about a single task bind it to the reply handler, so that listeners get the task
 * together with the answer.
 */
#include "game/tasks/taskservice.h"

#include "game/common/taskevents.h"
#include "game/player/guidermodel.h"
#include "game/player/guiderstatus.h"
#include "game/player/usermodel.h"
#include "game/remote/remotelist.h"
#include "game/tables/guide.h"

namespace zenka {

void TaskService::getTaskList() {
    remote->load(RemoteList::SYS_TASKINFO_MSG, {{"userId", userModel->userVo()->userId}},
                 bind(&TaskService::onTaskList));
}

void TaskService::onTaskList(const Value& reply) {
    everywhere->raise(TaskServiceEvent::GET_TASK_LIST_CALL_BACK, reply);
}

void TaskService::completeTask(TaskVo& task, const std::string& itemId) {
    Value params{{"userId", userModel->userVo()->userId}, {"taskId", task.task_id}};
    // The parameter is left out altogether unless an item was named.
    if (!itemId.empty()) params.set("itemId", itemId);
    remote->load(RemoteList::SYS_FINISHTASK_MSG, params, bindToTheEnd(&TaskService::onCompleted, &task));
}

// The finished task is noted and the guide brought up to date before the event goes out, so
// listeners find both already changed. The event is raised after a refusal too, so they have to
// judge the reply themselves.
void TaskService::onCompleted(const Ref<TaskVo>& task, const Value& reply) {
    if (!refusal(reply)) {
        userModel->addFinishedTask(task->task_id);
        guiderModel->activation(GuiderStatus::FINISH_TASK + task->task_id);
        guiderModel->checkGuiderPoint();
    }
    everywhere->raise(TaskServiceEvent::COMPLETE_TASK_CALL_BACK, reply, *task);
}

void TaskService::updateTaskReward(TaskVo& task) {
    remote->load(RemoteList::SYS_PROMOTE_NUM, {{"userId", userModel->userVo()->userId}, {"taskId", task.task_id}},
                 bindToTheEnd(&TaskService::onRewardUpdated, &task));
}

void TaskService::onRewardUpdated(const Ref<TaskVo>& task, const Value& reply) {
    everywhere->raise(TaskServiceEvent::UPDATETASKREWARD_BACK, reply, *task);
}

}   // namespace zenka
