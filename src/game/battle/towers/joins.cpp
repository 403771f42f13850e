/*
 * Wires the towers into a battle: their services, models, views, mediators and the two commands
 * that answer their events. A tower whose level has changed is rebuilt, and one whose attack clip
 * is over goes back to standing.
 */
#include "game/battle/core/wiring.h"
#include "game/battle/map/fieldviews.h"
#include "game/battle/towers/bullets.h"
#include "game/battle/towers/bulletview.h"
#include "game/battle/towers/damage.h"
#include "game/battle/towers/floatingtext.h"
#include "game/battle/towers/towercartoonmediator.h"
#include "game/resources/soundmanager.h"

namespace zenka::battle {

namespace {

class UpdateTowerCommand : public Command {
public:
    void run(TowerDataVo& tower) {
        // Rebuilding may replace this tower, so nothing of it is read afterwards.
        towerModel->towerLevalUp(*tower.towerVo);
        SoundManager::getInstance()->playSound("tower_lvup");
    }

private:
    Inject<TowerModel> towerModel;
};

class CartoonPlayOverCommand : public Command {
public:
    void run(BaseCartoonVo& cartoon) {
        // The cast holds because the tower's mediator raises this event with its TowerCartoonVo;
        // another kind of cartoon must not raise it here.
        auto& tower = static_cast<TowerCartoonVo&>(cartoon);
        towerCartoonModel->playStandCartoon(tower, tower.cartoonDirect());
    }

private:
    Inject<TowerCartoonModel> towerCartoonModel;
};

}   // namespace

void joinTowers(Wiring& battle) {
    battle.context->map<EffectActService>();
    battle.context->map<BulletHitService>();
    battle.context->map<EffectOnMonsterService>();
    battle.model<MapBulletModel>(Turn::MapBulletModel);
    battle.model<TowerModel>(Turn::TowerModel);
    // Whoever asks for ITowers gets the TowerModel registered above.
    battle.answers<ITowers, TowerModel>();
    battle.model<TowerDataModel>(Turn::TowerDataModel);
    battle.model<TowerCartoonModel>(Turn::TowerCartoonModel);

    // The field creates its views through these entries, so it needs no knowledge of the tower
    // classes.
    FieldViews& views = *battle.context->get<FieldViews>();
    views.tower = viewOf<MapTowerView, &MapTowerView::setMapTowerVo, MapTargetView>;
    views.bullet = viewOf<MapBulletView, &MapBulletView::setMapBulletVo>;
    views.commonEffect = viewOf<CommonEffectCarttonView, &CommonEffectCarttonView::setCommonEffectCarttonDataVo>;

    battle.context->mediate<MapTowerMediator>();
    battle.context->mediate<TowerCartoonMediator>();
    battle.context->mediate<HeroStateMediator>();
    battle.context->mediate<MapBulletMediator>();
    battle.context->mediate<CommonEffectCarttonMediator>();

    battle.context->command<UpdateTowerCommand>(battle.here, TowerDataEvent::CHANGED_TOWERLV);
    // Standing again is what lets the mediator count the pause to the next attack.
    battle.context->command<CartoonPlayOverCommand>(battle.here, CartoonPlayOverEvent::ATTACK);
}

}   // namespace zenka::battle
