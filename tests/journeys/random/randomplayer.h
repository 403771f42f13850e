// Somebody who taps on whatever is there, in every window that opens, and leaves letters unread. MINUTES and SEED say for how
// long, and who; CALM how many deeds it takes until most of what may happen has happened, and CELLS how large his bag is.
#pragma once

#include "game/common/chatconfig.h"
#include "game/common/sys.h"
#include "game/common/wiringhelper.h"
#include "game/common/zenkaconfig.h"
#include "game/events/giftcentermodel.h"
#include "game/remote/actionvo.h"
#include "game/remote/datamodel.h"
#include "game/remote/izenkasocketservice.h"
#include "runtime/controls/button.h"
#include "runtime/files/json.h"
#include "runtime/text/inputfield.h"
#include "runtime/text/keyboard.h"
#include "server/daytime.h"
#include "server/guilds.h"
#include "server/people.h"
#include "tests/journeys/game/package.h"

#include <fstream>
#include <random>

namespace zenka {

inline double wanted(const char* name, double usual) {
    const char* const given = std::getenv(name);
    return given ? std::atof(given) : usual;
}

inline const std::set<std::string> DOORS{"returnButton",  "bigFanhuiButton",   "buttonBack",
                                         "btn_exitFight", "closeButtonNew",    "closeBtn",
                                         "btnClose",      "fanhuiyouxiButton", "popWindowAlphaMaskImage"};

// Writes down what the game asks its server, and what it is told unasked.
class CallLog : public Object {
public:
    explicit CallLog(std::ofstream& log) : log_(log) {
        const auto& everywhere = WiringHelper::getInstance()->getMediatorMap()->everywhere;
        listen(everywhere, NetMEvent::SYS_NET_REMOTE, &CallLog::note);
        listen(everywhere, NetSocketEvent::RESPONSE_SOCKET_DATA, &CallLog::hear);
    }
    int calls = 0;

private:
    void note(const ActionVo& call) {
        ++calls;
        const std::string asked = writeJson(call.obj);
        log_ << "    " << call.command << ' ' << asked.substr(0, asked.find("\"userId\"")) << std::endl;
    }
    void hear(DataModel& record) {
        if (record.channel == ChatConfig::SYSTEM_TIPS_CHANNEL) log_ << "    hears " << record.message << std::endl;
    }
    std::ofstream& log_;
};

class RandomPlayer : public PackageJourney {
protected:
    RandomPlayer() {
        mayDiffer = {
            "daily task 9 "};   // a fight of the arena counts on the server when it begins, in the client at its end
        for (const auto& task : server::rows("s_task").list())
            if (task["target_type"] == 9) mayDiffer.push_back("task " + task["task_id"].asText() + " ");
    }

    struct Target {
        Display* thing;
        Point at;
    };

    // All that a finger could mean: buttons, and whatever else it meets here and there.
    std::vector<Target> targets() {
        std::vector<Target> found;
        const Rect glass{0, 0, static_cast<float>(screen.width), static_cast<float>(screen.height)};
        const auto add = [&](Display* thing, Point at) {
            if (glass.contains(at) && std::ranges::find(found, thing, &Target::thing) == found.end())
                found.push_back({thing, at});
        };
        const std::function<void(Display*)> look = [&](Display* thing) {
            if (!thing->visible() || !thing->touchable()) return;
            if (dynamic_cast<const Button*>(thing) && thing->parent()) {
                const Rect place = thing->bounds();
                const Point at = thing->parent()->toWindow({place.x + place.width / 2, place.y + place.height / 2});
                if (const Display* const first = loop->input->met(at); first && first->isWithin(thing)) add(thing, at);
            }
            for (const auto& child : thing->children()) look(child.get());
        };
        look(loop->game), look(loop->overlay);
        for (int i = 0; i < 30; ++i) {
            const Point at{static_cast<float>(chance(static_cast<std::size_t>(screen.width))),
                           static_cast<float>(chance(static_cast<std::size_t>(screen.height)))};
            Display* thing = loop->input->met(at);
            for (Display* up = thing; up; up = up->parent())
                if (dynamic_cast<const Button*>(up)) thing = up;
            if (thing) add(thing, at);
        }
        return found;
    }

    std::size_t chance(std::size_t below) { return random_() % below; }

