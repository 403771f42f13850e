// The farm's fields, and the pest that lives there.
#include "game/common/itemconsumeevent.h"
#include "game/farm/bugabooevent.h"
#include "game/farm/bugaboomodel.h"
#include "game/farm/newplantstartcommand.h"
#include "game/farm/plantboardevent.h"
#include "game/farm/plantmodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/town.h"
#include "tests/game/player/account.h"

namespace zenka {
namespace {

class Farm : public Account {
protected:
    Farm() {
        const int others = Object::living();
        fill(store->materialStaticInfoDic, &MaterialStaticInfo::item_id,
             "item_id,item_name,item_type,item_effect_value,z_price\n1120050,badge,7,,50\n1120121,swatter,7,,5\n"
             "1140002,bean cake,13,30,5\n");
        fill(store->fieldInfoDic, &FieldInfo::earth_id,
             "earth_id,need_props_count,add_profit,props_id\n1,0,0,1120050\n10,1,0,1120050\n11,1,10,1120050\n");
        before += Object::living() - others;   // the rows stay with the store

        root->map<ItemConusmerModel>();
        root->map<BugabooModel>();
        root->map<PlantModel>();
        farm = root->get<PlantModel>();
        pest = root->get<BugabooModel>();
        user->updateZMenoy(100, UserModel::SET);
        farm->getDataOver(readJson(R"({"leftFreeTimes": 2, "leftTimes": 0, "devilLevel": "4", "plant": [
            {"earthId": 1, "plantId": 51, "plantStatus": 0},
            {"earthId": "2", "plantId": 52, "plantStatus": "1", "plantEndTime": "3", "seedId": "1130001", "starlightId": 0},
            {"earthId": 3, "plantId": 53, "plantStatus": 1, "plantEndTime": 0, "seedId": 1130002},
            {"earthId": 99, "plantId": 54, "plantStatus": 0}]})"));
    }
    void TearDown() override {
        ear = nullptr;
        Account::TearDown();
    }

    std::string styles() const {
        std::string all;
        for (const auto& field : farm->fieldVector()) all += static_cast<char>('0' + field->style());
        return all;
    }
    FieldVo& field(int index) const { return *farm->getOneFieldByIndex(index); }

    PlantModel* farm;
    BugabooModel* pest;
    Ref<Ear> ear = make<Ear>();
};

class Clerk : public Object {   // notes what is to be paid for, and lets it pass
public:
    explicit Clerk(Context& root) { listen(root.everywhere, ItemConsumeEvent::ITEMCONSUME_EVENT, &Clerk::pass); }
    int asked = 0;
    bool always = false;

private:
    void pass(ItemConusemrVO& request) {
        ++asked, always = request.isPass;
        request.backFun(request.payparam);
    }
};

}   // namespace

TEST_F(Farm, FieldsRipenByTheSecond) {
    EXPECT_EQ(styles(), "123000000000000");
    EXPECT_EQ(pest->vo()->freeTimes, 2);
    EXPECT_EQ(pest->vo()->level, 4);

    ear->hear(root->everywhere, PlantDataEvent::MATURE_STATE_CHANGE_1, "grows");
    ear->hear(root->everywhere, PlantDataEvent::MATURE_STATE_CHANGE, "ripe");
    wait(5);
    EXPECT_EQ(styles(), "133000000000000");
    EXPECT_EQ(ear->heard, "grows grows ripe grows");
}

TEST_F(Farm, ASeedGrowsAndIsHarvested) {
    farm->sendPlant(1, 1130001);
    EXPECT_EQ(writeJson(server->sent), R"({"seedId":1130001,"plantId":51,"userId":7})");
    expectRefusal("11003");
    EXPECT_EQ(count("1130001"), 2);
    farm->sendPlant(1, 1130001);
    server->reply("11003", R"({"lastTime": 600})");
    EXPECT_EQ(field(1).timeMature(), 600);
    EXPECT_EQ(count("1130001"), 1);

    farm->sendFertilize(1, 1140002);
    server->reply("11004", "{}");
    EXPECT_EQ(field(1).add(), 30);
    ear->hear(root->everywhere, PlantDataEvent::MATURE_STATE_CHANGE, "ripe");
    farm->sendFertilize(1, 1140001);
    server->reply("11004", R"({"lastTime": 0})");
    EXPECT_EQ(field(1).style(), FieldVo::RIPE);
    EXPECT_EQ(ear->heard, "ripe") << "the town's sign hangs out";

    farm->sendGain(1);
    server->reply("11005", R"({"rewardId": 1, "itemCount": 70})");
    EXPECT_EQ(user->userVo()->userMenoy, 70);
    EXPECT_EQ(field(1).style(), FieldVo::EMPTY);
    EXPECT_FALSE(field(1).isUsedWater());
    farm->sendGain(3);
    server->reply("11005", R"({"rewardId": 1140002, "itemCount": 2, "itemType": 2, "userPackageId": 90})");
    EXPECT_EQ(count("1140002"), 2);
    EXPECT_FALSE(farm->isAnyPlantMature());
}

