#include "game/battle/core/wiring.h"
#include "game/battle/core/zenkabattle.h"
#include "game/battle/hud/battlemainuimediator.h"
#include "game/battle/hud/crosswave.h"
#include "game/battle/hud/failurewave.h"
#include "game/battle/hud/fighttip.h"
#include "game/battle/hud/showtower.h"
#include "game/battle/hud/towerfunction.h"
#include "game/battle/hud/towerselect.h"
#include "game/battle/map/fieldviews.h"
#include "game/battle/map/gamemap.h"
#include "game/common/sys.h"

namespace zenka::battle {

namespace {

// The session is ready: the HUD comes.
class UIMediator : public Mediator<UIAppView> {
public:
    UIMediator() { listen(everywhere, UserDataEvent::IMPORTUSERDATA, &UIMediator::showHud); }

private:
    void showHud(UserDataVo& session) { view->addChild(make<BattleMainUIView>())->setUseDataVo(&session); }
};

Ref<Display> ghostOf(SelectTowerDataVo* hero, MapBuildPointVo* from) {
    const auto ghost = make<ShowTowerView>();
    ghost->lastBuildPointVo = from;
    ghost->setSeletTowerVo(hero);
    return ghost;
}

}   // namespace

void joinHud(Wiring& battle) {
    battle.context->map<HudParts>();
    FieldViews& views = *battle.context->get<FieldViews>();
    views.towerMenu = viewOf<TowerFunctionView, &TowerFunctionView::setTowerVo>;
    views.ghostTower = ghostOf;

    battle.context->mediate<UIMediator>();
    battle.context->mediate<BattleMainUIMediator>();
    battle.context->mediate<TowerSelectMediator>();
    battle.context->mediate<ShowTowerMediator>();
    battle.context->mediate<TowerFunctionMediator>();
    battle.context->mediate<CrossWaveUIMediator, CrossWaveUIView>();
    battle.context->mediate<CrossWaveUIMediator, HeroCrossWaveUIView>();
    battle.context->mediate<FailureWaveUIMediator>();
    battle.context->mediate<FightTipUIMediator>();
    battle.context->serveAlso(SYS::OSTAGE);   // where that one lies
    battle.context->mediate<EndLessGuWuMediator>();
    battle.context->mediate<EndLessJinduMediator>();
}

}   // namespace zenka::battle
