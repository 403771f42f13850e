// A replay from the record to the moment when both line-ups stand: reads the record, loads the art of those who are in it,
// and places them. Whatever goes wrong on the way leads back out.
#pragma once

#include "game/replay/recordedfight.h"

namespace zenka::replay {

class GameMapModel;
class TowerModel;

class UserDataModel : public battle::BaseModel {
public:
    void setUserDataVo(const Value& record);
    BattlePVPDataVO* battleDataVo() const { return battleDataVo_; }   // none before, and once the replay is over

private:
    void onLoaded();
    void cachTextureList();
    void getBattleData();
    void goBack();   // with the next frame: the shell may still be handing over the record
    void onLeave();
    void reset() override { battleDataVo_ = nullptr; }

    Ref<BattlePVPDataVO> battleDataVo_;
    std::vector<std::string> atlases_;   // to be made
    std::size_t made_ = 0;

    Inject<GameMapModel> gameMapModel;
    Inject<TowerModel> towerModel;
};

}   // namespace zenka::replay
