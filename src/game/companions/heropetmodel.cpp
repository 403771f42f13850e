#include "game/companions/heropetmodel.h"

#include "game/common/activityevent.h"
#include "game/common/heropetevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/usermevent.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/spending/jsandas.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/base/errors.h"

namespace zenka {

namespace {

enum Activity { XILIAN = 38, SECOND_SKILL = 39 };

// How many of the item a re-roll of the second skills costs: one more each time, and more for those that stay.
constexpr int FOR_EACH_KEPT = 5, DEAREST_REROLL = 9;

constexpr std::size_t EATEN_AT_ONCE = 6;

}   // namespace

// The pets

void HeroPetModel::addUserPet(const Value& rows, bool applyGrowth) {
    for (const Value& row : rows.list()) {
        if (!StaticInfoManager::getInstance()->heroPetDataById(row["petId"].asInt())) {   // the others still come
            writeTrace("the tables lack pet " + row["petId"].asText());
            continue;
        }
        HeroPetVO* const pet = getUserPetData(row);
        if (applyGrowth) pet->updateGrowValue(row["growValue"].asInt());
    }
    sort();
}

HeroPetVO* HeroPetModel::getUserPetData(const Value& row) {
    if (!row.has()) return nullptr;
    for (const auto& known : pets_)
        if (known->petId == row["petId"].asInt() && known->userPetId == row["userPetId"].asInt()) return known;

    const StaticInfoManager* const store = StaticInfoManager::getInstance();
    const auto pet = make<HeroPetVO>(store->heroPetDataById(row["petId"].asInt()));
    pet->updateData(row);
    if (HeroVo* owner = heroModel->getHeroByUserHeroId(pet->userHeroId)) owner->userPetId = pet->userPetId;
    if (const PetGrowStaticVO* growth = store->getPetGrowStaticVoByType(pet->type())) {
        pet->minGrowValue = growth->min;
        pet->maxGrowValue = growth->max;
    }
    pets_.push_back(pet);
    sort();
    return pet;
}

void HeroPetModel::removePetByUserPetId(int userPetId) {
    std::erase_if(pets_, [=](const auto& pet) { return pet->userPetId == userPetId; });
}

void HeroPetModel::sort() {
    std::ranges::stable_sort(pets_, std::ranges::greater(), [](const auto& pet) {
        return std::tuple(pet->isWorn(), pet->type(), pet->pet_current_Lv());
    });
}

HeroPetModel::Pets HeroPetModel::those(auto test) const {
    Pets found;
    for (const auto& pet : pets_)
        if (std::invoke(test, *pet)) found.push_back(pet);
    return found;
}

HeroPetModel::Pets HeroPetModel::petsHasOwnerData() const { return those(&HeroPetVO::isWorn); }
HeroPetModel::Pets HeroPetModel::noOwnerPetsData() const {
    return those([](const HeroPetVO& pet) { return !pet.isWorn(); });
}

HeroPetModel::Pets HeroPetModel::getEatingHeroPetDatas(const HeroPetVO* eater) const {
    return those([=](const HeroPetVO& pet) { return !pet.isWorn() && &pet != eater; });
}

HeroPetModel::Pets HeroPetModel::autoEatingPetData() const {
    Pets food = getEatingHeroPetDatas(currentPetData);
    std::ranges::reverse(food);
    food.resize(std::min(food.size(), EATEN_AT_ONCE));
    return food;
}

int HeroPetModel::getBagPetsTotalPageNum(bool unownedOnly) const {
    const int pets = static_cast<int>(unownedOnly ? noOwnerPetsData().size() : pets_.size());
    return std::max(1, (pets + Pet_Per_Page - 1) / Pet_Per_Page);
}

HeroPetModel::Pets HeroPetModel::getBagPetsInPage(bool unownedOnly) {
    if (petCurrentPage > getBagPetsTotalPageNum(unownedOnly)) petCurrentPage = 1;
    const Pets all = those([=](const HeroPetVO& pet) { return !unownedOnly || !pet.isWorn(); });
    const std::ptrdiff_t first = std::min<std::ptrdiff_t>((petCurrentPage - 1) * Pet_Per_Page, std::ssize(all));
    return {all.begin() + first, all.begin() + std::min(first + Pet_Per_Page, std::ssize(all))};
}

HeroPetVO* HeroPetModel::getCurrentHeroPet() const {
    return currentPetData ? currentPetData.get() : pets_.empty() ? nullptr : pets_.front().get();
}

void HeroPetModel::setHero(HeroVo* hero) {
    HeroTabBaseModel::setHero(hero);
    if (hero) currentPetData = nullptr;
}

// What a pet gives its hero

HeroPetVO* HeroPetModel::getPetDataByUserHeroId(int userHeroId) const {
    const auto pet = std::ranges::find(pets_, userHeroId, [](const auto& each) { return each->userHeroId; });
    return pet == pets_.end() ? nullptr : pet->get();
}

int HeroPetModel::getPetPropertiesAddition(int userHeroId, int value, int attribute) const {
    const HeroPetVO* const pet = getPetDataByUserHeroId(userHeroId);
    if (!pet) return value;

    constexpr std::int64_t WHOLE = 1000;
    const std::int64_t sum = std::int64_t{value} + pet->attribute(attribute) + pet->getSecondSkillAddition(attribute);
    return toInt(static_cast<double>(sum * (WHOLE + pet->getRaceSkillValueByType(attribute)) / WHOLE));
}

void HeroPetModel::changed(const EventName<>& event) { everywhere->raise(event); }

// Putting on and off

void HeroPetModel::setWorn(HeroPetVO& pet, int userHeroId) {
    if (HeroVo* before = heroModel->getHeroByUserHeroId(pet.userHeroId)) before->userPetId = HeroPetVO::NOBODY;
    pet.userHeroId = userHeroId;
    if (HeroVo* now = heroModel->getHeroByUserHeroId(userHeroId)) now->userPetId = pet.userPetId;
}

void HeroPetModel::take_on_pet(HeroVo* hero, const HeroPetVO* pet) {
    if (!hero || !pet) return;
    _hero = hero;
    netCall(RemoteList::PET_HERO_TAKE_ON, bindToTheEnd(&HeroPetModel::onTakenOn),
            {{"userHeroId", hero->userHeroId}, {"userPetId", pet->userPetId}});
}

void HeroPetModel::onTakenOn(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    const int hero = reply["userHeroId"].asInt();
    if (HeroPetVO* before = getPetDataByUserHeroId(hero)) setWorn(*before, HeroPetVO::NOBODY);
    const Pets chosen = those([&](const HeroPetVO& pet) {
        return pet.userPetId == reply["userPetId"].asInt() && pet.petId == reply["petId"].asInt();
    });
    HeroPetVO* const pet = chosen.empty() ? nullptr : chosen.front();
    if (pet) setWorn(*pet, hero);
    sort();
    everywhere->raise(HeroPetEvent::Pet_Take_On_Success, pet);
}

void HeroPetModel::take_off_pet(HeroVo* hero, const HeroPetVO* pet) {
    if (!hero || !pet) return;
    _hero = hero;
    netCall(RemoteList::PET_HERO_TAKE_OFF, bindToTheEnd(&HeroPetModel::onTakenOff),
            {{"userHeroId", hero->userHeroId}, {"userPetId", pet->userPetId}});
}

void HeroPetModel::onTakenOff(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    HeroPetVO* const pet = getPetDataByUserHeroId(reply["userHeroId"].asInt());
    if (pet && pet->userPetId == reply["userPetId"].asInt()) setWorn(*pet, HeroPetVO::NOBODY);
    if (_hero) _hero->userPetId = HeroPetVO::NOBODY;   // also of a pet that is unknown here
    sort();
    changed(HeroPetEvent::Pet_Take_Off_Success);
}

// Growth

void HeroPetModel::ingot_pet_xilian(int userPetId) {
    useIngot(Item_Id_Pet_XiLian, ItemConsumeType::petRefine, {{"userPetId", userPetId}},
             bind(&HeroPetModel::sendXiLian));
}
void HeroPetModel::sendXiLian(const Value& params) {
    netCall(RemoteList::PET_XILIAN, bindToTheEnd(&HeroPetModel::pet_xilian_back), params);
}

void HeroPetModel::pet_xilian_back(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    takePayment(reply);
    getUserPetData(reply)->updateGrowValue(reply["growValue"].asInt());
    changed(HeroPetEvent::Pet_Grow_Value_Change);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, XILIAN, 1);
}

