// What the player signs in for and buys.
#include "game/common/chatevents.h"
#include "game/common/wiringhelper.h"
#include "game/events/happybreakjarmodel.h"
#include "game/mail/mailview.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/shops/mallview.h"
#include "game/shops/perstigemerchantmodel.h"
#include "game/ui/featurewindows.h"
#include "game/ui/modulemediator.h"
#include "game/ui/popupmanager.h"
#include "server/payments.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class BreakJarView;
class LvGiftView;
class RechargeView;
class VipView;

namespace {

using Shops = PackageJourney;

// Nothing in the game opens the mall. Whoever does brings the sections and takes the order.
class MallMediator : public UltimateEditionBaseMediator<MallView> {
public:
    MallMediator() { load({.group = "mall", .name = "商城", .atlas = "new_mall_gpu"}); }

private:
    void onResourceLoaded() override {
        listen(everywhere, MallEvent::MALL_UPDATE_COMPLETE, &MallMediator::show);
        listen(view, MallView::MALL_CLICK_BUY, &MallMediator::buy);
        model->mallItemList().empty() ? model->getDataFromServer() : model->getDataFromModel();
    }
    void show() {
        MallView::Section gold{"用金币", {}}, ingots{"用元宝", {}};
        for (const auto& goods : model->mallItemList()) (goods->isForGold() ? gold : ingots).goods.push_back(goods);
        view->createList({gold, ingots});
    }
    void buy(MallItemVo& goods) {
        goods.selectMoneyType = goods.isForGold() ? MallItemVo::GOLD : MallItemVo::PREMIUM;
        model->buy(&goods);
    }

    Inject<MallModel> model;
};

}   // namespace

TEST_F(Shops, TheMallShowsItsGoodsAndSellsThem) {
    comeHome();
    WiringHelper::getInstance()->getMediatorMap()->mediate<MallMediator>();
    PopupManager::getInstance()->showTopPanel<MallView>({.urgent = true});
    ASSERT_TRUE(reach("用元宝"));
    wait(2);
    picture("mall");
    const UserVo& user = *model<UserModel>()->userVo();
    const double gold = user.userMenoy;
    tap("btnBuy", "早桂");
    ASSERT_TRUE(until([&] { return user.userMenoy != gold; }));
    EXPECT_EQ(user.userMenoy, gold - 30);
    tap("returnButton");
    wait(1);
    PopupManager::getInstance()->showTopPanel<MallView>({.urgent = true});
    EXPECT_TRUE(reach("用元宝"));
    EXPECT_EQ(server->calls("market!viewMarket").size(), 1u);
}

TEST_F(Shops, ThePlayerSignsInAndMakesUpForAMissedDay) {
    comeHome();
    server->player([](server::Player& player) { player.info().set("expLevel", 20); });
    restart();
    comeHome();
    tap("newBtn_btnActive");
    ASSERT_TRUE(reach("bg1"));
    wait(1);
    drag("bg4", {-300, 0});
    tap("bg5");
    ASSERT_TRUE(reach("签到说明"));
    wait(2);
    picture("month");
    tap("btnSign");
    ASSERT_TRUE(until([&] { return server->calls("sign!signIn").size() == 1; }));
    wait(1);
    picture("signed");
    tap("btnAddSign");
    ASSERT_TRUE(until([&] { return server->calls("sign!addedSign").size() == 1; }));
    wait(1);
    tap("box1");
    ASSERT_TRUE(reach("元宝+50"));
    wait(1);
    picture("box");
    tap("btnOk");

    turn(24 * 3600);   // midnight passes with the window open
    wait(15);
    server->setDelay(0.5), times->slow = true;
    tap("btnSign");
    FeatureWindows::getInstance()->open<MailView>();   // before it is answered
    wait(1);
    server->setDelay(0), times->slow = false;
    EXPECT_TRUE(reach("签到奖励"));
}

TEST_F(Shops, TheBadgeShowsWhatVipsGetAndLeadsToTheOffers) {
    comeHome();
    FeatureWindows::getInstance()->open<VipView>();
    ASSERT_TRUE(reach("VIP1特权"));
    wait(2);
    picture("vip");
    tap("btnGet");
    ASSERT_TRUE(reach("tagGot"));
    EXPECT_EQ(server->calls("feed!getSingleVipReward").size(), 1u);
    wait(1);
    picture("claimed");

    tap("btnBeVip");
    ASSERT_TRUE(reach("VipTeQuanBtn"));
    wait(2);
    picture("offers");
    tap("VipTeQuanBtn");
    ASSERT_TRUE(reach("VIP1特权"));
}

