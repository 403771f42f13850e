// Teaches big skills: tap the skill's button, then the place where it shall strike. It lies above the game, which stands
// still for a lesson, and lets no tap through but the right one. One for the whole run; the HUD says what comes when, and
// is told when the player is through.
#pragma once

#include "game/battle/hud/presentation.h"
#include "game/ui/holemaskback.h"

namespace zenka::battle {

class BattleFirstGuilerHoleMask : public HoleMaskBack {};

// A skill to be taught: its button, and where on the stage it is aimed.
struct BattleLesson {
    int place = -1;               // of the button, from 0; none: there is nothing to learn
    std::vector<Point> targets;   // none: it strikes by itself
    bool isPainted = false;
};

class BattleGuilderView : public Display {
public:
    static BattleGuilderView* getInstance();
    BattleGuilderView();

    // The first battle's plots; after the second and the third comes a lesson.
    void showDialog1(const UserVo* player, const Callback<>& done);   // the battle goes on behind it
    void showDialog2(const BattleLesson& lesson, const Callback<>& done);
    void showDialog3(const BattleLesson& lesson, const Callback<>& done);

    // Lessons of the stages 1, 2 and 4
    void showJinengTip1_1(const BattleLesson& lesson, const Callback<>& done) { teach(lesson, done); }
    void showJinengTip1_2(const BattleLesson& lesson, const Callback<>& done) { teach(lesson, done); }
    void showJinengTip1_4(const BattleLesson& lesson, const Callback<>& done) { teach(lesson, done); }

private:
    enum class Step : char { NONE, SELECT, AIM };

    void show(const Callback<>& done);
    void play(const char* plot, const BattleLesson& lesson);
    void onPlotOver();
    void teach(const BattleLesson& lesson, const Callback<>& done);
    void select();
    void aim();
    void pointAt(Point middle, float hole, float hit);
    void put(const char* clip, Point place);
    void onHit(const Touch& touch);
    void onPressed(const Touch& touch);
    void finish();

    // Bottom to top
    BattleFirstGuilerHoleMask* const mask_ = addChild(make<BattleFirstGuilerHoleMask>());
    Display* const art_ = addChild(make<Display>());
    Quad* const hit_ = addChild(make<Quad>(100.f, 100.f));   // unseen, and takes the right tap
    FlashPresentation* const presentation_ = addChild(make<FlashPresentation>());

    Ref<const UserVo> player_;
    Callback<> done_;
    BattleLesson lesson_;
    Step step_ = Step::NONE;
    std::size_t aimed_ = 0;   // targets that were tapped
    Tap tap_{this, taps::AXIS_15};
};

}   // namespace zenka::battle
