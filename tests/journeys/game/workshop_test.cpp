// The workshop: what a hero wears is made better, exchanged and taken off.
#include "game/common/sys.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/ui/apps.h"
#include "game/workshop/equipmentdetailwindow.h"
#include "tests/journeys/game/package.h"
#include "tests/support/written.h"

namespace zenka {

class TheWorkshop : public PackageJourney {
protected:
    explicit TheWorkshop(ScreenSize screen = usualScreen()) : PackageJourney(screen) {}

    // In the town, with as many stages behind him, and guide steps
    void comeHomeFrom(int stage, const std::string& steps) {
        server->player([&](server::Player& player) {
            player.info().set("huntInfo", stage);
            player.info().set("guideStep", steps);
        });
        restart();
        comeHome();
    }
    void openWeapon() {
        tap("newBtn_btnDeploy");
        ASSERT_TRUE(reach("heroUpdateButton"));
        wait(1);
        tap("slot1");
        wait(1);
    }
    static const EquipmentVo* weapon() {
        const auto& heroes = model<HeroModel>()->starArr();
        return dynamic_cast<EquipmentVo*>(BackpackModel::getBagItemVo(heroes.front()->heroEquip[0]));
    }
};

class TheWideWorkshop : public TheWorkshop {
protected:
    TheWideWorkshop() : TheWorkshop({1280, 720}) {}
};

TEST_F(TheWorkshop, WhatAHeroWearsIsMadeBetterAndTakenOff) {
    comeHome();
    openWeapon();
    picture("weapon");
    const EquipmentVo* const before = weapon();
    ASSERT_TRUE(before);
    const int level = before->itemInfo()->equipment_level;
    tap("smallQianghuaButton");
    EXPECT_TRUE(reach("强化成功"));
    wait(0.2);
    picture("strengthened");
    EXPECT_EQ(written(weapon()->itemInfo()).equipment_level, level + 1);
    wait(2);

    tap("smallChangeButton");
    wait(1);
    picture("others");
    tap("白银家伙");
    EXPECT_TRUE(until([&] { return weapon() && weapon() != before; }));
    EXPECT_EQ(before->userHeroId, 0);
    wait(1);
    picture("exchanged");

    const int most = model<UserModel>()->userVo()->userLv + 5;
    written(weapon()->itemInfo()).equipment_level = most;
    tap("smallQianghuaButton");
    EXPECT_TRUE(reach("已达到强化上限，继续强化请提升战队等级"));
    EXPECT_EQ(server->calls("mania!equipmentUpLevel").size(), 1u);

    tap("smallXiechuButton");
    EXPECT_TRUE(until([&] { return !weapon(); }));
    wait(1);
    picture("bare");
}

TEST_F(TheWorkshop, AWayThatIsNotOpenYetLeavesHimWhereHeIs) {
    comeHome();
    server->player([](server::Player& player) {
        const Value bag = player.bag();
        for (const Value& piece : bag.list())
            if (piece["itemId"] == 2110500) piece.set("itemId", 2110605);   // it lacks a powder that lies far ahead
    });
    restart();
    comeHome();
    openWeapon();
    tap("0/22");
    wait(1);
    tap("qianWangHuoQuBtn");
    EXPECT_TRUE(reach("旧货山"));
    wait(1);
    picture("closedway");
    EXPECT_TRUE(shows("0/22"));
}

TEST_F(TheWorkshop, APieceIsStrengthenedUntilItRisesInRank) {
    comeHome();
    tap("newBtn_btnQianghua");
    ASSERT_TRUE(reach("middleQianghua"));
    wait(1.5);
    picture("screen");
    for (int level = 1; level <= 5; ++level) {
        tap("middleQianghua");
        EXPECT_TRUE(until([&] { return written(weapon()->itemInfo()).equipment_level == level; }));
        wait(0.3);
        if (level == 1) picture("screen-strengthened");
    }
    ASSERT_TRUE(reach("smallShenjieButton1"));
    wait(1);
    picture("screen-rank");
    tap("piece2");
    wait(0.5);
    picture("screen-second");
    tap("returnButton");
    EXPECT_TRUE(until([&] { return !shows("middleQianghua"); }));
}

TEST_F(TheWorkshop, AWornPieceHasATabForGemsOnceTheGuideSpeaksOfThemAndLaterOneForGilding) {
    comeHome();
    comeHomeFrom(13, "1,2,3,4,5,6,7,8,9,10,11,12,13,14");
    openWeapon();
    EXPECT_TRUE(shows("smallQianghuaButton"));
    EXPECT_FALSE(shows("stepsTab") || shows("gemsTab") || shows("gildTab"));
    picture("before");

    comeHomeFrom(14, "1,2,3,4,5,6,7,8,9,10,11,12,13,14");
    ASSERT_TRUE(reach("满满一屉宝石"));
    wait(1);
    picture("scene");
    tap("GuDialog");
    openWeapon();
    EXPECT_FALSE(shows("gildTab"));
    picture("gems-only");
    tap("gemsTab");
    tap("hole1");
    wait(1);
    tap("LV1");
    EXPECT_TRUE(until([] { return weapon()->equipHoleObj.contains("1"); }));

    comeHomeFrom(46, "1,2,3,4,5,6,7,8,9,10,11,12,13,14,15,16,17,18,19,20,21,22,23,24");
    openWeapon();
    tap("gildTab");
    tap("bigDujinButton");
    EXPECT_TRUE(until([] { return weapon()->starlevel == 1; }));
}

TEST_F(TheWorkshop, GemsAreSetAndAPieceIsGilded) {
    comeHome();
    openWeapon();
    const EquipmentVo* const piece = weapon();
    tap("gildTab");
    wait(0.3);
    picture("gild");
    tap("bigDujinButton");
    EXPECT_TRUE(until([&] { return piece->starlevel == 1; }));
    EXPECT_TRUE(reach("用掉了背包里的镀金粉×2"));
    wait(1.5);
    tap("gemsTab");
    wait(0.3);
    picture("gems");

    const std::size_t before = piece->equipHoleObj.size();
    tap("yijiantihuanButton");
    EXPECT_TRUE(until([&] { return piece->equipHoleObj.size() > before; }));
    wait(1.5);
    picture("gems-set");   // the page stays
    tap("upgradeGem");
    EXPECT_TRUE(reach("宝石升级成功"));
    wait(2);
    tap("hole1");
    wait(1);
    picture("gem");
    tap("bigXueChu");
    EXPECT_TRUE(until([&] { return !piece->equipHoleObj.contains("1"); }));
    wait(1);

    tap("hole1");
    wait(1);
    picture("gems-that-fit");
}

TEST_F(TheWorkshop, TheHoleOnTheBackTakesAGemOnceAllOthersAreFull) {
    comeHome();
    server->player([](server::Player& player) {
        const Value heroes = player.heroes(), bag = player.bag();
        for (const Value& piece : bag.list())
            if (piece["userHeroId"] == heroes.list()[0]["id"] && piece["itemId"].asInt() / 10'000 == 211) {
                piece.set("itemId", 2110700);
                piece.set("ps", {{"1002", "1,1020501;2,1020101;3,1020401;4,1020301;5,1021001"}});
            }
        player.give(1020201), player.give(1021101);
    });
    restart();
    comeHome();
    openWeapon();
    tap("gemsTab");
    tap("hole7");
    EXPECT_TRUE(reach("需要镶嵌满其他宝石孔"));
    for (const char* hole : {"6", "7"}) {
        wait(1);
        tap(std::string("hole") + hole);
        wait(1);
        tap("LV1");
        EXPECT_TRUE(until([&] { return weapon()->equipHoleObj.contains(hole); })) << hole;
    }
}

TEST_F(TheWideWorkshop, StandsInTheMiddle) {
    comeHome();
    tap("newBtn_btnQianghua");
    ASSERT_TRUE(reach("middleQianghua"));
    wait(1.5);
    picture("screen");
    tap("returnButton");
    wait(1);

    auto* const piece = const_cast<EquipmentVo*>(weapon());
    EquipmentDetailWindow* const window = SYS::apps->addChild(make<EquipmentDetailWindow>());
    piece->setItemStaticId("2110505");
    window->resetEquip(piece);
    window->showFromRight();
    wait(1);
    EXPECT_TRUE(shows("bigShenjieButton"));
    picture("rank");
    piece->setItemStaticId("2160100");
    mayDiffer = {"piece ", "slot ", "shown fight value"};
    window->resetEquip(piece);
    wait(0.3);
    EXPECT_TRUE(shows("middleTihuan"));
    picture("wings");
}

}   // namespace zenka
