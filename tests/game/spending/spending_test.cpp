#include "game/common/feedevent.h"
#include "game/common/initevent.h"
#include "game/common/mallevent.h"
#include "game/common/timemanager.h"
#include "game/common/usermevent.h"
#include "game/common/zenkaconfig.h"
#include "game/player/backpackmodel.h"
#include "game/player/basemodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/remote/actionvo.h"
#include "game/spending/itemconusmermodel.h"
#include "game/spending/jsandas.h"
#include "game/spending/paidaction.h"
#include "game/tables/items.h"
#include "game/tables/shops.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/device/hostpage.h"
#include "runtime/files/json.h"
#include "tests/support/game.h"
#include "tests/support/written.h"

#include <filesystem>

namespace zenka {

namespace {

class FakeRemote : public Model, public IRemote {
public:
    void load(std::string_view key, Value params, Callback<const Value&>, const CallOptions&) override {
        calls.push_back(std::string(key) + writeJson(params));
    }
    std::vector<std::string> calls;
};

// A feature that sells something.
class Seller : public Object {
public:
    Callback<const Value&> send() { return bind(&Seller::onSend); }
    Callback<const Value&> reply() { return bind(&Seller::onReply); }
    std::vector<std::string> sent, replies;

private:
    void onSend(const Value& params) { sent.push_back(writeJson(params)); }
    void onReply(const Value& reply) { replies.push_back(writeJson(reply)); }
};

class Portal : public HostPage {
public:
    Value call(const std::string& function, const Value::List& arguments) override {
        calls.push_back(function + writeJson(arguments));
        return {};
    }
    void offer(const std::string& function, Callback<const Value&> call) override { offers[function] = call; }
    std::vector<std::string> calls;
    std::map<std::string, Callback<const Value&>> offers;
};

class Spending : public Game {
protected:
    Spending() {
        device->dataFolder = testing::TempDir() + "spending" + std::to_string(getpid()) + "/";
        std::filesystem::create_directories(device->dataFolder);
        ZenkaConfig::getInstance()->userId = "7";
        ZenkaConfig::getInstance()->loginSession = "s1";
        ZenkaConfig::getInstance()->norvikPayURL = "https://pay/?g=%gid%&s=%serverId%&g2=%gid%";
        ZenkaConfig::getInstance()->norvik_gid = 12;
        ZenkaConfig::getInstance()->norvik_serverId = "S3";
        setBrowser([this](const std::string& address) { opened.push_back(address); });

        root->map<UserModel>();
        root->map<TimeManager>();
        root->map<HeroModel>();
        root->map<BackpackModel>();
        root->map<JsAndAs>();
        root->map<ItemConusmerModel>();
        root->map<IRemote, FakeRemote>();
        root->command<ItemConsumeCommand>(root->everywhere, ItemConsumeEvent::ITEMCONSUME_EVENT);
        root->command<BuyItemConsumeCommand>(root->everywhere, ItemConsumeEvent::BUY_ITEMCONSUME_EVENT);
        user = root->get<UserModel>();
        root->get<BackpackModel>();   // from now on it says what is in the bag
        user->updateZMenoy(60, UserModel::SET);

        const auto soup = make<MaterialStaticInfo>();
        soup->item_id = "1120032", soup->item_name = "汤面", soup->z_price = 20;
        store()->materialStaticInfoDic.put("1120032", soup);
        store()->isConusemrTs = false;
        store()->appID = StaticInfoManager::WEB_PORTAL;
    }
    void TearDown() override {
        StaticInfoManager::close();
        setBrowser({}), setHostPage(nullptr);
        std::filesystem::remove_all(device->dataFolder);
        seller = nullptr, ear = nullptr;
        Game::TearDown();
    }

    static StaticInfoManager* store() { return StaticInfoManager::getInstance(); }
    void sell(int count, int kind = ItemConusemrVO::PREMIUM) {
        const auto request = make<ItemConusemrVO>();
        request->itemID = "1120032", request->itemCount = count, request->ConusemrID = ItemConsumeType::Physical;
        request->ConusemrType = kind, request->payparam = {{"id", 5}}, request->backFun = seller->send();
        root->everywhere->raise(ItemConsumeEvent::ITEMCONSUME_EVENT, *request);
    }

