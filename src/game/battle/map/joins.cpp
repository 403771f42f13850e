#include "game/battle/core/userdatamodel.h"
#include "game/battle/core/wiring.h"
#include "game/battle/core/zenkabattle.h"
#include "game/battle/map/battlemonsterunitdata.h"
#include "game/battle/map/chance.h"
#include "game/battle/map/gamemap.h"
#include "game/battle/map/gamemapmediator.h"
#include "game/battle/map/maptower.h"
#include "game/battle/map/monstercartoonmediator.h"
#include "game/battle/map/monstermodel.h"
#include "game/common/usermevent.h"
#include "game/resources/soundmanager.h"

namespace zenka::battle {

namespace {

class EnterToMapCommand : public Command {
public:
    void run(GameMapVo& map) {
        const auto scene = make<GameMapView>();
        scene->setMapVo(&map);
        battleMainAppView->addChildAt(scene, 0);
    }

private:
    Inject<BattleMainAppView> battleMainAppView;
};

class ArriveToEndPointCommand : public Command {
public:
    void run(MapMonsterVo& monster) { monsterModel->arriveToEndPointHandler(*monster.monsterVo); }

private:
    Inject<MonsterModel> monsterModel;
};

class MonsterDiedCommand : public Command {
public:
    void run(MonsterDataVo& dead) {
        const Ref<MonsterVo> monster = dead.monsterVo;
        SoundManager::getInstance()->playSound(monster->config()->diedSound);
        monsterModel->monsterDiedHandler(*monster);

        UserDataVo& battle = *userDataModel->userDataVo();
        if (battle.isEndless) battle.setDangqianJiSha(battle.dangqianJiSha() + 1);
        if (dead.configData()->showblood)
            everywhere->raise(UserMEvent::ENDLESSADDINFO, "成功击杀BOSS：" + dead.configData()->monsterName + "\n");
    }

private:
    Inject<MonsterModel> monsterModel;
    Inject<UserDataModel> userDataModel;
};

class DieCartoonPlayOverCommand : public Command {
public:
    void run(BaseCartoonVo& cartoon) {
        if (MonsterVo* const monster = static_cast<MonsterCartoonVo&>(cartoon).monsterVo)
            monsterModel->removeMonster(*monster);
    }

private:
    Inject<MonsterModel> monsterModel;
};

}   // namespace

void joinMap(Wiring& battle) {
    battle.context->map<Chance>();
    battle.context->map<FieldViews>();
    battle.model<GameMapModel>(Turn::GameMapModel);
    battle.answers<IGameMap, GameMapModel>();
    battle.model<MapTargetModel>(Turn::MapTargetModel);
    battle.model<MapRoadPointModel>(Turn::MapRoadPointModel);
    battle.model<MapMoveTargetModel>(Turn::MapMoveTargetModel);
    battle.model<MapBuildPointModel>(Turn::MapBuildPointModel);
    battle.model<MapMonsterModel>(Turn::MapMonsterModel);
    battle.model<MapTowerModel>(Turn::MapTowerModel);
    battle.model<MonsterModel>(Turn::MonsterModel);
    battle.model<MonsterDataModel>(Turn::MonsterDataModel);
    battle.model<BattleMonsterUnitDataModel>(Turn::BattleMonsterUnitDataModel);
    battle.answers<IWaves, BattleMonsterUnitDataModel>();
    battle.model<MonsterCartoonModel>(Turn::MonsterCartoonModel);

    battle.context->mediate<GameMapMediator>();
    battle.context->mediate<MapMonsterMediator>();
    battle.context->mediate<MonsterCartoonMediator>();
    battle.context->mediate<MonsterStateMediator>();
    battle.context->mediate<BloodBarMediator>();

    battle.context->command<EnterToMapCommand>(battle.here, GameMapEvent::ENTERTOMAP);
    battle.context->command<ArriveToEndPointCommand>(battle.here, MapMoveTargetOnRoadEvent::ARRIVETOENDPOINT);
    battle.context->command<MonsterDiedCommand>(battle.here, MonsterDataEvent::MONSTER_DIED);
    battle.context->command<DieCartoonPlayOverCommand>(battle.here, CartoonPlayOverEvent::DIE);
}

}   // namespace zenka::battle
