// The secret realm, a building of the town where the player keeps monsters as pets. They are called with an item, fed,
// trained, taught skills and given to heroes. It also knows what any group of monsters is worth in a fight.
#pragma once

#include "game/common/iremote.h"
#include "runtime/module/module.h"

#include <array>

namespace zenka {

class BackpackModel;
class BaseItemVo;
class BuildModel;
class MonsterInfoVo;
class UserModel;

// Raised everywhere. Replies are passed on as they came, with what is named here added to them.
struct SecrectEvent {
    static constexpr EventName<> UPDATE_MONSTERVO{"UPDATE_MONSTERVO"};
    static constexpr EventName<Value> UPDATE_RAILNUM{"UPDATE_RAILNUM"};
    static constexpr EventName<Value> UPDATE_MONSTERSKILL{"UPDATE_MONSTERSKILL"};
    static constexpr EventName<Value> UPDATE_FEEDMONSTER_PANEL{"UPDATE_FEEDMONSTER_PANEL"};
    static constexpr EventName<Value> UPDATE_FEEDFULLMONSTER{"UPDATE_FEEDFULLMONSTER"};   // userPetId
    static constexpr EventName<Value> UPDATE_FEEDALLMONSTER_PANEL{"UPDATE_FEEDALLMONSTER_PANEL"};
    static constexpr EventName<Value> UPDATE_OPENEXERCISESEAT{"UPDATE_OPENEXERCISESEAT"};
    static constexpr EventName<Value> UPDATE_EXERCISE_MONSTER{"UPDATE_EXERCISE_MONSTER"};
    static constexpr EventName<> UPDATE_EXERCISE_SUCCESS{"UPDATE_EXERCISE_SUCCESS"};
    static constexpr EventName<Value> UPDATE_SKILLPANEL_MSG{"UPDATE_SKILLPANEL_MSG"};
    static constexpr EventName<Value> FORGET_SKILL_SUCCESS{"FORGET_SKILL_SUCCESS"};
    static constexpr EventName<Value> UPDATE_UPGRAGESKILL{"UPDATE_UPGRAGESKILL"};         // isUpgrade
    static constexpr EventName<Value> UPDATE_MONSTER_ANDHERO{"UPDATE_MONSTER_ANDHERO"};   // userHeroId, freeHeroBoo
    static constexpr EventName<> UPDATE_MONSTERHERO_SUCCESS{"UPDATE_MONSTERHERO_SUCCESS"};
    static constexpr EventName<Value> UPDATE_EXERCISE_COSTMONEY{"UPDATE_EXERCISECOSTMONEY"};
    static constexpr EventName<Value> UPDATE_ITEMMONSTER_COSTMONEY{"UPDATE_ITEMMONSTER_COSTMONEY"};
    static constexpr EventName<Value> UPDATE_EXERCISE_STATUS{"UPDATE_EXERCISE_STATUS"};   // trainType
    static constexpr EventName<Value> UPDATE_FIREMONSTER_DATA{"UPDATE_FIREMONSTER_DATA"};
    static constexpr EventName<> FIRE_MONSTER_FAIL{"FIRE_MONSTER_FAIL"};
    static constexpr EventName<> CALL_MONSTER_FAIL{"CALL_MONSTER_FAIL"};
    static constexpr EventName<Value> CALL_MONSTER_UPDATA{"CALL_MONSTER_UPDATA"};
};

struct SecrectStaticInfo {
    static constexpr const char *openSkillSeatItemId = "1120020", *openRailSeatItemId = "1120009",
                                *openTrainSeatItemId = "1080001";
    static constexpr std::array<const char*, 3> feedMonsterItemIdAry{"1090010", "1090011", "1090012"};
    static constexpr int feedBaseCount = 10;   // a VIP benefit adds more
};

class SecrectModel : public Model {
public:
    using Monsters = std::vector<Ref<MonsterInfoVo>>;

    const Monsters& monsterVoVect() const { return monsters_; }   // in the server's order
    int canFeedTotalCount();                                      // worked out when it is first asked for
    void setCanFeedTotalCount(int count) { feedings_ = count; }
    const std::vector<BaseItemVo*>* filterSkillBook();      // of the bag; none if there is none
    const Value& trainings() const { return trainings_; }   // the seats, as the server last said

    int getAttackValue() const { return getAttackValueByVector(monsters_); }
    static int getAttackValueByVector(const Monsters& monsters);

    // Nothing that belongs to the building is sent without it.
    void getPetDataFromServer();
    void getPetDataInLoginFromServer() { getPetDataFromServer(); }
    void sendAdoptPetMsg(const Value& asked);           // userHeroId, userPetId, freeHeroBoo: takes it from its hero
    void sendCallPetMsg(const Value& asked);            // itemStaticId
    void sendOpenRailMsg();                             // one more place for a pet
    void sendOpenSkillNum(const Value& asked);          // userPetId
    void sendFeedMonsterMsg(const Value& asked);        // feedType: 0 one, with userPetId and itemId; else all
    void sendPracticeMonsterMsg(const Value& asked);    // userPetId
    void sendOpenExerciseSeatMsg(const Value& asked);   // count
    void
    sendGetExpOrCancleExerciseMsg(const Value& asked);   // userPetId, trainType, exec: 0 asks the price, singleCheck
    void sendLearnSkillMsg(const Value& asked);          // userPetId, skillId, isUpgrade
    void sendForgetSkillMsg(const Value& asked);         // userPetId, skillId

private:
    void send(std::string_view key, const Callback<const Value&>& answer, Value params);
    void sendFromRealm(std::string_view key, const Callback<const Value&>& answer, Value params);

    void onPets(const Value& reply);
    void onAdopted(const Value& asked, const Value& reply);
    void onCalled(const Value& reply);
    void onRail(const Value& reply);
    void onSkillSeat(const Value& reply);
    void onFed(const Value& asked, const Value& reply);
    void onTrained(const Value& reply);
    void onTrainingSeat(const Value& reply);
    void onTrainingEnded(const Value& asked, const Value& reply);
    void onLearned(const Value& asked, const Value& reply);
    void onForgotten(const Value& reply);

    Monsters monsters_;
    int feedings_ = 0;
    std::vector<BaseItemVo*> skillBooks_;
    Value trainings_;

    Inject<BackpackModel> bagModel;
    Inject<BuildModel> buildModel;
    Inject<IRemote> remote;
    Inject<UserModel> userModel;
};

}   // namespace zenka
