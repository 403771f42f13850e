#include "game/ui/mouseintractive.h"
#include "game/ui/zenkascroller.h"
#include "tests/game/ui/kit.h"

namespace zenka {
namespace {

// A bag of 500 cells, five a line, four lines in sight.
class Scrolling : public Kit {
protected:
    Scrolling() {
        scroller = game->addChild(make<ZenkaScroller>(500.f, 400.f));
        list = make<List>(List::Lines{.pitch = 100, .cells = 5, .cellPitch = 100});
        for (int i = 0; i < 500; ++i) {
            const auto cell = make<MouseIntractiveSprite>();
            cell->addChild(make<Quad>(90.f, 90.f, 0x335577));
            ear->hear(cell.get(), MouseIntractiveSprite::ONMOUSECLICK, std::to_string(i).c_str());
            list->add(cell);
        }
        scroller->setSrc(list);
    }
    void TearDown() override {
        list = nullptr;
        Kit::TearDown();
    }
    auto seen() const {
        return std::ranges::count_if(list->children(), [](const auto& cell) { return cell->visible(); });
    }
    Display* thumb() const { return scroller->children()[2]; }

    ZenkaScroller* scroller;
    Ref<List> list;
};

TEST_F(Scrolling, ATapOpensTheCellUnderTheFingerAndADragOpensNone) {
    scroller->vPageSize = 100;
    EXPECT_EQ(list->height(), 10000);
    drag({250, 350}, {250, 90}, 0.2);
    lift({250, 90});
    wait(2);
    EXPECT_EQ(list->y(), -300);
    EXPECT_EQ(scroller->getVPage(), 3);
    EXPECT_EQ(ear->heard, "");
    EXPECT_EQ(seen(), 20);
    tap({250, 50});
    EXPECT_EQ(ear->heard, "17");
}

TEST_F(Scrolling, ATapOnAFlyingListOnlyStopsIt) {
    drag({250, 350}, {250, 50}, 0.1);
    lift({250, 50});
    tap({250, 150});
    EXPECT_EQ(ear->heard, "");
    const float stopped = list->y();
    wait(1);
    EXPECT_EQ(list->y(), stopped);
    tap({250, 150});
    EXPECT_NE(ear->heard, "");
}

TEST_F(Scrolling, TheThumbIsSeenWhileItMovesAndYieldsAtTheEnds) {
    EXPECT_FALSE(thumb()->visible());
    drag({250, 100}, {250, 250}, 0.2);
    wait(0.5);
    EXPECT_TRUE(thumb()->visible());
    EXPECT_EQ(thumb()->y(), 0);
    lift({250, 250});
    wait(2);
    EXPECT_FALSE(thumb()->visible());

    scroller->goToVPage(9600);
    wait(0.1);
    EXPECT_TRUE(thumb()->visible());
    wait(3);
    scroller->goToVPage(9599);
    wait(0.02);
    EXPECT_NEAR(thumb()->bounds().bottom(), 400, 1);
}

TEST_F(Scrolling, CellsThatCanBeDraggedOutLeaveTheListWhereItIs) {
    scroller->removeFromParent();
    scroller = game->addChild(make<ZenkaScroller>(500.f, 400.f, ZenkaScroller::BACK_ONLY));
    scroller->setSrc(list);
    drag({250, 350}, {250, 100}, 0.2);
    lift({250, 100});
    EXPECT_EQ(list->y(), 0);
    drag({295, 350}, {295, 100}, 0.2);   // between two cells
    EXPECT_LT(list->y(), -100);
}

TEST_F(Scrolling, AShorterListIsSeenThoughTheOldOneWasFlyingToItsEnd) {
    scroller->goToVPage(9600);
    wait(0.1);
    const auto shorter = make<List>(100.f);
    for (int i = 0; i < 6; ++i) shorter->add(make<Quad>(90.f, 90.f));
    scroller->setSrc(shorter);
    wait(3);
    EXPECT_EQ(shorter->y(), -200);
}

TEST_F(Scrolling, AListGoesAcross) {
    const auto cards = make<List>(List::Lines{.pitch = 200, .cells = 2, .cellPitch = 190, .across = true});
    for (int i = 0; i < 21; ++i) cards->add(make<Quad>(190.f, 180.f));
    scroller->vScrollEnabled = false, scroller->hScrollEnabled = true;
    scroller->setSrc(cards);
    EXPECT_EQ(cards->width(), 2200);
    scroller->goToHPage(1900);
    wait(3);
    EXPECT_EQ(cards->x(), -1900);
    EXPECT_FALSE(cards->children()[17]->visible());
    EXPECT_TRUE(cards->children()[18]->visible() && cards->children()[20]->visible());
}

}   // namespace
}   // namespace zenka
