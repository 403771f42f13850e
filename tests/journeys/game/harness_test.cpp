// What journeys rely on: they do only what a player could do.
#include "runtime/controls/button.h"
#include "runtime/display/image.h"
#include "runtime/display/motion.h"
#include "runtime/text/inputfield.h"
#include "runtime/text/label.h"
#include "tests/journeys/game/package.h"

#include <gtest/gtest-spi.h>

namespace zenka {

namespace {

class Harness : public Journey {
protected:
    Harness() {
        const auto skin = make<Quad>(200, 60, 0x3d5a4a);
        button = loop->game->addChild(make<Button>(skin));
        button->addChild(make<Label>("进入游戏"))->setTouchable(false);
        button->moveTo(100, 100);
        ear->hear(button, Button::CLICK, "click");
    }
    void TearDown() override {
        ear = nullptr;
        Journey::TearDown();
    }

    Button* button;
    Ref<Ear> ear = make<Ear>();
};

}   // namespace

TEST_F(Harness, AThingIsTappedOnceItStandsStillAndNothingLiesOverIt) {
    Quad* window = loop->overlay->addChild(make<Quad>(960, 640, 0x101010));
    window->name = "window";
    button->stage()->clock->tween(button, 1, {toX(600)});
    grace = 0.1;   // nobody has to answer
    EXPECT_NONFATAL_FAILURE(tap("进入"), "cannot be touched");
    EXPECT_NONFATAL_FAILURE(tap("离开"), "is not on the screen");
    EXPECT_EQ(ear->heard, "");

    loop->overlay->removeChild(window);
    button->stage()->clock->tween(button, 1, {toX(100)});
    tap("进入游戏");
    EXPECT_EQ(ear->heard, "click");
    EXPECT_NEAR(button->x(), 100, 0.1);
}

TEST_F(Harness, AThingIsTappedBesideWhatCoversItsMiddleAndNeverOffTheScreen) {
    button->name = "enter";
    loop->game->addChild(make<Quad>(100, 60, 0x101010))->moveTo(150, 100);
    tap("enter");
    EXPECT_EQ(ear->heard, "click");
    button->setX(-150);
    grace = 0.1;
    EXPECT_NONFATAL_FAILURE(tap("enter"), "cannot be touched");
}

TEST_F(Harness, WritesIntoAFieldInPlaceOfWhatItHeld) {
    InputField* field = loop->overlay->addChild(make<InputField>(300.f, TextStyle{}, InputRules{.limit = 4}));
    field->name = "name";
    field->setText("阿檐");
    write("name", "小满小满小满");
    EXPECT_EQ(field->text(), "小满小满");
}

TEST_F(PackageJourney, TheBooksAreComparedBeforeTheServerHasSettledANewDay) {
    comeHome();
    turn(24 * 3600);
    compare();
}

}   // namespace zenka
