// A new player's first hour, from the account to the end of the first region. He reads what he is told, and otherwise taps
// where the hand is: nothing else is known to him.
#include "game/battle/core/userdatamodel.h"
#include "game/battle/map/battlemonsterunitdata.h"
#include "game/common/usermevent.h"
#include "game/common/wiringhelper.h"
#include "game/player/backpackmodel.h"
#include "game/player/guidermodel.h"
#include "game/player/usermodel.h"
#include "game/tables/staticinfomanager.h"
#include "game/tasks/taskmodel.h"
#include "tests/journeys/game/package.h"

#include <random>
#include <set>

namespace zenka {

class FirstHour : public PackageJourney {
protected:
    explicit FirstHour(ScreenSize size = usualScreen()) : PackageJourney(size) { setSettled(false); }

    void enter() {
        startFromChannel();
        ASSERT_TRUE(reach("EnterButton"));
        tap("EnterButton");
    }
    void createCharacter() {
        ASSERT_TRUE(reach("Enter_Game_Btn", 300));
        wait(1);
        look("character");
        tap("Enter_Game_Btn");
        const auto isAnswered = [this] { return shows("AsideMovie") || shows("角色名已被使用"); };
        while (until(isAnswered, 60) && !shows("AsideMovie")) {   // a neighbour has drawn the same name
            wait(4);
            tap("Random_Name_Btn"), tap("Enter_Game_Btn");
        }
        ASSERT_TRUE(shows("AsideMovie"));
        wait(8);
        look("narrator");
    }
    static std::string task() {   // the main one
        const auto& tasks = model<TaskModel>()->getAllTaskList();
        const auto main = std::ranges::find(tasks, 1, [](const auto& each) { return each->task_type; });
        return main == tasks.end() ? "" : (*main)->task_id;
    }

    void play(const std::function<bool()>& reached, double seconds) {
        const double end = times->steady() + seconds;
        while (!reached()) {
            if (times->steady() > end) {
                ADD_FAILURE() << "he got stuck at task " << task() << ", guide row " << GuiderModel::flag();
                return;
            }
            act();
        }
    }
    void act() {
        const auto middle = [](const Display* thing) {
            const Rect place = thing->bounds(nullptr);
            return Point{place.x + place.width / 2, place.y + place.height / 2};
        };
        constexpr const char* READ[] = {"GuDialog",           "StoryLeftBackground", "StoryRightBackground",
                                        "GNewFuncOpenedView", "战队等级：",          "newHero",
                                        "imageGuider",        "fightFailureBack"};
        for (const char* scene : READ)
            if (shows(scene)) {
                look(scene);
                press({static_cast<float>(screen.width) / 2, static_cast<float>(screen.height) / 2});
                return wait(0.5);
            }
        if (const Display* const spot = lessonSpot()) {
            look("lesson");
            return strike(middle(spot));
        }
        for (const auto& [scene, button] : {std::pair{"fightWinTitle", "btnOk"}, {"BigSureButton", "BigSureButton"}})
            if (shows(scene)) {
                look(scene);
                tap(button);
                return wait(1);
            }
        const Display *const hero = find("touxiangKuang"), *const place = find("towerPointImage");
        if (hero && place) {
            look("hero");
            const Point from = middle(hero), to = middle(place);
            return press(from, {to.x - from.x, to.y - from.y}, 0.5), wait(0.7);
        }
        if (const Display* const hand = find("WayFinger")) {
            const Point at = hand->parent()->toWindow({hand->x(), hand->y()});
            const Display* const thing = loop->input->met(at);
            look(thing && !thing->name.empty() ? thing->name : "finger");
            press(at), wait(0.1);
            EXPECT_FALSE(loop->input->touchesLocked() && find("WayFinger")) << "it stands where a window was";
        }
        wait(1);
    }

    static bool fights() {
        const auto* const session = ofBattle<battle::UserDataModel>();
        return session && session->phase() == battle::Phase::RUNNING;
    }
    void lose() {   // as may happen to him
        auto* const session = ofBattle<battle::UserDataModel>();
        while (session->userDataVo()->hp() > 0) session->monsterArrived();
        ofBattle<battle::BattleMonsterUnitDataModel>()->stopWave();
        session->finishWave();
        ASSERT_TRUE(reach("fightFailureBack"));
    }

