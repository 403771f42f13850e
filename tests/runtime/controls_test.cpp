#include "tests/support/player.h"

namespace zenka {
namespace {

class Controls : public Player {
protected:
    // A list of lines of 100 in a window of 300, at the left upper corner.
    Scroller* addList(int lines) {
        auto list = make<List>(100.f);
        for (int i = 0; i < lines; ++i) list->add(make<Quad>(200.f, 90.f, 0x335577));
        content = list;
        Scroller* const scroller = game->addChild(make<Scroller>(200.f, 300.f));
        scroller->setContent(list);
        return scroller;
    }
    Ref<List> content;
    void TearDown() override {
        content = nullptr;
        Player::TearDown();
    }
};

TEST_F(Controls, AButtonAnswersInTheSamePictureAndMayEndItsWindow) {
    struct Window : Display {
        Window() {
            button = addChild(make<Button>(make<Quad>(100.f, 100.f)));
            listen(button, Button::CLICK, &Window::close);
        }
        void close() { removeFromParent(); }   // nobody else holds it
        Button* button;
    };
    Window* const window = game->addChild(make<Window>());
    turn();
    press({50, 50});
    EXPECT_GT(window->button->width(), 104);
    const int living = Object::living();
    lift({50, 50});
    EXPECT_TRUE(game->children().empty());
    EXPECT_LT(Object::living(), living);
}

// Thousands of things that play, move, wait and hear each other go in the middle of a click on one of them.
TEST_F(Controls, AClickMayDropAWholeBattle) {
    static constexpr EventName<> SHOT{"shot"};
    struct Figure : FrameClip {
        Figure(Clock* clock, Object* field, int& deeds) : FrameClip(std::vector<Ref<Texture>>(4)), deeds(deeds) {
            playOn(clock);
            listen(this, SHOWN, &Figure::act);
            listen(field, SHOT, &Figure::act);
            clock->tween(this, 0.3, {toX(900)}, {.then = bind(&Figure::act)});
            clock->every(0.1, bind(&Figure::act));
        }
        void act() { ++deeds; }
        int& deeds;
    };
    struct Battle : Display {
        Battle(Clock* clock, int& deeds) {
            for (int i = 0; i < 3000; ++i) {
                Display* const last = i % 10 ? children().back().get() : addChild(make<Display>());
                last->addChild(make<Figure>(clock, this, deeds));
            }
            button = addChild(make<Button>(make<Quad>(100.f, 100.f)));
            listen(button, Button::CLICK, &Battle::flee);
        }
        void flee() {
            removeFromParent();   // nobody else holds it
            raise(SHOT);
        }
        Button* button;
    };
    int deeds = 0;
    turn();
    const int living = Object::living();
    game->addChild(make<Battle>(game->clock, deeds));
    wait(0.2);
    EXPECT_GT(deeds, 3000);
    press({50, 50});
    lift({50, 50});
    EXPECT_EQ(Object::living(), living);
    deeds = 0;
    wait(1);
    EXPECT_EQ(deeds, 0);
}

// Where a list of 20 lines comes to rest after a touch.
TEST_F(Controls, AListComesToRestWithinItsEndsOnItsLinesAndPages) {
    struct Case {
        int lines;
        float page, from, way, rest;
    };
    for (const Case& one : {Case{20, 1, 0, -6, 0},   // no drag yet
                            {20, 1, 0, -130, -130},
                            {20, 1, 0, 150, 0},            // beyond its start
                            {20, 1, -1650, -150, -1700},   // beyond its end
                            {20, 100, 0, -150, -100},
                            {20, 100, 0, -151, -200},
                            {20, 300, -300, -160, -600},
                            {2, 1, 0, -150, 0}}) {   // shorter than its window
        Scroller* const scroller = addList(one.lines);
        auto ear = make<Ear>();
        ear->hear(scroller, Scroller::COMPLETE, "complete");
        scroller->down.page = one.page;
        scroller->goTo(0, one.from, false);
        EXPECT_EQ(content->y(), one.from);

        drag({100, 200}, {100, 200 + one.way}, 0.2);
        lift({100, 200 + one.way});
        wait(3);
        EXPECT_EQ(content->y(), one.rest) << one.way;
        EXPECT_EQ(ear->heard, one.way == -6 ? "" : "complete");
        scroller->removeFromParent();
    }
}

TEST_F(Controls, TheEndsGiveWayUnderTheFingerUnlessTheyAreHeld) {
    Scroller* const scroller = addList(20);
    drag({100, 50}, {100, 150}, 0.3);
    wait(1);
    EXPECT_EQ(content->y(), 100);
    lift({100, 150});
    wait(3);
    scroller->staysWithin = true;
    drag({100, 50}, {100, 150}, 0.3);
    wait(1);
    EXPECT_EQ(content->y(), 0);
}

TEST_F(Controls, ASlowFingerIsFollowedToTheUnit) {
    addList(20);
    press({100, 290});
    for (float way = 0; way < 60; way += 0.5f) {
        input().move({100, 290 - way}, 1), turn();
        EXPECT_TRUE(way < 12 || std::abs(content->y() + way) < 0.51) << way;
    }
}

TEST_F(Controls, OnALargerScreenAListStaysUnderTheFinger) {
    addList(20)->setScale(2);
    drag({100, 290}, {100, 190}, 0.3);
    wait(1);
    EXPECT_EQ(content->y(), -50);
}

TEST_F(Controls, ADragThatBeginsOnAButtonOfAListPressesNone) {
    const auto page = make<Display>();
    page->addChild(make<Quad>(200.f, 900.f));
    Button* const button = page->addChild(make<Button>(make<Quad>(200.f, 90.f)));
    button->moveTo(0, 200);
    game->addChild(make<Scroller>(200.f, 300.f))->setContent(page);
    auto ear = make<Ear>();
    ear->hear(button, Button::CLICK, "click");
    for (const double seconds : {0.5, 0.05}) {
        drag({100, 260}, {100, 230}, seconds);
        lift({100, 230});
        wait(2);
        EXPECT_EQ(ear->heard, "") << "in " << seconds << " s";
    }
    press({100, 200}), lift({100, 170});
    EXPECT_EQ(ear->heard, "") << "between two pictures";
    wait(2);
    EXPECT_EQ(page->y(), -90);
    drag({100, 160}, {150, 170}, 0.1);
    lift({150, 170});
    EXPECT_EQ(ear->heard, "click") << "a thumb rolls";
}

TEST_F(Controls, AFingerStopsAGlideWhereItIs) {
    Scroller* const scroller = addList(500);
    scroller->goTo(0, -5000);
    wait(0.2);
    press({100, 100});
    const float at = content->y();
    EXPECT_LT(at, -1000);
    wait(0.5);
    EXPECT_EQ(content->y(), at);
}

// The feel of a flick: never back, no leap, no creeping at the end, and the same at any rate of the screen.
TEST_F(Controls, AFlickGlidesEvenlyToItsEndAtAnyRate) {
    constexpr float SPEED = 2400, WAY = 240;   // of the finger, in a tenth of a second
    std::vector<float> early;
    float leap = 0;
    for (const int rate : {30, 60, 150}) {
        Scroller* const scroller = addList(500);
        float before = 0, speed = 0;
        double still = 0;
        leap = 0;
        input().press({100, 280}, 1);
        for (int i = 0; i <= rate; ++i) {
            const float way = std::min(SPEED * static_cast<float>(i) / static_cast<float>(rate), WAY);
            input().move({100, 280 - way}, 1);
            if (i == rate / 10) input().lift({100, 280 - way}, 1);
            turn(1.0 / rate);

            const float step = before - content->y();
            before = content->y();
            EXPECT_GE(step, 0) << "back at " << i;
            still = step > 0 || before == 0 || before == -WAY ? 0 : still + 1.0 / rate;
            EXPECT_LT(still, 0.04) << "creeps at " << i;
            leap = std::max(leap, std::abs(step * static_cast<float>(rate) - speed));
            speed = step * static_cast<float>(rate);
            if (i == rate / 5) early.push_back(before);
        }
        EXPECT_EQ(before, -WAY);
        scroller->removeFromParent();
    }
    EXPECT_LT(leap, SPEED / 5);
    EXPECT_NEAR(early[0], early[2], 12);
    EXPECT_NEAR(early[1], early[2], 6);
}

TEST_F(Controls, OnlyLinesInSightAreDrawn) {
    Scroller* const scroller = addList(500);
    const auto seen = [&] {
        std::string lines;
        for (std::size_t i = 0; i < 500; ++i)
            if (content->children()[i]->visible()) lines += std::to_string(i) + " ";
        return lines;
    };
    EXPECT_EQ(seen(), "0 1 2 ");
    scroller->goTo(0, -20050, false);
    EXPECT_EQ(seen(), "200 201 202 203 ");
    scroller->goTo(0, -49900, false);
    EXPECT_EQ(seen(), "499 ");
    content->add(make<Display>());
    content->removeChild(content->children()[498]);
    content->arrange();
    EXPECT_EQ(seen(), "499 ");
    EXPECT_EQ(content->children()[499]->y(), 49900);
}

}   // namespace
}   // namespace zenka
