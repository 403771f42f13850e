// The player's pets: what they add to a hero, and who wears them.
#include "game/common/heropetevent.h"
#include "game/common/itemconsumeevent.h"
#include "game/companions/heropetmodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/spending/jsandas.h"
#include "tests/game/player/account.h"

namespace zenka {
namespace {

class Pets : public Account {
protected:
    Pets() {
        add([&] {
            store->petStaticDatas =
                rows<PetStaticVO>("pet_id,pet_name,strength,agile,type,exp,race_skill,race_skill_type\n"
                                  "1,cricket,50,10,0,100,100,0\n2,lion,20,20,3,400,100,5\n3,crow,0,0,2,100,0,0\n");
            store->petSecondSkillStaticDatas =
                rows<PetSecondSkillStaticVo>("skill_id,attr_type,attr_value\n3,1,10\n7,0,5\n");
            fill(store->expInfoDic, &ExpInfo::level, "level,pet_exp\n1,10\n2,20\n3,30\n10,100\n");
            fill(store->materialStaticInfoDic, &MaterialStaticInfo::item_id,
                 "item_id,item_type,z_price\n1120136,4,5\n");
        });
        root->map<JsAndAs>();
        root->map<ItemConusmerModel>();
        root->map<HeroPetModel>();
        model = root->get<HeroPetModel>();
        model->addUserPet(readJson(R"([
            {"petId": 1, "userPetId": 101, "userHeroId": 21, "petLevel": 3, "petExp": 30, "growValue": 2, "strength": 30,
             "raceSkillOpen": 1, "petPs": {"1": [3, 7]}},
            {"petId": 2, "userPetId": 102, "userHeroId": -1, "petLevel": 2, "petPs": ""},
            {"petId": 3, "userPetId": 103, "userHeroId": 0, "petLevel": 40}])"));
    }
    std::string names(const HeroPetModel::Pets& pets) {
        std::string all;
        for (const HeroPetVO* pet : pets) all += pet->pet_name + " ";
        return all;
    }
    HeroPetVO* pet(int id) {
        for (const auto& each : model->userPetsData())
            if (each->userPetId == id) return each;
        return nullptr;
    }

    HeroPetModel* model;
};

TEST_F(Pets, AWornPetAddsItsPointsAndSkillsAndThenItsRaceSkillScalesTheWhole) {
    const struct {
        int hero, attribute, value, with;
    } cases[] = {{21, 1, 200, 269},   // (200 + 30 + 10 + 5) * 1.1
                 {21, 6, 200, 225},   // only the skill for all attributes
                 {11, 1, 200, 200},
                 {21, 99, 0, 5}};
    for (const auto& [hero, attribute, value, with] : cases)
        EXPECT_EQ(model->getPetPropertiesAddition(hero, value, attribute), with) << hero << " " << attribute;
    pet(101)->raceSkillOpen = 0;
    EXPECT_EQ(model->getPetPropertiesAddition(21, 200, 1), 245);
    EXPECT_EQ(heroes->getHeroByUserHeroId(21)->userPetId, 101);
}

TEST_F(Pets, APetGrowsWhenItsLevelRises) {
    HeroPetVO& cricket = *pet(101);
    EXPECT_EQ(cricket.eatingExp(), 100 + 10 + 20 + 30);
    cricket.setLevel(3), cricket.setLevel(2), cricket.setLevel(2);
    EXPECT_EQ(cricket.strength, 30) << "as the server has said";
    cricket.setLevel(10);
    EXPECT_EQ(cricket.strength, 70);
    EXPECT_EQ(cricket.agile, 30);
    EXPECT_EQ(cricket.pet_max_Exp, 100);
    cricket.setLevel(101);
    EXPECT_EQ(cricket.pet_max_Exp, 0);
}

TEST_F(Pets, AHeroWearsOnePetAndTheOneBeforeIsFreeAgain) {
    EXPECT_EQ(names(model->noOwnerPetsData()), "lion crow ");
    model->take_on_pet(heroes->getHeroByUserHeroId(21), pet(102));
    server->reply(RemoteList::PET_HERO_TAKE_ON, R"({"userHeroId": 21, "userPetId": 102, "petId": 2})");
    EXPECT_EQ(names(model->petsHasOwnerData()), "lion ");
    EXPECT_EQ(names(model->noOwnerPetsData()), "crow cricket ");
    EXPECT_EQ(heroes->getHeroByUserHeroId(21)->userPetId, 102);

    model->take_off_pet(heroes->getHeroByUserHeroId(21), pet(102));
    expectRefusal(RemoteList::PET_HERO_TAKE_OFF);
    EXPECT_TRUE(pet(102)->isWorn());
    model->take_off_pet(heroes->getHeroByUserHeroId(21), pet(102));
    server->reply(RemoteList::PET_HERO_TAKE_OFF, R"({"userHeroId": 21, "userPetId": 102})");
    EXPECT_EQ(names(model->noOwnerPetsData()), "lion crow cricket ");
    EXPECT_EQ(heroes->getHeroByUserHeroId(21)->userPetId, HeroPetVO::NOBODY);
}

TEST_F(Pets, APetThatTheTablesLackKeepsNoOtherAway) {
    model->addUserPet(
        readJson(R"([{"petId": 99, "userPetId": 104}, {"petId": 1, "userPetId": 105, "userHeroId": -1}])"));
    EXPECT_EQ(pet(104), nullptr);
    EXPECT_NE(pet(105), nullptr);
    expectedTrace = {"the tables lack pet 99"};
}

TEST_F(Pets, WhatWasDevouredIsGoneAndARewardBringsNoPetTwice) {
    user->updateMenoy(500, UserModel::SET);
    model->currentPetData = pet(102);
    EXPECT_EQ(names(model->autoEatingPetData()), "crow ");
    model->request_eating_pet(102, "103");
    server->reply(RemoteList::PET_TUNSHI, R"({"petExp": {"exp": 4, "level": 3}, "money": 200})");
    EXPECT_EQ(pet(103), nullptr);
    EXPECT_EQ(pet(102)->pet_current_Lv(), 3);
    EXPECT_EQ(user->userVo()->userMenoy, 300);

    model->addUserPet(readJson(R"([{"petId": 2, "userPetId": 102, "growValue": 7}])"), true);
    EXPECT_EQ(model->userPetsData().size(), 2u);
    EXPECT_EQ(pet(102)->strength, 7 * 3 + 20);
}

TEST_F(Pets, EachReRollOfSecondSkillsCostsMoreAndKeptOnesMoreStill) {
    class Till : public Object {
    public:
        explicit Till(Object* everywhere) { listen(everywhere, ItemConsumeEvent::ITEMCONSUME_EVENT, &Till::note); }
        int count = 0;

    private:
        void note(const ItemConusemrVO& request) { count = request.itemCount; }
    };
    const auto till = make<Till>(root->everywhere.get());
    const struct {
        int today;
        const char* kept;
        int count;
    } cases[] = {{0, "", 1}, {3, "", 4}, {12, "0,2", 20}};
    for (const auto& [today, kept, count] : cases) {
        model->todaySkillXiLian = today;
        model->ingot_refresh_second_skill(101, kept);
        EXPECT_EQ(till->count, count) << today << kept;
    }
}

}   // namespace
}   // namespace zenka