    bool handPointsAt(std::string_view what) {
        wait(1);
        const Display *const hand = find("WayFinger"), *const thing = find(what);
        return hand && thing && thing->bounds(hand->parent()).contains({hand->x(), hand->y()});
    }
    void look(const std::string& scene) {   // once a task
        if (seen_.insert(task() + scene).second) picture(task() + "_" + std::to_string(seen_.size()) + "_" + scene);
    }
    // Where a lesson on a skill waits for the finger. Nobody sees the spot itself.
    const Display* lessonSpot() const {
        const std::function<const Display*(const Display*)> search = [&](const Display* top) -> const Display* {
            if (top->name == "LessonHit") return top->visible() ? top : nullptr;
            for (const auto& child : top->children())
                if (const Display* const found = search(child)) return found;
            return nullptr;
        };
        return search(loop->overlay);
    }
    void strike(Point at) {   // with a tap, or with a brush that is held
        loop->input->press(at, 1), turn();
        for (int i = 0; i < 200 && !lessonSpot(); ++i)
            loop->input->move({at.x + static_cast<float>(i % 60), at.y}, 1), turn();
        loop->input->lift(at, 1), turn();
        wait(0.3);
    }

    std::set<std::string> seen_;
};

class FirstHourOnEachScreen : public FirstHour, public testing::WithParamInterface<std::pair<int, int>> {
protected:
    FirstHourOnEachScreen() : FirstHour({GetParam().first, GetParam().second}) {}
};
INSTANTIATE_TEST_SUITE_P(, FirstHourOnEachScreen,
                         testing::Values(std::pair{800, 640}, std::pair{960, 640}, std::pair{2400, 1080}),
                         [](const auto& size) { return std::to_string(size.param.first); });

TEST_P(FirstHourOnEachScreen, LeadsThroughTheFirstRegionAndTheFarmByTapsAlone) {
    enter();
    createCharacter();
    play([] { return task() == "1005" && fights(); }, 600);
    lose();
    play([] { return task() == "1012"; }, 1200);
    EXPECT_GE(model<UserModel>()->userVo()->userLv, 4);
    EXPECT_TRUE(BackpackModel::instance()->getEquipByType(0).empty()) << "something to wear lies in the bag";
}

TEST_F(FirstHour, GoesOnAfterARestartWhereverThePlayerStands) {
    enter();
    createCharacter();
    for (const char* next : {"1001", "1002", "1003", "1004", "1005", "1006", "1007", "1008", "1009", "1010"}) {
        play([=] { return task() == next && GuiderModel::flag() > 4; }, 300);
        if (next == std::string("1008"))   // whoever has fought a lot has no use for the pill, and takes it
            server->player([](server::Player& player) {
                const Value heroes = player.heroes(), step = server::row("s_level_relate", {{"level", player.level()}});
                for (const Value& hero : heroes.list())
                    hero.set("level", player.level()), hero.set("exp", step["hero_exp"]);
            });
        restart();
        enter();
        ASSERT_TRUE(reach("newBtn_btnSystem", 300));
    }
}

// The task's own button leads to the map, though something to wear lies in the bag: arrow and hand name the same stage.
TEST_F(FirstHour, TheHandPointsWhereTheTasksOwnButtonHasLed) {
    enter();
    createCharacter();
    play([this] { return task() == "1005" && shows("JumpButton"); }, 600);
    ASSERT_FALSE(BackpackModel::instance()->getEquipByType(0).empty());
    wait(1);
    tap("JumpButton");
    ASSERT_TRUE(reach("point_1_3"));
    wait(3);
    picture("map");
    EXPECT_TRUE(handPointsAt("point_1_3"));
}

// He has put the first weapon through all its levels, reads the tasks of the day and folds the town's bars away.
TEST_F(FirstHour, TheHandLeadsBackFromSideWays) {
    enter();
    createCharacter();
    play([this] { return seen_.contains("1004GNewFuncOpenedView") && shows("JumpButton") && shows("WayFinger"); }, 600);
    tap("everyDayTaskButton");
    EXPECT_TRUE(handPointsAt("taskButton"));
    tap("returnButton");
    wait(1);
    tap("closeBtn");
    EXPECT_TRUE(handPointsAt("openBtn")) << "the town's bars are folded away";
    tap("openBtn");
    EXPECT_TRUE(handPointsAt("newBtn_btnTask"));

    mayDiffer = {"piece", "shown fight value"};
    BackpackModel::instance()->getAllEquipmentData().front()->setItemStaticId("2110105");
    tap("newBtn_btnTask"), tap("JumpButton");
    ASSERT_TRUE(reach("piece2"));
    wait(1);
    EXPECT_TRUE(handPointsAt("piece2"));
    tap("piece2");
    EXPECT_TRUE(handPointsAt("middleQianghua"));
}

// He has sown all his fields before the task that asks for it. A tool tag opens another one; without one, all has to grow.
TEST_F(FirstHour, TheHandSeesThatNoFieldIsFree) {
    setSettled(true);
    comeHome();
    server->player([](server::Player& player) {
        player.take(1120050);   // he keeps one tag
        player.part("tasks").set("open", {{"1011", 0}});
        const Value fields = player.part("farm")["fields"];
        for (const Value& field : fields.list())
            field.set("seedId", 1050003), field.set("ripe", player.now() + 8 * 3600);
    });
    restart();
    comeHome();
    tap("newBtn_btnTask"), tap("JumpButton");
    ASSERT_TRUE(reach("farmland"));
    wait(1);
    picture("full");
    EXPECT_TRUE(handPointsAt("field8"));
    tap("field8");
    ASSERT_TRUE(reach("多了一块地"));
    EXPECT_TRUE(handPointsAt("_ShowOrHideMC"));
    tap("_ShowOrHideMC");
    EXPECT_TRUE(handPointsAt("seed1050001"));
    tap("seed1050001");
    picture("sown");
    EXPECT_TRUE(handPointsAt("returnButton"));
    tap("returnButton"), tap("returnButton");
    wait(2);
    EXPECT_TRUE(handPointsAt("CSM"));
    picture("on");
}

// The sign in the town means a task of the day.
TEST_F(FirstHour, TheHandLeadsToWhatTheDayPaysFor) {
    setSettled(true);
    comeHome();
    server->player([](server::Player& player) {
        player.part("tasks").set("open", {{"1011", 0}});
        const Value& first = server::rows("s_everyday_task").list().front();
        player.today("dayTasks").set(first["task_id"].asText(), first["operate_num"].asText() + ",0");
    });
    restart();
    comeHome();
    ASSERT_TRUE(reach("newTaskFinishTip"));
    tap("newBtn_btnTask");
    ASSERT_TRUE(reach("TaskAwardBtn"));
    wait(1);
    picture("daily");
    EXPECT_TRUE(handPointsAt("TaskAwardBtn"));
    tap("TaskAwardBtn");
    EXPECT_TRUE(until([this] { return server->calls("task!finishSingleDayTask").size() == 1; }));
    EXPECT_TRUE(handPointsAt("taskButton"));
}

// A new account has no steps at all, and the program may end before the first one is behind the player.
TEST_F(FirstHour, BeginsAgainWhereItWasLeft) {
    const auto forgetSteps = [](server::Player& player) { player.info().remove("guideStep"); };
    enter();
    ASSERT_TRUE(reach("Enter_Game_Btn", 300));
    server->player(forgetSteps);
    restart();
    enter();
    createCharacter();
    ASSERT_TRUE(until([this] { return shows("StoryLeftBackground") || shows("StoryRightBackground"); }))
        << "the opening battle";
    for (const bool forgotten : {false, true}) {   // who has his character never makes another one
        if (forgotten) server->player(forgetSteps);
        restart();
        enter();
        ASSERT_TRUE(reach("AsideMovie", 300));
        // The town stands before the server has kept the step, which would then come after the forgetting.
        play([this] { return shows("newBtn_btnSystem") && GuiderModel::flag() > 4; }, 300);
    }
}

// He taps wherever he likes between two steps, opens what he finds, and leaves a battle in its middle.
TEST_F(FirstHour, WhoWandersAboutIsLedBack) {
    enter();
    createCharacter();
    play([] { return GuiderModel::flag() >= 8; }, 300);
    std::minstd_rand chance(7);
    const auto wander = [&] {
        press({static_cast<float>(chance() % unsigned(screen.width)),
               static_cast<float>(chance() % unsigned(screen.height))});
        wait(1);
    };
    bool left = false;
    const double end = times->steady() + 4000;
    while (task() != "1005" && times->steady() < end) {
        for (int i = 0; i < 4; ++i) wander();
        for (int i = 0; i < 3; ++i) act();
        if (!left && shows("btn_exitFight") && !shows("towerPointImage")) {
            left = true;
            WiringHelper::getInstance()->getMediatorMap()->everywhere->raise(UserMEvent::ExitBattleByError);
        }
    }
    EXPECT_EQ(task(), "1005") << "he is lost at guide row " << GuiderModel::flag();
}

TEST_F(FirstHour, ANameThatCannotBeIsRefusedInTheForm) {
    enter();
    ASSERT_TRUE(reach("Enter_Game_Btn", 300));
    wait(1);
    const std::string refused = StaticInfoManager::getInstance()->keywordsArr.front()["name"].asText();
    const std::pair<std::string, const char*> names[] = {
        {"灯", "名字过短"}, {"小" + refused, "名字非法"}, {"纸鸢", "角色名已被使用"}};
    for (const auto& [name, answer] : names) {
        write("txtName", name);
        tap("Enter_Game_Btn");
        EXPECT_TRUE(reach(answer)) << name;
        wait(4);
    }
    tap("male");
    write("txtName", "小满");
    tap("Enter_Game_Btn");
    ASSERT_TRUE(reach("AsideMovie"));
    EXPECT_EQ(model<UserModel>()->userVo()->userName, "小满");
    EXPECT_EQ(model<UserModel>()->userVo()->sexHero, 1);
}

}   // namespace zenka
