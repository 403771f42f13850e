// What the task windows ask for, and what becomes of the server's answers.
#pragma once

#include "game/tasks/taskservice.h"

namespace zenka {

class BackpackModel;
class CheckModel;
class HeroModel;
class ProcessMap;
class TaskModel;

class GetTaskListCommand : public Command {
public:
    void run() { taskService->getTaskList(); }

private:
    Inject<TaskService> taskService;
};

class FinishTaskCommand : public Command {
public:
    void run(TaskVo& task, const std::string& itemId) { taskService->completeTask(task, itemId); }

private:
    Inject<TaskService> taskService;
};

class UpdateTaskRewardCommand : public Command {
public:
    void run(TaskVo& task) { taskService->updateTaskReward(task); }

private:
    Inject<TaskService> taskService;
};

class GetTaskListCallBackCommand : public Command {
public:
    void run(const Value& reply);

private:
    Inject<TaskModel> taskModel;
};

class NextTasksCommand : public Command {
public:
    void run(const Value& reply);

private:
    Inject<TaskModel> taskModel;
};

class AllTaskCheckCommand : public Command {
public:
    void run();

private:
    Inject<ProcessMap> processMap;
};

// Gives the rewards, and the tasks that follow.
class FinishTaskCallBackCommand : public Command {
public:
    void run(const Value& reply, TaskVo& task);

private:
    bool isRefused(const Value& reply);
    void giveRewards(const Value& reply);

    Inject<TaskModel> taskModel;
    Inject<UserModel> userModel;
    Inject<BackpackModel> backpackModel;
    Inject<HeroModel> heroModel;
    Inject<CheckModel> checkModel;
};

}   // namespace zenka
