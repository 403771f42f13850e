// Somebody taps on whatever is there, in every window that opens, and leaves letters unread. Whatever he has done, client
// and server agree afterwards. MINUTES and SEED say for how long, and who.
#include "runtime/controls/button.h"
#include "runtime/text/inputfield.h"
#include "runtime/text/keyboard.h"
#include "tests/journeys/game/package.h"

#include <fstream>
#include <random>

namespace zenka {
namespace {

double wanted(const char* name, double usual) {
    const char* const given = std::getenv(name);
    return given ? std::atof(given) : usual;
}

const std::set<std::string> EXITS{"returnButton",   "bigFanhuiButton", "buttonBack", "btn_exitFight",
                                  "closeButtonNew", "closeBtn",        "btnClose",   "fanhuiyouxiButton"};

class RandomPlayer : public PackageJourney {
protected:
    struct Reached {
        Display* thing;
        Point at;
    };

    // All that a finger could mean: what has a name, and is no more than a part of the screen.
    std::vector<Display*> things() const {
        std::vector<Display*> found;
        const std::function<void(Display*)> look = [&](Display* at) {
            if (!at->visible() || !at->touchable()) return;
            const Rect place = at->parent() ? at->bounds(nullptr) : Rect{};
            const bool small = place.width * place.height < 0.3f * static_cast<float>(screen.width * screen.height);
            const Point middle{place.x + place.width / 2, place.y + place.height / 2};
            const bool seen = Rect{0, 0, float(screen.width), float(screen.height)}.contains(middle);
            if (!at->name.empty() && place.width > 4 && place.height > 4 && small && seen) found.push_back(at);
            for (const auto& child : at->children()) look(child.get());
        };
        look(loop->game), look(loop->overlay);
        return found;
    }
    static Point middle(const Display* thing) {
        const Rect place = thing->bounds();
        return thing->parent()->toWindow({place.x + place.width / 2, place.y + place.height / 2});
    }

    std::size_t chance(std::size_t below) { return random_() % below; }

    // Of a few at random, the one that he has touched least, and rather buttons than pictures.
    const Reached& curious(const std::vector<Reached>& reached) {
        const Reached* best = &reached[chance(reached.size())];
        for (int i = 0; i < 3; ++i) {
            const Reached& other = reached[chance(reached.size())];
            if (touched_[other.thing->name] < touched_[best->thing->name]) best = &other;
        }
        touched_[best->thing->name] += dynamic_cast<const Button*>(best->thing) ? 1 : 5;
        return *best;
    }

    void say(const std::string& deed) {
        log_ << deed << std::endl;   // also when the program ends here
    }

    void doSomething() {
        ++deeds_;
        std::vector<Reached> reached;
        for (Display* thing : things()) {
            const Point at = middle(thing);
            const Display* const first = met(at);
            if (first && (first->isWithin(thing) || thing->isWithin(first))) reached.push_back({thing, at});
        }
        const auto width = static_cast<std::size_t>(screen.width), height = static_cast<std::size_t>(screen.height);
        Point at{static_cast<float>(chance(width)), static_cast<float>(chance(height))};
        std::string name = "somewhere";
        const auto isExit = [](const Reached& each) { return EXITS.contains(each.thing->name); };
        const bool leaves = deeds_ % 40 > 32;   // now and then he has had enough, wherever he is
        if (const auto exit = std::ranges::find_if(reached, isExit); leaves && exit != reached.end()) {
            at = exit->at, name = exit->thing->name;
        } else if (leaves && chance(2)) {
            at = {4, 4}, name = "beside the window";
        } else if (!reached.empty() && chance(10) > 0) {
            const auto& [thing, place] = curious(reached);
            at = place, name = thing->name;
        }
        Point by{};
        if (chance(8) == 0) by = {static_cast<float>(chance(400)) - 200, static_cast<float>(chance(300)) - 150};
        say((by.x == 0 ? "tap " : "drag ") + name + " at " + std::to_string(int(at.x)) + "," +
            std::to_string(int(at.y)));
        press(at, by, by.x == 0 ? 0 : 0.2);
        if (loop->keyboard->focused()) loop->input->type({.text = chance(2) ? "灯" : "7"});
        if (chance(100) == 0) {   // the server has done it, and the player asks once more
            say("an answer gets lost");
            server->trouble("/game1/", server::Trouble::BREAK_OFF);
        }
        if (chance(40) == 0) {
            say("an hour passes");
            (void)until([this] { return !answers->awaited(); }, 5);   // no server would sleep over a call
            turn(3600);
            wait(11);   // what is done in the first ten seconds of a new day belongs to both
        }
        wait(chance(10) == 0 ? 10 : 0.1 * static_cast<double>(1 + chance(10)));
    }

    // ... all that he has asked for: what he has not heard yet he cannot have booked.
    void hearEverything() {
        while (shows("网络无法连接") && !HasFailure()) tap("btnOk"), wait(2);
    }

    void comeBack() {
        hearEverything();
        restart();
        startFromChannel();
        ASSERT_TRUE(reach("EnterButton"));
        tap("EnterButton");
        ASSERT_TRUE(until([&] { return shows("newBtn_btnSystem") || shows("网络无法连接"); }, 300));
        hearEverything();
        ASSERT_TRUE(reach("newBtn_btnSystem", 300)) << "the town has not appeared";
        wait(1);
    }

    // What a long time of play would have brought him.
    void makeRich() {
        server->player([](server::Player& player) {
            player.earn(server::money::INGOTS, 200'000);
            player.earn(server::money::GOLD, 5'000'000);
            player.earn(server::money::SILVER, 100'000);
            player.earn(server::money::FAME, 100'000);
            player.info().set("gridCount", 200);
            player.info().set("expLevel", 60);
            player.info().set("vipName", "VIP8");
            for (const auto& row : server::rows("s_item").list()) player.give(row["item_id"], 30);
            const auto& pieces = server::rows("s_equipment").list();
            for (std::size_t i = 0; i < pieces.size(); i += 10) player.give(pieces[i]["item_id"]);
            for (const auto& row : server::rows("s_pet").list()) player.adopt(row["pet_id"]);
        });
    }

    int deeds_ = 0;
    std::map<std::string, int> touched_;
    std::mt19937 random_{static_cast<unsigned>(wanted("SEED", 7))};
    std::ofstream log_{JOURNEYS "/random" + std::to_string(int(wanted("SEED", 7))) + ".txt"};
};

TEST_F(RandomPlayer, WhateverHeDoesBothSidesAgree) {
    comeHome();
    restart();
    makeRich();
    comeHome();
    mayDiffer = {
        "daily task 9 "};   // a fight of the arena counts on the server when it begins, in the client at its end
    for (const auto& task : server::rows("s_task").list())
        if (task["target_type"] == 9) mayDiffer.push_back("task " + task["task_id"].asText() + " ");
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(60 * wanted("MINUTES", 1));
    for (int deed = 1; std::chrono::steady_clock::now() < end && !HasFailure(); ++deed) {
        doSomething();
        if (deed % 50 == 0) hearEverything(), compare();
        if (!SYS::apps || device->ended || chance(500) == 0) {   // he has signed out, or put the game away
            say("he comes back");
            comeBack();
        }
    }
    hearEverything();
}

}   // namespace
}   // namespace zenka