    UserModel* user;
    Ref<Seller> seller = make<Seller>();
    Ref<Ear> ear = make<Ear>();
    std::vector<std::string> opened;
};

class Feature : public BaseModel {
public:
    using BaseModel::judgeNetCallSuccess;
};

}   // namespace

TEST_F(Spending, AFeatureSellsByTheItemsRow) {
    root->map<Feature>();
    Feature* const feature = root->get<Feature>();
    feature->useIngot("1120032", ItemConsumeType::Physical, {{"id", 5}}, seller->send(), 3);
    EXPECT_EQ(seller->sent, std::vector<std::string>{R"({"id":5,"newMoneyType":"11","omoney":60})"});

    written(user->userVo()).isGlint = 1;
    const struct { int price, withBadge; } cases[] = {{1, 0}, {3, 2}, {7, 5}, {10, 8}, {99, 79}};
    for (const auto& [price, withBadge] : cases) {
        written(store()->getBaseItemInfo("1120032")).z_price = price;
        EXPECT_EQ(feature->getIngotItemPrice("1120032"), withBadge);
        EXPECT_EQ(feature->getIngotItemPrice("1120032", false), price);
    }

    feature->updateAsset(-5, 20);   // spent
    feature->updateAsset(30, 5, BaseModel::COMES);
    feature->updateAsset(0, -100);   // no such thing
    EXPECT_EQ(user->userVo()->userZMenoy, 45);
    EXPECT_EQ(user->userVo()->userMenoy, 30);

    ear->hear(root->everywhere, UserMEvent::ERROR_SERVER, "refused");
    EXPECT_FALSE(feature->judgeNetCallSuccess({{"f", 0}}));
    EXPECT_TRUE(feature->judgeNetCallSuccess({{"s", 0}}));
    EXPECT_EQ(ear->heard, "refused");
    written(user->userVo()).userId = 7;
    feature->netCall(RemoteList::SIGN_IN, {}, {{"userId", 8}});
    EXPECT_EQ(root->get<FakeRemote>()->calls, std::vector<std::string>{R"(50012{"userId":7})"});
}

TEST_F(Spending, WhoCannotPayIsSentToTheRecharge) {
    ear->hear(root->everywhere, UserMEvent::SHOW_ALERT, "asked");
    sell(4);
    EXPECT_EQ(ear->heard, "asked");
    EXPECT_TRUE(seller->sent.empty());

    sell(3);   // exactly enough
    EXPECT_EQ(seller->sent, std::vector<std::string>{R"({"id":5,"newMoneyType":"11","omoney":60})"});

    root->get<JsAndAs>()->AsToJsDeltaFun();   // the recharge button: no question
    EXPECT_EQ(ear->heard, "asked");
    EXPECT_EQ(opened, std::vector<std::string>{"https://pay/?g=12&s=S3&g2=12"});

    ZenkaConfig::getInstance()->norvik_gid = 0;   // he has not come by a portal's page
    ear->hear(root->everywhere, UserMEvent::RECHARGE_INIT_START, "offers");
    root->get<JsAndAs>()->AsToJsDeltaFun();
    EXPECT_EQ(ear->heard, "asked offers");
    EXPECT_EQ(opened.size(), 1u);
}

TEST_F(Spending, EachEditionPaysItsOwnWay) {
    const auto page = make<Portal>();
    setHostPage(page);
    store()->appID = StaticInfoManager::OWN;
    sell(1);
    EXPECT_EQ(seller->sent, std::vector<std::string>{R"({"id":5})"});

    store()->appID = StaticInfoManager::SOCIAL_PLATFORM;
    root->get<JsAndAs>();
    root->everywhere->raise(InitEvent::INIT_LOGIN_OK);
    root->get<ItemConusmerModel>()->answer(ItemConsumeType::openEarth, seller->reply());
    ear->hear(root->everywhere, UserMEvent::RemoteServiceLoadViewSHOWEVENT, "waits");
    ear->hear(root->everywhere, NetMEvent::SYS_NET_REMOTE_OVER, "over");
    sell(1);
    EXPECT_EQ(seller->sent.size(), 1u) << "the page sends the command";
    EXPECT_EQ(page->calls,
              std::vector<std::string>{R"(businessPay[1,1,20,"{\"id\":5,\"loginSession\":\"s1\",\"userId\":\"7\"}"])"});
    EXPECT_EQ(ear->heard, "waits");
    page->offers.at("setCousumerItemFun")(Value::List{ItemConsumeType::openEarth, Value{{"payOmoney", 20}}});
    EXPECT_EQ(seller->replies, std::vector<std::string>{R"({"payOmoney":20})"});
    EXPECT_EQ(ear->heard, "waits over");

    page->offers.at("setCousumerItemFun")(
        Value::List{ItemConsumeType::Physical, Value{{"payOmoney", 20}, {"buyPhysicalCount", 3}}});
    EXPECT_EQ(user->userVo()->userZMenoy, 40);
    EXPECT_EQ(user->userVo()->buyPhisicalCount, 3);
}

TEST_F(Spending, BagItemsPayOnlyIfThereAreEnough) {
    store()->bagItemCount = [](const std::string&) { return 2.0; };
    ear->hear(root->here, MallEvent::MALL_START_ORDER, "mall");
    sell(3, ItemConusemrVO::BAG_ITEMS);
    EXPECT_TRUE(seller->sent.empty());
    EXPECT_EQ(ear->heard, "mall");
    sell(2, ItemConusemrVO::BAG_ITEMS);
    sell(0, ItemConusemrVO::BAG_ITEMS);
    EXPECT_EQ(seller->sent.size(), 2u);
}

TEST_F(Spending, OnlyWhatTheBagLacksIsPaidForInIngots) {
    store()->bagItemCount = [](const std::string&) { return 2.0; };
    sell(3);
    store()->isConusemrTs = true;
    sell(2);   // nothing to ask
    EXPECT_EQ(seller->sent, (std::vector<std::string>{R"({"id":5,"newMoneyType":"11","omoney":20})",
                                                      R"({"id":5,"newMoneyType":"11","omoney":0})"}));
}

TEST_F(Spending, ADirectPaymentSendsThePaidCommand) {
    root->get<JsAndAs>()->CousumerItemFun(1, ItemConsumeType::magicShopItem, 60, {{"id", 5}}, seller->reply());
    EXPECT_EQ(root->get<FakeRemote>()->calls,
              std::vector<std::string>{R"(92121031{"id":5,"newMoneyType":"11","omoney":60})"});
}

TEST_F(Spending, ARechargeSetsTheBalanceAndRaisesTheGrade) {
    ear->hear(root->everywhere, UserMEvent::Game_UPDATE_USER_VIP, "vip");
    JsAndAs* const bridge = root->get<JsAndAs>();
    bridge->DeltaFuccessFun(60, 5, 100);   // nothing new
    EXPECT_EQ(user->userVo()->vip, 0);
    bridge->DeltaFuccessFun(160, -1, 100);
    bridge->DeltaFuccessFun(260, 2, 100);
    EXPECT_EQ(user->userVo()->userZMenoy, 260);
    EXPECT_EQ(user->userVo()->vip, 2);
    EXPECT_EQ(user->userVo()->buyOZmoney, 200);
    EXPECT_EQ(ear->heard, "vip");
}

TEST_F(Spending, AFeedIsSharedOnceADay) {
    const auto page = make<Portal>();
    setHostPage(page);
    const auto feed = make<FeedVo>();
    feed->feed_id = "8", feed->money = 100;
    store()->feedInfoDic.put("8", feed);
    JsAndAs* const bridge = root->get<JsAndAs>();
    bridge->initShareObj();
    bridge->sendFeed("8");
    bridge->sendFeedBack("8");
    bridge->initShareObj();   // the game starts again
    bridge->sendFeed("8");
    EXPECT_EQ(page->calls.size(), 1u);
    EXPECT_EQ(user->userVo()->userMenoy, 100);

    times->turn(24 * 3600);
    bridge->initShareObj();
    bridge->sendFeed("8");
    EXPECT_EQ(page->calls.size(), 2u);
}

}   // namespace zenka
