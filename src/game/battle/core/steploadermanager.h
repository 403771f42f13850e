// Brings the monsters of the next waves while the player fights this one, never more than one wave ahead. Common battles
// load all their waves before they begin and endless ones between two waves, so nothing asks for it yet. What it has
// loaded goes with the battle.
#pragma once

#include "game/battle/core/battleart.h"
#include "game/resources/loadevents.h"
#include "runtime/module/module.h"

#include <map>

namespace zenka::battle {

class UserDataModel;

class StepLoaderManager : public Model {
public:
    void loadWave(int waveId);                                          // and then those that follow
    void waitWave(int mapId, int waveId, const Callback<>& callback);   // behind the overlay, until it is there
    bool isWaveLoaded(int mapId, int waveId) const { return loadedWave_.contains({mapId, waveId}); }
    void unLoad();   // the last thing it does

private:
    using Wave = std::pair<int, int>;   // a map, and one of its waves

    void loadWaveListCompleteHandler();
    void onError(const ResourceErrorEvent& event);
    void showProgress();
    void makeAtlases();
    void allLoadOK();
    void onDispose() override { unLoad(); }

    std::map<Wave, BattleArt> loadedWave_;
    Wave current_, waited_;   // 0: none
    BattleArt art_;           // on its way
    bool isLoading_ = false, over_ = false;
    Callback<> callBack_;
    std::vector<std::string> atlases_;   // that are still to be made
    std::size_t toMake_ = 0;             // of them when the wait was over

    Inject<UserDataModel> userDataModel;
};

}   // namespace zenka::battle
