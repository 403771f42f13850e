#include "game/battle/core/battlemainuievent.h"
#include "game/battle/core/wiring.h"
#include "game/battle/map/fieldviews.h"
#include "game/battle/skills/bigeffectbuttons.h"
#include "game/battle/skills/bigeffectdrops.h"
#include "game/battle/skills/bigeffecttarget.h"
#include "game/battle/skills/bigeffectview.h"
#include "game/battle/skills/bigskill.h"

namespace zenka::battle {

namespace {

class BigEffectCommand : public Command {
public:
    void run(UserSkillVO& skill, BigEffectTargetVO* target) { bigEffectModel->cast(skill, target); }

private:
    Inject<BigEffectModel> bigEffectModel;
};

}   // namespace

void joinSkills(Wiring& battle) {
    battle.context->map<BigEffectModel>();

    FieldViews& views = *battle.context->get<FieldViews>();
    views.bigEffect = viewOf<CommonBigEffectView, &CommonBigEffectView::setBigEffectCarttonDataVo>;
    views.bigEffectTarget = viewOf<BigEffectTargetView, &BigEffectTargetView::setBigEffectTargetVo>;
    views.bigEffectKeng = [](Point place) -> Ref<Display> { return make<BigEffectKengView>(place); };
    battle.context->get<HudParts>()->bigEffects = [] { return Ref<BigEffectBar>(make<BigEffectButtonList>()); };

    battle.context->mediate<BigEffectButtonMediator>();
    battle.context->mediate<BigEffectTargetMediator>();
    battle.context->mediate<CommonBigEffectMediator>();
    battle.context->mediate<BigSkillMediator>();
    battle.context->command<BigEffectCommand>(battle.everywhere, BattleMainUIEvent::BALLET_BIG);
}

}   // namespace zenka::battle
