// Heroes: what they can do, in which order they stand, and what changes them.
#include "game/player/attributehelp.h"
#include "game/player/herobonus.h"
#include "tests/game/player/account.h"

namespace zenka {

// Lists the heroes by userHeroId, the number of the single hero, since several heroes can share a
// heroId.
std::string orderOf(const HeroModel::Heroes& heroes) {
    std::string order;
    for (const auto& hero : heroes) order += std::to_string(hero->userHeroId) + " ";
    return order;
}

TEST_F(Account, AHeroIsWhatItsRowItsLevelAndItsOwnThingsMakeOfIt) {
    // A reference is enough for the whole test: the values are worked out when they are asked for,
    // so the change of equipment below shows in it.
    const HeroVo& lead = *heroes->getMainHeroVo();

    // 10 + 2 levels of 2.5, a sword of 105 with 15 % more and a ruby, 20 trained, souls of 1 and 2: 165. All five are
    // trained to 20, which adds 4; the star adds 1.5.
    EXPECT_EQ(lead.strength(), 170);
    EXPECT_EQ(lead.agile(), 8 + 2 + 30 + 4);
    EXPECT_EQ(lead.wisdom(), 6 + 1 + 40 + 4);
    // Attack starts from the strength of 170, so whatever raises strength raises attack as well.
    EXPECT_EQ(lead.gongji(), 170 + 55 + 9 + 3) << "the sword's own attack, the fairy, the star";
    EXPECT_EQ(lead.gongjisudu(), 20 + 5 + 2);
    EXPECT_EQ(lead.wufang(), 170);
    // 237, 44 and 51 are the attack, agility and wisdom from above. The sum is 477, times 1.25
    // makes 596.25, and the fraction is cut.
    EXPECT_EQ(heroes->getDefenceValue(), 596) << "(237 + 44 + 51 + 60 + 79 + 2 * 27 - 48) * 1.25";

    // An empty id takes off what is in slot 1. What remains is 15 + 20 + 3 + 4 + 1.5 = 43.5, cut
    // to 43, so the ruby goes together with the sword.
    heroes->updateHeroEquip(11, "", 1);
    EXPECT_EQ(lead.strength(), 43);
    EXPECT_EQ(lead.hero_name(), "小明");
    EXPECT_EQ(lead.heroInfo()->hero_name, "lead") << "other players have such a hero, too";
    EXPECT_EQ(user->userVo()->sexHero, 1);
}

// Every feature that makes heroes stronger, with amounts that cannot be mistaken for each other.
class EveryBonus : public Object, public IMedalBonus, public ITotemBonus, public IBeastBonus, public IPetBonus {
public:
    EveryBonus() { beast_->strength = 1000; }

private:
    int getMedalTypeValue(int type, const HeroVo::Medals& medals) const override {
        return type == 1 ? medals[0][0] : 0;
    }
    double getTotemVoAttribute(int, const std::string& attribute) const override {
        // The fraction is there on purpose: only 10 of the 10.9 may arrive in the attack.
        return attribute == "attack" ? 10.9 : 0;
    }
    int reached(int) const override { return 0; }
    const BeastInfo* getPetInfo() const override { return beast_; }
    int getPetSecondAttribute(int type) const override { return type == 1 ? 100 : 0; }
    // The result replaces the value instead of being added to it. For attribute 6, the attack, it
    // is twice the value; the others pass unchanged.
    int getPetPropertiesAddition(int, int value, int attribute) const override {
        return attribute == 6 ? 2 * value : value;
    }

    const Ref<BeastInfo> beast_ = make<BeastInfo>();
};

TEST_F(Account, OtherFeaturesAddToAHeroAndTheBeastOnlyToTheLineUp) {
    HeroVo& lead = *heroes->getMainHeroVo();
    // Making the object is enough for the heroes to count it, and they do so from the next
    // question on.
    const auto bonus = make<EveryBonus>();

    EXPECT_EQ(lead.strength(), 170 + 1 + 1000);
    // The doubling comes last and takes in the sum of all the others.
    EXPECT_EQ(lead.gongji(), 2 * (1171 + 55 + 9 + 3 + 10 + 100));
    // Place 0 is outside the line-up. The 1000 of the beast and the 100 of the pet fall away,
    // while medal, altar and the doubling stay.
    lead.fieldNum = 0;
    EXPECT_EQ(lead.strength(), 170 + 1);
    EXPECT_EQ(lead.gongji(), 2 * (171 + 55 + 9 + 3 + 10));
}

TEST_F(Account, AnotherPlayersHeroesAreAsDeliveredAndLeaveOnesOwnAlone) {
    // The flag true marks the heroes as someone else's: their values are taken from the reply and
    // not worked out from level and things. Only the first has range and defence, yet both are
    // worth the same below.
    const auto others = heroes->parseHeroData(readJson(R"([{"id": 1, "heroId": 1001, "level": 9, "fieldNum": 1,
        "heroName": "小红", "attack": 100, "hitRatio": 50, "critDamage": 20, "reduceDef": 10, "critRatio": 30,
        "attackSpeed": 40, "attackRange": 70, "defense": 6}, {"id": 2, "heroId": 1101, "level": 9, "fieldNum": 2,
        "attack": 100, "hitRatio": 50, "critDamage": 20, "reduceDef": 10, "critRatio": 30, "attackSpeed": 40}])"),
                                              true);

    EXPECT_EQ(others[0]->hero_name(), "小红");
    EXPECT_EQ(others[0]->gongjifangwei(), 70);
    EXPECT_EQ(others[0]->fafang(), 6);
    // The running total is cut each time: 302.5 becomes 302, and 302 + 302.5 = 604.5 becomes 604.
    // Cutting once at the end would give 605.
    EXPECT_EQ(HeroModel::getDefenceValue(others), 604) << "302.5 each, cut after each hero";
    // The reply must not get into the player's own list or name, although its first hero has the
    // heroId of the player's leader.
    EXPECT_EQ(heroes->starArr().size(), 3u);
    EXPECT_EQ(user->userVo()->userName, "小明");
}

