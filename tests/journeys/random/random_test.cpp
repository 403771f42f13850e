// Somebody taps on whatever is there, in every window that opens, and leaves letters unread. Whatever he has done, client
// and server agree afterwards. MINUTES and SEED say for how long, and who.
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

class RandomPlayer : public PackageJourney {
protected:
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

    void say(const std::string& deed) {
        log_ << deed << std::endl;   // also when the program ends here
    }

    void doSomething() {
        std::vector<std::pair<Display*, Point>> reached;
        for (Display* thing : things()) {
            const Point at = middle(thing);
            const Display* const first = met(at);
            if (first && (first->isWithin(thing) || thing->isWithin(first))) reached.emplace_back(thing, at);
        }
        const auto width = static_cast<std::size_t>(screen.width), height = static_cast<std::size_t>(screen.height);
        Point at{static_cast<float>(chance(width)), static_cast<float>(chance(height))};
        std::string name = "somewhere";
        if (!reached.empty() && chance(10) > 0) {
            const auto& [thing, place] = reached[chance(reached.size())];
            at = place, name = thing->name;
        }
        Point by{};
        if (chance(8) == 0) by = {static_cast<float>(chance(400)) - 200, static_cast<float>(chance(300)) - 150};
        say((by.x == 0 ? "tap " : "drag ") + name + " at " + std::to_string(int(at.x)) + "," +
            std::to_string(int(at.y)));
        press(at, by, by.x == 0 ? 0 : 0.2);
        if (loop->keyboard->focused()) loop->input->type({.text = chance(2) ? "灯" : "7"});
        if (chance(40) == 0) {
            say("an hour passes");
            (void)until([this] { return !answers->awaited(); }, 5);   // no server would sleep over a call
            turn(3600);
            wait(11);   // what is done in the first ten seconds of a new day belongs to both
        }
        wait(chance(10) == 0 ? 10 : 0.1 * static_cast<double>(1 + chance(10)));
    }

    // What a long time of play would have brought him.
    void makeRich() {
        server->player([](server::Player& player) {
            player.earn(server::money::INGOTS, 200'000);
            player.earn(server::money::GOLD, 5'000'000);
            player.info().set("gridCount", 200);
        });
    }

    std::mt19937 random_{static_cast<unsigned>(wanted("SEED", 7))};
    std::ofstream log_{JOURNEYS "/random" + std::to_string(int(wanted("SEED", 7))) + ".txt"};
};

TEST_F(RandomPlayer, WhateverHeDoesBothSidesAgree) {
    comeHome();
    restart();
    makeRich();
    comeHome();
    mayDiffer = {
        "daily task 9 "};   // the server counts a fight of the arena when it begins, the client when it is over
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(60 * wanted("MINUTES", 1));
    for (int deed = 1; std::chrono::steady_clock::now() < end && !HasFailure(); ++deed) {
        doSomething();
        if (!SYS::apps || device->ended) {   // he has signed out
            say("he comes back");
            restart();
            comeHome();
        }
        if (deed % 50 == 0) compare();
    }
}

}   // namespace
}   // namespace zenka
