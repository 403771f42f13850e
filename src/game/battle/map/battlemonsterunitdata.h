// Sends the monsters of a wave. Who comes when is drawn while the player still prepares himself, so that he can be told
// how strong the wave is; the same draw is sent again if he has lost.
#pragma once

#include "game/battle/core/field.h"
#include "game/battle/frame/logicmanager.h"
#include "game/tables/monsters.h"

namespace zenka::battle {

class Chance;
class GameMapModel;
class MapMonsterModel;
class MapRoadPointModel;
class MonsterModel;
class UserDataModel;

struct BattleMonsterUnitDataVo {
    int startFrame = 0;   // of the wave
    Ref<const MonsterInfoVo> monsterConfigData;
    int beginPointConfigId = -1;   // a road point; none of that id: any where waves may begin
    double hpParameter = 1;
};

class BattleMonsterUnitDataModel : public BaseModel, public IWaves {
public:
    using Units = std::vector<BattleMonsterUnitDataVo>;

    void creatWaveByLevelIdAndWaveIdCopy(int mapId, int waveId) override;   // an error if there is no such wave
    void creatWaveByLevelIdAndWaveId(int mapId, int waveId) override;
    void startWave() override;
    void stopWave() override;

    bool isStart() const { return isStart_; }
    int frameCount() const { return frameCount_; }
    int maxFrame() const { return maxFrame_; }                             // the last monster of this wave comes
    const Units& battleMonsterUnitDataVoVector() const { return left_; }   // who is still to come

private:
    void init() override;
    void perFrameHandler();
    void monsterCheck();
    void send(const BattleMonsterUnitDataVo& unit);
    void tellProcess(int frame, int last);
    void reset() override;

    struct Prepared {
        Units units;
        int lastFrame = 0;
    };
    Prepared prepared_;   // the next wave, also while one is running
    Units left_;
    int frameCount_ = 0, maxFrame_ = 0;
    bool isStart_ = false;

    Inject<MonsterModel> monsterModel;
    Inject<MapMonsterModel> mapMonsterModel;
    Inject<MapRoadPointModel> mapRoadPointModel;
    Inject<GameMapModel> gameMapModel;
    Inject<UserDataModel> userDataModel;
    Inject<Chance> chance;
};

}   // namespace zenka::battle
