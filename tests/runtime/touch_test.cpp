#include "tests/support/player.h"

#include "runtime/device/events.h"

#include <functional>
#include <random>
#include <SDL.h>

namespace zenka {
namespace {

// A picture that writes down its touches, and those of what it holds.
class Pad : public Display {
public:
    Pad(float width, float height) {
        addChild(make<Quad>(width, height));
        listen(this, Touch::EVENT, &Pad::onTouch);
    }
    std::string heard;
    Point last;

private:
    void onTouch(const Touch& touch) {
        heard += "habme"[static_cast<int>(touch.phase)];   // hover, away, began, moved, ended
        last = touch.in(this);
    }
};

class Touches : public Player {
protected:
    Pad* addPad(Display* parent, float x, float y, float size = 100) {
        Pad* const pad = parent->addChild(make<Pad>(size, size));
        pad->moveTo(x, y);
        return pad;
    }
};
constexpr Point ON{50, 50}, OFF{500, 500};

TEST_F(Touches, ATouchBelongsToThoseItBeganOnWhateverBecomesOfThem) {
    Pad* const window = addPad(game, 0, 0, 300);
    Pad* const other = addPad(game, 400, 400);
    Pad* const moved = addPad(window, 20, 20);
    press(ON);
    other->addChild(moved);
    input().move(OFF, 1), turn();
    EXPECT_EQ(moved->last.x, 80) << "in its new place";
    lift(OFF);
    EXPECT_EQ(moved->heard, "bme");
    EXPECT_EQ(window->heard, "bme");
    EXPECT_EQ(other->heard, "");

    const Ref<Pad> ended = addPad(window, 20, 20);
    press(ON);
    ended->dispose();
    window->removeChildren();   // what it still holds is freed under the finger
    lift(ON);
    EXPECT_EQ(ended->heard, "b");
    EXPECT_EQ(window->heard, "bmebe");
}

TEST_F(Touches, ThereIsOneTouchAtATime) {
    Pad* const left = addPad(game, 0, 0);
    Pad* const right = addPad(game, 200, 0);
    press(ON);
    input().press({250, 50}, 2), input().move({260, 50}, 2), turn();
    EXPECT_EQ(input().pointer().x, ON.x);
    lift(ON);
    input().move({270, 50}, 2), input().lift({270, 50}, 2), turn();
    EXPECT_EQ(left->heard, "be");
    EXPECT_EQ(right->heard, "");

    input().press({250, 50}, 3), input().lift({250, 50}, 3), turn();
    EXPECT_EQ(right->heard, "be") << "a tap between two pictures";

    press(ON), press(ON), lift(ON);
    EXPECT_EQ(left->heard, "bebebe") << "nobody told that the finger was lifted";
}

struct Lid : Pad {   // lets go of the finger that opens it
    explicit Lid(Input& input) : Pad(100, 100), input(input) { listen(this, Touch::EVENT, &Lid::open); }
    void open(const Touch& touch) {
        if (touch.phase != Touch::Phase::BEGAN) return;
        removeFromParent();
        input.beginAgain();
    }
    Input& input;
};

TEST_F(Touches, AFingerMayBeginAgainOnWhatItHasUncovered) {
    Pad* const below = addPad(game, 0, 0);
    const Ref<Lid> lid = overlay->addChild(make<Lid>(input()));
    press(ON);
    input().move({60, 50}, 1), turn();
    lift(ON);
    EXPECT_EQ(lid->heard, "be");
    EXPECT_EQ(below->heard, "bmme");
    overlay->addChild(lid);
    input().press(ON, 1), input().lift(ON, 1), turn();
    EXPECT_EQ(below->heard, "bmmebe") << "a tap between two pictures";
}

TEST_F(Touches, AQuickFingerMeetsNoOtherThingThanBefore) {
    Pad* const gate = addPad(game, 0, 0, 300);
    gate->name = "gate";
    const auto open = [&](const char* name) {
        Pad* const window = addPad(overlay, 0, 0);
        window->name = name;
        return window;
    };
    Pad* window = open("btnGet");
    tap(ON);
    window->dispose();
    for (int i = 0; i < 3; ++i) wait(0.3), tap(ON);
    EXPECT_EQ(gate->heard, "") << "he still taps on the window that has closed";
    tap({200, 200});
    EXPECT_EQ(gate->heard, "be") << "elsewhere he means what he sees";
    wait(0.8), tap(ON);
    EXPECT_EQ(gate->heard, "bebe") << "he has had the time to look";
    gate->name = "wall";
    for (int i = 0; i < 4; ++i) wait(0.4), tap(ON);
    EXPECT_EQ(gate->heard, "bebebebe") << "who goes on tapping isn't shut out";
    gate->name = "gate";
    wait(0.8), tap(ON);
    gate->heard = "";

    window = open("btnOk");
    tap(ON);
    input().lockTouches(window);
    wait(0.3), tap(ON);
    input().unlockTouches(window);
    wait(0.3), tap(ON);
    EXPECT_EQ(window->heard, "") << "he still taps on the gate";
    window->dispose();
    window = open("gate");
    tap(ON);
    EXPECT_EQ(window->heard, "be") << "it was only made anew";
    window->name = "row";
    wait(0.8), press(ON), input().move({50, 10}, 1), lift({50, 10});
    window->name = "next row";
    tap(ON);
    EXPECT_EQ(window->heard, "bebmebe") << "a list is dragged on";
}

TEST_F(Touches, AQuickFingerIsNoMoreExactOnAScreenOfMorePixels) {
    loop = make<MainLoop>(answers, times, ScreenSize{2400, 1080});
    game = loop->game, overlay = loop->overlay;
    Pad* const gate = addPad(game, 0, 0, 300);
    gate->name = "gate";
    Pad* const window = addPad(overlay, 0, 0);
    tap(ON);
    window->dispose();
    wait(0.3), tap({ON.x + 35, ON.y});
    EXPECT_EQ(gate->heard, "");
}

TEST_F(Touches, TheMouseHoversOverOneRootAtATime) {
    Pad* const below = addPad(game, 0, 0, 200);
    Pad* const part = addPad(below, 0, 0);
    Pad* const above = addPad(overlay, 0, 100);
    for (const Point at : {ON, Point{150, 50}, Point{50, 150}}) input().move(at), turn();
    EXPECT_EQ(part->heard, "ha");
    EXPECT_EQ(below->heard, "hha");
    EXPECT_EQ(above->heard, "h");
    tap({50, 150});
    EXPECT_EQ(above->heard, "hbe") << "the overlay takes the touch";
    EXPECT_EQ(below->heard, "hha");
}

struct Notice : Button {   // stands on the overlay; a click lets the game go on
    explicit Notice(Stage* game) : Button(make<Quad>(100.f, 100.f)), game(game) { listen(this, CLICK, &Notice::goOn); }
    void goOn() { game->goOn(game); }
    Stage* const game;
};

TEST_F(Touches, AStoppedGameHearsNothingUntilItGoesOn) {
    Pad* const pad = addPad(game, 0, 0);
    Button* const button = pad->addChild(make<Button>(make<Quad>(100.f, 100.f)));
    overlay->addChild(make<Notice>(game))->moveTo(200, 0);
    auto ear = make<Ear>();
    ear->hear(button, Button::CLICK, "click");

    press(ON);
    game->stop(game);
    lift(ON);
    tap(ON);
    EXPECT_EQ(pad->heard, "b");

    for (const Point at : {Point{250, 50}, ON}) input().press(at), input().lift(at);
    turn();
    EXPECT_EQ(pad->heard, "bebe") << "first the end that it had missed";
    EXPECT_EQ(ear->heard, "click") << "a finger that was lifted while it stood still is no click";
}

TEST_F(Touches, WhoeverSwitchedTouchesOffGivesThemBackAtTheLatestWhenHeEnds) {
    Pad* const pad = addPad(game, 0, 0);
    Ref<Display> window = make<Display>(), call = make<Display>();
    input().lockTouches(window), input().lockTouches(window), input().lockTouches(call);
    input().unlockTouches(window), input().unlockTouches(window), input().unlockTouches(window);
    tap(ON);
    EXPECT_EQ(pad->heard, "");
    call = nullptr;
    tap(ON);
    EXPECT_EQ(pad->heard, "be");
}

TEST_F(Touches, EachControlTellsTapsFromDragsByItsOwnRule) {
    struct Case {
        const TapRule& rule;
        std::vector<Point> way;
        bool isTap;
    };
    const Case cases[] = {
        {taps::AXIS_15, {{14, 14}}, true},
        {taps::AXIS_15, {{0, -15}}, false},
        {taps::AXIS_15, {{15, 0}, {0, 0}}, false},
        {taps::STRAIGHT_6, {{0, 6}}, true},
        {taps::STRAIGHT_6, {{5, 5}}, false},
        {taps::STRAIGHT_10, {{6, 8}}, true},
        {taps::STRAIGHT_10, {{8, 8}}, false},
        {taps::SIDEWAYS_5, {{4, 90}}, true},
        {taps::SIDEWAYS_5, {{5, 0}}, false},
        {taps::UPRIGHT_5, {{90, 4}}, true},
        {taps::UPRIGHT_5, {{0, 40}, {0, 4}}, true},
        {taps::NEVER_LEFT, {{40, 40}}, true},
        {taps::NEVER_LEFT, {{60, 0}, {0, 0}}, false},
    };
    const Ref<Display> control = game->addChild(make<Quad>(100.f, 100.f));
    for (const Case& one : cases) {
        Tap tap(control, one.rule);
        Touch touch{Touch::Phase::BEGAN, false, game, ON, ON};
        tap.follow(touch);
        touch.phase = Touch::Phase::MOVED;
        for (const Point by : one.way) touch.place = {ON.x + by.x, ON.y + by.y}, tap.follow(touch);
        touch.phase = Touch::Phase::ENDED;
        EXPECT_EQ(tap.follow(touch), one.isTap) << "case " << &one - cases;
    }
}

TEST_F(Touches, NobodyMeetsWhatLiesBesideTheScreen) {
    Pad* const beyond = addPad(game, 960, 0);
    game->setWindow(1920, 640);
    tap({1500, 50});
    EXPECT_EQ(beyond->heard, "");
    beyond->moveTo(860, 0);
    tap({1400, 50});
    EXPECT_EQ(beyond->heard, "be");
}

class Back : public Object {
public:
    Back(Object* stage, int taken) : taken_(taken) { listen(stage, Input::KEY, &Back::onKey); }
    std::vector<int> codes;

private:
    void onKey(KeyPress& key) {
        codes.push_back(key.code);
        key.taken = key.code == taken_;
    }
    const int taken_;
};

TEST_F(Touches, EscapeAndClosingTheWindowAreTheBackKeyIfNobodyTookThem) {
    auto below = make<Back>(game, Input::BACK);
    input().pressKey({Input::ESCAPE}), input().closeWindow(), turn();
    EXPECT_EQ(below->codes, (std::vector{Input::ESCAPE, Input::BACK, Input::BACK}));
    EXPECT_FALSE(input().closed());

    auto above = make<Back>(overlay, Input::ESCAPE);
    below->codes.clear();
    input().pressKey({Input::ESCAPE}), turn();
    EXPECT_TRUE(below->codes.empty());

    below = nullptr;
    input().closeWindow(), turn();
    EXPECT_TRUE(input().closed());
}

TEST_F(Touches, AFingerIsHeardOnceAndWhereTheScaledWindowShowsThings) {
    Pad* const pad = addPad(game, 860, 540);
    for (Stage* stage : {game.get(), overlay.get()}) stage->setWindow(1920, 1400);   // twice as large, 60 pixels down

    SDL_Event finger{}, asMouse{};
    finger.type = SDL_FINGERDOWN;
    finger.tfinger.fingerId = 7, finger.tfinger.x = 1800.f / 1920, finger.tfinger.y = 1200.f / 1400;
    asMouse.type = SDL_MOUSEBUTTONDOWN;
    asMouse.button.which = SDL_TOUCH_MOUSEID, asMouse.button.button = SDL_BUTTON_LEFT;
    for (const SDL_Event& event : {asMouse, finger}) EXPECT_TRUE(giveEvent(event, input(), 1920, 1400));
    turn();
    EXPECT_EQ(pad->heard, "b");
    EXPECT_NEAR(pad->last.x, 40, 0.01);
    EXPECT_NEAR(pad->last.y, 30, 0.01);

    SDL_Event focus{};
    focus.type = SDL_WINDOWEVENT, focus.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    giveEvent(focus, input(), 1920, 1400);
    turn();
    EXPECT_EQ(pad->heard, "be") << "its end will never be reported";
}

TEST_F(Touches, TheLeftMouseButtonIsAFinger) {
    Pad* const pad = addPad(game, 860, 540);
    SDL_Event mouse{};
    mouse.button.x = 900, mouse.button.y = 570;
    for (const Uint8 button : {SDL_BUTTON_RIGHT, SDL_BUTTON_LEFT})
        for (const Uint32 type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
            mouse.type = type, mouse.button.button = button;
            giveEvent(mouse, input(), 960, 640);
            turn();
        }
    EXPECT_EQ(pad->heard, "be");
}

// Anything may happen in the middle of a touch. Whoever heard one begin hears it end, and nobody hears half of one.
struct Restless : Display {
    Restless(Stage* home, std::function<void()> stir) : home(home), stir(std::move(stir)) {
        addChild(make<Quad>(300.f, 200.f));
        listen(this, Touch::EVENT, &Restless::onTouch);
    }
    void onTouch(const Touch& touch) {
        using enum Touch::Phase;
        EXPECT_FALSE(disposed());
        EXPECT_EQ(held, touch.phase == MOVED || touch.phase == ENDED);
        held = touch.phase == BEGAN || touch.phase == MOVED;
        ends += touch.phase == ENDED;
        stir();
    }
    Stage* const home;   // it stays on one: a touch that stands still with the other would cross the next one
    const std::function<void()> stir;
    bool held = false;
    static inline int ends = 0;
};

TEST_F(Touches, WhoeverHeardATouchBeginHearsItEnd) {
    std::mt19937 chance(1);
    const auto pick = [&](int count) { return static_cast<int>(chance() % static_cast<unsigned>(count)); };
    std::vector<Ref<Restless>> kept;
    Ref<Display> lock;
    const auto any = [&] { return kept[static_cast<std::size_t>(pick(static_cast<int>(kept.size())))]; };
    const std::function<void()> stir = [&] {
        if (kept.empty()) return;
        const Ref<Restless> one = any(), other = any();
        switch (pick(12)) {
        case 0: one->dispose(); break;
        case 1: one->removeFromParent(); break;
        case 2:
            if (one->home == other->home && !other->isWithin(one)) other->addChild(one);
            break;
        case 3:
        case 4: one->home->addChild(one); break;
        case 5:
        case 8: game->running() ? game->stop(game) : game->goOn(game); break;
        case 6: input().lockTouches(lock = make<Display>()); break;
        case 7: std::erase(kept, one); break;
        default: break;
        }
    };
    for (int i = 0; i < 100'000; ++i) {
        std::erase_if(kept, [](const auto& one) { return one->disposed(); });
        if (kept.size() < 12) kept.push_back(make<Restless>(pick(3) ? game : overlay, stir));
        const Ref<Restless> one = any();
        if (!one->parent()) {
            one->moveTo(static_cast<float>(pick(700)), static_cast<float>(pick(500)));
            one->home->addChild(one);
        }
        const Point at{static_cast<float>(pick(960)), static_cast<float>(pick(640))};
        const std::int64_t finger = pick(3) - 1;
        switch (pick(8)) {
        case 0:
        case 1: input().press(at, finger); break;
        case 2:
        case 3:
        case 4: input().move(at, finger); break;
        case 5:
        case 6: input().lift(at, finger); break;
        case 7:
            if (pick(10) == 0) input().loseTouch();
            break;
        }
        if (pick(20) == 0) {
            game->goOn(game);
            lock = nullptr;
        }
        if (pick(6) == 0) turn();
    }
    EXPECT_GT(Restless::ends, 1000);

    game->goOn(game);
    input().loseTouch(), turn();
    for (const auto& one : kept) EXPECT_TRUE(!one->held || one->disposed());
}

}   // namespace
}   // namespace zenka
