// A new player's first hour, from the account to the fifth stage, with taps alone: he follows the finger.
#include "game/campaign/huntinggroundmodel.h"
#include "game/common/wiringhelper.h"
#include "game/player/guidermodel.h"
#include "game/player/usermodel.h"
#include "game/tasks/taskmodel.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class FirstHour : public PackageJourney {
protected:
    FirstHour() { setSettled(false); }

    void begin() {
        startFromChannel();
        ASSERT_TRUE(reach("EnterButton"));
        tap("EnterButton");
    }
    void createCharacter() {
        ASSERT_TRUE(reach("Enter_Game_Btn", 300));
        wait(1.5);
        tap("Enter_Game_Btn");
    }
    void touch(Point pixel) {
        loop->input->press(pixel, 1), turn();
        loop->input->lift(pixel, 1), turn();
    }
    static std::string task() {
        for (const auto& each : WiringHelper::getInstance()->getModel<TaskModel>()->getAllTaskList())
            if (each->task_type == 1) return each->task_id;
        return "";
    }
    void note(const std::string& what) {
        std::printf("%7.1f  row %d  task %s  %s\n", times->steady(), GuiderModel::flag(), task().c_str(), what.c_str());
        std::fflush(stdout);
    }

    // What a player does who reads, and otherwise taps where the hand is.
    void play(const std::function<bool()>& reached, double seconds) {
        const double end = times->steady() + seconds;
        int number = 0;
        const Point middle{480, 320};
        while (!reached()) {
            if (times->steady() > end) {
                ADD_FAILURE() << "he got stuck";
                return;
            }
            if (shows("战队等级：") || shows("newHero") || shows("GuDialog") || shows("StoryLeftBackground") ||
                shows("StoryRightBackground") || shows("GNewFuncOpenedView")) {
                note("reads");
                if (++number < 60) picture("step" + std::to_string(100 + number));
                touch(middle);
                wait(0.5);
            } else if (const Display* const spot = lessonSpot()) {
                const Rect place = spot->bounds(nullptr);
                const Point at{place.x + place.width / 2, place.y + place.height / 2};
                note("strikes at " + std::to_string(static_cast<int>(at.x)));
                if (++number < 60) picture("step" + std::to_string(100 + number));
                stroke(at);
            } else if (shows("fightWinTitle") || shows("BigSureButton")) {
                note("goes on");
                if (++number < 60) picture("step" + std::to_string(100 + number));
                tap(shows("fightWinTitle") ? "btnOk" : "BigSureButton");
                wait(1);
            } else if (const Display* const card = find("touxiangKuang"); card && find("towerPointImage")) {
                note("drags a hero");
                if (++number < 60) picture("step" + std::to_string(100 + number));
                const Rect from = card->bounds(nullptr), to = find("towerPointImage")->bounds(nullptr);
                carry({from.x + 30, from.y + 30}, {to.x + to.width / 2, to.y + to.height / 2});
            } else if (Display* const hand = find("WayFinger")) {
                const Point at = hand->parent()->toWindow({hand->x(), hand->y()});
                const Display* const met = met_(at);
                note("taps " + (met ? met->name : "nothing"));
                if (++number < 60) picture("step" + std::to_string(100 + number));
                touch(at);
                wait(1);
            } else {
                wait(1);
            }
        }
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
    void carry(Point from, Point to) {
        loop->input->press(from, 1), turn();
        for (int i = 1; i <= 30; ++i) {
            const float share = static_cast<float>(i) / 30;
            loop->input->move({from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share}, 1), turn();
        }
        loop->input->lift(to, 1), turn();
        wait(0.7);
    }
    void stroke(Point at) {   // a tap, or a brush held for a while
        loop->input->press(at, 1), turn();
        for (int i = 0; i < 200 && lessonSpot() == nullptr; ++i)
            loop->input->move({at.x + static_cast<float>(i % 60), at.y}, 1), turn();
        loop->input->lift(at, 1), turn();
        wait(0.3);
    }
    const Display* met_(Point pixel) const {
        const Display* found = loop->game->under(loop->game->fromWindow(pixel));
        while (found && found->name.empty()) found = found->parent();
        return found;
    }
};

TEST_F(FirstHour, ANewPlayerMakesHisCharacterAndFightsInADream) {
    begin();
    createCharacter();
    play([] { return GuiderModel::flag() >= 8; }, 300);
    wait(3);
    picture("town");
    play([] { return task() == "1008"; }, 1500);
}

}   // namespace zenka
