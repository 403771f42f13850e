// What a battle is made of. Each part of it adds its own models, views and commands in a file of its own, joins.cpp:
//
//     void joinMap(Wiring& battle) {
//         battle.model<GameMapModel>(Turn::GameMapModel);
//         battle.answers<IGameMap, GameMapModel>();
//         battle.context->mediate<GameMapMediator>();
//         battle.context->command<EnterToMapCommand>(battle.here, GameMapEvent::ENTERTOMAP);
//     }
#pragma once

#include "game/battle/frame/logicmanager.h"

#include <array>

namespace zenka::battle {

// In this order the models are shown new records, work in each frame, and are reset.
enum class Turn {
    GameMapModel,
    MapTargetModel,
    MapRoadPointModel,
    MapMoveTargetModel,
    MapBuildPointModel,
    MapBulletModel,
    MapMonsterModel,
    MapTowerModel,
    MonsterModel,
    TowerModel,
    MonsterDataModel,
    TowerDataModel,
    BattleMonsterUnitDataModel,
    BattleHeroDataModel,
    UserDataModel,
    SelectTowerDataModel,
    MonsterCartoonModel,
    TowerCartoonModel,
    LoadBattleResouceCommand,
    COUNT
};

class Wiring {
public:
    explicit Wiring(Context* context) : context(context), here(context->here), everywhere(context->everywhere) {}

    Context* const context;         // mediate<...>(), command<...>(), and map<...>() for services
    const Ref<Object> here;         // events within the battle
    const Ref<Object> everywhere;   // events of all modules

    template <class M> void model(Turn turn) {   // a BaseModel of the battle
        context->map<M>();
        models_[static_cast<std::size_t>(turn)] = [](Context& context) -> BaseModel* { return context.get<M>(); };
    }
    template <class Interface, class M> void answers() { context->map<Interface, M>(); }

    void start();   // makes the models; they join the battle in their order

private:
    std::array<BaseModel* (*)(Context&), static_cast<std::size_t>(Turn::COUNT)> models_{};
};

void joinCore(Wiring& battle);
void joinMap(Wiring& battle);      // map, waves, monsters
void joinTowers(Wiring& battle);   // towers, bullets, damage
void joinSkills(Wiring& battle);   // big skills
void joinHud(Wiring& battle);

}   // namespace zenka::battle
