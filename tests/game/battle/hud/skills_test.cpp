// What a tap on a big skill leads to.
#include "game/battle/map/effects.h"
#include "game/battle/map/gamemapevent.h"
#include "tests/game/battle/hud/hud.h"

namespace zenka::battle {

class HudSkills : public Hud {
protected:
    HudSkills() {
        open(MAP, 3);
        ear->hear(context->everywhere, BattleMainUIEvent::BALLET_BIG, "cast");
        ear->hear(context->everywhere, GameMapEvent::SHOWBIGEFFECTTARGET, "aim");
        ear->hear(context->everywhere, GameMapViewEvent::START_DAZHAO_6, "paint");
        ear->hear(context->everywhere, GameMapViewEvent::CANCEL_DAZHAO_6, "noPaint");
        ear->hear(context->everywhere, GameMapViewEvent::CANCEL_DAZHAO_33_POINT, "noPoints");
    }
    void TearDown() override {
        skills.clear();
        Hud::TearDown();
    }
    std::string touch(int id) {
        Ref<UserSkillVO>& skill = skills[id];
        if (!skill) skill = make<UserSkillVO>();
        skill->skill_id = id;
        current->here->raise(BattleMainUIEvent::BIGEFFECTCLICK, *skill);
        return told() + heard();
    }
    void aimed(int id) {
        const auto target = make<BigEffectTargetVO>();
        target->bigeffectVO = skills[id];
        context->everywhere->raise(BattleMainUIEvent::EFFECTTARGETCLICK, *target);
    }

    std::map<int, Ref<UserSkillVO>> skills;
};

TEST_F(HudSkills, ATapStrikesOrAimsOrEndsTheAiming) {
    const struct {
        const char* what;
        std::vector<int> taps;
        std::string leadsTo;
    } cases[] = {
        {"at once", {1}, "cool1 cast"},
        {"aimed, and not after all", {5, 5}, "+5 aim-5 "},
        {"painted, and not after all", {6, 6}, "+6 paint-6 noPaint"},
        {"another one", {5, 6, 33, 33}, "+5 aim-5 +6 paint-6 +33 noPaint aim-33 noPoints"},
        {"one that does nothing", {7, 7}, "-7 "},
    };
    for (const auto& one : cases) {
        std::string all;
        for (const int id : one.taps) all += touch(id);
        EXPECT_EQ(all, one.leadsTo) << one.what;
    }
}

TEST_F(HudSkills, EachTapOfTheAimStrikes) {
    touch(17);
    aimed(17), aimed(17);
    EXPECT_EQ(heard(), "cast cast");
    EXPECT_EQ(told(), "cool17 cool17 ");   // the row knows whether it was ready
    EXPECT_EQ(touch(17), "+17 aim");       // it is chosen anew
}

TEST_F(HudSkills, TheWordsOnAimingGoWithTheAim) {
    const auto words = [this] { return hud->children().back()->visible(); };   // on top of all
    touch(5);
    ASSERT_TRUE(words());
    touch(1);   // strikes at once
    EXPECT_FALSE(words());
    touch(5);
    ASSERT_TRUE(words());
    context->everywhere->raise(UserDataEvent::ENDLESSCROSSWAVE, Value());
    EXPECT_FALSE(words());
}

TEST_F(HudSkills, AWaveThatEndsTakesTheAimAwayAndTheNextOneBeginsAnew) {
    for (const auto* over : {&UserDataEvent::HEROCROSSWAVE, &UserDataEvent::FAILINWAVE}) {
        EXPECT_EQ(touch(33), "+33 aim");
        context->everywhere->raise(*over, Value());
        EXPECT_EQ(heard(), "noPoints");
        EXPECT_EQ(told(), "-33 out ");
        EXPECT_EQ(touch(5), "+5 aim");
        context->everywhere->raise(*over, Value());
        EXPECT_EQ(told() + heard(), "-5 out ");
    }
}

TEST_F(HudSkills, AnAimThatIsGivenUpLetsGoOfItsButton) {
    touch(5);
    const auto target = make<BigEffectTargetVO>();
    target->bigeffectVO = skills[5];
    context->everywhere->raise(BattleMainUIEvent::EFFECTTARGETHIDE, *target);
    EXPECT_EQ(told(), "-5 ");
    EXPECT_FALSE(hud->children().back()->visible()) << "the words on aiming";
    EXPECT_EQ(touch(5), "+5 aim") << "the next tap aims again";
}

}   // namespace zenka::battle
