// The task window, from the town's button to a claimed reward.
#include "game/common/wiringhelper.h"
#include "game/player/usermodel.h"
#include "game/tasks/taskmodel.h"
#include "tests/journeys/game/package.h"

namespace zenka {

using Errands = PackageJourney;

TEST_F(Errands, AFinishedTaskIsClaimedAndAnotherOneLeadsToItsPlace) {
    startFromChannel();
    tap("EnterButton");
    ASSERT_TRUE(reach("newTaskFinishTip", 300)) << "a task can be claimed from the start";
    const auto* const user = WiringHelper::getInstance()->getModel<UserModel>()->userVo();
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

}   // namespace zenka
