// Plots and lessons above the game, and the first battle from its first line to its end.
#include "game/battle/hud/battleguilderview.h"
#include "game/common/usermevent.h"
#include "tests/game/battle/hud/hud.h"
#include "tests/support/written.h"

namespace zenka::battle {

class Lessons : public Hud {
protected:
    BattleGuilderView& lesson() { return *BattleGuilderView::getInstance(); }
};

TEST_F(Lessons, ThePlotEndsWithTheTapOnItsLastLine) {
    written(user->userVo()).userName = "阿檐";
    const auto plot = overlay->addChild(make<FlashPresentation>());
    ear->hear(plot, PresentationEvent::THE_PLOT_COMPLETE, "over");
    plot->startThePlot("99", user->userVo());
    turn();
    tap({400, 300});
    EXPECT_EQ(heard(), "");
    tap({400, 300});
    EXPECT_EQ(heard(), "over");
    plot->dispose();
}

TEST_F(Lessons, AQueueOfGuidesIsOverAfterTheLast) {
    const auto guides = overlay->addChild(make<FlashPresentation>());
    ear->hear(guides, PresentationEvent::SKILL_GUIDE_COMPLETE, "over");
    EXPECT_THROW(guides->startSkillGuideQueue({{1, 1}, {2, 2}}, {{3, 3}}), std::invalid_argument);
    guides->startSkillGuideQueue({}, {});
    EXPECT_EQ(heard(), "over");
    guides->dispose();
}

TEST_F(Lessons, ASkillWithTwoPointsTakesThreeRightTapsWhileTheBattleStandsStill) {
    lesson().showJinengTip1_4({.place = 3, .targets = {{780, 440}, {100, 440}}}, ear->call("through"));
    const double then = game->clock->now();
    turn();
    tap({60, 600});    // another skill's button
    tap({780, 440});   // too early
    tap({330, 600});
    tap({700, 440});   // in the hole, beside the mark
    tap({780, 440});
    EXPECT_FALSE(game->running());
    tap({100, 440});
    EXPECT_TRUE(game->running());
    EXPECT_EQ(heard(), "through");
    EXPECT_LT(game->clock->now() - then, 0.05);
    EXPECT_EQ(lesson().parent(), nullptr);
}

// The fourth stage would teach the fourth skill, but the player has three.
TEST_F(Lessons, AreOnASkillThatThePlayerHasAndHitMonsters) {
    class Strike : public Object {
    public:
        explicit Strike(Object* bus) { listen(bus, BattleMainUIEvent::BALLET_BIG, &Strike::hear); }
        Point at;

    private:
        void hear(UserSkillVO&, BigEffectTargetVO* aim) {
            if (aim) at = aim->targetPoint;
        }
    };
    const auto strike = make<Strike>(context->everywhere.get());
    for (const int map : {1, 2, 4}) {
        SCOPED_TRACE(map);
        open(map, 3);
        prepare(1);
        press(ui().beginFunctionBar->btn_begin);
        EXPECT_TRUE(input().touchesLocked());
        for (int second = 0; second < 30 && game->running(); ++second) wait(1);
        ASSERT_FALSE(game->running());
        const Display* const hit = lesson().child("LessonHit");
        while (!game->running()) {
            const Rect place = hit->bounds(nullptr);
            tap({place.x + place.width / 2, place.y + place.height / 2});
        }
        EXPECT_FALSE(input().touchesLocked());
        EXPECT_FALSE(model<MapMonsterModel>().getMonsterVectorByPointAndRange(strike->at, 60).empty());
        hud->dispose();
        model<IWaves>().stopWave();
    }
}

TEST_F(Lessons, TheFirstBattlePlaysByItself) {
    open(1009, 3, [](UserDataVo& battle) {
        battle.isFirst = true;
        for (const int id : {20, 6}) {
            const auto skill = make<UserSkillVO>();
            skill->skill_id = id;
            battle.heroSkillList.push_back(skill);
            skill->skill_fieldNum = static_cast<int>(battle.heroSkillList.size());
        }
    });
    ear->hear(context->everywhere, BattleMainUIEvent::BEGINBATTLE, "go");
    ear->hear(context->everywhere, BattleMainUIEvent::BALLET_BIG, "cast");
    ear->hear(context->everywhere, GameMapViewEvent::START_DAZHAO_6, "paint");
    EXPECT_TRUE(input().touchesLocked());
    wait(3.1);
    tap({400, 300}), tap({400, 300});   // the first plot has two lines
    wait(2.1);
    EXPECT_EQ(heard(), "go");
    wait(17);
    const auto tapRight = [&] {
        const Rect place = lesson().child("LessonHit")->bounds(nullptr);
        tap({place.x + place.width / 2, place.y + place.height / 2});
    };
    tap({400, 300}), tapRight(), tapRight();   // a line, the skill, its target
    EXPECT_EQ(heard(), "cast");
    wait(7.1);
    tap({400, 300}), tapRight(), tap({700, 100});
    EXPECT_EQ(heard(), "paint");
    EXPECT_FALSE(input().touchesLocked());

    ear->hear(context->everywhere, UserMEvent::ExitFistBattle, "out");
    context->everywhere->raise(UserDataEvent::FirstBattleOver);
    wait(3.1);
    EXPECT_EQ(heard(), "out");
}

}   // namespace zenka::battle
