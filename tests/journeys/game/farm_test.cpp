// The farm, from the field in the town: something is planted, the pest is driven off, and the cat gets her ten fish.
#include "game/farm/fuzzletmodel.h"
#include "game/farm/plantmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/ui/featurewindows.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class NewPlantView;

class AtTheFarm : public PackageJourney {
protected:
    explicit AtTheFarm(ScreenSize screen = usualScreen()) : PackageJourney(screen) {}
    void open() {
        FeatureWindows::getInstance()->open<NewPlantView>();
        ASSERT_TRUE(reach("farmland"));
        wait(1.5);
    }
};

class OnAWideScreen : public AtTheFarm {
protected:
    OnAWideScreen() : AtTheFarm({1280, 720}) {}
};

TEST_F(AtTheFarm, ASeedGrowsAndIsHarvested) {
    comeHome();
    server->player([](server::Player& player) { player.give("1050001", 2); });
    restart();
    comeHome();
    open();
    picture("farm");
    PlantModel* const farm = model<PlantModel>();
    ASSERT_EQ(farm->getProceedPlant(), 0);
    tap("field1");
    wait(1.5);
    picture("seeds");
    tap("seed1050001");
    EXPECT_TRUE(until([&] { return farm->getProceedPlant() == 1; }, 10));
    tap("farmland");
    wait(1.5);
    picture("planted");
    ASSERT_TRUE(until([&] { return farm->getOKPlant() == 1; }, 8 * 3600));
    picture("ripe");
    tap("field1");
    EXPECT_TRUE(reach("收获"));
    EXPECT_EQ(farm->getOKPlant(), 0);
}

TEST_F(AtTheFarm, WhatGrewWhileTheDeviceSleptIsRipe) {
    comeHome();
    server->player([](server::Player& player) { player.give("1050001", 1); });
    restart();
    comeHome();
    open();
    tap("field1");
    wait(1.5);
    tap("seed1050001");
    PlantModel* const farm = model<PlantModel>();
    ASSERT_TRUE(until([&] { return farm->getProceedPlant() == 1; }, 10));
    tap("returnButton");   // while the planting still plays
    wait(1);
    turn(8 * 3600);   // the lid is closed
    EXPECT_EQ(farm->getOKPlant(), 1);
    open();
    tap("field1");
    EXPECT_TRUE(reach("收获")) << "and the server knows it, too";
}

TEST_F(AtTheFarm, WhatIsWateredStandsRipeAtOnce) {
    comeHome();
    server->player([](server::Player& player) { player.give("1050001"), player.give("1140001"); });
    restart();
    comeHome();
    open();
    tap("field1");
    wait(1.5);
    tap("seed1050001");
    PlantModel* const farm = model<PlantModel>();
    ASSERT_TRUE(until([&] { return farm->getProceedPlant() == 1; }, 10));
    wait(2);
    ASSERT_FALSE(shows("PlantRipeIcon"));
    farm->sendFertilize(1, 1140001);
    EXPECT_TRUE(reach("PlantRipeIcon", 5));
    picture("watered");
}

TEST_F(AtTheFarm, ThePestDropsASeedAndTheCatPaysForTenFish) {
    comeHome();
    open();
    const std::size_t kinds = model<BackpackModel>()->getSeedData().size();
    tap("yButton");
    wait(1.2);
    picture("driven");
    EXPECT_EQ(server->calls("devil!driveDevil").size(), 1u);
    EXPECT_GE(model<BackpackModel>()->getSeedData().size(), std::max<std::size_t>(kinds, 1));

    for (int fish = 1; fish <= 10; ++fish) {
        ASSERT_TRUE(until([&] { return model<FuzzletModel>()->cachedData()->isFeed; }, 10)) << fish;
        tap("feedButton");
        ASSERT_TRUE(until([&] { return model<FuzzletModel>()->cachedData()->feedCount == fish; }, 10)) << fish;
    }
    ASSERT_TRUE(until([&] { return model<FuzzletModel>()->cachedData()->style() == FuzzletVo::ASLEEP; }, 10));
    wait(1);
    picture("asleep");
    ASSERT_TRUE(reach("shouhuoButton", 90)) << "she wakes with something in her paws";
    const double gold = model<UserModel>()->userVo()->userMenoy;
    tap("shouhuoButton");
    EXPECT_TRUE(until([&] { return model<UserModel>()->userVo()->userMenoy > gold; }, 10));

    const auto fame = model<UserModel>()->userVo()->userFame;
    tap("feedButton");
    EXPECT_TRUE(until([&] { return model<FuzzletModel>()->cachedData()->feedCount == 1; }, 10));
    EXPECT_EQ(model<UserModel>()->userVo()->userFame, fame) << "she has paid for ten fish today";
}

TEST_F(AtTheFarm, ACatWhoWasRefusedAtFirstIsAskedForAgainByHerButton) {
    comeHome();
    server->refuse("fuzz!viewFuzzBeast", 1007);
    open();
    ASSERT_FALSE(model<FuzzletModel>()->cachedData());
    tap("feedButton");
    ASSERT_TRUE(until([&] { return model<FuzzletModel>()->cachedData(); }, 10));
    tap("feedButton");
    EXPECT_TRUE(until([&] { return model<FuzzletModel>()->cachedData()->feedCount == 1; }, 10));
}

TEST_F(OnAWideScreen, TheFarmStandsInTheMiddle) {
    comeHome();
    open();
    picture("farm");
}

}   // namespace zenka
