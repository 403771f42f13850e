// Lifetimes: what falls silent when, and when memory goes.
#include "tests/support/scene.h"

namespace zenka {
namespace {

constexpr EventName<> PING{"ping"};

// Hears everything there is, and notes it.
class Ears : public Object {
public:
    Ears(Object* source, Clock* clock, int& heard) : heard(heard), clock(clock) {
        listen(source, PING, &Ears::hear);
        listen(clock, Clock::FRAME, &Ears::hear);
        clock->every(1, bind(&Ears::hear));
        clock->after(1, bind(&Ears::hear));
    }
    Callback<int> reply() { return bind(&Ears::hear); }
    Callback<int> booking() { return bindToTheEnd(&Ears::hear); }
    void askTwice() {
        clock->every(1, bind(&Ears::hear));
        clock->every(1, bind(&Ears::hear));
    }
    void stop() { clock->cancel(bind(&Ears::hear)); }

private:
    void hear() { ++heard; }
    int& heard;
    Clock* clock;
};

class Lifetime : public Scene {
protected:
    Ref<Object> source = make<Object>();
    int heard = 0;
    void TearDown() override {
        source = nullptr;
        Scene::TearDown();
    }
};

TEST_F(Lifetime, WhatAThingHasStartedFallsSilentWithIt) {
    for (const bool disposed : {true, false}) {
        heard = 0;
        auto ears = make<Ears>(source, clock, heard);
        const Callback<int> reply = ears->reply();
        source->raise(PING);
        clock->turn(1.0 / 24);
        EXPECT_EQ(heard, 2);

        if (disposed) {
            ears->dispose();
            ears->dispose();
        } else {
            ears = nullptr;
        }
        source->raise(PING);
        reply(1);
        clock->turn(2);
        EXPECT_EQ(heard, 2);
    }
}

TEST_F(Lifetime, OnlyABookingRunsToItsEndAfterItsObjectIsGone) {
    const int living = Object::living();
    auto ears = make<Ears>(source, clock, heard);
    Callback<int> booking = ears->booking();
    ears->dispose();
    ears = nullptr;
    clock->turn(2);
    booking(1);
    EXPECT_EQ(heard, 1);

    booking = {};
    freeReleased();
    EXPECT_EQ(Object::living(), living);
}

TEST_F(Lifetime, ATimerIsThereOnceAndCanBeTakenOff) {
    const auto ears = make<Ears>(source, clock, heard);
    ears->askTwice();
    clock->turn(1);
    EXPECT_EQ(heard, 1 + 5 + 1);   // the timer, the frames of a late turn, the delayed call

    ears->stop();
    clock->turn(1);
    EXPECT_EQ(heard, 7 + 5);
}

// Lets itself go in the middle of its own event and still touches itself afterwards.
class Quitter : public Object {
public:
    Quitter(Object* source, Ref<Quitter>& only) : only(only) { listen(source, PING, &Quitter::quit); }

private:
    void quit() {
        only = nullptr;
        freeReleased();
        words += "!";
    }
    Ref<Quitter>& only;
    std::string words = "a text that is long enough to have memory of its own";
};

TEST_F(Lifetime, AThingReleasedInItsOwnEventLivesToTheEndOfTheStep) {
    Ref<Quitter> only;
    only = make<Quitter>(source, only);
    const int living = Object::living();
    source->raise(PING);
    EXPECT_EQ(Object::living(), living);

    freeReleased();
    EXPECT_EQ(Object::living(), living - 1);
}

class Reader : public Object {
public:
    Callback<> next = bind(&Reader::read, std::string("a page that is long enough to have memory of its own"));
    std::size_t letters = 0;

private:
    void read(const std::string& page) {
        next = {};
        letters = page.size();
    }
};

TEST_F(Lifetime, ACallThatEndsItsOwnCallbackKeepsWhatItWasGiven) {
    const auto reader = make<Reader>();
    reader->next();
    EXPECT_EQ(reader->letters, 52u);
}

TEST_F(Lifetime, WhatIsTakenOffMayBePutElsewhereInTheSameStep) {
    const auto tab = stage->addChild(make<Display>());
    Display* const page = tab->addChild(make<Display>());
    const auto ears = make<Ears>(page, clock, heard);
    tab->removeChild(page);
    stage->addChild(page);
    clock->turn(0);
    page->raise(PING);
    EXPECT_EQ(heard, 1);
}

// The list of a rare event must not grow with every window that ever listened; then this would take hours.
TEST_F(Lifetime, WindowsMayComeAndGoForever) {
    for (int i = 0; i < 300'000; ++i) {
        const auto ears = make<Ears>(source, clock, heard);
        ears->dispose();
        if (i % 100 == 0) clock->turn(1);
    }
    EXPECT_EQ(heard, 0);
}

class Base : public Object {
public:
    std::string built;

protected:
    void onMade() override { built = whatItIs(); }
    virtual std::string whatItIs() { return "base"; }
};
class Special : public Base {
    std::string word = "special";
    std::string whatItIs() override { return word; }
};

TEST_F(Lifetime, AFinishedObjectTakesItsFirstStepAsWhatItIs) { EXPECT_EQ(make<Special>()->built, "special"); }

}   // namespace
}   // namespace zenka
