// The workshop: what a hero wears is made better, exchanged and taken off.
#include "game/common/wiringhelper.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class TheWorkshop : public PackageJourney {
protected:
    using PackageJourney::PackageJourney;

    static const EquipmentVo* weapon() {
        const auto& heroes = WiringHelper::getInstance()->getModel<HeroModel>()->starArr();
        return dynamic_cast<EquipmentVo*>(BackpackModel::getBagItemVo(heroes.front()->heroEquip[0]));
    }
};

TEST_F(TheWorkshop, WhatAHeroWearsIsMadeBetterAndTakenOff) {
    comeHome();
    tap("newBtn_btnDeploy");
    ASSERT_TRUE(reach("heroUpdateButton"));
    wait(1);
    tap("slot1");
    wait(1);
    picture("weapon");
    const EquipmentVo* const before = weapon();
    ASSERT_TRUE(before);
    const int level = before->itemInfo()->equipment_level;
    tap("smallQianghuaButton");
    EXPECT_TRUE(reach("强化成功"));
    wait(0.2);
    picture("strengthened");
    EXPECT_EQ(weapon()->itemInfo()->equipment_level, level + 1);
    wait(2);

    tap("smallChangeButton");
    wait(1);
    picture("others");
    tap("白银家伙");
    EXPECT_TRUE(until([&] { return weapon() && weapon() != before; }));
    EXPECT_EQ(before->userHeroId, 0);
    wait(1);
    picture("exchanged");

    tap("smallXiechuButton");
    EXPECT_TRUE(until([&] { return !weapon(); }));
    wait(1);
    picture("bare");
}

TEST_F(TheWorkshop, APieceIsStrengthenedUntilItRisesInRank) {
    comeHome();
    tap("newBtn_btnQianghua");
    ASSERT_TRUE(reach("middleQianghua"));
    wait(1.5);
    picture("screen");
    tap("middleQianghua");
    EXPECT_TRUE(until([&] { return server->calls("mania!equipmentUpLevel").size() == 1; }));
    wait(0.3);
    picture("screen-strengthened");
    tap("piece2");
    wait(0.5);
    picture("screen-second");
    tap("returnButton");
    EXPECT_TRUE(until([&] { return !shows("middleQianghua"); }));
}

} // namespace zenka
