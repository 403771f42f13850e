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
    lesson().showJinengTip1_4(ear->call("through"));
    const double then = game->clock->now();
    turn();
    tap({60, 600});    // another skill's button
    tap({780, 440});   // too early
    tap({330, 600});
    tap({700, 440});   // in the hole, beside the mark
    tap({780, 440});
    EXPECT_FALSE(game->running);
    tap({100, 440});
    EXPECT_TRUE(game->running);
    EXPECT_EQ(heard(), "through");
    EXPECT_LT(game->clock->now() - then, 0.05);
    EXPECT_EQ(lesson().parent(), nullptr);
}

TEST_F(Lessons, AStageWithALessonGivesTouchesBackAndStrikes) {
    open(1, 3, [](UserDataVo&) {});
    model<UserDataModel>().beginWave();
    context->everywhere->raise(BattleMainUIEvent::BEGINBATTLE);
    EXPECT_TRUE(input().touchesLocked());
    wait(9.2);
    EXPECT_FALSE(game->running);
    tap({60, 600}), tap({410, 355});
    EXPECT_TRUE(game->running);
    EXPECT_FALSE(input().touchesLocked());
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
    tap({400, 300}), tap({60, 600}), tap({410, 355});   // a line, the skill, its target
    EXPECT_EQ(heard(), "cast");
    wait(7.1);
    tap({400, 300}), tap({150, 600}), tap({700, 100});
    EXPECT_EQ(heard(), "paint");
    EXPECT_FALSE(input().touchesLocked());

    ear->hear(context->everywhere, UserMEvent::ExitFistBattle, "out");
    context->everywhere->raise(UserDataEvent::FirstBattleOver);
    wait(3.1);
    EXPECT_EQ(heard(), "out");
}

}   // namespace zenka::battle
