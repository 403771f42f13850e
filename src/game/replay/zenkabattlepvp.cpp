#include "game/replay/zenkabattlepvp.h"

#include "game/battle/core/selecttowerdata.h"
#include "game/battle/towers/bulletview.h"
#include "game/battle/towers/floatingtext.h"
#include "game/common/battletomoduleevent.h"
#include "game/replay/bullets.h"
#include "game/replay/events.h"
#include "game/replay/gamemap.h"
#include "game/replay/hud.h"
#include "game/replay/playback.h"
#include "game/replay/towerviews.h"
#include "game/replay/userdatamodel.h"
#include "game/resources/soundmanager.h"

namespace zenka::replay {

using battle::LogicManager;
using battle::TimerManager;

namespace {

// Passes on what the shell hands over, and puts the stage and the HUD into the replay's view.
class MainMediator : public Mediator<BattleMainAppView> {
public:
    MainMediator() {
        listen(everywhere, BattlePVPToModuleEvent::ENTERTOBATTLEPVPFIELD, &MainMediator::onRecord);
        listen(everywhere, BattleMainUIEvent::BEGINBATTLE, &MainMediator::onBegin);
        listen(here, GameMapEvent::ENTERTOMAP, &MainMediator::onMap);
        listen(here, UserDataEvent::IMPORTUSERDATA, &MainMediator::onLineUps);
    }

private:
    void onRecord(const Value& record) { userDataModel->setUserDataVo(record); }
    void onBegin() { SoundManager::getInstance()->playSound("fight_start"); }
    void onMap(battle::GameMapVo& map) {
        const auto stage = make<battle::GameMapView>();
        stage->setMapVo(&map);
        view->addChild(stage);
    }
    void onLineUps(BattlePVPDataVO& fight) {
        const auto hud = make<BattleMainUIView>();
        hud->setUseDataVo(&fight);
        view->addChild(hud);
    }

    Inject<UserDataModel> userDataModel;
};

// In this order they work in each frame: bullets first make the step that they were given in the last one.
template <class... Models> void join(Context& replay) {
    (replay.map<Models>(), ...);
    for (battle::BaseModel* const model : {static_cast<battle::BaseModel*>(replay.get<Models>())...})
        LogicManager::getInstance()->registerModel(model);
}

}   // namespace

ZenkaBattlePVP::ZenkaBattlePVP()
    : FieldModule({.time = TimerManager::REPLAY,
                   .stands = BattlePVPToModuleEvent::BATTLEPVPFIELDCREATOVER,
                   .leaves = BattlePVPToModuleEvent::OUTFROMBATTLEPVPFIELD,
                   .atlases = {"ui_fight_pvp_gpu"}}) {}

void ZenkaBattlePVP::build(Context& root) {
    SoundManager::getInstance()->playBgSound("fight_scene");
    const auto view = make<BattleMainAppView>();
    openField(root, view);
    module->map<EffectActService>();
    module->map<EffectOnMonsterService>();
    join<GameMapModel, battle::MapMoveTargetModel, MapBulletModel, TowerModel, battle::TowerDataModel,
         battle::BattleHeroDataModel, UserDataModel, battle::SelectTowerDataModel, battle::TowerCartoonModel>(*module);

    module->mediate<MainMediator>();
    module->mediate<GameMapMediator>();
    module->mediate<MapTowerMediator>();
    module->mediate<TowerCartoonMediator>();
    module->mediate<battle::HeroStateMediator>();
    module->mediate<battle::MapBulletMediator>();
    module->mediate<battle::CommonEffectCarttonMediator>();
    module->mediate<BattleMainUIMediator>();
    module->mediateNow(view);
    startField();
}

}   // namespace zenka::replay
