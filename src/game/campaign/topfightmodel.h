// The elite stages: harder battles in chapters, each once a day. What the player has done is kept on the model's own
// copies of the stages, which the screen and the sweep windows show.
#pragma once

#include "game/campaign/shaodangvo.h"
#include "game/player/basemodel.h"
#include "game/tables/places.h"

namespace zenka {

class BackpackModel;
class HeroModel;
class HuntingGroundModel;
class ItemConusmerModel;

class TopFightListVO : public Object {   // a chapter
public:
    int indexID = 0;
    std::string indecName;
    std::vector<Ref<TopFightVO>> TopFightVet;
    int restNum = 0;   // paid resets today
};

class TopFightModel : public BaseModel {
public:
    TopFightModel();

    void parsePassPointType(const Value& elitepoint);   // the login's record
    void initData();   // whenever the screen opens: also opens the stages that the campaign has reached since

    const std::vector<Ref<TopFightListVO>>& TopFightListVOVet() const { return chapters_; }
    TopFightVO* getTopFightVO(int mapId) const;   // none if there is none
    int nowMapID = 0;                             // the index of the chapter that the screen shows
    int isMaxRest() const;                        // of a chapter in a day

    void won(int mapId);

    enum Sale { KEEP = 0, SELL = 1 };                                   // what is found
    void sendShaoDangFun(int chapterId, Sale sale);                     // sweeps a chapter
    void sendHuntingShaoDangFun(int stageId, Sale sale, int battles);   // a campaign stage; -1: while there is stamina
    std::vector<ShaoDangVO>
    getTopFightShaoDangTSVet(const Value& reply) const;   // what a sweep brought, battle by battle
    std::vector<ShaoDangVO> getHuntingShaoDangTSVet(const Value& reply) const;

    struct ResetCost {
        std::vector<std::string> arrID;
        std::vector<int> arrNum;
    };
    ResetCost getWPList(int reset) const;   // of the how-manieth reset of the day
    void sendChongzhiFun(int chapterId);    // the shown chapter, for its price
    void chongzhidataGetOver(const Value& reply);
    void resetAllDataFun();   // a new day

private:
    void copyStages();
    void buildChapters();
    void onSwept(const Value& reply);
    void onHuntingSwept(const Value& reply);
    void sendReset(const Value& params);
    void learn(const Value& heroes);
    void readExp(const Value& reply);

    std::vector<Ref<TopFightVO>> stages_;
    std::vector<Ref<TopFightListVO>> chapters_;
    Value resetsUsed_;   // by chapter, as the login told

    Inject<HuntingGroundModel> huntingGroundModel;
    Inject<BackpackModel> backpackModel;
    Inject<HeroModel> heroModel;
    Inject<ItemConusmerModel> paidReplies;
};

}   // namespace zenka
