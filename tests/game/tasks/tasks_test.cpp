// The list of tasks, what a finished one brings, and when one can be claimed.
#include "tests/game/tasks/taskaccount.h"

namespace zenka {

namespace {

class TaskList : public TaskAccount {
protected:
    TaskList() {
        add([&] {
            fill(store->taskInfoArr, &TaskVo::task_id,
                 "task_id,task_name,target_num,open_lv,show_desc\n1,light,5,1,a lamp\n2,sword,3,10,a "
                 "sword\n3,walk,1,1,a walk\n");
        });
        service->getTaskList();
        server->reply(RemoteList::SYS_TASKINFO_MSG, R"({
            "taskInfo": {"task": [{"taskId": "2", "money": 7.9, "exp": 3}, {"taskId": "99"}, {"taskId": 1, "money": 50, "exp": 10}],
                         "taskStatus": {"1": {"s": 4}, "2": {"s": -1}, "3": {"s": 1}}},
            "dayTaskInfo": {"task": [], "taskStatus": {}}, "refreshCount": 2})");
    }
};

}   // namespace

TEST_F(TaskList, TheListHasTheServersOrderRewardsAndProgress) {
    EXPECT_EQ(listed(), "2 1 ") << "a task without a row is left out";
    EXPECT_EQ(tasks->getTaskVo("2")->money, 7);
    EXPECT_EQ(tasks->getTaskVo("2")->finishTargetNum, 0);
    EXPECT_EQ(tasks->getTaskVo("1")->finishTargetNum, 4);
    EXPECT_EQ(TaskModel::refreshCount, 2);
}

TEST_F(TaskList, ATaskCanBeClaimedWhenItIsDoneAndThePlayerHasItsLevel) {
    TaskVo &sword = *tasks->getTaskVo("2"), &light = *tasks->getTaskVo("1");
    user->updateExp(0, 8);
    tasks->completeTaskList();
    EXPECT_EQ(news->marks[TaskDataEvent::MAIN], "left");

    tasks->setTaskVoStatus(sword, 7);
    tasks->setTaskCanComplete("2", true, 8);
    EXPECT_EQ(sword.finishTargetNum, 3);
    EXPECT_FALSE(sword.ifCanComplete);
    user->updateExp(0, 9);
    EXPECT_FALSE(sword.ifCanComplete);
    user->updateExp(0, 10);
    EXPECT_TRUE(sword.ifCanComplete);

    tasks->setTaskCanComplete("1", true, 10);
    EXPECT_EQ(news->marks[TaskDataEvent::MAIN], "claimable");
    sword.ifCanComplete = false;
    EXPECT_EQ(tasks->getTaskListByType()[0], &light);
    light.ifCanComplete = false;
    EXPECT_EQ(tasks->getTaskListByType(&light)[0], &light);
}

TEST_F(TaskList, AFinishedOneIsPaidAndMakesRoomForTheNext) {
    const Ref<TaskVo> done = tasks->getTaskVo("1");
    service->completeTask(*done);
    server->reply(RemoteList::SYS_FINISHTASK_MSG, R"({"finishedRightnow": "1", "money": 500, "exp": 1200, "level": 12,
        "addExp": 200, "sendMail": 0, "heroId": 1102, "addHero": {"heroId": 1102, "userHeroId": 23, "starLevel": 1},
        "physicalVal": 0, "addPackageItemList": [{"itemId": "1120032", "userPackageId": 90, "itemCount": 2, "itemType": 4}],
        "nextTaskInfo": [{"taskId": "3", "money": 1, "exp": 1}], "nextTaskInfoStatus": {"3": {"s": 0}}})");
    EXPECT_EQ(news->read(), "任务提交成功|金币 500|经验值 200|【knight】 1|stamina 2|finished 1|");
    EXPECT_EQ(listed(), "2 3 ");
    EXPECT_EQ(user->userVo()->userMenoy, 500);
    EXPECT_EQ(user->userVo()->userExp, 1200);
    EXPECT_EQ(user->userVo()->userLv, 12);
    EXPECT_EQ(count("1120032"), 2);
    EXPECT_EQ(heroes->getHeroByUserHeroId(23)->star_level(), 1);
    EXPECT_EQ(user->userVo()->taskList, std::vector<std::string>{"1"}) << "what it opens is open now";
}

TEST_F(TaskList, ExperienceThatJustReachesANewLevelBringsIt) {
    service->completeTask(*tasks->getTaskVo("1"));
    server->reply(RemoteList::SYS_FINISHTASK_MSG,
                  R"({"finishedRightnow": "1", "exp": 0, "level": 12, "addExp": 10, "levelUpObj": {"level": 12}})");
    EXPECT_EQ(user->userVo()->userLv, 12);
}

TEST_F(TaskList, ANewLevelMayBringTasks) {
    const Value levelUp =
        readJson(R"({"nextTaskInfo": [{"taskId": "3", "money": 1}], "nextTaskInfoStatus": {"3": {"s": 1}}})");
    user->updateExp(0, 9, levelUp);
    user->updateExp(0, 10, levelUp);
    EXPECT_EQ(listed(), "2 1 3 ");
    EXPECT_EQ(tasks->getTaskVo("3")->finishTargetNum, 1);
}

TEST_F(TaskList, ARefusedOneStaysAndPaysNothing) {
    const struct { const char *code, *told; } cases[] = {{"\"1013\"", "|"}, {"-1", "|"}, {"1010", "refused 1010|"}};
    for (const auto& [code, told] : cases) {
        service->completeTask(*tasks->getTaskVo("1"));
        server->reply(RemoteList::SYS_FINISHTASK_MSG,
                      std::string(R"({"money": 500, "finishedRightnow": "1", "f": )") + code + "}");
        EXPECT_EQ(news->read(), told) << code;
    }
    EXPECT_EQ(listed(), "2 1 ");
    EXPECT_EQ(user->userVo()->userMenoy, 0);
    EXPECT_TRUE(user->userVo()->taskList.empty());
}

}   // namespace zenka
