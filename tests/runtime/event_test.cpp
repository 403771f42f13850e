// Events: who hears what, in which order, whatever happens meanwhile.
#include "tests/support/scene.h"

#include <functional>

namespace zenka {
namespace {

struct Loot {
    int gold = 0;
};
struct BattleEvent {
    static constexpr EventName<> OVER{"over"};
    static constexpr EventName<Loot&> LOOT{"loot"};
};
struct TalkEvent {
    static constexpr EventName<std::string> OVER{"over"};   // the same text, another payload
    static constexpr EventName<> PLAIN{"over"};
};

// Notes its name when it hears, then does what the test wants.
class Hearer : public Object {
public:
    Hearer(std::vector<std::string>& notes, std::string name, std::function<void()> then = {})
        : notes(notes), name(std::move(name)), then(std::move(then)) {}
    void to(Object* source, Hearing hearing = {}) { listen(source, BattleEvent::OVER, &Hearer::hear, hearing); }
    void notTo(Object* source) { unlisten(source, BattleEvent::OVER, &Hearer::hear); }
    void toTalk(Object* source) { listen(source, TalkEvent::OVER, &Hearer::hearWords); }
    void toLoot(Object* source) { listen(source, BattleEvent::LOOT, &Hearer::share); }

private:
    void hear() {
        notes.push_back(name);
        if (then) then();
    }
    void hearWords(const std::string& words, const Event&) { notes.push_back(name + ":" + words); }
    void share(Loot& loot) { loot.gold /= 2; }

    std::vector<std::string>& notes;
    std::string name;
    std::function<void()> then;
};

class Events : public Scene {
protected:
    using Notes = std::vector<std::string>;
    Notes notes;
    Ref<Hearer> hearer(std::string name, std::function<void()> then = {}) {
        return make<Hearer>(notes, std::move(name), std::move(then));
    }
};

TEST_F(Events, ADispatchWalksThoseWhoWereThereWhenItBegan) {
    Object* const bus = root->here;
    const auto late = hearer("late");
    const auto early = hearer("early");
    const auto leaver = hearer("leaver");
    int depth = 0;
    const auto changer = hearer("changer", [&] {
        if (depth++) return;
        late->to(bus);
        early->to(bus, {.priority = 9});
        leaver->notTo(bus);
        bus->raise(BattleEvent::OVER);   // begins now, so it knows the new ones
    });
    const auto last = hearer("last");
    const auto first = hearer("first");
    for (const auto& one : {changer, leaver, last}) one->to(bus);
    first->to(bus, {.priority = 1});

    bus->raise(BattleEvent::OVER);
    EXPECT_EQ(notes, (Notes{"first", "changer", "early", "first", "changer", "last", "late", "last"}));
}

TEST_F(Events, TheSameFunctionOfAnObjectIsThereOnceAndCanBeTakenOff) {
    const auto one = hearer("one"), other = hearer("other");
    for (const auto& hearer : {one, other, one}) hearer->to(root->here);
    root->here->raise(BattleEvent::OVER);
    EXPECT_EQ(notes, (Notes{"one", "other"}));
    one->notTo(root->here);
    root->here->raise(BattleEvent::OVER);
    EXPECT_EQ(notes, (Notes{"one", "other", "other"}));
}

TEST_F(Events, AListenerMayFreeTheNextOne) {
    Ref<Hearer> next = hearer("next");
    const auto first = hearer("first", [&] { next = nullptr; });
    first->to(root->here);
    next->to(root->here);
    root->here->raise(BattleEvent::OVER);
    EXPECT_EQ(notes, Notes{"first"});
}

TEST_F(Events, TheThreeReachesNeverMix) {
    const auto object = make<Object>();
    const std::vector<std::pair<std::string, Object*>> reaches{
        {"object", object}, {"here", root->here}, {"everywhere", root->everywhere}};
    std::vector<Ref<Hearer>> hearers;
    for (const auto& [name, reach] : reaches) hearers.push_back(hearer(name)), hearers.back()->to(reach);

    for (const auto& [name, reach] : reaches) {
        notes.clear();
        reach->raise(BattleEvent::OVER);
        EXPECT_EQ(notes, Notes{name});
    }
}

TEST_F(Events, AnEqualTextOfAnotherClassIsHeardOnlyWhereItFits) {
    Object* const bus = root->here;
    const auto any = hearer("any"), battle = hearer("battle"), talk = hearer("talk");
    any->to(bus);
    battle->to(bus, {.sameClass = true});
    talk->toTalk(bus);

    bus->raise(TalkEvent::PLAIN);
    bus->raise(TalkEvent::OVER, "bye");
    bus->raise(BattleEvent::OVER);
    EXPECT_EQ(notes, (Notes{"any", "any", "talk:bye", "any", "battle"}));
}

TEST_F(Events, ListenersMayWriteIntoThePayload) {
    const auto one = hearer(""), two = hearer("");
    one->toLoot(root->here);
    two->toLoot(root->here);
    Loot loot{100};
    root->here->raise(BattleEvent::LOOT, loot);
    EXPECT_EQ(loot.gold, 25);
}

TEST_F(Events, AnErrorEndsOnlyItsHandlerAndIsSeenByTheStepAround) {
    const auto inner = hearer("inner", [] { throw std::runtime_error("no such map"); });
    const auto outer = hearer("outer", [&] { root->everywhere->raise(BattleEvent::OVER); });
    const auto after = hearer("after");
    inner->to(root->everywhere);
    outer->to(root->here);
    after->to(root->here);

    const ErrorScope entering;
    root->here->raise(BattleEvent::OVER);
    EXPECT_EQ(notes, (Notes{"outer", "inner", "after"}));
    expectedTrace = {"zenka::(anonymous namespace)::Hearer failed at over: no such map"};
    EXPECT_EQ(entering.errors(), expectedTrace);
}

TEST_F(Events, AnEventGoesUpTheWayThatStoodWhenItWasRaised) {
    const auto window = stage->addChild(make<Display>());
    const auto row = window->addChild(make<Display>());
    const auto atRow = hearer("row", [&] { row->dispose(); });
    const auto atWindow = hearer("window");
    atRow->to(row);
    atWindow->to(window);
    row->raiseUp(BattleEvent::OVER);
    EXPECT_EQ(notes, (Notes{"row", "window"}));
}

}   // namespace
}   // namespace zenka
