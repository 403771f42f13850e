// What the player digs up, draws and claims: lost treasure, the happy jar, the events of the server's first days.
#include "game/common/activityevent.h"
#include "game/common/feedevent.h"
#include "game/common/itemconsumeevent.h"
#include "game/events/happybreakjarevent.h"
#include "game/events/happybreakjarmodel.h"
#include "game/events/losttreasureevent.h"
#include "game/events/losttreasuremodel.h"
#include "game/events/openserverevent.h"
#include "game/events/openservermodel.h"
#include "game/player/progress.h"
#include "game/spending/itemconusmermodel.h"
#include "game/spending/jsandas.h"
#include "game/tables/shops.h"
#include "tests/game/player/account.h"

namespace zenka {
namespace {

class Draws : public Account {
protected:
    // Agrees to everything, and writes down what it would cost.
    class Payer : public Object {
    public:
        explicit Payer(Object* everywhere) { listen(everywhere, ItemConsumeEvent::ITEMCONSUME_EVENT, &Payer::pay); }
        std::string asked;
        int times = 0;

    private:
        void pay(ItemConusemrVO& request) {
            times = request.times;
            asked += request.itemID + "x" + std::to_string(request.itemCount) + " ";
            request.backFun(request.payparam);
        }
    };

    Draws() {
        add([&] {
            fill(store->materialStaticInfoDic, &MaterialStaticInfo::item_id,
                 "item_id,item_name,item_type,z_price\n1120040,map,7,5\n1120130,jar,7,10\n");
            fill(store->vipInfoDic, &VipInfo::id, "id,vip0,vip1\n1,10,12\n");   // digs a day
        });
        root->map<JsAndAs>();
        root->map<ItemConusmerModel>();
        root->map<LostTreasureModel>();
        root->map<HappyBreakJarModel>();
        root->map<OpenServerModel>();
        user->updateZMenoy(100, UserModel::SET);
        user->updateMenoy(0, UserModel::SET);
    }
    void TearDown() override {
        payer = nullptr, ear = nullptr;
        Account::TearDown();
    }
    void give(const std::string& item, int count) {
        bag->autoInsert(readJson(R"([{"userPackageId": 90, "itemType": 7, "itemId": ")" + item + R"(", "itemCount": )" +
                                 std::to_string(count) + "}]"));
    }
    std::string heard() { return std::exchange(ear->heard, {}); }

    Ref<Payer> payer = make<Payer>(root->everywhere.get());
    Ref<Ear> ear = make<Ear>();
};

TEST_F(Draws, TheFirstDigsOfADayAreFreeAndTheOthersAskFirst) {
    auto* const model = root->get<LostTreasureModel>();
    ear->hear(root->everywhere, LostTreasureEvent::EXCHANGE_SUCCESS, "gold");
    ear->hear(root->everywhere, LostTreasureEvent::ERROR_SERVER, "refused");
    ear->hear(root->everywhere, FeedEvent::FEED_SEND, "feed");
    give("1120040", 30);
    model->setBaseInfo(
        readJson(R"({"leftTimes": 9, "leftFreeTimes": 1, "exchangeNeedProps": 1, "batchNeedProps": 10})"));

    model->exchange();
    server->reply(RemoteList::TREESURE_EXCHANGE,
                  R"({"money": 500, "leftTimes": 8, "exchangeNeedProps": 2, "batchNeedProps": 10})");
    EXPECT_EQ(heard(), "gold") << "only VIPs share it";
    EXPECT_EQ(payer->asked, "");

    user->updateVip(1);
    model->exchange();
    server->reply(RemoteList::TREESURE_EXCHANGE,
                  R"({"money": 500, "leftTimes": 7, "batchNeedProps": 10, "costProps": 2})");
    EXPECT_EQ(heard(), "gold feed");
    model->batchExchange();
    EXPECT_EQ(payer->times, 7) << "ten are not left";
    server->reply(RemoteList::TREESURE_BATCH_EXCHANGE, R"({"money": 5000, "payOmoney": 50, "exchangeNeedProps": 1})");
    EXPECT_EQ(payer->asked, "1120040x2 1120040x10 ");
    EXPECT_EQ(user->userVo()->userMenoy, 6000);
    EXPECT_EQ(user->userVo()->userZMenoy, 50);
    EXPECT_EQ(count("1120040"), 28);

    model->resetTimes();
    heard();
    model->batchExchange();
    server->reply(RemoteList::TREESURE_BATCH_EXCHANGE, R"({"f": 1012})");
    EXPECT_EQ(payer->asked, "1120040x2 1120040x10 1120040x10 ") << "what it costs stays over midnight";
    EXPECT_EQ(heard(), "refused");
}

TEST_F(Draws, AJarsPrizeIsBookedAndShownWithItsNameAndColour) {
    class Chips : public Object, public IFairyChips {
    public:
        int chips = 0;
        void addChips(int count) override { chips += count; }
    };
    const auto fairies = make<Chips>();
    add([&] {
        store->breakJarAwardItems =
            rows<BreakJarAwardVO>("id,name,itemid,itemnum,other,othernum,color\n"
                                  "1,gold,0,0,1,4000,#f\n2,chips,0,0,3,10,#9\n3,wood,1120001,2,0,0,#c\n");
    });
    auto* const model = root->get<HappyBreakJarModel>();
    give("1120130", 1);
    const struct {
        const char *reply, *prize;
        double amount;
        bool isDouble;
    } cases[] = {
        {R"({"shakeJarCount": 5, "money": 2000, "payItems": [{"itemId": "1120130", "itemCount": 1}]})", "gold#f", 2000,
         false},
        {R"({"shakeJarCount": 6, "payOmoney": 10, "chip": 20})", "chips#9", 20, true},
        {R"({"shakeJarCount": 7, "payOmoney": 10, "purplesoul": 0})", "", 0, false},
        {R"({"shakeJarCount": 8, "payOmoney": 10, "itembonus": [{"userPackageId": 33, "itemId": "1120001", "itemType": 4, "itemCount": 2}]})",
         "wood#c", 2, false},
        {R"({"shakeJarCount": 9, "payOmoney": 10, "itembonus": [{"userPackageId": 61, "itemId": "2102", "itemType": 1},
             {"userPackageId": 62, "itemId": "2102", "itemType": 1}]})",
         "", 2, false}};
    for (const auto& [reply, prize, amount, isDouble] : cases) {
        model->start_break_jar();
        server->reply(RemoteList::START_BREAK_JAR, reply);
        EXPECT_EQ(model->awardItemData->name + model->awardItemData->color, prize) << reply;
        EXPECT_EQ(model->awardItemData->awardItemCount(), amount) << reply;
        EXPECT_EQ(model->isDouble(), isDouble) << reply;
    }
    EXPECT_EQ(user->userVo()->userMenoy, 2000);
    EXPECT_EQ(user->userVo()->userZMenoy, 60);
    EXPECT_EQ(fairies->chips, 20);
    EXPECT_EQ(count("1120001"), 5);
    EXPECT_EQ(count("1120130"), 0) << "the first draw took the jar in the bag";
    EXPECT_EQ(piece("62").itemStaticId(), "2102");
}

