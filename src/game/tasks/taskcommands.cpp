#include "game/tasks/taskcommands.h"

#include "game/common/stagemessageevent.h"
#include "game/common/taskevents.h"
#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/heromodel.h"
#include "game/player/progress.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/tables/heroes.h"
#include "game/tables/staticinfomanager.h"
#include "game/tasks/processmap.h"
#include "game/tasks/taskmodel.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

void GetTaskListCallBackCommand::run(const Value& reply) {
    taskModel->clear();
    const Value tasks = reply["taskInfo"], daily = reply["dayTaskInfo"];
    taskModel->addTasks(tasks["task"], tasks["taskStatus"]);
    taskModel->addTasks(daily["task"], daily["taskStatus"]);
    if (daily.has()) TaskModel::refreshCount = reply["refreshCount"].asInt();
    here->raise(TaskEvent::CHECK_ALL_TASK);
}

void NextTasksCommand::run(const Value& reply) {
    taskModel->addTasks(reply["nextTaskInfo"], reply["nextTaskInfoStatus"]);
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
    if (reply["nextTaskInfo"].has()) {
        everywhere->raise(TaskServiceEvent::NEXT_TASKS, reply);
    } else {
        everywhere->raise(TaskDataEvent::HIDE_TASK_ALERT_ICON, TaskDataEvent::MAIN);
        everywhere->raise(TaskDataEvent::SHOW_CURRENT_TASK_NAME, "");
    }
    here->raise(TaskEvent::FINISH_TASK_SUCCESS, task);
    everywhere->raise(TaskEvent::FINISH_TASK_BUILD, finished);
}

bool FinishTaskCallBackCommand::isRefused(const Value& reply) {
    const Value* const code = refusal(reply);
    if (!code) return false;
    switch (code->asInt()) {
    case Refusal::CONDITION_NOT_MET: everywhere->raise(StageMessageEvent::SEND_MESSAGE, _lang("task_win_ts1")); break;
    case Refusal::IMPOSSIBLE: everywhere->raise(StageMessageEvent::SEND_MESSAGE, _lang("task_win_ts2")); break;
    default: everywhere->raise(UserMEvent::ERROR_SERVER, *code);
    }
    return true;
}

// In the order in which they are told.
void FinishTaskCallBackCommand::giveRewards(const Value& reply) {
    const auto give = [&](const char* field, const char* as = nullptr) {
        if (const Value* reward = reply.find(field)) checkModel->insertItemToBag({{as ? as : field, *reward}});
    };
    const auto tell = [this](const std::string& name, const Value& count) {
        everywhere->raise(UserMEvent::GET_ITEM, {{name, count}});
    };

    give("money");
    give("reputation");
    if (reply["exp"].asNumber() > 0 || reply["levelUpObj"].has()) {   // the new total; what came in is addExp
        const int level = reply["level"].has() ? reply["level"].asInt() : -1;
        userModel->updateExp(reply["exp"].asNumber(), level, reply["levelUpObj"]);
        tell("经验值", reply["addExp"]);
    }
    give("chip");
    const Value& hero = reply["addHero"];
    if (const HeroInfo* const info = StaticInfoManager::getInstance()->getHeroInfoByHeroId(hero["heroId"].asText())) {
        heroModel->addNewStar(info, hero["userHeroId"].asInt(), hero["starLevel"].asNumber());
        tell("【" + info->hero_name + "】", 1);
    }
    give("physicalVal");
    give("zkMoney");
    for (const Value& pet : reply["userPet"].list()) {
        if (IHeroPets* const pets = IHeroPets::get()) pets->addUserPet(Value::List{pet}, true);
        tell("【" + pet["name"].asText() + "】", 1);
    }
    give("addPackageItemList", "itembonus");
    if (const Value item = reply["itemId"]; item.has() && item != 0)   // has finished the task at once
        backpackModel->updateItemCountById(item.asText(), -reply["itemNum"].asInt());
}

}   // namespace zenka
