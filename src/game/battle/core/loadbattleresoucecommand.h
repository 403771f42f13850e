// Brings in the files of a battle once the player has been let in: first the waves, which tell who will come, then the map
// and all the art, of which atlases are made one by one. It goes on over many frames, so it is a model of the battle.
#pragma once

#include "game/battle/core/battleart.h"
#include "game/battle/core/maincontextevent.h"
#include "game/battle/frame/logicmanager.h"

namespace zenka {
class BattleMapConfigData;
class HeroModel;
}

namespace zenka::battle {

class UserDataModel;

class LoadBattleResouceCommand : public BaseModel {
public:
    LoadBattleResouceCommand();

private:
    void execute();     // the waves
    void execute2();    // everything else
    void gather();
    void onLoaded();
    void cachTextureList();
    void giveUp();

    const BattleMapConfigData* map_ = nullptr;
    BattleArt art_;
    std::size_t made_ = 0;   // of its atlases

    Inject<UserDataModel> userDataModel;
    Inject<HeroModel> heroModel;
};

} // namespace zenka::battle
