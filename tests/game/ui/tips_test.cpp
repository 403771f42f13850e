#include "game/ui/enterframemanager.h"
#include "game/ui/mousecursor.h"
#include "game/ui/moviehelper.h"
#include "game/ui/mywindoweffect.h"
#include "game/ui/tooltip.h"
#include "tests/game/ui/kit.h"

namespace zenka {
namespace {

class Tips : public Kit {
protected:
    Tips() {
        cache("base_ui_gpu", {{"popWindowAlphaMaskImage", 46, 46}, {"flash", 50, 50, 4}});
        game->addChild(make<Quad>(960.f, 640.f));
    }

    // A target of 40 x 40 with a tip, at this place.
    Display* addTarget(Point at) {
        Display* const target = game->addChild(make<Quad>(40.f, 40.f));
        target->moveTo(at.x, at.y);
        ToolTip::getInstance()->setTip<GpuHtmlTootip>(target, {.tooltip = "<b>锦鲤</b>爱吃糯米", .width = 400});
        return target;
    }
    auto open() const {
        return std::ranges::count_if(root->children(),
                                     [](const auto& one) { return dynamic_cast<Callout*>(one.get()); });
    }
};

TEST_F(Tips, ATipStandsBesideItsTargetOnTheScreenAndGoesAtATouchElsewhere) {
    for (const Point at : {Point{460, 300}, {0, 0}, {920, 0}, {0, 600}, {920, 600}, {0, 300}}) {
        Display* const target = addTarget(at);
        tap({at.x + 20, at.y + 20});
        tap({at.x + 20, at.y + 20});
        ASSERT_EQ(open(), 1);
        const Display* const tip = root->children().back()->children()[0];
        const Rect bounds = tip->bounds(game);
        EXPECT_EQ(bounds.width, 420);
        EXPECT_TRUE(bounds.x >= 0 && bounds.y >= 0 && bounds.right() <= 960 && bounds.bottom() <= 640);
        EXPECT_TRUE(bounds.common(target->bounds()).empty());
        tap({480, 200});
        tap({700, 500});
        EXPECT_EQ(open(), 0);
        target->removeFromParent();
    }
}

TEST_F(Tips, ATargetThatLeavesTheStageForgetsItsTip) {
    const Ref<Display> target = addTarget({100, 300});
    tap({120, 320});
    ToolTip::getInstance()->hiddenAll();
    EXPECT_EQ(open(), 0);
    tap({120, 320});
    EXPECT_EQ(open(), 1);
    target->removeFromParent();
    EXPECT_EQ(open(), 0);
    game->addChild(target);
    tap({120, 320});
    EXPECT_EQ(open(), 0);
}

TEST_F(Tips, ATipGoesWhenItsButtonOpensAWindow) {
    addTarget({100, 300});
    tap({120, 320});
    EXPECT_EQ(open(), 1);
    game->addChild(make<MyWindowEffect>());
    EXPECT_EQ(open(), 0);
}

TEST_F(Tips, FunctionsOfAPictureAreCalledFromTheLastToTheFirst) {
    struct Ticker : Object {
        void a(double ms) { heard += "a", passed += ms; }
        void b(double) { heard += "b", frames->removeEnterFrameFunction(bind(&Ticker::b)); }
        void c(double) { heard += "c", frames->registerEnterFrameFunction(bind(&Ticker::d)); }
        void d(double) { heard += "d"; }
        void start() {
            frames->registerEnterFrameFunction(bind(&Ticker::a));
            frames->registerEnterFrameFunction(bind(&Ticker::a));
            frames->registerEnterFrameFunction(bind(&Ticker::b));
            frames->registerEnterFrameFunction(bind(&Ticker::c));
        }
        EnterFrameManager* frames = EnterFrameManager::getInstance();
        std::string heard;
        double passed = 0;
    };
    const auto ticker = make<Ticker>();
    ticker->start();
    ticker->frames->registerStage(overlay);
    ticker->frames->startEnterFrame();
    turn(0.02), turn(0.03);
    EXPECT_EQ(ticker->heard, "cbadca");
    EXPECT_NEAR(ticker->passed, 50, 0.001);
}

TEST_F(Tips, AClipPlaysOnePassEvenIfItLoops) {
    const auto clip =
        make<FrameClip>(ZenkaTextureManager::getInstance()->getTexturesByName("base_ui_gpu", "flash"), true);
    MovieHelper::getInstance()->playMovie(clip, game, 10, 20, ear->call("over"));
    wait(0.1);
    EXPECT_EQ(clip->parent(), game.get());
    wait(0.5);
    EXPECT_EQ(clip->parent(), nullptr);
    EXPECT_EQ(ear->heard, "over");
    MovieHelper::getInstance()->playMovie(clip, game, 0, 0, ear->call("again"), MovieHelper::ON_AND_ON);
    wait(1);
    EXPECT_EQ(clip->parent(), game.get());
    EXPECT_EQ(ear->heard, "over");
}

TEST_F(Tips, TheHighestPointerIsShownWhereTheMouseIs) {
    const auto sword = make<Quad>(10.f, 10.f), hand = make<Quad>(10.f, 10.f);
    const auto shown = [&]() -> Display* {
        return overlay->children().empty() ? nullptr : overlay->children()[0].get();
    };
    MouseCursor::showMouseCursor(MouseCursor::Map2Cursor, sword, 5, 6);
    EXPECT_EQ(shown(), nullptr);
    MouseCursor::init(overlay);
    input().move({100, 200}), turn();
    MouseCursor::showMouseCursor(5, hand);
    EXPECT_EQ(shown(), hand.get());
    MouseCursor::hideMouseCursor(5);
    EXPECT_EQ(shown(), sword.get());
    EXPECT_EQ(sword->x(), 105);
    EXPECT_EQ(sword->y(), 206);
    MouseCursor::hideMouseCursor(MouseCursor::Map1Cursor);
    EXPECT_EQ(shown(), nullptr);
}

}   // namespace
}   // namespace zenka
