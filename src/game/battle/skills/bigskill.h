// Tells the player of a big skill that he has won.
#pragma once

#include "game/ui/gpureelbutton.h"
#include "game/ui/guirdstarbutton.h"
#include "runtime/module/module.h"
#include "runtime/text/label.h"

namespace zenka {
class HeroSkillInfo;
}

namespace zenka::battle {

class BigSkillUI : public Display {
public:
    static constexpr EventName<> CLOSE{"closeBigSkill"};   // the player has read it

    explicit BigSkillUI(const HeroSkillInfo& skill);

    void onSure() { raise(CLOSE); }

    Label *txtName = nullptr, *txtDesc = nullptr;
    FrameClip* icon = nullptr;
};

// The panel in the middle of a dark screen.
class BigSkill : public BaseGuiderSprite {
public:
    explicit BigSkill(const HeroSkillInfo& skill);
    void reSize();

private:
    void close() { dispose(); }

    Ref<NineSlice> mask_;   // none if its picture is missing
    BigSkillUI* const panel_;
};

class BigSkillMediator : public Mediator<BigSkill> {
public:
    BigSkillMediator();

private:
    void onResize() { view->reSize(); }
};

}   // namespace zenka::battle