    static std::string nameOf(const Display* thing) {
        while (thing->name.empty() && thing->parent()) thing = thing->parent();
        return thing->name;
    }

    // Things of a kind have the same name but for a number, in the same kind of window.
    int& touches(const Display* thing) {
        std::string name = nameOf(thing);
        std::erase_if(name, [](char each) { return each >= '0' && each <= '9'; });
        std::size_t kind = std::hash<std::string>{}(name);
        for (const Display* up = thing; up; up = up->parent()) kind = kind * 31 + typeid(*up).hash_code();
        return touched_.try_emplace(kind, dynamic_cast<const Button*>(thing) ? 0 : 4).first->second;
    }

    // What he has touched least, most of the time. He takes a door when he has had enough.
    const Target& curious(const std::vector<Target>& all) {
        const auto isDoor = [](const Target& each) { return DOORS.contains(each.thing->name); };
        const auto door = std::ranges::find_if(all, isDoor);
        if (bored_ > 20 && door != all.end() && chance(5) > 0) return *door;
        const Target* best = &all[chance(all.size())];
        if (chance(5) > 0)
            for (const Target& each : all)
                if (!isDoor(each) && touches(each.thing) < touches(best->thing)) best = &each;
        return *best;
    }

    // Heroes are set up by themselves, and win or lose.
    void fight(const std::vector<Target>& all) {
        for (const char* name : {"btnOk", "btn_oneKeyAddTowers", "btn_begin"})
            for (const auto& [thing, at] : all)
                if (thing->name == name && chance(2)) {
                    say("tap " + thing->name + " in a fight");
                    press(at, {}, 0);
                    return wait(1);
                }
        wait(20);
    }

    void say(const std::string& deed) {
        log_ << deed << std::endl;   // also when the program ends here
    }

    void doSomething() {
        const std::vector<Target> all = targets();
        if (all.empty()) return wait(0.5);
        const auto isThere = [&](const char* name) {
            return std::ranges::any_of(all, [=](auto& each) { return each.thing->name == name; });
        };
        ++bored_;
        if (isThere("newBtn_btnSystem")) {
            bored_ = 0;
            if (chance(4) == 0) {   // to the other end of the town
                say("walk");
                const float by = chance(2) ? 700 : -700;
                return press({480 - by / 2, 480}, {by, 0}, 0.2), wait(1);
            }
        }
        if (isThere("btn_exitFight") && chance(3) > 0) return fight(all);

        const auto& [thing, at] = curious(all);
        int& touched = touches(thing);
        Point by{};
        if (chance(8) == 0) by = {static_cast<float>(chance(400)) - 200, static_cast<float>(chance(300)) - 150};
        say((by.x == 0 ? "tap " : "drag ") + nameOf(thing) + " at " + std::to_string(int(at.x)) + "," +
            std::to_string(int(at.y)));
        const Weak<Display> before(loop->input->met(at));
        const int calls = calls_->calls;
        press(at, by, by.x == 0 ? 0 : 0.2);
        if (answers->awaited() && !loop->input->touchesLocked()) press(at, {100, 50}, 0.5);   // he need not wait
        if (loop->keyboard->focused()) loop->input->type({.text = words_[chance(words_.size())]});
        somethingHappens();
        wait(chance(30) == 0 ? 10 : 0.1 * static_cast<double>(1 + chance(10)));
        touched += calls_->calls > calls                  ? 1
                   : before.get() != loop->input->met(at) ? 2
                                                          : 8;   // did anything come of it?
    }

