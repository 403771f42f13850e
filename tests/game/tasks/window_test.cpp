// The task window: what each row offers, its two tabs, and claiming.
#include "game/common/taskevents.h"
#include "game/common/timemanager.h"
#include "game/player/usermodel.h"
#include "game/tables/items.h"
#include "game/tasks/everydaytaskmodel.h"
#include "game/tasks/everydaytaskserver.h"
#include "game/tasks/newtaskview.h"
#include "game/tasks/taskfollowsview.h"
#include "game/tasks/taskrow.h"
#include "game/ui/popupmanager.h"
#include "game/ui/selectbutton.h"
#include "game/ui/zenkascroller.h"
#include "tests/game/ui/uiscene.h"
#include "tests/support/tables.h"

namespace zenka {

namespace {

class Remote : public Model, public IRemote {
public:
    int claims = 0;
    void load(std::string_view, Value, Callback<const Value&>, const CallOptions&) override { ++claims; }
};

class TaskWindow : protected Tables, public UiScene {
protected:
    TaskWindow() {
        cache("new_task_gpu_ui", {{"SingleTaskBg", 880, 190},
                                  {"taskButton", 170, 54, 2},
                                  {"everyDayTaskButton", 170, 54, 2},
                                  {"JumpButton", 160, 60, 4},
                                  {"TaskAwardBtn", 160, 60, 4},
                                  {"GettedAward", 150, 88}});
        cache("base_ui_gpu", {{"newTaskTip", 40, 50, 2},
                              {"newTaskFinishTip", 40, 50, 2},
                              {"scrollBlockVImage", 8, 30},
                              {"scrollBlockHImage", 30, 8}});
        cache("icon_connection_1", {{"money_exp.png", 60, 60}, {"money_gold.png", 60, 60}, {"sword.png", 60, 60}});
        context->map<TimeManager>();
        context->map<IRemote, Remote>();
        context->map<UserModel>();
        context->map<TaskModel>();
        context->map<EveryDayTaskServer>();
        context->map<EveryDayTaskModel>();
        context->mediate<NewTaskViewMediator>();
        context->get<UserModel>()->updateExp(0, 18);
        PopupManager::getInstance()->setCanvas(root);
        ear->hear(context->here, TaskEvent::FINISH_TASK, "finish");
    }
    void TearDown() override {
        context->dispose(), context = nullptr, ear = nullptr;
        UiScene::TearDown();
    }
    void add(const char* id, int done, int level, const char* items = "") {
        const auto task = make<TaskVo>();
        task->task_id = id;
        task->target_num = 5;
        task->finishTargetNum = done;
        task->open_lv = level;
        task->exp = 10, task->money = 3000;
        task->updateRewardCount = 2;
        task->eq_ps = items;
        task->jump_guide = "2^4002";
        context->get<TaskModel>()->addTaskVo(task);
    }
    NewTaskView* open() {
        NewTaskView* const window = PopupManager::getInstance()->showTopPanel<NewTaskView>({.urgent = true});
        wait(1.2);
        return window;
    }
    // "claim", "later", "go" with how far the task is, or "none", for each row
    static std::string offers(const Display* in) {
        std::string all;
        if (const auto* const row = dynamic_cast<const TaskRow*>(in)) {
            const auto* const claim = dynamic_cast<GpuReelButton*>(row->child("TaskAwardBtn"));
            if (claim->visible()) all += claim->enabled() ? "claim " : "later ";
            if (row->child("JumpButton")->visible())
                all += "go " + dynamic_cast<Label*>(row->child("count"))->text() + " ";
            return all.empty() ? "none " : all;
        }
        for (const auto& child : in->children()) all += offers(child);
        return all;
    }
    template <class T> static T* find(const Display* in, int skip = 0) {
        std::vector<T*> found;
        const std::function<void(const Display*)> look = [&](const Display* at) {
            for (const auto& child : at->children()) {
                if (T* const one = dynamic_cast<T*>(child.get())) found.push_back(one);
                look(child);
            }
        };
        look(in);
        return found.at(static_cast<std::size_t>(skip));
    }

