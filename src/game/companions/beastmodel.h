// The one beast of the player, in its hall in the town. It makes the line-up stronger: with the attributes of the state
// that it has reached, and the second attributes of all states before. Training and gold bring it on.
#pragma once

#include "game/player/basemodel.h"
#include "game/player/herobonus.h"

namespace zenka {

class BuildModel;
class BuildVo;
class ItemConusmerModel;

class BeastSkinVo : public Object {
public:
    int skinID = 0;
    std::string name, pic;
    bool isLock = true, isUsing = false;
    const BeastSkinInfo* skinInfo() const;
};

class BeastModel : public BaseModel, public IBeastBonus {
public:
    static constexpr const char *ADVANCE_ITEM = ItemId::BEAST_SNACK, *EXTREME_ITEM = ItemId::BEAST_MEAL;
    static constexpr int FINAL_PET_ID = 100120;   // its last state
    enum Training { GOLD = 1, ADVANCED = 31, EXTREME = 32 };

    BeastModel();

    int petID = 0;   // its state; the login brings it

    struct State {   // as the server last said
        int beastId = 0;
        int skinId = 0;
        Value skinList;                                                        // those that may be used
        int moneyTrainTimes = 0, zenkaTrainTimes = 0, extremeTrainTimes = 0;   // today
        double curExp = 0;
        int trainExp = 0, upstar = 0, turnTimes = 0;   // of the last training
        bool isBaoji = false;                          // it was a critical one
    };
    const State& cachedObj() const { return state_; }
    const std::vector<Ref<BeastSkinVo>>& skinVoVector() const { return skins_; }

    // None of these is sent without the hall.
    void getInitData();
    void sendTrain(int training);
    void sendFun(const Value& params);
    void sendUpgrade();
    void updatePetSkin(int skinId);

    void getCachedInitData();
    void trainResult(const Value& reply);
    void resetTrainTimes();                  // a new day
    int getMaxTrainByType(int kind) const;   // a day: 1 for gold, 2 advanced, 3 extreme; -1 for any other
    bool isEnoughMoney() const;              // for the next training, or the next stage
    void updateSkinState();

    const BeastInfo* getPetInfo() const override;
    int getPetSecondAttribute(int type) const override;

private:
    void onView(const Value& reply);
    void onUpgraded(const Value& reply);
    void onSkin(const Value& reply);
    BuildVo* hall() const;

    State state_;
    bool isKnown_ = false;   // the first view has been answered
    std::vector<Ref<BeastSkinVo>> skins_;
    int curTrainType_ = 0;

    Inject<BuildModel> buildModel;
    Inject<ItemConusmerModel> paidReplies;
};

}   // namespace zenka
