// The elite stages: which are open, what a sweep brings, and the paid reset of a chapter.
#include "game/campaign/topfightmodel.h"
#include "game/common/itemconsumeevent.h"
#include "game/common/topfightdataevent.h"
#include "tests/game/campaign/campaignaccount.h"
#include "tests/support/written.h"

namespace zenka {

namespace {

class TopFight : public CampaignAccount {
protected:
    TopFight() {
        add([&] {
            store->topFightVOVet = rows<TopFightVO>("point_id,map_id,chapter_id,relate_point_id,chapter_name\n"
                                                    "1,10001,1,3,one\n2,10002,1,4,one\n3,10003,3,9,three\n");
            store->ResttopFightVOVet =
                rows<ResetTopFightVO>("reset_count,item_ids,item_numbers\n1,1120001,1\n2,1120001,2\n");
            store->WuPinFightVOVet = rows<WuPinTopFightVO>("point_id,item_id,item_count\n2,1120001,1\n2,1120055,3\n");
            fill(store->vipInfoDic, &VipInfo::id, "id,vip0,vip1\n37,2,3\n");
        });
        root->map<TopFightModel>();
        elite = root->get<TopFightModel>();
    }
    std::string states() const {
        std::string all;
        for (const int map : {10001, 10002, 10003}) all += std::to_string(elite->getTopFightVO(map)->staticType);
        return all;
    }
    TopFightModel* elite;
};

class Payer : public Object {   // agrees to everything
public:
    explicit Payer(Object* everywhere) { listen(everywhere, ItemConsumeEvent::ITEMCONSUME_EVENT, &Payer::pay); }
    int asked = 0;

private:
    void pay(ItemConusemrVO& request) { asked = request.itemCount, request.backFun(request.payparam); }
};

}   // namespace

TEST_F(TopFight, StagesOpenWithTheCampaignAndOneAfterAnother) {
    begin(3);
    elite->parsePassPointType(readJson(R"({"pointid": 0, "pointlist": {"1": {"v": 1, "b": 1}}})"));
    EXPECT_EQ(states(), "000") << "nothing was won yet, whatever else is told";
    elite->parsePassPointType(
        readJson(R"({"pointid": 1, "pointlist": {"1": {"v": 2, "b": 1}}, "charterlist": {"1": 1}})"));
    elite->initData();
    EXPECT_EQ(states(), "200");
    pass(4);
    elite->initData();
    EXPECT_EQ(states(), "210");

    const auto& chapters = elite->TopFightListVOVet();
    ASSERT_EQ(chapters.size(), 2u);
    EXPECT_EQ(chapters[1]->indexID, 3);
    EXPECT_EQ(chapters[0]->restNum, 1);
    const TopFightVO& second = *elite->getTopFightVO(10002);
    EXPECT_TRUE(second.getParentOK());
    EXPECT_FALSE(second.getCanSaodang());
    EXPECT_EQ(second.itemvet.size(), 2u);

    elite->resetAllDataFun();
    EXPECT_EQ(states(), "110");
    EXPECT_EQ(chapters[0]->restNum, 0);
    EXPECT_TRUE(elite->getTopFightVO(10001)->getCanSaodang());
}

TEST_F(TopFight, ASweepIsBookedOnceAndSoldThingsStayOutOfTheBag) {
    elite->parsePassPointType({});
    written(user->userVo()).physicalMax = 200;
    user->updatePhysical(100);
    const std::string battles = R"("pointList": [
        {"pointId": 10001, "money": 30, "addHeroExp": 9, "heroExpList": [{"userHeroId": 11, "exp": 90, "level": 4}, {"userHeroId": 99}],
         "addPackageList": [{"itemId": "1120001", "userPackageId": 34, "itemCount": 2, "itemType": 4}]}, {"pointId": 10002}])";
    for (const auto& [sold, inBag] : {std::pair(1, 3), std::pair(0, 5)}) {
        elite->sendShaoDangFun(1, sold ? TopFightModel::SELL : TopFightModel::KEEP);
        server->reply(RemoteList::TOPFIGHT_SHAODANG, R"({"exp": 5, "level": 3, "money": 700, "phy": 88, "isSale": )" +
                                                         std::to_string(sold) + "," + battles + "}");
        EXPECT_EQ(count("1120001"), inBag) << "a row of the bag is no item, even if the numbers meet";
    }
    EXPECT_EQ(states(), "220") << "whether its window is still open or not";
    EXPECT_EQ(count("1130001"), 2);
    EXPECT_EQ(user->userVo()->userMenoy, 700);
    EXPECT_EQ(user->userVo()->physicalValue, 88);
    EXPECT_EQ(heroes->getHeroByUserHeroId(11)->level, 4u);

    const auto shown = elite->getTopFightShaoDangTSVet(readJson("{" + battles + "}"));
    ASSERT_EQ(shown.size(), 2u);
    EXPECT_EQ(shown[0].myHerArr.size(), 1u);
    EXPECT_EQ(shown[0].awardItemList[0].itemCount, 2);

    elite->sendHuntingShaoDangFun(7, TopFightModel::KEEP, 3);
    server->reply(RemoteList::HUNTING_SHAODANG, R"({"tNum": 3, "tBMoney": 20, "tSMoney": 5})");
    EXPECT_EQ(user->userVo()->userMenoy, 725);
    EXPECT_EQ(user->userVo()->physicalValue, 73);
}

TEST_F(TopFight, AResetCostsMoreEachTimeAndARefusedOneNothing) {
    const auto payer = make<Payer>(root->everywhere.get());
    begin(4);
    elite->parsePassPointType(
        readJson(R"({"pointid": 1, "pointlist": {"1": {"v": 2, "b": 1}}, "charterlist": {"1": 1}})"));
    elite->initData();
    elite->sendChongzhiFun(1);
    EXPECT_EQ(payer->asked, 2);
    server->reply(RemoteList::TOPFIGHT_CHONGZHI, R"({"f": 1012})");
    EXPECT_EQ(states(), "210");
    elite->sendChongzhiFun(1);
    server->reply(RemoteList::TOPFIGHT_CHONGZHI, R"({"payItems": [{"itemId": "1120001", "itemCount": 2}]})");
    EXPECT_EQ(states(), "110");
    EXPECT_EQ(count("1120001"), 1);
    EXPECT_EQ(elite->TopFightListVOVet()[0]->restNum, 2);
    EXPECT_EQ(elite->getWPList(3).arrNum, std::vector{2}) << "beyond the last one the price stays";
    EXPECT_EQ(elite->isMaxRest(), 2);
    user->updateVip(1);
    EXPECT_EQ(elite->isMaxRest(), 3) << "he has just become a better customer";
}

}   // namespace zenka
