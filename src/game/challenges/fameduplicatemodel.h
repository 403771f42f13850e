// The prestige dungeon: a row of toll gates, each opened by the player's fame. A gate's fight can leave a pet, and each
// gate counts toward the pet that it owes. HuntingPointModel::enterShengWang() fights at one of them; here they are seen,
// swept all at once, and asked for their pets.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"

namespace zenka {

class BackpackModel;
class FameDuplicateStaticVO;
class HeroModel;
class HeroPetModel;
class HeroPetVO;
class PetStaticVO;

// Raised everywhere.
struct FameDuplicateEvent : MyEvent {
    static constexpr EventName<Value> FAME_DUPLICATE_REQUEST_ERROR{"fame_duplicate_request_error"};   // the error code
    static constexpr EventName<> FAME_DUPLICATE_STATE_DATA_BACK{"fame_duplicate_state_data_back"};
    static constexpr EventName<> FAME_DUPLICATE_SAO_DANG_DATA_BACK{"fame_duplicate_sao_dang_data_back"};
    static constexpr EventName<> FAME_DUPLICATE_UPDATE_PANEL{"fame_duplicate_update_panel"};
    static constexpr EventName<std::string> Fame_Duplicate_Reward_Success{"Fame_Duplicate_Reward_Success"};   // the pet
};

// One gate.
class FameDuplicateVO : public Object {
public:
    explicit FameDuplicateVO(const FameDuplicateStaticVO* row);

    int id = 0;
    int pointInstanceId = 0;   // the server's
    bool isFinishedTollGate = false;
    int guaranteedValue = 0;   // counts toward its pet
    bool isCrossed = false;    // a sweep finds nothing new there
    bool isOpened = false;     // the player is known well enough
    std::vector<const PetStaticVO*> awardPets;

    void setStaticVo(const FameDuplicateStaticVO* row);   // an error without one
    const std::string& tollGateName() const;
    int fameRequirement() const;
    int heroExp() const;
    std::string awardItemName();   // in the colours of their types, the best first
    std::string awardIconUrl() const;

private:
    Ref<const FameDuplicateStaticVO> row_;
};

class FameDuplicateModel : public BaseModel {
public:
    struct SweepResult {
        int show = 0;   // 1: a pet came
        Ref<HeroPetVO> awardPet;
        std::string exp;   // markup
        std::string tollGateName;
    };

    std::vector<Ref<FameDuplicateVO>> tollGateData;   // by id; empty until the server has told of them
    int maxPointId = 0;                               // the last one that he has finished
    std::vector<SweepResult> saoDangResultData;       // of all sweeps
    Ref<FameDuplicateVO> currentDuplicateVO;          // for whoever shows one
    int saodangShowIndex = 0;

    void get_fame_duplicate_state();
    void request_Sao_Dang();
    void request_receive_award(int pointId);

    FameDuplicateVO* getFameDuplicateVoByPointId(int pointId) const;   // none if there is none
    void updateTollGateData(const Value& points, int highest);

private:
    bool accepted(const Value& reply);
    void onState(const Value& reply);
    void onSwept(const Value& reply);
    void onPet(const Value& reply);
    void addResults(const Value& points);
    std::string expText(const FameDuplicateVO& gate) const;
    HeroPetVO* adopt(const Value& pet);   // none for nothing, and for one that the tables lack

    Inject<BackpackModel> bagModel;
    Inject<HeroModel> heroModel;
    Inject<HeroPetModel> heroPetModel;
};

}   // namespace zenka
