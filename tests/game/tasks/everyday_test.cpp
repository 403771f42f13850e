// The daily tasks: what counts, the order in which they are listed, the mark on the town's button, and claiming.
#include "game/common/huntinggroundevent.h"
#include "game/common/initevent.h"
#include "game/common/totemdataevent.h"
#include "tests/game/tasks/taskaccount.h"

namespace zenka {

namespace {

class EveryDay : public TaskAccount {
protected:
    EveryDay() : daily(root->get<EveryDayTaskModel>()) {
        const int rows[][3] = {{1, 69, 5}, {2, 61, 2}, {3, 2, 1}};   // id, event, how often
        for (const auto& [id, event, target] : rows)
            store->everydayTaskInfo.put(
                id, {{"task_id", std::to_string(id)}, {"event_type", event}, {"operate_num", target}});
        daily->update({{"1", "1,0"}, {"2", "0,0"}, {"3", "1,1"}, {"8", "1,0"}});
    }
    std::string order() const {
        std::string ids;
        for (const auto& task : daily->getTaskList()) ids += std::to_string(task->task_id());
        return ids;
    }
    const std::string& mark() const { return news->marks[TaskDataEvent::DAILY]; }

    EveryDayTaskModel* const daily;
};

}   // namespace

TEST_F(EveryDay, WhatThePlayerDoesAnywhereCounts) {
    const auto window = make<Ear>();
    window->hear(daily, EveryDayTaskModel::CHANGE, "change");
    EXPECT_EQ(order(), "123");
    EXPECT_EQ(mark(), "left");
    root->everywhere->raise(HuntingGroundEvent::LIE_CHANG_SAO_DANG, 3);
    EXPECT_EQ(window->heard, "change") << "a sweep is one change, however many battles it had";
    EXPECT_EQ(daily->getTaskVO(1)->progress(), 4);
    root->everywhere->raise(TotemDataEvent::totemGradeUp);
    root->everywhere->raise(TotemDataEvent::totemLvUp, 7);
    EXPECT_EQ(order(), "213");
    EXPECT_EQ(mark(), "claimable");
}

TEST_F(EveryDay, WhatWasDoneYesterdayIsToBeDoneAgain) {
    root->everywhere->raise(TotemDataEvent::totemGradeUp);
    root->everywhere->raise(TotemDataEvent::totemGradeUp);
    EXPECT_EQ(mark(), "claimable");
    root->everywhere->raise(InitEvent::NEW_DAY);
    EXPECT_EQ(mark(), "left");
}

TEST_F(EveryDay, EachClaimPaysItsOwnTaskOnce) {
    root->everywhere->raise(TotemDataEvent::totemGradeUp);
    root->everywhere->raise(TotemDataEvent::totemGradeUp);
    root->everywhere->raise(TotemDataEvent::totemGradeUp);

    daily->submitTask(2);
    server->reply(RemoteList::SYS_EVERY_DAY_TASK, R"({"f": 1011})");
    EXPECT_EQ(news->read(), "提交日常任务出错！|");
    EXPECT_EQ(mark(), "claimable");

    user->updateExp(0, 4);
    daily->submitTask(2);
    server->reply(RemoteList::SYS_EVERY_DAY_TASK, R"({"exp": 70, "level": 5, "addExp": 30})");
    EXPECT_EQ(news->read(), "+30|");
    EXPECT_EQ(user->userVo()->userLv, 5);
    EXPECT_EQ(daily->getTaskVO(2)->progress(), 2);
    EXPECT_EQ(order(), "123");
    EXPECT_EQ(mark(), "left");
}

}   // namespace zenka