TEST_F(Farm, WhatRipensAtOnceCanBeHarvested) {
    farm->sendPlant(1, 1130001);
    server->reply("11003", R"({"lastTime": 0})");
    EXPECT_EQ(field(1).style(), FieldVo::RIPE);
}

TEST_F(Farm, TheFirstTenFieldsArePaidFor) {
    const auto clerk = make<Clerk>(*root);
    farm->sendOpenField(field(10));
    EXPECT_TRUE(clerk->always);
    server->reply("11008", R"({"plantId": 60, "payOmoney": 50})");
    EXPECT_EQ(field(10).style(), FieldVo::EMPTY);
    EXPECT_EQ(field(10).plantId, 60);
    EXPECT_EQ(user->userVo()->userZMenoy, 50);

    farm->sendOpenField(field(11));
    server->reply("11008", R"({"plantId": 61})");
    EXPECT_EQ(clerk->asked, 1);
    EXPECT_EQ(field(11).add(), 10);
}

TEST_F(Farm, AFriendsFieldsStayApart) {
    farm->sendEnterFriendPlant(8);
    server->reply("11007", R"({"plant": [{"earthId": 5, "plantId": 5, "plantStatus": 0}]})");
    EXPECT_EQ(styles(), "123000000000000");
    EXPECT_EQ(farm->friendfieldVector()[4]->style(), FieldVo::EMPTY);
}

TEST_F(Farm, TheWindowsWishesBecomeCommands) {
    root->command<NewPlantStartCommand>(root->here, PlantDataEvent::CLICK_OTHER, {.once = true});
    root->here->raise(PlantDataEvent::CLICK_OTHER);
    root->here->raise(PlantBoardEvent::PLANT, {.fieldId = 1, .itemId = 1130002});
    server->reply("11003", R"({"lastTime": 5})");
    root->here->raise(PlantBoardEvent::CLICKMATUREFIELD, 3);
    server->reply("11005", R"({"rewardId": 2, "itemCount": 4})");
    EXPECT_EQ(styles(), "221000000000000");
    EXPECT_EQ(user->userVo()->userScore, 4);
}

TEST_F(Farm, ADrivenPestDropsWhatItHasEaten) {
    ear->hear(root->everywhere, BugabooEvent::DRIVE_BUGABOO_ERROR, "refused");
    ear->hear(root->everywhere, BugabooEvent::BUGABOO_UPDATE, "driven");
    pest->requestDriveBugaboo(BugabooModel::DRIVE_METHOD_FREE);
    server->reply("13301", R"({"f": 1012})");
    EXPECT_EQ(pest->vo()->freeTimes, 2);

    const auto clerk = make<Clerk>(*root);
    pest->requestDriveBugaboo(BugabooModel::DRIVE_METHOD_INGOT);
    EXPECT_EQ(server->sent["driveType"], 2);
    server->reply("13301",
                  R"({"payOmoney": 5, "leftFreeTimes": 1, "seedList": ["1130001", 7], "isLvUp": "1", "seedbonus": [
        {"userPackageId": 34, "itemId": 1130001, "itemType": 5, "itemCount": 1}]})");
    EXPECT_EQ(user->userVo()->userZMenoy, 95);
    EXPECT_EQ(count("1130001"), 3);
    EXPECT_EQ(pest->vo()->seedList.size(), 1u);
    EXPECT_TRUE(pest->vo()->isLvUp);
    EXPECT_EQ(ear->heard, "refused driven");
}

}   // namespace zenka