// He has paid and looks at what he will get; the bank's word comes late.
TEST_F(Shops, ARechargeShowsInTheOpenWindowOfTheGrades) {
    comeHome();
    FeatureWindows::getInstance()->open<VipView>();
    ASSERT_TRUE(reach("VIP1特权"));
    wait(1);
    EXPECT_FALSE(shows("成为VIP4"));
    std::string word;
    constexpr int OF_680 = 4;
    server->player([&](server::Player& player) { word = server::credit(player, OF_680); });
    EXPECT_EQ(word, "omoney,680,3");
    WiringHelper::getInstance()->getMediatorMap()->everywhere->raise(ZenkaChatEvent::UPDATE_OMONEY,
                                                                     {{"count", "680"}, {"vip", "3"}});
    ASSERT_TRUE(reach("VIP等级达到了3"));
    tap("btnOk");
    wait(1);
    picture("raised");
    server->player([&](server::Player& player) { EXPECT_TRUE(shows(player.info()["buyOmoney"].asText() + "/1280")); });
    const UserVo& user = *model<UserModel>()->userVo();
    EXPECT_TRUE(shows(std::to_string(user.physicalValue) + "/" + std::to_string(user.physicalMax))) << "stamina";
}

TEST_F(Shops, AGradeThatTheTablesDoNotKnowYetIsShownAsTheirHighest) {
    comeHome();
    server->player([](server::Player& player) { player.info().set("vipName", "VIP13"); });
    restart();
    comeHome();
    FeatureWindows::getInstance()->open<VipView>();
    EXPECT_TRUE(reach("VIP12特权"));
}

// Goods that change, gifts that were typed, recharges: to the purse and back.

TEST_F(Shops, TheMerchantTakesFameUntilHisTimeRunsOut) {
    comeHome();
    visit("mcSMSR");
    ASSERT_TRUE(reach("换货还要"));
    wait(2);
    picture("merchant");
    const auto fame = [&] {
        int amount = 0;
        server->player([&](server::Player& player) { amount = player.info()["reputation"].asInt(); });
        return amount;
    };
    const int before = fame();
    tap("buyButton", "goods1");
    ASSERT_TRUE(reach("换到了"));
    EXPECT_LT(fame(), before);
    EXPECT_TRUE(shows(std::to_string(fame())));
    wait(1);
    picture("bought");

    turn(4 * 3600);   // the window stays open
    ASSERT_TRUE(until([&] { return server->calls("reputationStore!refreshStore").size() == 1; }));
    wait(5);
    EXPECT_EQ(server->calls("reputationStore!refreshStore").size(), 1u);
    ASSERT_TRUE(reach("03:59"));
    tap("returnButton");
}

// Either side may know goods that the other one doesn't.
TEST_F(Shops, OneUnknownThingEmptiesNoShelf) {
    comeHome();
    constexpr int NO_ROW = 9999;
    server->player([](server::Player& player) {
        player.part("prestigeStore").set("goods", Value::List{1, NO_ROW, 2});
        player.part("prestigeStore").set("until", player.now() + 3600);
    });
    visit("mcSMSR");
    ASSERT_TRUE(reach("goods3"));
    EXPECT_FALSE(shows("goods4"));
    WiringHelper::getInstance()->getModel<PerstigeMerchantModel>()->data()[0]->update({{"gId", 3}, {"item", 777}});
    EXPECT_TRUE(reach("777"));
}

TEST_F(Shops, AMonthCardIsPaidForAndBringsIngotsOnceADay) {
    comeHome();
    tap("newBtn_btnActive");
    ASSERT_TRUE(reach("bg1"));
    wait(1);
    drag("bg4", {-700, 0});
    tap("bg7");
    ASSERT_TRUE(reach("resBtnBuy"));
    wait(2);
    picture("offer");
    tap("resBtnBuy");
    ASSERT_TRUE(reach("支付 30 元"));
    tap("支付");
    ASSERT_TRUE(reach("你通过充值系统增加了300元宝"));
    wait(1);
    picture("paid");
    tap("btnOk");
    ASSERT_TRUE(reach("剩余"));
    const auto ingots = [&] {
        int amount = 0;
        server->player([&](server::Player& player) { amount = player.info()["userZkMoney"].asInt(); });
        return amount;
    };
    const int before = ingots();
    tap("resBtnGet");
    ASSERT_TRUE(reach("tagGot"));
    EXPECT_EQ(ingots(), before + 100);
    wait(1);
    picture("claimed");

    turn(24 * 3600);   // midnight passes with the window open
    ASSERT_TRUE(until([&] { return !shows("tagGot"); }));
    tap("resBtnGet");
    ASSERT_TRUE(reach("tagGot"));
    EXPECT_EQ(ingots(), before + 200);
}

TEST_F(Shops, ACodeIsTypedAndGoodOnce) {
    comeHome();
    tap("newBtn_btnActive");
    ASSERT_TRUE(reach("bg1"));
    wait(1);
    drag("bg4", {-700, 0});
    tap("bg8");
    ASSERT_TRUE(reach("请输入CDK码"));
    wait(1);
    picture("code");
    tap("duihuanButton");
    write("txtCode", " 热汤 面-管够 ");
    tap("duihuanButton");
    ASSERT_TRUE(reach("兑换成功"));
    write("txtCode", "热汤面管够");
    tap("duihuanButton");
    ASSERT_TRUE(reach("这个兑换码用过了"));
    EXPECT_EQ(server->calls("flatExchange!mediaCardExchange").size(), 2u);
}