TEST_F(Draws, ExactlyTheClaimedGiftsOfTheFirstDaysAreMarked) {
    add([&] {
        store->openServerRewardInfoArr = rows<OpenServerRewardInfo>(
            "activity_type,reward_id,need_value\n5,1,5\n5,2,10\n5,3,15\n6,1,60\n6,2,300\n7,1,1\n8,1,1\n9,1,1\n1,1,1\n");
    });
    auto* const model = root->get<OpenServerModel>();
    ear->hear(root->everywhere, OpenServerEvent::GET_LEVELGROW_REWARD_SUCCESS, "level");
    ear->hear(root->everywhere, OpenServerEvent::GET_DAILY_CHARGE_REWARD_SUCCESS, "day");
    ear->hear(root->everywhere, ActivityEvent::TRIGGER_ACTIVITY, "active");
    EXPECT_FALSE(model->isLoaded());

    const auto load = [&](const char* reply) {
        model->initData();
        server->reply(RemoteList::OPEN_SERVER_VIEW, reply);
    };
    load(R"({"lvGrow": {"isLvGrowOpen": "1", "hasGetLvList": [3]}, "charge": {"isBuyOpen": 0, "hasGetBuyList": ["2"]},
             "invite": {"isInviteOpen": 1}, "rankList": {"userLvList": [{"userName": "a", "userLv": 3}]}})");
    const auto marks = [](const OpenServerRewards& rewards) {
        std::string text;
        for (const auto& reward : rewards) text += reward->isGot ? "x" : "-";
        return text;
    };
    EXPECT_EQ(marks(model->levelGrowData()->dataList), "--x");
    EXPECT_EQ(marks(model->totalChargeData()->dataList), "-x");
    EXPECT_TRUE(model->levelGrowData()->isOpen && model->friendInviteData()->isOpen &&
                !model->totalChargeData()->isOpen);
    EXPECT_EQ(model->rushRankData()->LvList.list().size(), 1u);
    load("{}");
    EXPECT_EQ(marks(model->levelGrowData()->dataList), "--x") << "what was claimed stays so";

    model->getLevelGrowReward(2);
    server->reply(RemoteList::OPEN_SERVER_GET_LVGROW_REWARD, R"({"money": 70, "hasGetLvList": [3, 2]})");
    EXPECT_EQ(heard(), "level");
    EXPECT_EQ(user->userVo()->userMenoy, 70);

    model->setDailyFirstCharge(30, 0);
    model->getDailyChargeReward();
    server->reply(RemoteList::OPEN_SERVER_GET_DAILY_CHARGE_REWARD, "{}");
    EXPECT_EQ(heard(), "day active");
    EXPECT_TRUE(model->dailyChargeData()->isGot);
    model->resetDailyCharge();
    EXPECT_FALSE(model->dailyChargeData()->isGot);
    EXPECT_EQ(user->userVo()->dailyChargeOmoney, 0);
}

}   // namespace
}   // namespace zenka
