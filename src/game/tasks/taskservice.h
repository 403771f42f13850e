// Asks the server about the player's tasks, and tells everybody what it answers.
#pragma once

#include "game/common/iremote.h"
#include "runtime/module/module.h"

namespace zenka {

class GuiderModel;
class TaskVo;
class UserModel;

class TaskService : public Model {
public:
    void getTaskList();
    void completeTask(TaskVo& task, const std::string& itemId = "");   // with an item that finishes it at once
    void updateTaskReward(TaskVo& task);

private:
    void onTaskList(const Value& reply);
    void onCompleted(const Ref<TaskVo>& task, const Value& reply);
    void onRewardUpdated(const Ref<TaskVo>& task, const Value& reply);

    Inject<UserModel> userModel;
    Inject<GuiderModel> guiderModel;
    Inject<IRemote> remote;
};

}   // namespace zenka
