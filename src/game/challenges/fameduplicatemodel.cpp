#include "game/challenges/fameduplicatemodel.h"

#include "game/common/activityevent.h"
#include "game/common/heroqualityflag.h"
#include "game/common/zenkaconfig.h"
#include "game/companions/heropetmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/battledatavo.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/resources/htmltext.h"
#include "game/tables/places.h"
#include "game/tables/staticinfomanager.h"

#include <stdexcept>

namespace zenka {

namespace {

constexpr int FIRST_GATE = 20001, ACTIVITY = 36, TEXT_SIZE = 18;
constexpr unsigned EXP_COLOUR = 0x2BA538;

}   // namespace

// A gate

FameDuplicateVO::FameDuplicateVO(const FameDuplicateStaticVO* row) { setStaticVo(row); }

void FameDuplicateVO::setStaticVo(const FameDuplicateStaticVO* row) {
    if (!row) throw std::runtime_error("静态数据不能为 null");
    row_ = row;
    id = row->point_id;
}

const std::string& FameDuplicateVO::tollGateName() const { return row_->point_name; }
int FameDuplicateVO::fameRequirement() const { return row_->need_regulation; }
int FameDuplicateVO::heroExp() const { return row_->heroExp; }

std::string FameDuplicateVO::awardItemName() {
    std::ranges::stable_sort(awardPets, std::ranges::greater(), &PetStaticVO::type);
    std::string names;
    for (const PetStaticVO* const pet : awardPets) {
        if (names.find(pet->pet_name) != std::string::npos) continue;
        if (!names.empty()) names += ",";
        names += HtmlText::format(pet->pet_name, HeroQualityFlag::getColorByType(pet->type + 1));
    }
    return names;
}

std::string FameDuplicateVO::awardIconUrl() const {
    return imageUrl("monstericon/chongwufuben" + std::to_string(id - FIRST_GATE + 1) + ".png");
}

// What the server says of all of them

bool FameDuplicateModel::accepted(const Value& reply) {
    if (judgeNetCallSuccess(reply)) return true;
    everywhere->raise(FameDuplicateEvent::FAME_DUPLICATE_REQUEST_ERROR, *refusal(reply));
    return false;
}

FameDuplicateVO* FameDuplicateModel::getFameDuplicateVoByPointId(int pointId) const {
    const auto gate = std::ranges::find(tollGateData, pointId, [](const auto& each) { return each->id; });
    return gate == tollGateData.end() ? nullptr : gate->get();
}

void FameDuplicateModel::updateTollGateData(const Value& points, int highest) {
    maxPointId = highest;
    for (const auto& gate : tollGateData) {
        gate->isOpened = userModel->userVo()->userFame >= gate->fameRequirement();
        gate->isFinishedTollGate = gate->id <= maxPointId;
        for (const Value& point : points.list()) {
            if (point["pointId"] != gate->id) continue;
            gate->pointInstanceId = point["pointInstanceId"].asInt();
            gate->guaranteedValue = point["energyBall"].asInt();
            gate->isCrossed = point["isCrossed"] == 1;
            break;
        }
    }
}

void FameDuplicateModel::get_fame_duplicate_state() {
    netCall(RemoteList::OPEN_FAME_DUPLICATE_PANEL, bind(&FameDuplicateModel::onState));
}

void FameDuplicateModel::onState(const Value& reply) {
    if (!accepted(reply)) return;

    if (tollGateData.empty()) {
        const StaticInfoManager& tables = *StaticInfoManager::getInstance();
        for (const auto& row : tables.fameTollGateStaticDatas) {
            tollGateData.push_back(make<FameDuplicateVO>(row));
            tollGateData.back()->awardPets = tables.getFameDuplicateAwardPetsByPointId(row->point_id);
        }
    }
    updateTollGateData(reply["reputationPointList"], reply["maxPointId"].asInt());
    std::ranges::stable_sort(tollGateData, {}, [](const auto& gate) { return gate->id; });
    everywhere->raise(FameDuplicateEvent::FAME_DUPLICATE_STATE_DATA_BACK);
}

// A sweep of all that are open

void FameDuplicateModel::request_Sao_Dang() {
    netCall(RemoteList::TOPFIGHT_SHAODANG, bindToTheEnd(&FameDuplicateModel::onSwept),
            {{"battleType", int{BattleDataVo::BATTLETYPE_COMMON}}, {"pveType", int{BattleDataVo::PVETYPE_SHENGWANG}}});
}

void FameDuplicateModel::onSwept(const Value& reply) {
    if (!accepted(reply)) return;

    userModel->updateExp(reply["exp"].asNumber(), reply["level"].asInt(), reply["levelUpObj"]);
    userModel->updateMenoy(reply["money"].asNumber());
    userModel->updatePhysical(reply["physicalStrength"].asInt(), UserModel::SET);
    bagModel->autoInsert(reply["addPackageList"]);
    for (const Value& hero : reply["heroExpList"].list())
        heroModel->heroGetExpByUserHeroId(hero["userHeroId"].asInt(), hero["exp"].asUnsigned(),
                                          hero["level"].asUnsigned());

    addResults(reply["reputationPointList"]);   // before the gates count as crossed
    updateTollGateData(reply["reputationPointList"], reply["maxPointId"].asInt());
    everywhere->raise(FameDuplicateEvent::FAME_DUPLICATE_SAO_DANG_DATA_BACK);
    everywhere->raise(FameDuplicateEvent::FAME_DUPLICATE_UPDATE_PANEL);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, ACTIVITY, 1);
}

void FameDuplicateModel::addResults(const Value& points) {
    for (const Value& point : points.list()) {
        const FameDuplicateVO* const gate = getFameDuplicateVoByPointId(point["pointId"].asInt());
        if (!gate || gate->isCrossed) continue;
        const Ref<HeroPetVO> pet = adopt(point["userPetInf"]);
        saoDangResultData.push_back(
            {.show = pet ? 1 : 0, .awardPet = pet, .exp = expText(*gate), .tollGateName = gate->tollGateName()});
    }
}

std::string FameDuplicateModel::expText(const FameDuplicateVO& gate) const {
    std::string text;
    for (const HeroVo* const hero : heroModel->getChangZhangHeroArr()) {
        if (!text.empty()) text += ",";
        text += HtmlText::format(HtmlText::plain(hero->hero_name()), HeroQualityFlag::getColorByType(1), TEXT_SIZE) +
                HtmlText::format("经验+" + std::to_string(gate.heroExp()), EXP_COLOUR, TEXT_SIZE);
    }
    return text;
}

// Pets

HeroPetVO* FameDuplicateModel::adopt(const Value& pet) {
    if (!pet.has() || !StaticInfoManager::getInstance()->heroPetDataById(pet["petId"].asInt())) return nullptr;
    heroPetModel->addUserPet(Value::List{pet});
    return heroPetModel->getUserPetData(pet);
}

void FameDuplicateModel::request_receive_award(int pointId) {
    netCall(RemoteList::OPEN_FAME_DUPLICATE_AWARD_PET, bindToTheEnd(&FameDuplicateModel::onPet),
            {{"pointId", pointId}});
}

void FameDuplicateModel::onPet(const Value& reply) {
    if (!accepted(reply)) return;

    const HeroPetVO* const pet = adopt(reply["userPet"]);
    if (FameDuplicateVO* const gate = getFameDuplicateVoByPointId(reply["pointId"].asInt())) gate->guaranteedValue = 0;
    everywhere->raise(FameDuplicateEvent::Fame_Duplicate_Reward_Success, pet ? pet->pet_name : "");
}

}   // namespace zenka
