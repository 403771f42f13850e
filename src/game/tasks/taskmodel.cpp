#include "game/tasks/taskmodel.h"

#include "game/common/taskevents.h"
#include "game/common/usermevent.h"
#include "game/player/uservo.h"
#include "game/tables/tables.h"

namespace zenka {

TaskModel::TaskModel() {
    refreshCount = 0;
    listen(everywhere, UserMEvent::UPDATE_USER_EXP, &TaskModel::onExp, {.priority = 1});   // windows hear it later
}

void TaskModel::onExp(const UserVo& user) { restTaskListLvFun(user.userLv); }

TaskVo* TaskModel::getTaskVo(const std::string& id) const {
    const auto found = std::ranges::find(taskList_, id, &TaskVo::task_id);
    return found == taskList_.end() ? nullptr : found->get();
}

const TaskVo* TaskModel::mainTask() const {
    constexpr int MAIN = 1;
    const auto found = std::ranges::find(taskList_, MAIN, [](const auto& task) { return task->task_type; });
    return found == taskList_.end() ? nullptr : found->get();
}

TaskModel::Tasks TaskModel::getTaskListByType(const TaskVo* current) const {
    const auto place = [=](const Ref<TaskVo>& task) { return task->ifCanComplete ? 0 : task.get() == current ? 1 : 2; };
    Tasks tasks = taskList_;
    std::ranges::stable_sort(tasks, {}, place);
    return tasks;
}

void TaskModel::addTasks(const Value& entries, const Value& states) {
    for (const Value& entry : entries.list()) {
        const std::string id = entry["taskId"].asText();
        const TaskVo* const row = tables().getTaskVo(id);
        if (!row) continue;
        Ref<TaskVo>& task = everHad_.at(id);
        if (!task) task = copyOf(*row);
        task->money = entry["money"].asInt();
        task->exp = entry["exp"].asInt();
        if (!getTaskVo(id)) addTaskVo(task);
    }
    for (const auto& [id, state] : states.map()) {
        TaskVo* const task = getTaskVo(id);
        if (!task) continue;
        task->finishTargetNum = std::max(state["s"].asInt(), 0);
        if (state["r"].has()) task->updateRewardCount = state["r"].asInt();
    }
}

void TaskModel::deleteTaskVo(const std::string& id) {
    std::erase_if(taskList_, [&](const auto& task) { return task->task_id == id; });
}

void TaskModel::setTaskVoStatus(TaskVo& task, int progress) {
    task.finishTargetNum = std::max(std::min(progress, task.target_num), 0);
    task.ifCanComplete = false;
    everywhere->raise(TaskDataEvent::TASK_STATE_COMPLETE_CHANGE_ONE, task);
}

void TaskModel::setTaskCanComplete(const std::string& id, bool claimable, int level) {
    const Ref<TaskVo> task = getTaskVo(id);
    if (!task) return;
    if (task->open_lv > level) {
        if (!std::ranges::count(waiting_, task)) waiting_.push_back(task);
        return;
    }
    if (task->ifCanComplete == claimable) return;
    task->ifCanComplete = claimable;
    if (claimable) everywhere->raise(TaskDataEvent::SHOW_TASK_FINISH_ICON, TaskDataEvent::MAIN);
    everywhere->raise(TaskDataEvent::TASK_STATE_COMPLETE_CHANGE, task);
}

void TaskModel::restTaskListLvFun(int level) {
    std::erase_if(waiting_, [=](const auto& task) {
        const bool reached = task->open_lv <= level;
        if (reached) task->ifCanComplete = true;
        return reached;
    });
    everywhere->raise(TaskDataEvent::TASK_STATE_COMPLETE_CHANGE, nullptr);
}

void TaskModel::completeTaskList() {
    if (std::ranges::any_of(taskList_, [](const auto& task) { return task->ifCanComplete; })) {
        everywhere->raise(TaskDataEvent::SHOW_TASK_FINISH_ICON, TaskDataEvent::MAIN);
    } else {
        const std::string name = taskList_.empty() ? "" : taskList_.front()->show_desc;
        everywhere->raise(taskList_.empty() ? TaskDataEvent::HIDE_TASK_ALERT_ICON
                                            : TaskDataEvent::SHOW_TASK_NO_FINISH_ICON,
                          TaskDataEvent::MAIN);
        everywhere->raise(TaskDataEvent::SHOW_CURRENT_TASK_NAME, name);
    }
    everywhere->raise(TaskDataEvent::TASK_STATE_COMPLETE_CHANGE, nullptr);
}

}   // namespace zenka
