#include "game/challenges/secrectmodel.h"

#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/remote/remotelist.h"
#include "game/tables/monsters.h"
#include "game/town/buildmodel.h"

namespace zenka {

namespace {

constexpr int FEEDINGS = 11;          // a VIP benefit
constexpr const char* SEATS = "60";   // of the building's state

bool failed(const Value& reply) { return refusal(reply) && reply["f"] != 0; }   // training names its success

}   // namespace

int SecrectModel::canFeedTotalCount() {
    if (feedings_ == 0)
        feedings_ = VipHelp::getCurVipGradeValue(FEEDINGS, userModel->userVo()->vip) + SecrectStaticInfo::feedBaseCount;
    return feedings_;
}

const std::vector<BaseItemVo*>* SecrectModel::filterSkillBook() {
    skillBooks_ = bagModel->getBagItemsByType(BackpackModel::SKILL_BOOKS);
    return skillBooks_.empty() ? nullptr : &skillBooks_;
}

// Fractions are cut after each monster, as the server cuts them.
int SecrectModel::getAttackValueByVector(const Monsters& monsters) {
    int total = 0;
    for (const auto& monster : monsters) {
        const double defence = (double{1} * monster->defense + monster->m_defense) / 2;
        const double body = double{1} * monster->toughness + monster->parry + monster->dodge + defence + monster->life;
        total = toInt(total + body * monster->streath * monster->move_speed / 4);
    }
    return total;
}

void SecrectModel::send(std::string_view key, const Callback<const Value&>& answer, Value params) {
    params.set("userId", userModel->userVo()->userId);
    remote->load(key, params, answer);
}

void SecrectModel::sendFromRealm(std::string_view key, const Callback<const Value&>& answer, Value params) {
    const BuildVo* const realm = buildModel->getBuildVo(BuildVo::SECRET_SPACE);
    if (!realm) return;
    params.set("userBuildingId", realm->userBuildingId);
    send(key, answer, params);
}

// The pets

void SecrectModel::getPetDataFromServer() {
    sendFromRealm(RemoteList::SYS_GETPETDATA_INFO, bind(&SecrectModel::onPets), Value::Map());
}

void SecrectModel::onPets(const Value& reply) {
    if (failed(reply)) return;
    monsters_.clear();
    canFeedTotalCount();
    if (!reply["allPetInfo"].has()) return;

    for (const Value& pet : reply["allPetInfo"].list()) {
        monsters_.push_back(make<MonsterInfoVo>());
        monsters_.back()->monsterName = pet["petName"].asText();
    }
    everywhere->raise(SecrectEvent::UPDATE_MONSTERVO);
    everywhere->raise(UserMEvent::UPDATA_FIGHT_VALUE);
}

void SecrectModel::sendCallPetMsg(const Value& asked) {
    sendFromRealm(RemoteList::SYS_CALLPET_MSG, bindToTheEnd(&SecrectModel::onCalled),
                  {{"itemId", asked["itemStaticId"]}});
}

void SecrectModel::onCalled(const Value& reply) {
    if (refusal(reply)) {
        everywhere->raise(SecrectEvent::CALL_MONSTER_FAIL);
    } else {
        bagModel->updateItemCountById(reply["itemId"].asText(), -reply["itemNum"].asInt());
        everywhere->raise(BackpackDataEvent::UPDATE_SUCCESS, reply);
        getPetDataFromServer();
    }
    everywhere->raise(SecrectEvent::CALL_MONSTER_UPDATA, reply);
    everywhere->raise(UserMEvent::UPDATA_FIGHT_VALUE);
}

// Its hero

void SecrectModel::sendAdoptPetMsg(const Value& asked) {
    send(RemoteList::SYS_ADOPT_MSG, bind(&SecrectModel::onAdopted, asked),
         {{"userHeroId", asked["freeHeroBoo"].asFlag() ? Value("0") : asked["userHeroId"]},
          {"userPetId", asked["userPetId"]}});
}

void SecrectModel::onAdopted(const Value& asked, const Value& reply) {
    reply.set("userHeroId", asked["userHeroId"].asText());
    reply.set("freeHeroBoo", asked["freeHeroBoo"].asFlag());
    everywhere->raise(SecrectEvent::UPDATE_MONSTER_ANDHERO, reply);
    if (!failed(reply)) everywhere->raise(SecrectEvent::UPDATE_MONSTERHERO_SUCCESS);
}

// Food

void SecrectModel::sendFeedMonsterMsg(const Value& asked) {
    const Value params{{"feedType", asked["feedType"].asInt()}};
    if (asked["feedType"].asInt() == 0) {
        params.set("userPetId", asked["userPetId"]);
        if (asked["itemId"].has()) params.set("itemId", asked["itemId"]);
    }
    sendFromRealm(RemoteList::SYS_FEEDMONSTER_MSG, bind(&SecrectModel::onFed, asked), params);
}

void SecrectModel::onFed(const Value& asked, const Value& reply) {
    if (asked["feedType"].asInt() != 0) {
        everywhere->raise(SecrectEvent::UPDATE_FEEDALLMONSTER_PANEL, reply);
    } else {
        if (asked["userPetId"].asInt() != 0) reply.set("userPetId", asked["userPetId"]);
        everywhere->raise(SecrectEvent::UPDATE_FEEDFULLMONSTER, reply);
    }
    everywhere->raise(UserMEvent::UPDATA_FIGHT_VALUE);
}

// Training

void SecrectModel::sendPracticeMonsterMsg(const Value& asked) {
    sendFromRealm(RemoteList::SYS_PRACTICEMONSTER_MSG, bind(&SecrectModel::onTrained),
                  {{"userPetId", asked["userPetId"]}});
}

void SecrectModel::onTrained(const Value& reply) {
    if (reply["f"] == 0) {
        trainings_ = reply["ps"][SEATS];
        everywhere->raise(SecrectEvent::UPDATE_EXERCISE_SUCCESS);
        getPetDataFromServer();
    } else {
        everywhere->raise(SecrectEvent::UPDATE_EXERCISE_MONSTER, reply);
    }
    everywhere->raise(UserMEvent::UPDATA_FIGHT_VALUE);
}

void SecrectModel::sendGetExpOrCancleExerciseMsg(const Value& asked) {
    sendFromRealm(
        RemoteList::SYS_GETEXPOR_CANCLEEXERCISE_MSG, bind(&SecrectModel::onTrainingEnded, asked),
        {{"userPetId", asked["userPetId"]}, {"trainType", asked["trainType"]}, {"exec", asked["exec"].asInt()}});
}

void SecrectModel::onTrainingEnded(const Value& asked, const Value& reply) {
    if (asked["exec"].asInt() == 0)
        return everywhere->raise(asked["singleCheck"].asFlag() ? SecrectEvent::UPDATE_ITEMMONSTER_COSTMONEY
                                                               : SecrectEvent::UPDATE_EXERCISE_COSTMONEY,
                                 reply);
    reply.set("trainType", asked["trainType"].asInt() != 0);
    everywhere->raise(SecrectEvent::UPDATE_EXERCISE_STATUS, reply);
    if (failed(reply)) return;
    trainings_ = reply["ps"][SEATS];
    getPetDataFromServer();
}

// Skills

void SecrectModel::sendLearnSkillMsg(const Value& asked) {
    send(RemoteList::SYS_LEARNSKILL_MSG, bind(&SecrectModel::onLearned, asked),
         {{"userPetId", asked["userPetId"]}, {"skillId", asked["skillId"]}});
}

void SecrectModel::onLearned(const Value& asked, const Value& reply) {
    if (!asked["isUpgrade"].asFlag()) return everywhere->raise(SecrectEvent::UPDATE_SKILLPANEL_MSG, reply);
    reply.set("isUpgrade", true);
    everywhere->raise(SecrectEvent::UPDATE_UPGRAGESKILL, reply);
}

void SecrectModel::sendForgetSkillMsg(const Value& asked) {
    send(RemoteList::SYS_FORGETSKILL_MSG, bind(&SecrectModel::onForgotten),
         {{"userPetId", asked["userPetId"]}, {"skillId", asked["skillId"]}});
}

void SecrectModel::onForgotten(const Value& reply) {
    if (!failed(reply)) everywhere->raise(SecrectEvent::FORGET_SKILL_SUCCESS, reply);
}

// Room for more

void SecrectModel::sendOpenRailMsg() {
    sendFromRealm(RemoteList::SYS_OPENRAIL_MSG, bind(&SecrectModel::onRail), Value::Map());
}
void SecrectModel::onRail(const Value& reply) { everywhere->raise(SecrectEvent::UPDATE_RAILNUM, reply); }

void SecrectModel::sendOpenSkillNum(const Value& asked) {
    send(RemoteList::SYS_OPENSKILL_MSG, bind(&SecrectModel::onSkillSeat), {{"userPetId", asked["userPetId"]}});
}
void SecrectModel::onSkillSeat(const Value& reply) {
    if (!failed(reply)) everywhere->raise(SecrectEvent::UPDATE_MONSTERSKILL, reply);
}

void SecrectModel::sendOpenExerciseSeatMsg(const Value& asked) {
    sendFromRealm(RemoteList::SYS_OPENEXERCISESEAT_MSG, bind(&SecrectModel::onTrainingSeat),
                  {{"count", asked["count"]}});
}
void SecrectModel::onTrainingSeat(const Value& reply) {
    everywhere->raise(SecrectEvent::UPDATE_OPENEXERCISESEAT, reply);
}

}   // namespace zenka
