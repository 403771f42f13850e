// The player's tasks, with how far he has come in each. The client counts, so that windows can show it; the server
// decides whether a task is finished.
#pragma once

#include "game/tables/guide.h"
#include "game/tables/keyed.h"
#include "runtime/module/module.h"

namespace zenka {

class UserVo;

class TaskModel : public Model {
public:
    static inline int refreshCount = 0;   // rewards made better today

    TaskModel();

    using Tasks = std::vector<Ref<TaskVo>>;
    const Tasks& getAllTaskList() const { return taskList_; }
    TaskVo* getTaskVo(const std::string& id) const;                   // none if the player does not have it
    const TaskVo* mainTask() const;                                   // the one with which the story goes on, if any
    Tasks getTaskListByType(const TaskVo* current = nullptr) const;   // for the window: what can be claimed comes first

    // The server's lists: tasks with their rewards, and by task id how far they are.
    void clear() { taskList_.clear(); }
    void addTasks(const Value& entries, const Value& states);
    void addTaskVo(const Ref<TaskVo>& task) { taskList_.push_back(task); }
    void deleteTaskVo(const std::string& id);

    void setTaskVoStatus(TaskVo& task, int progress);   // up to its target; it has to be made claimable again
    void setTaskCanComplete(const std::string& id, bool claimable, int level);   // once the player has the task's level
    void restTaskListLvFun(int level);                                           // what has waited for this level
    void completeTaskList();                                                     // tells how things stand

private:
    void onExp(const UserVo& user);

    Tasks taskList_, waiting_;
    Keyed<Ref<TaskVo>> everHad_;   // what was noted on a task is still there when it comes again
};

}   // namespace zenka