void HeroPetModel::request_eating_pet(int userPetId, const std::string& deadPetIds) {
    netCall(RemoteList::PET_TUNSHI, bindToTheEnd(&HeroPetModel::onEaten, deadPetIds),
            {{"userPetId", userPetId}, {"deadPetIds", deadPetIds}});
}

void HeroPetModel::onEaten(const std::string& deadPetIds, const Value& reply) {
    HeroPetVO* const pet = judgeNetCallSuccess(reply) ? getCurrentHeroPet() : nullptr;
    if (!pet) return;

    const Value& grown = reply["petExp"];
    pet->pet_current_Exp = grown["exp"].asInt();
    pet->setLevel(grown["level"].asInt());
    for (const std::string& id : splitList(deadPetIds)) removePetByUserPetId(toInt(readNumber(id)));
    sort();
    updateAsset(-reply["money"].asInt());
    everywhere->raise(HeroPetEvent::Pet_Tunshi_Upgrade_Success, grown);
}

// Skills

void HeroPetModel::ingot_open_second_skill(int userPetId) {
    useIngot(Item_Id_Pet_Open_Second_Skill, ItemConsumeType::petOpenSecondSkill, {{"userPetId", userPetId}},
             bind(&HeroPetModel::sendOpenSecondSkill));
}
void HeroPetModel::sendOpenSecondSkill(const Value& params) {
    netCall(RemoteList::PET_OPEN_SECOND_SKILL, bindToTheEnd(&HeroPetModel::onSecondSkillOpen), params);
}

