#include "game/ui/commombutton.h"
#include "game/ui/selectbutton.h"
#include "game/ui/zenkacheckbox.h"
#include "tests/game/ui/kit.h"

namespace zenka {
namespace {

class Touching : public Kit {
protected:
    // Presses at the first place, goes on to all others and lifts at the last.
    void slide(std::initializer_list<Point> way) {
        press(*way.begin());
        for (const Point* place = way.begin() + 1; place != way.end(); ++place) input().move(*place, 1), turn();
        lift(*(way.end() - 1));
        wait(0.3);
    }
    GpuReelButton* addButton() {
        GpuReelButton* const button = game->addChild(make<GpuZenkaReelButton>("base_ui2_gpu", "btnSmall"));
        ear->hear(button, GpuReelButton::MOUSE_CLICK, "click");
        return button;
    }
};

TEST_F(Touching, AClickIsATouchThatNeverLeftAButtonThatIsOn) {
    struct Case {
        bool enabled, selected;
        std::initializer_list<Point> way;
        const char* heard;
    };
    for (const Case& one : {Case{true, false, {{50, 30}, {90, 50}}, "click"},
                            {true, false, {{50, 30}, {300, 30}}, ""},
                            {true, false, {{50, 30}, {300, 30}, {50, 30}}, ""},
                            {false, false, {{50, 30}}, ""},
                            {true, true, {{50, 30}}, ""}}) {
        GpuReelButton* const button = addButton();
        ear->heard.clear();
        if (!one.enabled) button->setEnabled(false);
        if (one.selected) button->setSelected(true);
        slide(one.way);
        EXPECT_EQ(ear->heard, one.heard);
        button->removeFromParent();
    }
}

// Whoever was set last decides the picture, but neither lets a touch through for the other.
TEST_F(Touching, AButtonThatIsDisabledAndSelectedWaitsForBoth) {
    GpuReelButton* const button = addButton();
    button->setEnabled(false);
    button->setSelected(false);
    EXPECT_EQ(button->skin()->frame(), GpuReelButton::UP);
    tap({50, 30});
    button->setSelected(true);
    button->setEnabled(true);
    tap({50, 30});
    EXPECT_EQ(ear->heard, "");
    button->setSelected(false);
    tap({50, 30});
    EXPECT_EQ(ear->heard, "click");
}

TEST_F(Touching, AButtonThatIsSwitchedOffUnderTheFingerShrinksAgain) {
    GpuReelButton* const button = addButton();
    press({50, 30});
    wait(0.2);
    EXPECT_NEAR(button->width(), 130, 0.01);
    button->setEnabled(false);
    lift({50, 30});
    wait(0.2);
    EXPECT_NEAR(button->width(), 100, 0.01);
    EXPECT_EQ(ear->heard, "");
}

TEST_F(Touching, ATabTurnsOnWhereverTheFingerIsLiftedAndOnlyItsOwnerTurnsItOff) {
    SelectButton* const tab = game->addChild(make<SelectButton>("base_ui2_gpu", "tab"));
    ear->hear(tab, SelectButton::MOUSE_CLICK, "click");
    slide({{50, 20}, {400, 300}});
    EXPECT_TRUE(tab->seleted());
    tap({50, 20});
    EXPECT_EQ(ear->heard, "click");
    tab->setSeleted(false);
    EXPECT_FALSE(tab->seleted());
}

TEST_F(Touching, ATextButtonIsAsWideAsItsTextAndSilentWhileItIsOff) {
    CommomButton* const button = game->addChild(make<CommomButton>("确定"));
    const float narrow = button->width();
    button->setLabel("全部领取");
    EXPECT_NEAR(button->width(), narrow + 40, 2);
    ear->hear(button, CommomButton::MOUSE_CLICK, "click");
    button->setIsEnabled(false);
    tap({30, 20});
    EXPECT_EQ(ear->heard, "");
    button->setIsEnabled(true);
    tap({30, 20});
    EXPECT_EQ(ear->heard, "click");
}

// 15 units to a side or up and down make a drag, however long the slanting way is.
TEST_F(Touching, ACellTellsATapFromADrag) {
    struct Case {
        std::initializer_list<Point> way;
        float far;
        const char* heard;
    };
    for (const Case& one : {Case{{{20, 20}, {34, 34}}, 15, "over move up click"},
                            {{{20, 20}, {35, 20}}, 15, "over far move up"},
                            {{{20, 20}, {60, 20}, {90, 20}, {20, 20}}, 15, "over far move move move up"},
                            {{{20, 20}, {21, 20}}, 0, "over far move up"}}) {
        MouseIntractiveSprite* const cell = game->addChild(make<MouseIntractiveSprite>());
        cell->addChild(make<Quad>(100.f, 100.f));
        cell->moveFarDistance = one.far;
        ear->heard.clear();
        ear->hear(cell, MouseIntractiveSprite::ONMOUSEOVER, "over");
        ear->hear(cell, MouseIntractiveSprite::ONMOUSEMOVE, "move");
        ear->hear(cell, MouseIntractiveSprite::ONMOUSEMOVEFAR, "far");
        ear->hear(cell, MouseIntractiveSprite::ONMOUSEUP, "up");
        ear->hear(cell, MouseIntractiveReel::ONMOUSECLICK, "click");   // the same event, whichever class names it
        slide(one.way);
        EXPECT_EQ(ear->heard, one.heard);
        cell->removeFromParent();
    }
}

TEST_F(Touching, TwoBoxesCanSwitchEachOther) {
    struct Pair : Display {
        Pair() {
            for (ZenkaCheckBox*& box : boxes) {
                box = addChild(make<ZenkaCheckBox>());
                listen(box, ZenkaCheckBox::SELECT, &Pair::onSelect);
            }
            boxes[1]->setX(100);
            boxes[0]->setChecked(true);
        }
        void onSelect(const Event& event) {
            for (ZenkaCheckBox* box : boxes) box->setChecked(box == &event.source);
        }
        ZenkaCheckBox* boxes[2];
    };
    Pair* const pair = game->addChild(make<Pair>());
    tap({110, 10});
    EXPECT_TRUE(pair->boxes[1]->checked() && !pair->boxes[0]->checked());
    pair->boxes[0]->enabled = false;
    tap({10, 10});
    EXPECT_TRUE(pair->boxes[1]->checked());
}

}   // namespace
}   // namespace zenka
