// What moves a task forward: deeds are added up, possessions are counted anew.
#include "game/common/factorydataevent.h"
#include "game/tasks/tasktype.h"
#include "tests/game/tasks/taskaccount.h"

namespace zenka {

namespace {

class Progress : public TaskAccount {
protected:
    Progress() {
        add([&] { fill(store->taskInfoArr, &TaskVo::task_id, "task_id\n1\n"); });
        tasks->addTasks(Value::List{Value{{"taskId", 1}}}, {});
    }
    // What the player's one task asks for.
    TaskVo& give(int type, const std::string& target, int amount, int done = 0) {
        TaskVo& task = *tasks->getTaskVo("1");
        task.target_type = type;
        task.target = target;
        task.target_num = amount;
        task.finishTargetNum = done;
        task.ifCanComplete = false;
        return task;
    }
    void checkAll() { root->here->raise(TaskEvent::CHECK_ALL_TASK); }
};

}   // namespace

TEST_F(Progress, PossessionsAreCountedAsTheyAre) {
    class Town : public Object, public IBuildings {
        int buildLevel(int type) const override { return type == 1 ? 4 : 0; }
    };
    const auto town = make<Town>();
    begin(6);   // two waves of stage 7 are won
    user->updateMenoy(900);
    const struct {
        const char* what;
        int type;
        const char* target;
        int amount, done;
    } cases[] = {{"heroes of level 2", TaskType::HAVE_TWO_HERO, "2", 5, 3},
                 {"heroes of level 3", TaskType::HERO_LEVEL_TASK, "3", 5, 1},
                 {"knights", TaskType::GET_GOODHERO_TASK, "4", 5, 1},
                 {"the life tree's level", TaskType::BUILD_LEVEL_TASK, "1", 9, 4},
                 {"a life tree of level 5", TaskType::ONE_BUILDLV_TASK, "5", 1, 0},
                 {"wood", TaskType::COLLECT_TASK, "1120001", 9, 3},
                 {"seeds", TaskType::SUBMIT_ITEM_TASK, "1130001", 1, 1},
                 {"a sword is no stack", TaskType::COLLECT_TASK, "2101", 1, 0},
                 {"things of quality 1 that nobody wears", TaskType::GET_ITEM_TASK, "0", 9, 3},
                 {"worn pieces", TaskType::WEAR_EQUIP_TASK, "0", 3, 1},
                 {"gold", TaskType::OWN_MONEY_TASK, "0", 800, 800},
                 {"friends, before there is a list of them", TaskType::OWN_FRIEND_TASK, "0", 2, 0},
                 {"a stage that was passed", TaskType::PASS_SCREEING_TASK, "6", 1, 1},
                 {"one that was not", TaskType::PASS_SCREEING_TASK, "7", 1, 0},
                 {"waves after a stage", TaskType::PassHuntPoint_TASK, "6", 3, 2},
                 {"a stage long past", TaskType::PassHuntPoint_TASK, "5", 3, 3},
                 {"what only the server knows", TaskType::ALWAYS_ARENAWIN_TASK, "0", 3, 0}};
    for (const auto& [what, type, target, amount, done] : cases) {
        const TaskVo& task = give(type, target, amount);
        checkAll();
        EXPECT_EQ(task.finishTargetNum, done) << what;
        EXPECT_EQ(task.ifCanComplete, done == amount) << what;
    }
    EXPECT_EQ(ground->curWaveId(), 2) << "looking changes nothing";
}

TEST_F(Progress, GemsCountInThePiecesThatHoldThem) {
    add([&] { fill(store->gemStaticInfoDic, &GemStaticInfo::item_id, "item_id,item_level\n501,2\n502,3\n"); });
    const TaskVo& task = give(TaskType::INLAY_JEWEL_TASK, "2", 2);
    static constexpr EventName<> SET{"xiangqianSucced"};
    piece("31").equipHoleObj = {{"1", "501"}, {"2", "502"}};
    root->everywhere->raise(SET);
    EXPECT_EQ(task.finishTargetNum, 1);
    piece("31").equipHoleObj["3"] = "501";
    root->everywhere->raise(SET);
    EXPECT_TRUE(task.ifCanComplete);
}

TEST_F(Progress, DeedsAddUpWhenTheyAreDone) {
    const auto again = [&](auto raise) {
        for (int i = 0; i < 2; ++i) raise();
    };
    TaskVo& strengthen = give(TaskType::STRENGTHEN_TASK, "0", 3, 1);
    checkAll();
    EXPECT_EQ(strengthen.finishTargetNum, 1);
    again([&] { root->everywhere->raise(FactoryDataEvent::qianghuaSucced, piece("31")); });
    EXPECT_TRUE(strengthen.ifCanComplete);

    TaskVo& use = give(TaskType::USE_ITEM_TASK, "1120001", 5);
    bag->updateItemCountById("1120001", -1);
    bag->updateItemCountById("1140001", -1);
    EXPECT_EQ(use.finishTargetNum, 1);

    static constexpr EventName<Value> FISHED{"oneKeyFishingSucced"};
    TaskVo& fish = give(TaskType::FISH_TASK, "0", 9);
    root->everywhere->raise(FISHED, {{"countUsed", 5}});
    root->everywhere->raise(FISHED, {{"countUsed", 0}});
    EXPECT_EQ(fish.finishTargetNum, 6);
}

}   // namespace zenka