    Ref<Context> context = make<Context>(game.get());
    Ref<Ear> ear = make<Ear>();
};

}   // namespace

TEST_F(TaskWindow, ARowLeadsToItsTaskUntilItCanBeClaimed) {
    const auto sword = make<EquipmentStaticInfo>();
    sword->item_pic = "sword.png";
    store->equipStaticInfoDic.put(2101, sword);
    add("1", 5, 18, R"({"2101": 3, "2101": 1})");
    add("2", 3, 1, "no list");
    add("3", 5, 20);
    NewTaskView* const window = open();
    EXPECT_EQ(offers(window), "claim go 3/5 later ");
    EXPECT_EQ(find<ItemIcon>(window, 1)->itemNumLabel->text(), "1.2万") << "two promotions make four times as much";
    EXPECT_EQ(find<ItemIcon>(window, 2)->baseItemVo.get(), sword.get());

    tap(find<TaskRow>(window)->child("TaskAwardBtn"));
    EXPECT_EQ(ear->heard, "finish");
    context->get<TaskModel>()->deleteTaskVo("1");
    context->everywhere->raise(TaskEvent::FINISH_TASK_BUILD, "1");
    EXPECT_EQ(offers(window), "go 3/5 later ");
    EXPECT_EQ(trace.size(), 2u) << "the second task has a faulty list of items, and was shown twice";
    trace.clear();
    store->equipStaticInfoDic = {};
}

TEST_F(TaskWindow, TheOtherTabHasTheTasksOfTheDay) {
    for (const int id : {1, 2})
        store->everydayTaskInfo.put(
            id, {{"task_id", id}, {"event_type", 69}, {"operate_num", 3}, {"jump_guide", id == 1 ? "2^1" : ""}});
    EveryDayTaskModel* const daily = context->get<EveryDayTaskModel>();
    daily->update({{"1", "0,0"}, {"2", "0,0"}});
    NewTaskView* const window = open();
    EXPECT_EQ(offers(window), "");
    tap(find<SelectButton>(window, 1));
    EXPECT_EQ(offers(window), "go 0/3 none ") << "a task without a link leads nowhere";
    daily->update({{"1", "3,0"}, {"2", "3,1"}});
    EXPECT_EQ(offers(window), "claim none ");
    tap(find<TaskRow>(window)->child("TaskAwardBtn"));
    EXPECT_EQ(context->get<Remote>()->claims, 1);
}

TEST_F(TaskWindow, APanelFollowsWhatCanBeClaimedAndThenTheMainRoad) {
    cache("classic",
          {{"taskBg", 192, 230}, {"taskBtn", 92, 38, 2}, {"scaleBtn", 40, 40, 2}, {"btnFastComplete", 96, 40, 4}});
    context->mediate<TaskFollowsMediator>();
    const struct {
        const char* id;
        int type;
        bool done;
    } tasks[] = {{"branch", 2, false}, {"main", 1, false}, {"daily", 3, true}, {"done", 2, true}, {"next", 1, false}};
    for (const auto& [id, type, done] : tasks) {
        add(id, 3, 18);
        context->get<TaskModel>()->getTaskVo(id)->task_type = type;
        context->get<TaskModel>()->getTaskVo(id)->ifCanComplete = done;
    }
    TaskFollowsView* const panel = root->addChild(make<TaskFollowsView>());
    const auto order = [&] {
        std::string ids;
        for (int i = 0; i < 4; ++i) ids += find<ItemTaskFollowsView>(panel, i)->taskVo()->task_id + " ";
        return ids;
    };
    EXPECT_EQ(order(), "done next main branch ");
    ear->hear(context->here, TaskEvent::POPUP_TASK_PANEL, "popup");
    tap(find<ItemTaskFollowsView>(panel));
    EXPECT_EQ(ear->heard, "popup");

    TaskVo& main = *context->get<TaskModel>()->getTaskVo("main");
    context->get<TaskModel>()->setTaskVoStatus(main, 5);
    context->get<TaskModel>()->setTaskCanComplete("main", true, 18);
    EXPECT_EQ(order(), "main done next branch ");
    for (const bool shown : {false, true}) {
        tap(find<SelectButton>(panel, 1));
        EXPECT_EQ(find<ZenkaScroller>(panel)->visible(), shown);
    }
}

}   // namespace zenka
