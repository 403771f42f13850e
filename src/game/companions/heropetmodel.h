// The player's pets: each hero can wear one. The login and rewards bring them; the hero screen shows the worn one.
// Devouring, skills and re-rolls act on the pet that currentPetData names.
#pragma once

#include "game/player/herobonus.h"
#include "game/player/heropetvo.h"
#include "game/player/herotabbasemodel.h"
#include "game/player/progress.h"

namespace zenka {

class JsAndAs;

class HeroPetModel : public HeroTabBaseModel, public IPetBonus, public IHeroPets {
public:
    static constexpr int Pet_Per_Page = 18;
    static constexpr const char *Item_Id_Pet_XiLian = ItemId::GROWTH_BRUSH,
                                *Item_Id_Pet_Open_Second_Skill = ItemId::PET_SKILL_BOOK,
                                *Item_Id_Pet_Active_Skill = ItemId::FAMILY_LETTER,
                                *Item_Id_Pet_Second_Skill_XiLian = ItemId::FORGETTING_WATER;
    using Pets = std::vector<HeroPetVO*>;

    // The server's records. A pet that is known already keeps its own.
    void addUserPet(const Value& rows, bool applyGrowth = false) override;
    HeroPetVO* getUserPetData(const Value& row);   // none for nothing
    void removePetByUserPetId(int userPetId);

    HeroPetVO* getPetDataByUserHeroId(int userHeroId) const;
    int getPetPropertiesAddition(int userHeroId, int value, int attribute) const override;

    // Worn ones first, then by type and level, the highest first.
    const std::vector<Ref<HeroPetVO>>& userPetsData() const { return pets_; }
    Pets petsHasOwnerData() const;
    Pets noOwnerPetsData() const;
    Pets getEatingHeroPetDatas(const HeroPetVO* eater) const;
    Pets autoEatingPetData() const;   // up to six, the least first

    int petCurrentPage = 1;
    int getBagPetsTotalPageNum(bool unownedOnly = true) const;
    Pets getBagPetsInPage(bool unownedOnly = true);

    Ref<HeroPetVO> currentPetData;
    HeroPetVO* getCurrentHeroPet() const;   // the first one if none is chosen
    void setHero(HeroVo* hero) override;
    int todaySkillXiLian = 0;   // re-rolls of second skills that were paid for today

    void take_on_pet(HeroVo* hero, const HeroPetVO* pet);
    void take_off_pet(HeroVo* hero, const HeroPetVO* pet);
    void request_eating_pet(int userPetId, const std::string& deadPetIds);   // "3,8"
    void request_user_pet_operate_times();
    void request_buy_ingot_num();
    void ingot_pet_xilian(int userPetId);
    void ingot_open_second_skill(int userPetId);
    void ingot_refresh_second_skill(int userPetId, const std::string& fixedSkillIndex);   // places to keep, "0,2"
    void request_refresh_second_skill(const Value& params);
    void ingot_active_pet_skill(int userPetId);

private:
    Pets those(auto test) const;
    void sort();
    void changed(const EventName<>& event);
    void readResets(const Value& reply);
    void setWorn(HeroPetVO& pet, int userHeroId);

    void sendXiLian(const Value& params);
    void sendOpenSecondSkill(const Value& params);
    void sendActiveSkill(const Value& params);

    void onTakenOn(const Value& reply);
    void onTakenOff(const Value& reply);
    void onEaten(const std::string& deadPetIds, const Value& reply);
    void pet_xilian_back(const Value& reply);
    void onSecondSkillOpen(const Value& reply);
    void refresh_second_skill_back(const Value& reply);
    void onRaceSkillOpen(const Value& reply);
    void onOperateTimes(const Value& reply);
    void onIngotsBought(const Value& reply);

    std::vector<Ref<HeroPetVO>> pets_;
    Inject<JsAndAs> jsAndAs;
};

}   // namespace zenka
