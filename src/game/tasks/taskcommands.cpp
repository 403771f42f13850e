#include "game/tasks/taskcommands.h"

#include "game/common/stagemessageevent.h"
#include "game/common/taskevents.h"
#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/tasks/processmap.h"
#include "game/tasks/taskmodel.h"

namespace zenka {

void GetTaskListCallBackCommand::run(const Value& reply) {
    taskModel->clear();
    const Value tasks = reply["taskInfo"], daily = reply["dayTaskInfo"];
    taskModel->addTasks(tasks["task"], tasks["taskStatus"]);
    taskModel->addTasks(daily["task"], daily["taskStatus"]);
    if (daily.has()) TaskModel::refreshCount = reply["refreshCount"].asInt();
    here->raise(TaskEvent::CHECK_ALL_TASK);
}

void AllTaskCheckCommand::run() { processMap->checkAll(); }

void FinishTaskCallBackCommand::run(const Value& reply, TaskVo& task) {
    if (isRefused(reply)) return;

    if (reply["sendMail"] == 1) everywhere->raise(StageMessageEvent::SEND_MESSAGE, _lang("task_win_ts3"));
    everywhere->raise(StageMessageEvent::SEND_MESSAGE, "任务提交成功");
    giveRewards(reply);

    const std::string finished = reply["finishedRightnow"].asText();
    taskModel->deleteTaskVo(finished);
    if (const Value next = reply["nextTaskInfo"]; next.has()) {
        taskModel->addTasks(next, reply["nextTaskInfoStatus"]);
        here->raise(TaskEvent::CHECK_ALL_TASK);
    } else {
        everywhere->raise(TaskDataEvent::HIDE_TASK_ALERT_ICON, TaskDataEvent::MAIN);
        everywhere->raise(TaskDataEvent::SHOW_CURRENT_TASK_NAME, "");
    }
    here->raise(TaskEvent::FINISH_TASK_SUCCESS, task);
    everywhere->raise(TaskEvent::FINISH_TASK_BUILD, finished);
}

bool FinishTaskCallBackCommand::isRefused(const Value& reply) {
    const Value* const code = reply.find("f");
    if (!code) return false;
    if (*code == 1013) everywhere->raise(StageMessageEvent::SEND_MESSAGE, _lang("task_win_ts1"));
    else if (*code == -1) everywhere->raise(StageMessageEvent::SEND_MESSAGE, _lang("task_win_ts2"));
    else everywhere->raise(UserMEvent::ERROR_SERVER, *code);
    return true;
}

void FinishTaskCallBackCommand::giveRewards(const Value& reply) {
    Value rewards = Value::Map();
    for (const char* name : {"money", "reputation", "chip", "addHero", "physicalVal", "zkMoney", "userPet"})
        if (const Value* reward = reply.find(name)) rewards.set(name, *reward);
    rewards.set("itembonus", reply["addPackageItemList"]);
    checkModel->insertItemToBag(rewards);

    if (reply["exp"].asNumber() > 0) {   // the new total; what came in is addExp
        const int level = reply["level"].has() ? reply["level"].asInt() : -1;
        userModel->updateExp(reply["exp"].asNumber(), level, reply["levelUpObj"]);
        everywhere->raise(UserMEvent::GET_ITEM, {{"经验值", reply["addExp"]}});
    }
    if (const Value item = reply["itemId"]; item.has() && item != 0)   // has finished the task at once
        backpackModel->updateItemCountById(item.asText(), -reply["itemNum"].asInt());
}

} // namespace zenka
