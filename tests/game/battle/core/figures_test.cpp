#include "game/battle/frame/basecartoon.h"
#include "game/battle/frame/battlecartoonutil.h"
#include "tests/game/battle/core/battlefield.h"

namespace zenka::battle {

namespace {

// A figure of 40 pixels' width, and what it says.
class Figures : public Battlefield {
protected:
    Figures() {
        stage->addChild(figure);
        add("walk", 6, true, {{0, "step"}, {2, "left"}, {4, "right"}});
        add("strike", 4, false, {{1, "up"}, {3, "hit"}});
        add("wink", 1, false);
        add("die", 3, false);
        scribe->follow(figure);
    }
    void TearDown() override {
        figure = nullptr, scribe = nullptr;
        Battlefield::TearDown();
    }

    struct Scribe : Object {
        std::string heard;
        void follow(CartoonTarget* figure) {
            listen(figure, BaseCartoonEvent::ActionPointArrival, &Scribe::onMark);
            listen(figure, BaseGpuEvent::PLAYATLASTFRAME, &Scribe::onEnd);
        }
        void onMark(const ActionPoint& mark) { heard += mark.pointName + " "; }
        void onEnd(const std::string& clip) { heard += "end of " + clip + " "; }
    };

    void add(const std::string& name, int count, bool loop, std::vector<ActionPoint> marks = {}) {
        const auto clip = make<CartoonMcConfig>(name, name, loop, std::move(marks));
        const auto page = make<Page>(40, 60);
        clip->movie =
            make<FrameClip>(std::vector<Ref<Texture>>(static_cast<std::size_t>(count), make<Texture>(page)), loop);
        figure->addMc(clip);
    }
    std::string heardIn(int count) {
        frames(count);
        return std::exchange(scribe->heard, {});
    }
    int frame() const { return figure->nowReelConfig()->movie->frame(); }

    Ref<CartoonTarget> figure = make<CartoonTarget>();
    Ref<Scribe> scribe = make<Scribe>();
};

}   // namespace

TEST_F(Figures, MarksAreToldWhenTheClipPassesThemButNotWhereItStarts) {
    figure->playCartoon("walk");
    EXPECT_EQ(heardIn(7), "left right step ");
}

TEST_F(Figures, AFastClipTellsTheMarksThatItSkips) {
    figure->setFPS(72);
    figure->playCartoon("walk");
    EXPECT_EQ(heardIn(2), "left ");
    EXPECT_EQ(heardIn(1), "step right ");
}

TEST_F(Figures, AnEndIsToldUntilSomethingElseIsPlayed) {
    figure->playCartoon("strike");
    EXPECT_EQ(heardIn(5), "up hit end of strike end of strike ");
    figure->playCartoon("wink");
    EXPECT_EQ(heardIn(2), "end of wink end of wink ");

    figure->tellsItsEndOnce = true;   // as in a replay
    figure->playCartoon("strike");
    EXPECT_EQ(heardIn(9), "up hit end of strike ");
}

TEST_F(Figures, TheSameClipGoesBackToItsSecondFrameUnlessItIsForced) {
    figure->playCartoon("walk");
    frames(4);
    figure->playCartoon("walk", true);
    EXPECT_EQ(frame(), 1);
    figure->playCartoon("walk", true, true);
    EXPECT_EQ(frame(), 0);
}

TEST_F(Figures, WhoDiesPlaysNothingElse) {
    figure->playCartoon("die");
    figure->playCartoon("walk", true, true);
    EXPECT_EQ(figure->nowCartoonStr(), "die");
    EXPECT_FALSE(figure->mirror());
}

TEST_F(Figures, AMirroredFigureCoversTheSamePlace) {
    figure->playCartoon("walk");
    const Rect before = figure->bounds();
    figure->playCartoon("strike", true);
    EXPECT_EQ(figure->bounds().x, before.x);
    EXPECT_EQ(figure->bounds().width, before.width);
    figure->setMirror(false);
    EXPECT_EQ(figure->bounds().x, before.x);
}

// Or a monster without a picture of its death would stand there for ever, and the wave with it.
TEST_F(Figures, AMissingClipIsAnErrorAndCountsAsOver) {
    EXPECT_THROW(figure->playCartoon("fly"), std::runtime_error);
    EXPECT_EQ(heardIn(3), "end of fly ");
}

TEST_F(Figures, AFrozenOneStandsStill) {
    figure->playCartoon("walk");
    frames(2);
    figure->freeze();
    frames(5);
    EXPECT_EQ(frame(), 2);
    figure->unfreeze();
    frames();
    EXPECT_EQ(frame(), 3);
}

TEST_F(Figures, AMediatorMakesTheFigureOfARecordAndPlaysWhatItSays) {
    struct View : BaseCartoonTargetView {};
    struct Handler : BaseCartoonTargetMediator<View> {
        Ref<CartoonTarget> creatCartoonTarget() override {
            auto made = make<CartoonTarget>();
            for (const auto& clip : getCartoonMcConfig()) {
                clip->movie = make<FrameClip>(std::vector<Ref<Texture>>{make<Texture>(make<Page>(8, 8))}, clip->loop);
                made->addMc(clip);
            }
            return made;
        }
        void onCartoonChanged() override {
            view->cartoonTarget()->playCartoon(view->getBaseCartoonVo()->cartoonName());
        }
        void onPlayLastFrame(const std::string&) override {
            here->raise(CartoonPlayOverEvent::DIE, *view->getBaseCartoonVo());
        }
    };
    root->mediate<Handler>();
    const auto ear = make<Ear>();
    ear->hear(root->here, CartoonPlayOverEvent::DIE, "dead");

    const auto vo = make<BaseCartoonVo>();
    vo->addCartoon(make<CartoonMcConfig>("stand", "stand"));
    vo->addCartoon(make<CartoonMcConfig>("die", "die", false));
    const auto view = make<View>();
    view->setBaseCartoonVo(vo);
    stage->addChild(view);
    vo->setCartoonName("stand");
    EXPECT_EQ(view->cartoonTarget()->nowCartoonStr(), "stand");
    frames(2);
    EXPECT_EQ(ear->heard, "");
    vo->setCartoonName("die");
    frames();
    EXPECT_EQ(ear->heard, "dead");
    vo->dispose();
    EXPECT_TRUE(view->disposed());
}

TEST(BattleCartoonUtil, LooksWhereTheOtherOneIs) {
    using enum CartoonDirectConst;
    const struct {
        Point to;
        CartoonDirectConst way;
    } cases[] = {{{1, -1}, RIGHT_UP},  {{-1, -1}, LEFT_UP},  {{-1, 1}, LEFT_DOWN},
                 {{1, 1}, RIGHT_DOWN}, {{0, -1}, LEFT_UP},   {{-1, 0}, LEFT_DOWN},
                 {{0, 1}, RIGHT_DOWN}, {{1, 0}, RIGHT_DOWN}, {{0, 0}, RIGHT_DOWN}};
    for (const auto& [to, way] : cases)
        EXPECT_EQ(BattleCartoonUtil::getDirectByPoint({}, to), way) << to.x << "," << to.y;
}

}   // namespace zenka::battle
