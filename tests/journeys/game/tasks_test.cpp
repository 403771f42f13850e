// The task window, from the town's button to a claimed reward.
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/tasks/taskmodel.h"
#include "game/ui/featurewindows.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class GetRewardPanel;

using Errands = PackageJourney;

TEST_F(Errands, AFinishedTaskIsClaimedAndAnotherOneLeadsToItsPlace) {
    startFromChannel();
    tap("EnterButton");
    ASSERT_TRUE(reach("newTaskFinishTip", 300)) << "a task can be claimed from the start";
    const auto* const user = model<UserModel>()->userVo();
    const double before = user->userMenoy;

    tap("newBtn_btnTask");
    ASSERT_TRUE(reach("TaskAwardBtn"));
    wait(1);
    picture("tasks");
    tap("TaskAwardBtn");
    EXPECT_TRUE(reach("任务提交成功"));
    EXPECT_EQ(server->calls("task!finishTask").size(), 1u);
    EXPECT_GT(user->userMenoy, before);

    tap("everyDayTaskButton");
    ASSERT_TRUE(reach("巡一圈夜"));
    wait(1);
    picture("daily");
    drag("巡一圈夜", {0, -4000});   // to the end
    tap("JumpButton");
    EXPECT_TRUE(until([this] { return !shows("everyDayTaskButton"); })) << "it leads to where the task is done";
}

// The next one has come to its place, and is claimed as well.
TEST_F(Errands, ARowOfFinishedOnesIsClaimedAsFastAsHeTaps) {
    comeHome();
    server->player([](server::Player& player) {
        const Value day = player.today("dayTasks");
        for (const Value& task : server::rows("s_everyday_task").list())
            day.set(task["task_id"].asText(), task["operate_num"].asText() + ",0");
    });
    restart();
    comeHome();
    tap("newBtn_btnTask"), tap("everyDayTaskButton");
    ASSERT_TRUE(reach("巡一圈夜"));
    wait(2);
    const Point first = spot("TaskAwardBtn", "巡一圈夜").value();
    for (int i = 0; i < 4; ++i) press(first), wait(0.4);
    EXPECT_EQ(server->calls("task!finishSingleDayTask").size(), 4u);
}

// A gem that is set, a level from a pill, a friend who is found: the town's mark knows at once, and so does the next
// evening.
TEST_F(Errands, WhatThePlayerHasAchievedCanBeClaimedAtOnce) {
    const auto claimable = [](const char* id) {
        const TaskVo* const task = model<TaskModel>()->getTaskVo(id);
        return task && task->ifCanComplete;
    };
    constexpr const char *LEVEL = "1013", *GEM = "1015", *FRIEND = "2031";
    comeHome();
    server->player([](server::Player& player) {
        player.part("tasks").set("open", {{LEVEL, 0}, {GEM, 0}, {FRIEND, 0}});
        const Value heroes = player.heroes(), step = server::row("s_level_relate", {{"level", 5}});
        for (const Value& hero : heroes.list()) {   // three of the four that it takes, and the others one pill below
            const int place = hero["fieldNum"].asInt();
            hero.set("level", place >= 2 && place <= 4 ? 6 : 5);
            hero.set("exp", step["hero_exp"].asInt() - 1);
        }
    });
    restart();
    comeHome();
    EXPECT_FALSE(claimable(LEVEL) || claimable(GEM) || claimable(FRIEND));

    tap("newBtn_btnBag");
    ASSERT_TRUE(reach("btnSellBatch"));
    wait(1);
    tap("cell6");
    ASSERT_TRUE(reach("1级碎甲石"));
    tap("btnXiangqian");
    ASSERT_TRUE(reach("heroUpdateButton"));
    wait(1);
    tap("slot1");
    tap("gemsTab");
    tap("yijiantihuanButton");
    EXPECT_TRUE(until([&] { return claimable(GEM); }));
    wait(1);
    tap(BESIDE);   // the piece
    wait(1);
    tap("place1");
    tap("heroUpdateButton");
    wait(2);
    tap("useingButton");
    EXPECT_TRUE(until([&] { return claimable(LEVEL); }));
    wait(1);
    tap(BESIDE);
    wait(1);
    tap("returnButton");
    wait(1);

    tap("newBtn_btnFriend");
    ASSERT_TRUE(reach("ResAddFriendBtn"));
    wait(1);
    write("searchTxt", "老铁");
    tap("ResAddFriendBtn");
    EXPECT_TRUE(until([&] { return claimable(FRIEND); }));

    restart();
    comeHome();
    EXPECT_TRUE(until([&] { return claimable(LEVEL) && claimable(GEM) && claimable(FRIEND); }));
}

// The box brings pills, and one is to be eaten. The client takes that for done.
TEST_F(Errands, WhatTheClientTakesForDoneIsPaid) {
    comeHome();
    server->player([](server::Player& player) { player.part("tasks").set("open", {{"1008", 0}}); });
    restart();
    comeHome();
    wait(60);
    tap("newBtn_btnOnline");
    ASSERT_TRUE(reach("小暖丸"));
    tap("newBtn_btnTask");
    tap("TaskAwardBtn");
    EXPECT_TRUE(reach("任务提交成功"));
}

// Nothing in the town leads to this window; the panel that follows the tasks does.
TEST_F(Errands, ARewardIsDoubledAndTheTaskFinishedAtOnce) {
    comeHome();
    server->player([](server::Player& player) {
        player.info().set("vipName", "VIP12");
        player.give(1120045);
        player.give(1120046, 3);
    });
    restart();
    comeHome();
    const auto* const user = model<UserModel>()->userVo();
    const auto& all = model<TaskModel>()->getAllTaskList();
    const Ref<TaskVo> task = *std::ranges::find(all, false, [](const auto& each) { return each->ifCanComplete; });
    FeatureWindows::getInstance()->open<GetRewardPanel>({task->task_id});
    ASSERT_TRUE(reach("btnPromoteReward"));
    for (const int price : {1, 2}) {
        tap("btnPromoteReward");
        ASSERT_TRUE(reach("用" + std::to_string(price) + "张加赏令"));
        picture("question" + std::to_string(price));
        tap("btnSure");
        ASSERT_TRUE(reach("奖励翻倍了"));
        wait(4);
    }
    EXPECT_EQ(task->updateRewardCount, 2);
    EXPECT_EQ(BackpackModel::getBagItemCount("1120046"), 0u);
    picture("doubled");

    const double before = user->userMenoy;
    tap("btnFastComplete");
    tap("btnSure");
    ASSERT_TRUE(reach("任务提交成功"));
    EXPECT_EQ(user->userMenoy, before + 4 * task->money);
    EXPECT_FALSE(model<TaskModel>()->getTaskVo(task->task_id));
}

}   // namespace zenka
