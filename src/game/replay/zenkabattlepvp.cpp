#include "game/replay/zenkabattlepvp.h"

#include "game/battle/core/towertables.h"
#include "game/battle/frame/texturemanager.h"
#include "game/battle/frame/timermanager.h"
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
using battle::TextureManager;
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

void ZenkaBattlePVP::build(Context& root) {
    SoundManager::getInstance()->playBgSound("fight_scene");
    LogicManager::open();
    TimerManager::open(stage()->clock, TimerManager::REPLAY);
    TextureManager::open();
    TimerManager::startRun();

    battleMainAppView_ = addChild(make<BattleMainAppView>());
    module = make<Context>(battleMainAppView_, &root);
    module->map<EffectActService>();
    module->map<EffectOnMonsterService>();
    join<GameMapModel, battle::MapMoveTargetModel, MapBulletModel, TowerModel, UserDataModel>(*module);

    module->mediate<MainMediator>();
    module->mediate<GameMapMediator>();
    module->mediate<MapTowerMediator>();
    module->mediate<TowerCartoonMediator>();
    module->mediate<battle::MapBulletMediator>();
    module->mediate<battle::CommonEffectCarttonMediator>();
    module->mediate<BattleMainUIMediator>();
    module->mediateNow(battleMainAppView_);

    listen(module->here, BattlePVPToModuleEvent::OUTFROMBATTLEPVPFIELD, &ZenkaBattlePVP::onLeave);
    listen(&root, Context::ENDS, &ZenkaBattlePVP::close, {.priority = 1});
    listen(stage()->clock, Clock::FRAME, &ZenkaBattlePVP::onFieldOver, {.once = true});
}

// The shell answers with the record.
void ZenkaBattlePVP::onFieldOver() {
    if (!battleMainAppView_) return;
    battle::importBattleTables();
    raise(BattlePVPToModuleEvent::BATTLEPVPFIELDCREATOVER);
}

void ZenkaBattlePVP::onLeave() {
    if (!battleMainAppView_) return;
    close();
    raise(BattlePVPToModuleEvent::OUTFROMBATTLEPVPFIELD);
    dispose();
}

void ZenkaBattlePVP::close() {
    const Ref<BattleMainAppView> view = std::exchange(battleMainAppView_, nullptr);
    if (!view) return;
    LogicManager::close();
    TimerManager::close();
    TextureManager::close();
    view->dispose();
    std::exchange(module, nullptr)->dispose();
}

void ZenkaBattlePVP::onDispose() {
    close();
    ZenkaTextureManager::getInstance()->clearDisposeTextureCache("ui_fight_pvp_gpu");
    ModuleEntry::onDispose();
}

}   // namespace zenka::replay