    // What may happen to anybody at any time.
    void somethingHappens() {
        if (--trouble_ == 0) endTrouble();
        switch (chance(calm_)) {
        case 0 ... 7:
            say("an answer gets lost");   // the server has done it, and the player asks once more
            return server->trouble(chance(4) ? "/game1/" : "/pay", server::Trouble::BREAK_OFF);
        case 8:
            say("the server is away");
            trouble_ = 1 + int(chance(20));
            return server->setReachable(false);
        case 9:
            say("answers are late");
            trouble_ = 1 + int(chance(20));
            return server->setDelay(0.1 * static_cast<double>(1 + chance(5)));
        case 10:
            say("an answer comes too late");   // the player has asked once more meanwhile
            trouble_ = 5;
            return server->setDelay(1.5);
        case 11:
            say("the server starts again");
            hearEverything();
            return server->restart();
        case 12:
            return server->player([this](server::Player& player) {
                const auto people = server::people();
                const int who = people[chance(people.size())];
                server::Common::now().tip(player.id(),
                                          "takeDisciple," + std::to_string(who) + "," + server::nameOf(who) + ",1");
            });
        case 13 ... 15: return loseChat();
        case 20 ... 40: return sleep();
        default: return;
        }
    }
    // What the server says alone waits until the line is there again.
    void loseChat() {
        constexpr int NOBODY = 9;
        if (chatPort_ != 0) return;
        say("the chat's host is away");
        trouble_ = 10 + int(chance(40));
        chatPort_ = std::exchange(ZenkaConfig::getInstance()->SOCKET_PORT, NOBODY);
        server->setReachable(false), server->setReachable(true);   // which hangs up
    }
    void endTrouble() {
        if (chatPort_ != 0) ZenkaConfig::getInstance()->SOCKET_PORT = std::exchange(chatPort_, 0);
        server->setDelay(0.02);   // his finger is quicker than an answer
        server->setReachable(true);
        trouble_ = 0;
    }

    void sleep() {
        (void)until([this] { return !answers->awaited(); }, 5);   // no server would sleep over a call
        const bool late = chance(2) == 0;
        say(late ? "midnight comes" : "an hour passes");
        turn(late ? std::max(1., tomorrow() - 2) : 3600);
        server->goOn();
    }
    double tomorrow() const { return 86400 - std::fmod(times->wall() + server::secondsAhead, 86400); }

    // ... all that he has asked for: what he has not heard yet he cannot have booked.
    void hearEverything() {
        endTrouble();
        if (SYS::apps && calls_) model<GiftCenterModel>()->getInfo();   // an answer brings the chat's line back
        (void)until([this] { return !answers->awaited(); }, 5);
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
        calls_ = make<CallLog>(log_);
    }

    // What a long time of play would have brought him.
    void makeRich() {
        server->player([this](server::Player& player) {
            player.earn(server::money::INGOTS, 200'000);
            player.earn(server::money::GOLD, 5'000'000);
            player.earn(server::money::SILVER, 100'000);
            player.earn(server::money::FAME, 100'000);
            player.info().set("gridCount", wanted("CELLS", 200));
            player.info().set("expLevel", 60);
            player.info().set("vipName", "VIP8");
            for (const auto& row : server::rows("s_item").list())
                if (chance(3) == 0) player.give(row["item_id"], 1 + int(chance(30)));   // what is missing costs ingots
            for (const auto& row : server::rows("s_equipment").list())
                if (chance(40) == 0) player.give(row["item_id"]);
            for (const auto& row : server::rows("s_pet").list()) player.adopt(row["pet_id"]);
            const Value all = server::guilds(), member = server::memberFrom(player);
            member.set("power", 1 + int(chance(4)));
            for (const auto& [id, guild] : all.map())
                if (chance(4) > 0) return server::join(guild, member);
        });
    }

    // He comes, and has whatever there is.
    void settleDown() {
        comeHome();
        restart();
        makeRich();
        comeHome();
        calls_ = make<CallLog>(log_);
    }
    void goOn() {
        doSomething();
        if (++deeds_ % 50 == 0) hearEverything(), compare();
        if (!SYS::apps || device->ended || chance(500) == 0) {   // he has signed out, or put the game away
            say("he comes back");
            comeBack();
        }
    }
    void rest() {
        hearEverything();
        calls_ = nullptr;
    }

    std::vector<std::string> words_{"7", "灯"};   // that he knows
    int deeds_ = 0;
    Ref<CallLog> calls_;
    const std::size_t calm_ = static_cast<std::size_t>(wanted("CALM", 1000));
    int trouble_ = 0;    // deeds until the line is good again
    int chatPort_ = 0;   // while the chat's host is away
    int bored_ = 0;      // deeds since he was at home
    std::map<std::size_t, int> touched_;
    std::mt19937 random_{static_cast<unsigned>(wanted("SEED", 7))};
    std::ofstream log_{JOURNEYS "/random" + std::to_string(int(wanted("SEED", 7))) + ".txt"};
};

}   // namespace zenka