void HeroPetModel::onSecondSkillOpen(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    takePayment(reply);
    if (HeroPetVO* pet = getCurrentHeroPet()) pet->setPetSecondSkill(reply["skillList"]);
    changed(HeroPetEvent::Pet_Open_Second_Skill_Success);
}

void HeroPetModel::ingot_refresh_second_skill(int userPetId, const std::string& fixedSkillIndex) {
    const int kept = static_cast<int>(splitList(fixedSkillIndex).size());
    useIngot(Item_Id_Pet_Second_Skill_XiLian, ItemConsumeType::petResetSecondSkill,
             {{"userPetId", userPetId}, {"fixedSkillIndex", fixedSkillIndex}},
             bind(&HeroPetModel::request_refresh_second_skill),
             kept * FOR_EACH_KEPT + std::min(todaySkillXiLian, DEAREST_REROLL) + 1);
}
void HeroPetModel::request_refresh_second_skill(const Value& params) {
    netCall(RemoteList::PET_RESET_SECOND_SKILL, bindToTheEnd(&HeroPetModel::refresh_second_skill_back), params);
}

void HeroPetModel::refresh_second_skill_back(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    readResets(reply);
    takePayment(reply);
    if (HeroPetVO* pet = getCurrentHeroPet()) pet->setPetSecondSkill(reply["skillList"]);
    changed(HeroPetEvent::Pet_Refresh_Second_Skill_Success);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, SECOND_SKILL, 1);
}

void HeroPetModel::readResets(const Value& reply) {
    userModel->setFreeXilianTimes(reply["leftResetCount"].asInt());
    todaySkillXiLian = reply["resetOmoneyCount"].asInt();
}

void HeroPetModel::request_user_pet_operate_times() {
    netCall(RemoteList::PET_OPERATE_TIMES, bind(&HeroPetModel::onOperateTimes));
}

void HeroPetModel::onOperateTimes(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    readResets(reply);
    everywhere->raise(HeroPetEvent::Pet_User_Operate_times_back);
}

void HeroPetModel::ingot_active_pet_skill(int userPetId) {
    useIngot(Item_Id_Pet_Active_Skill, ItemConsumeType::petOpenRaceSkill, {{"userPetId", userPetId}},
             bind(&HeroPetModel::sendActiveSkill));
}
void HeroPetModel::sendActiveSkill(const Value& params) {
    netCall(RemoteList::PET_OPEN_RACE_SKILL, bindToTheEnd(&HeroPetModel::onRaceSkillOpen), params);
}

void HeroPetModel::onRaceSkillOpen(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    takePayment(reply);
    if (HeroPetVO* pet = getCurrentHeroPet()) pet->raceSkillOpen = 1;
    changed(HeroPetEvent::Pet_Open_Race_Skill_Success);
}

// Premium currency that was bought on the way

void HeroPetModel::request_buy_ingot_num() {
    netCall(RemoteList::Buy_Ingot_Request, bindToTheEnd(&HeroPetModel::onIngotsBought));
}

void HeroPetModel::onIngotsBought(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    jsAndAs->DeltaFuccessFun(reply["omoney"].asNumber(), reply["vip"].asInt(), 0);
    everywhere->raise(HeroPetEvent::Buy_Ingot_Success, reply["omoney"].asInt());
}

}   // namespace zenka
