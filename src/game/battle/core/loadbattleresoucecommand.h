// Brings in the files of a battle once the player has been let in: first the waves, which tell who will come, then the map
// and all the art, of which atlases are made one by one. It goes on over many frames, so it is a model of the battle.
#pragma once

#include "game/battle/core/battleart.h"
#include "game/battle/core/maincontextevent.h"
#include "game/battle/frame/logicmanager.h"

namespace zenka {
class BattleMapConfigData;
class HeroModel;
}   // namespace zenka

namespace zenka::battle {

class UserDataModel;

class LoadBattleResouceCommand : public BaseModel {
public:
    LoadBattleResouceCommand();

    // Endless: the monsters of the next wave in place of the last one's. Without them the player leaves, and
    // may go on later.
    void loadWave(int waveId, const Callback<>& done);

    void reset() override;

private:
    void execute();    // the waves
    void execute2();   // everything else
    void gather();
    void load(const BattleArt& art, const Callback<>& done, const Callback<>& givenUp);
    void onLoaded();
    void cachTextureList();
    void enter();
    void giveUp();

    const BattleMapConfigData* map_ = nullptr;
    BattleArt monsters_;                 // of an endless wave
    std::vector<std::string> atlases_;   // to be made
    std::size_t made_ = 0;
    Callback<> done_;

    Inject<UserDataModel> userDataModel;
    Inject<HeroModel> heroModel;
};

}   // namespace zenka::battle
