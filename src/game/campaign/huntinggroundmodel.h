// How far the player has come in the campaign: one road of stages through several regions. The battle reports what was
// passed. Every half hour there is something to collect on the road, too.
#pragma once

#include "game/player/basemodel.h"
#include "game/player/progress.h"

namespace zenka {

class BackpackModel;
class HuntingPointModel;
class HuntingPointVo;
class ItemConusmerModel;
class TimeManager;

class HuntingGroundModel : public BaseModel, public ICampaign {
public:
    HuntingGroundModel();

    int huntInfo = 1;                                     // the first stage that was not passed yet
    int userWave() const override { return userWave_; }   // the last one that was; 0: none
    int curWaveId() const { return curWaveId_; }          // waves won on that first stage
    void setCurWaveId(int waves);

    void setProgress(const Value& passed, int waves);   // the game login's: huntInfo and curWaveId
    void init();                                        // after the login: asks for the rest
    void resetData(const HuntingPointVo* passed);       // the stage that was passed just now

    // Regions, from 1 on
    int nowMapID = 0;             // with that first stage
    bool isFindNewMap = false;    // since the world map was seen last
    std::vector<int> mapLenArr;   // how many stages each has
    int getMapID(int stage) const;
    int getHuntingPointVoID(int region) const;   // the index of its first stage
    int getHuntingPointVoLen(int region) const;

    std::optional<std::string> levelMapName(int stage) const override;

    // Collecting (huntinggroundgain.cpp): now and then for nothing, or at once for an item.
    static constexpr int oneGainTime = 1800;   // seconds
    struct ForceGain {
        std::string id;
        int xiaohaoNum = 0;
    };
    ForceGain ForceGainMagObj;   // what it costs at once; nothing is sent while no item is named
    int forceImposeCount = 0;    // times left today
    void gainFromServer();
    void forceGainFromServer();
    void forceGainResponse(const Value& reply);

private:
    void onState(const Value& reply);
    void startGain(const Value& reply);
    void onSecond();
    void onGained(const Value& reply);
    void sendForceGain(const Value& params);
    void book(const Value& reply);

    int userWave_ = 0, curWaveId_ = 0;
    int gainTime_ = 0;   // seconds since the last collection

    Inject<HuntingPointModel> huntingPointModel;
    Inject<BackpackModel> backpackModel;
    Inject<TimeManager> timeManager;
    Inject<ItemConusmerModel> paidReplies;
};

}   // namespace zenka