TEST_F(Account, TheLineUpStandsFirstAndThenTheMostExperienced) {
    EXPECT_EQ(orderOf(heroes->starArr()), "11 22 21 ") << "of two with equal experience the better quality";

    // The two begin with equal experience, so 199 more already puts 21 ahead, but the list is left
    // as it is until the level changes.
    heroes->heroGetExpByUserHeroId(21, 199, 2);
    EXPECT_EQ(orderOf(heroes->starArr()), "11 22 21 ") << "only a new level sorts";
    heroes->heroGetExpByUserHeroId(21, 0, 3);
    EXPECT_EQ(orderOf(heroes->starArr()), "11 21 22 ");

    // Whoever the reply does not name loses the place. Hero 11 falls to 0 and goes behind the
    // line-up, even as the main hero.
    heroes->saveFomation(
        readJson(R"({"embattle": [{"userHeroId": 22, "fieldNum": 1}, {"userHeroId": 21, "fieldNum": 5}]})"));
    EXPECT_EQ(orderOf(heroes->starArr()), "22 21 11 ");
    EXPECT_EQ(heroes->getMainHeroVo()->fieldNum, 0);

    heroes->addFirstStar(store->heroInfoDic[1101], 23);
    EXPECT_EQ(heroes->getHeroByUserHeroId(23)->heroSkill->skill_fieldNum, 1);
}

TEST_F(Account, AHeroOrAFairyThatTheTablesLackIsLeftOut) {
    // An unknown hero is dropped as a whole, while an unknown fairy only leaves its place empty
    // and its hero stays.
    heroes->updateHeroData(readJson(R"([{"id": 1, "heroId": 9999},
        {"id": 2, "heroId": 1101, "level": 1, "fairyLoad": [{"id": 1, "fairyId": 9999, "fairyExp": 3}]}])"));
    EXPECT_EQ(orderOf(heroes->starArr()), "2 ");
    EXPECT_FALSE(heroes->starArr()[0]->heroFairyInfo[0]);
    expectedTrace = {"the tables lack hero 9999"};
}

TEST_F(Account, EquipmentChangesHandsOnlyWhenTheServerAgrees) {
    // Type 2 belongs to slot 1 of heroEquip, as the slots count from 0.
    heroes->takeOnEquip(21, 2102, "32", {}, 2);
    EXPECT_EQ(server->sent["equipmentType"].asInt(), 2);
    server->reply(RemoteList::HERO_ON_EQUIP, R"({"f": 7})");
    EXPECT_EQ(heroes->getHeroByUserHeroId(21)->heroEquip[1], "");

    heroes->takeOnEquip(21, 2102, "32", {}, 2);
    server->reply(RemoteList::HERO_ON_EQUIP, "{}");
    EXPECT_EQ(heroes->getHeroByUserHeroId(21)->heroEquip[1], "32");

    // A second piece of the same type makes the next call an exchange instead of a first putting
    // on.
    bag->insetItemIntoBag(BackpackModel::makeReward({{"userPackageId", 36}, {"itemId", "2102"}, {"itemType", 1}}));
    heroes->takeOnEquip(21, 2102, "36", {}, 2);
    server->reply(RemoteList::HERO_ON_EQUIP, "{}");
    // Only what nobody wears is listed, so 36 is absent. The assertion guards the access to the
    // first element.
    ASSERT_EQ(bag->getEquipByType(2).size(), 1u);
    EXPECT_EQ(bag->getEquipByType(2)[0]->itemSoleId, "32") << "the one before lies in the bag again";
}

TEST_F(Account, ALevelIsWhatAllExperienceAddsUpTo) {
    EXPECT_EQ(HeroExpHelp::getTotalExpByLevel(1), 0u);
    EXPECT_EQ(HeroExpHelp::getTotalExpByLevel(3), 300u);
    EXPECT_EQ(HeroExpHelp::getLevelByTotalExp(0), 1u);
    // The total of a level is its first point: 300 is already level 3 and 299 still level 2.
    EXPECT_EQ(HeroExpHelp::getLevelByTotalExp(299), 2u);
    EXPECT_EQ(HeroExpHelp::getLevelByTotalExp(300), 3u);
    // Beyond the end of the table the last known value is repeated instead of reading outside it.
    EXPECT_EQ(HeroExpHelp::getNextExpByLevel(2'000'000'000), HeroExpHelp::getNextExpByLevel(5))
        << "a newer server may know more levels";
}

}   // namespace zenka
