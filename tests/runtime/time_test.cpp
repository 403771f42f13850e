#include "tests/support/player.h"

#include <asio/io_context.hpp>
#include <asio/post.hpp>

namespace zenka {
namespace {

class Time : public Player {};

TEST_F(Time, ATurnHasItsOrder) {
    auto ear = make<Ear>();
    auto pad = game->addChild(make<Quad>(100.f, 100.f));
    asio::post(answers->context(), [&] { ear->call("answer")(); });
    loop->timers->every(0.04, ear->call("timer"));
    ear->hear(pad, Touch::EVENT, "touch");
    auto clip = game->addChild(make<FrameClip>(std::vector<Ref<Texture>>(9)));
    clip->playOn(game->clock);
    ear->hear(clip, FrameClip::SHOWN, "clip");
    ear->hear(game->clock, Clock::FRAME, "step");
    game->clock->tween(pad, 0.01, {toX(5)}, {.then = ear->call("tween")});
    game->clock->after(0.04, ear->call("delayed"));
    ear->hear(loop, MainLoop::DRAW, "draw");
    input().press({50, 50});
    turn(0.09);
    EXPECT_EQ(ear->heard, "answer timer timer touch step clip step clip tween delayed draw");
}

// At any rate of the screen, a second has 24 steps; a pause has few, and the background none.
TEST_F(Time, StepsAreWholeAndDoNotDependOnTheScreen) {
    struct Steps : Object {
        explicit Steps(Clock* clock) { listen(clock, Clock::FRAME, &Steps::step); }
        void step() { ++count; }
        int count = 0;
    };
    for (const int rate : {24, 30, 60, 144}) {
        auto steps = make<Steps>(game->clock);
        for (int i = 0; i < 10 * rate; ++i) turn(1.0 / rate);
        EXPECT_EQ(steps->count, 240) << rate;

        steps->count = 0;
        turn(10);
        EXPECT_EQ(steps->count, 5);
        times->turn(10), loop->wake(), loop->turn();
        game->stop(game);
        wait(1);
        game->goOn(game);
        EXPECT_EQ(steps->count, 5);
    }
}

TEST_F(Time, AStoppedGameStandsStillUnderAnOverlayThatGoesOn) {
    struct Side {
        Stage* stage;
        Ref<Ear> ear = make<Ear>();
        FrameClip* clip = nullptr;
    };
    Side sides[] = {{game}, {overlay}};
    for (Side& side : sides) {
        side.clip = side.stage->addChild(make<FrameClip>(std::vector<Ref<Texture>>(100)));
        side.clip->addChild(make<Quad>(5, 5));
        side.clip->playOn(side.stage->clock);
        side.stage->clock->tween(side.clip, 1, {toX(100)}, {.then = side.ear->call("tween")});
        side.stage->clock->after(0.5, side.ear->call("delayed"));
    }
    wait(0.25);
    const unsigned seen = game->shown().changes();
    game->stop(game);
    wait(2);
    game->setY(7);
    const auto& [below, above] = sides;
    EXPECT_EQ(below.clip->frame(), 6);
    EXPECT_NEAR(below.clip->x(), 25, 0.1);
    EXPECT_EQ(below.ear->heard, "");
    EXPECT_EQ(game->shown().changes(), seen) << "its last picture stays";
    EXPECT_EQ(above.clip->frame(), 54);
    EXPECT_EQ(above.ear->heard, "delayed tween");

    game->goOn(game);
    wait(1);
    EXPECT_EQ(below.ear->heard, "delayed tween");
    EXPECT_NE(game->shown().changes(), seen);
}

// Each is called again, or lets the next one be called; journeys and error scopes see the lines.
TEST_F(Time, AnErrorEndsOnlyTheCallThatItWasRaisedIn) {
    struct Faulty : Object {
        Callback<> call() { return bind(&Faulty::fail); }
        void hear(Clock* clock, Display* pad) {
            listen(clock, Clock::FRAME, &Faulty::fail);
            listen(pad, Touch::EVENT, &Faulty::fail);
        }
        void fail() { throw std::runtime_error("no such map"); }
    };
    const auto faulty = make<Faulty>();
    const auto ear = make<Ear>();
    const auto pad = game->addChild(make<Quad>(100.f, 100.f));
    faulty->hear(game->clock, pad);
    answers->soon(faulty->call()), answers->soon(ear->call("reply"));
    while (answers->awaited()) answers->deliver();   // a busy machine takes more than a turn for both
    loop->timers->every(0.04, faulty->call()), loop->timers->every(0.04, ear->call("timer"));
    ear->hear(pad, Touch::EVENT, "touch");
    ear->hear(game->clock, Clock::FRAME, "step");
    for (const auto& call : {faulty->call(), ear->call("tween")})
        game->clock->tween(pad, 0.01, {toX(5)}, {.then = call});
    for (const auto& call : {faulty->call(), ear->call("delayed")}) game->clock->after(0.04, call);
    input().press({50, 50});
    times->slow = true;
    turn(0.05);
    EXPECT_EQ(ear->heard, "reply timer touch step tween delayed");
    for (const char* occasion : {"a callback", "a timer", "touch", "frame", "a callback", "a delayed call"})
        expectedTrace.push_back(classOf(*faulty) + " failed at " + occasion + ": no such map");
}

TEST_F(Time, AShareOfAStepKeepsItsSpeedAtAnyRate) {
    for (const int rate : {24, 30, 60, 144}) {
        float left = 100;
        for (int i = 0; i < rate; ++i) left -= left * Clock::share(0.1f, 1.0 / rate);
        EXPECT_NEAR(left, 7.98, 0.01) << rate;   // after 24 steps, each of which took a tenth
    }
}

TEST_F(Time, ClocksStayApart) {
    times->setServer(500);
    {
        const auto request = answers->underWay();
        times->turn(3);
        EXPECT_EQ(times->server(), 500) << "stands still while somebody waits";
        times->slow = true;
        times->turn(3);
    }
    EXPECT_EQ(times->server(), 503);
    EXPECT_EQ(times->wall(), HandTimes::START + 3);
    const std::tm date = times->date(times->wall());
    EXPECT_EQ(date.tm_hour * 100 + date.tm_min, 2026);

    const auto device = make<Times>();
    device->setServer(500);
    EXPECT_NEAR(device->server(), 500, 1);
    EXPECT_NEAR(device->wall(), static_cast<double>(std::time(nullptr)), 2);
}

TEST_F(Time, TweensOfOneObjectRunSideBySideOrTakeOver) {
    auto box = game->addChild(make<Quad>(10.f, 10.f));
    auto ear = make<Ear>();
    Clock* const clock = game->clock;
    clock->tween(box, 1, {toX(100)}, {.then = ear->call("x")});
    clock->tween(box, 0.5, {toY(100), toScale(3)}, {.ease = Ease::QUAD_IN, .then = ear->call("y")});
    wait(0.25);
    EXPECT_NEAR(box->x(), 25, 0.1);
    EXPECT_NEAR(box->y(), 25, 0.1);
    EXPECT_NEAR(box->scaleY(), 1.5, 0.01);
    wait(0.25);

    // Starts from where the box is after the delay.
    clock->tween(box, 0.5, {toY(0)}, {.delay = 0.25});
    box->setY(60);
    wait(0.5);
    EXPECT_NEAR(box->y(), 30, 0.2);
    EXPECT_EQ(ear->heard, "y x");

    clock->tween(box, 0.1, {toX(0)}, {.takeOver = true});
    wait(0.5);
    EXPECT_EQ(box->x(), 0);
    EXPECT_NEAR(box->y(), 30, 0.2);
}

TEST_F(Time, ATweenFallsSilentWithItsObjectAndMayEndItOrStartAnother) {
    struct Fader : Display {
        explicit Fader(Clock* clock) : clock(clock) {
            clock->tween(this, 0.1, {toAlpha(0)}, {.then = bind(&Fader::again)});
        }
        void again() {
            if (++ends == 3) return dispose();
            clock->tween(this, 0.1, {toAlpha(1)}, {.then = bind(&Fader::again)});
        }
        Clock* clock;
        int ends = 0;
    };
    struct Faulty : Display {
        float share() const { return 0; }
        void setShare(float) { throw std::runtime_error("no such share"); }
    };
    const Ref<Faulty> faulty = game->addChild(make<Faulty>());
    game->clock->tween(faulty, 1, {to<&Faulty::share, &Faulty::setShare>(1)});
    expectedTrace = {classOf(*faulty) + " failed at a tween: no such share"};

    Ref<Fader> once = game->addChild(make<Fader>(game->clock));
    Ref<Fader> gone = game->addChild(make<Fader>(game->clock));
    gone->dispose();
    wait(1);
    EXPECT_EQ(once->ends, 3);
    EXPECT_TRUE(once->disposed());
    EXPECT_EQ(gone->ends, 0);
    EXPECT_EQ(gone->alpha(), 1);
}

TEST_F(Time, AWindowThatTookLongToBuildIsStillSeenComing) {
    auto window = game->addChild(make<Quad>(10.f, 10.f));
    game->clock->tween(window, 0.2, {toX(100)});
    turn(3);
    EXPECT_LT(window->x(), 25);
}

TEST_F(Time, EasesAreTheUsualOnes) {
    struct Case {
        Ease ease;
        float quarter, half, threeQuarters;
    };
    for (const Case& one : {Case{Ease::LINEAR, 0.25f, 0.5f, 0.75f},
                            {Ease::QUAD_IN, 0.0625f, 0.25f, 0.5625f},
                            {Ease::QUAD_OUT, 0.4375f, 0.75f, 0.9375f},
                            {Ease::QUAD_BOTH, 0.125f, 0.5f, 0.875f},
                            {Ease::BACK_IN, -0.0641f, -0.0877f, 0.1826f},
                            {Ease::BACK_OUT, 0.8174f, 1.0877f, 1.0641f},
                            {Ease::BOUNCE, 0.4727f, 0.7656f, 0.9727f}}) {
        const float ends[] = {0, one.quarter, one.half, one.threeQuarters, 1};
        for (int i = 0; i <= 4; ++i)
            EXPECT_NEAR(eased(one.ease, static_cast<float>(i) / 4), ends[i], 1e-4) << "ease " << int(one.ease);
    }
}

}   // namespace
}   // namespace zenka
