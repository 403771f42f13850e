// Modules: what is made when, who gets a mediator, and what ends with whom.
#include "tests/support/scene.h"

#include <algorithm>
#include <functional>

namespace zenka {
namespace {

using Notes = std::vector<std::string>;
Notes notes;

class Modules : public Scene {
protected:
    Modules() { notes.clear(); }
};

// Models that need each other.
class Farm;
class Town : public Model {
public:
    Town();
    Inject<Farm> farm;
    int people = 7;
};
class Farm : public Model {
public:
    Inject<Town> town;
    int cows = 3;
};
Town::Town() { notes.push_back("town sees " + std::to_string(farm->cows) + " cows"); }

TEST_F(Modules, ModelsMayNeedEachOther) {
    for (const bool townFirst : {true, false}) {
        const auto other = make<Context>(stage.get(), root.get());
        other->map<Town>();
        other->map<Farm>();
        if (townFirst) other->get<Town>();
        EXPECT_EQ(other->get<Farm>()->town->people, 7);
        EXPECT_EQ(other->get<Town>()->farm, other->get<Farm>());
    }
    EXPECT_EQ(notes, (Notes{"town sees 3 cows", "town sees 3 cows"}));
}

class Weather {
public:
    virtual ~Weather() = default;
    virtual std::string today() = 0;
};
class Sun : public Model, public Weather {
public:
    Sun() { notes.push_back("made"); }
    std::string today() override { return "sun"; }
};
class Rain : public Sun {
    std::string today() override { return "rain"; }
};
class Walk : public Model {
public:
    Inject<Weather> weather;
};

TEST_F(Modules, AClassIsMadeOnceWhenNeededAndUntilThenMappedAnew) {
    const auto child = make<Context>(stage.get(), root.get());
    root->map<Weather, Sun>();
    root->map<Sun, Rain>();
    root->map<Walk>();
    EXPECT_EQ(notes, Notes{});

    Walk* const walk = child->get<Walk>();
    EXPECT_EQ(notes, Notes{"made"}) << "what it needs is made with it";
    EXPECT_EQ(walk->weather->today(), "rain");
    EXPECT_EQ(child->get<Weather>(), root->get<Sun>());
    EXPECT_EQ(notes, Notes{"made"});
    EXPECT_THROW((root->map<Rain>()), std::logic_error);

    child->map<Weather, Sun>();
    EXPECT_EQ(child->get<Weather>(), root->get<Weather>());
    EXPECT_THROW(child->get<Town>(), std::logic_error);
}

class Window : public Display {
public:
    explicit Window(std::string title = "window") {
        name = title;
        listen(this, ADDED, &Window::added);
    }

private:
    void added() { notes.push_back(name + " added"); }
};
class WindowMediator : public Mediator<Window> {
public:
    WindowMediator() {
        notes.push_back(view->name + " mediated");
        listen(view, Display::ADDED, &WindowMediator::added);
        listen(view, Display::REMOVED, &WindowMediator::removed);
    }

private:
    void added() { notes.push_back(view->name + " heard added"); }
    void removed() { notes.push_back(view->name + " heard removed"); }
    void onDispose() override { notes.push_back(view->name + " ended"); }
};
class SubWindow : public Window {};

class Entry : public ModuleEntry {
public:
    Entry() { listen(this, ADDED, &Entry::added); }

private:
    void added() { notes.push_back("entry added"); }
    void build(Context& root) override {
        notes.push_back("entry built");
        module = make<Context>(this, &root);
        module->mediate<WindowMediator>();
        addChild(make<Window>("inner"));
    }
};

class EntryMediator : public Mediator<Entry> {
public:
    EntryMediator() { notes.push_back("entry mediated"); }
};

TEST_F(Modules, InsideAddChildTheMediatorComesBeforeTheAddedEvent) {
    root->mediate<WindowMediator>();
    const auto window = stage->addChild(make<Window>());
    EXPECT_EQ(notes, (Notes{"window mediated", "window added", "window heard added"}));

    notes.clear();
    stage->addChild(make<SubWindow>());
    stage->addChild(window);
    EXPECT_EQ(stage->children().back().get(), window);
    EXPECT_EQ(notes, Notes{"window added"});   // the other class has no mediator, the moved one keeps its own

    notes.clear();
    const Ref<Window> kept = window;
    stage->removeChild(kept);
    stage->addChild(kept);
    EXPECT_EQ(notes, (Notes{"window heard removed", "window ended",   // the old mediator, then a new one
                            "window mediated", "window added", "window heard added"}));
}

TEST_F(Modules, AModuleIsBuiltBeforeItsEntryIsOnStageAndEndsWithIt) {
    root->mediate<EntryMediator>();
    const auto entry = stage->addChild(make<Entry>());
    EXPECT_EQ(notes, (Notes{"entry built", "inner mediated", "inner added", "inner heard added", "entry mediated",
                            "entry added"}));

    notes.clear();
    entry->dispose();
    EXPECT_EQ(notes, (Notes{"inner heard removed", "inner ended"}));
}

TEST_F(Modules, ReleasingTheStageMakesAllItsViewsLeave) {
    root->mediate<WindowMediator>();
    for (const bool disposed : {true, false}) {
        stage->addChild(make<Display>())->addChild(make<Window>());
        notes.clear();
        if (disposed) stage->dispose();
        stage = nullptr;
        freeReleased();
        EXPECT_EQ(notes, (Notes{"window heard removed", "window ended"}));

        stage = make<Stage>();
        root->serveAlso(stage);
    }
}

TEST_F(Modules, AModuleThatEndsTakesOnlyItsOwnMediators) {
    root->mediate<WindowMediator>();
    const auto window = stage->addChild(make<Window>());
    const auto other = make<Context>(stage.get(), root.get());
    other->mediate<WindowMediator>();
    other->mediateNow(window);

    notes.clear();
    other->dispose();
    EXPECT_EQ(notes, Notes{"window ended"});
    stage->removeChild(window);
    EXPECT_EQ(notes, (Notes{"window ended", "window heard removed", "window ended"}));
}

// Does something to a view when it hears it leave, before its mediator hears that.
class Meddler : public Object {
public:
    Meddler(Display* view, std::function<void()> deed) : deed(std::move(deed)) {
        listen(view, Display::REMOVED, &Meddler::meddle, {.priority = 1, .once = true});
    }

private:
    void meddle() { deed(); }
    std::function<void()> deed;
};

TEST_F(Modules, WhoeverHearsAViewLeaveMayDoAnythingWithIt) {
    root->mediate<WindowMediator>();
    const auto shelf = make<Display>();
    Window* view = nullptr;
    const struct {
        std::string what;
        std::function<void()> deed;
        int mediators;   // afterwards
    } cases[] = {
        {"end it", [&] { view->dispose(); }, 0},
        {"put it elsewhere", [&] { stage->addChild(make<Display>())->addChild(view); }, 1},
        {"put into it where it was to go", [&] { view->addChild(shelf); }, 0},
    };
    for (const auto& [what, deed, mediators] : cases) {
        stage->removeChildren();
        notes.clear();
        view = stage->addChild(make<Window>());
        const auto meddler = make<Meddler>(view, deed);
        shelf->addChild(view);
        const auto made = std::ranges::count(notes, "window mediated");
        EXPECT_EQ(made - std::ranges::count(notes, "window ended"), mediators) << what;
        EXPECT_FALSE(view->isWithin(shelf)) << what;
    }
}

TEST_F(Modules, AModuleHearsItsOwnEventsOrSharesThoseOfAnother) {
    const auto sharing = make<Context>(stage.get(), root.get(), root->here);
    const auto apart = make<Context>(stage.get(), root.get());
    const auto ear = make<Ear>();
    constexpr EventName<> NEWS{"news"};
    ear->hear(sharing->here, NEWS, "sharing");
    ear->hear(apart->here, NEWS, "apart");
    root->here->raise(NEWS);
    EXPECT_EQ(ear->heard, "sharing");
    apart->here->raise(NEWS);
    EXPECT_EQ(ear->heard, "sharing apart");
}

TEST_F(Modules, AModuleEndsWithTheOneAboveIt) {
    const auto below = make<Context>(stage.get(), root.get());
    below->mediate<WindowMediator>();
    stage->addChild(make<Window>());
    root->dispose();
    EXPECT_EQ(notes.back(), "window ended");
}

// Asks, and is answered when its whole module is gone.
constexpr EventName<Callback<int>&> ASK{"ask"};
class Claim : public Command {
public:
    void run(Callback<int>& reply) { reply = bindToTheEnd(&Claim::onReply); }

private:
    void onReply(int cows) { notes.push_back("cows " + std::to_string(farm->cows += cows)); }
    Inject<Farm> farm;
};

TEST_F(Modules, ABookingStillFindsWhatItNeedsWhenItsModuleHasEnded) {
    Callback<int> reply;
    {
        const auto battle = make<Context>(stage.get(), root.get());
        battle->map<Farm>();
        battle->map<Town>();
        battle->command<Claim>(battle->here, ASK);
        battle->here->raise(ASK, reply);
        battle->dispose();
    }
    clock->turn(1);
    notes.clear();
    reply(2);
    EXPECT_EQ(notes, Notes{"cows 5"});
}

constexpr EventName<int> LEVEL{"level"};
class Greet : public Command {
public:
    void run(int level) {
        notes.push_back("greet " + std::to_string(level));
        if (level == 13) throw std::runtime_error("bad luck");
    }
};
class Reward : public Command {
public:
    void run() { notes.push_back("reward"); }
};

TEST_F(Modules, CommandsRunInMappingOrderAndAnErrorEndsOnlyItsOwn) {
    root->command<Greet>(root->here, LEVEL, {.once = true});
    root->command<Reward>(root->here, LEVEL);
    root->here->raise(LEVEL, 13);
    root->here->raise(LEVEL, 14);
    EXPECT_EQ(notes, (Notes{"greet 13", "reward", "reward"}));
    expectedTrace = {"zenka::(anonymous namespace)::Greet failed at level: bad luck"};
}

// Making a command may make a model that listens to the same event, and is to hear it first.
class Chronicle : public Model {
public:
    Chronicle() { listen(root->here, LEVEL, &Chronicle::write, {.priority = 1}); }
    static inline Context* root = nullptr;

private:
    void write(int) { notes.push_back("written"); }
};
class Praise : public Command {
public:
    void run(int level) { notes.push_back("praise " + std::to_string(level)); }

private:
    Inject<Chronicle> chronicle;
};

TEST_F(Modules, ACommandRunsThoughItsModelBeginsToListenMeanwhile) {
    Chronicle::root = root;
    root->map<Chronicle>();
    root->command<Praise>(root->here, LEVEL);
    root->here->raise(LEVEL, 7);
    EXPECT_EQ(notes, Notes{"praise 7"});
}

}   // namespace
}   // namespace zenka