TEST_F(Shops, TheLaunchWeeksShowWhoIsAheadAndPayForRecharges) {
    comeHome();
    tap("newBtn_btnOpenServer");
    ASSERT_TRUE(reach("活动时间"));
    wait(2);
    picture("road");
    tap("btnRankJY");
    ASSERT_TRUE(reach("首次击杀者"));
    wait(1);
    picture("first");
    tap("btnRankLV");
    ASSERT_TRUE(reach("等级"));
    wait(1);
    picture("level");
    tap("btnChargeGift");
    ASSERT_TRUE(reach("累计充值"));
    wait(1);
    picture("steps");
    tap("btnFirstCharge");
    ASSERT_TRUE(reach("btnGetNow"));
    wait(1);
    picture("first_recharge");
    tap("returnButton");

    FeatureWindows::getInstance()->open<RechargeView>();
    ASSERT_TRUE(reach("GouMaiBtn"));
    wait(2);
    tap("GouMaiBtn", "6元");
    ASSERT_TRUE(reach("支付 6 元"));
    tap("支付");
    ASSERT_TRUE(reach("你通过充值系统增加了60元宝"));
    tap("btnOk");
    tap("returnButton");

    tap("newBtn_btnOpenServer");
    ASSERT_TRUE(reach("活动时间"));
    tap("btnFirstCharge");
    tap("btnGetNow");
    ASSERT_TRUE(until([&] { return !shows("btnGetNow"); }));
    tap("btnChargeGift");
    wait(1);
    tap("btnGet", "满60元宝");
    ASSERT_TRUE(reach("tagGot"));
    wait(1);
    picture("claimed");

    restart();
    comeHome();
    tap("newBtn_btnOpenServer");
    ASSERT_TRUE(reach("活动时间"));
    tap("btnChargeGift");
    ASSERT_TRUE(reach("tagGot"));
    tap("btnFirstCharge");
    wait(1);
    EXPECT_FALSE(shows("btnGetNow"));
}

TEST_F(Shops, WhoIsShortOfIngotsBeforeASmallWindowSeesTheOffers) {
    comeHome();
    constexpr const char* HAMMER = HappyBreakJarModel::JAR_ITEM_ID;
    const int hammers = static_cast<int>(BackpackModel::getBagItemCount(HAMMER));
    BackpackModel::instance()->updateItemCountById(HAMMER, -hammers);
    model<UserModel>()->updateZMenoy(0, UserModel::SET);
    server->player([&](server::Player& player) {
        player.take(HAMMER, hammers);
        player.info().set(server::money::INGOTS, 0);
    });
    FeatureWindows::getInstance()->open<BreakJarView>();
    tap("jar_Pic");
    ASSERT_TRUE(reach("是否充值"));
    tap("btnOk");
    ASSERT_TRUE(reach("GouMaiBtn"));
    wait(2);
    picture("offers");
    tap("GouMaiBtn", "6元");
    EXPECT_TRUE(reach("支付 6 元"));
}

TEST_F(Shops, LevelGiftsAreClaimedInAnyOrder) {
    const auto claims = [&] { return server->calls("openServe!getLVGrowReward"); };
    comeHome();
    FeatureWindows::getInstance()->open<LvGiftView>();
    ASSERT_TRUE(reach("10级礼包"));
    wait(1);
    tap("btnGet", "10级礼包");   // the second one first
    ASSERT_TRUE(reach("tagGot"));
    wait(1);
    picture("levels");

    restart();
    comeHome();
    FeatureWindows::getInstance()->open<LvGiftView>();
    ASSERT_TRUE(reach("tagGot"));
    wait(1);
    tap("tagGot");   // its button has gone
    tap("btnGet", "5级礼包");
    ASSERT_TRUE(until([&] { return claims().size() == 2; }));
    EXPECT_EQ(claims()[1].answered.find("\"f\""), std::string::npos) << claims()[1].answered;
}

// However hard he hits the screen while the server thinks.
TEST_F(Shops, AnImpatientPlayerBuysOnce) {
    comeHome();
    tap("newBtn_btnActive");
    ASSERT_TRUE(reach("bg1"));
    wait(1);
    drag("bg5", {-400, 0});
    tap("bg6");
    ASSERT_TRUE(reach("duihuanButton"));
    wait(1);
    server->setDelay(1);
    const Point at = spot("duihuanButton").value();
    for (int i = 0; i < 8; ++i) press(at);
    ASSERT_TRUE(reach("免费：1次"));
    server->setDelay(0);
    wait(1);
    EXPECT_EQ(server->calls("exchange!luckyExchange").size(), 1u);
    EXPECT_FALSE(loop->input->touchesLocked());
}

}   // namespace zenka
