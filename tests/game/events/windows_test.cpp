// The windows of gifts, draws and activities, with the game's own tables.
#include "game/common/itemconsumeevent.h"
#include "game/common/sys.h"
#include "game/events/activecenterview.h"
#include "game/events/breakjarview.h"
#include "game/events/giftcenterview.h"
#include "game/events/losttreasureevent.h"
#include "game/events/losttreasureview.h"
#include "game/events/lvgiftview.h"
#include "game/events/sevengiftview.h"
#include "game/resources/languagemanager.h"
#include "game/spending/itemconusmermodel.h"
#include "game/spending/jsandas.h"
#include "game/ui/alertmodule.h"
#include "game/ui/apps.h"
#include "game/ui/popupmanager.h"
#include "tests/game/ui/windowscene.h"
#include "tests/support/written.h"

#include <filesystem>
#include <unistd.h>

namespace zenka {
namespace {

class EventWindows : protected FullTables, public WindowScene {
protected:
    class Payer : public Object {   // agrees to everything
    public:
        explicit Payer(Object* everywhere) { listen(everywhere, ItemConsumeEvent::ITEMCONSUME_EVENT, &Payer::pay); }

    private:
        void pay(ItemConusemrVO& request) { request.backFun(request.payparam); }
    };

    EventWindows() {
        cacheDrawn({"base_effect2_gpu", "base_effect3_gpu", "new_activeCenter_gpu", "icon_connection_1",
                    "icon_connection_2", "icon_connection_3"},
                   SIZES);
        std::filesystem::create_directories(folder);
        std::filesystem::create_directory_symlink(std::filesystem::absolute(PICTURES),
                                                  folder + "image");   // where the game looks for single pictures
        ZenkaConfig::getInstance()->resourcePath = folder;
        LanguageManager::getInstance()->loadData(*readFile(ASSETS "/texts/events.xml"));
        SYS::apps = root->addChild(make<Apps>());
        AlertModule::getInstance()->initStage(root);
        PopupManager::getInstance()->setCanvas(SYS::apps->LAYER_POP);

        context->map<JsAndAs>(), context->map<ItemConusmerModel>();
        context->map<SevenGiftModel>(), context->map<GiftCenterModel>(), context->map<OpenServerModel>();
        context->map<LostTreasureModel>(), context->map<HappyBreakJarModel>();
        context->serveAlso(root);
        start<ActiveCenterStartCommand>(), start<GiftCenterStartCommand>();
        start<LostTreasureStartCommand>(), start<BreakJarStartCommand>();
        user = context->get<UserModel>();
        written(user->userVo()).bagGridCount = 60;
        written(user->userVo()).userLv = 25;
        (void)context->get<BackpackModel>();
    }
    void TearDown() override {
        SYS::apps = nullptr, payer = nullptr;
        ZenkaConfig::getInstance()->resourcePath = "";
        std::filesystem::remove_all(folder);
        WindowScene::TearDown();
    }
    template <class Command> void start() {
        static constexpr EventName<> START{"start"};
        context->command<Command>(context->here, START, {.once = true});
        context->here->raise(START);
    }

    // Time stands still while pictures are on their way.
    void pass(double seconds) {
        do answers->deliver(0.01), wait(std::min(seconds, 0.1));
        while ((seconds -= 0.1) > 0 || answers->awaited());
    }
    template <class Window> Window* open() {
        Window* const window = SYS::apps->addChild(make<Window>());
        window->showFromRight();
        pass(0.5);
        return window;
    }
    // All that is seen below it and has this name.
    static std::vector<Display*> all(const Display* top, std::string_view name) {
        std::vector<Display*> found;
        for (const auto& child : top->children()) {
            if (!child->visible()) continue;
            if (child->name == name) found.push_back(child);
            std::ranges::copy(all(child, name), std::back_inserter(found));
        }
        return found;
    }

    const std::string folder = testing::TempDir() + "events" + std::to_string(getpid()) + "/";
    Ref<Payer> payer = make<Payer>(context->everywhere.get());
    UserModel* user;
};

TEST_F(EventWindows, ABoxIsClaimedInItsRow) {
    context->get<SevenGiftModel>()->initData(readJson(R"({"maxBoxId": 3, "hasBoxIds": "1,2", "boxList": [
        {"boxId": 1, "giveAssets": "1", "assetsNum": "20000", "giveItemId": "1120032,1900000", "itemNum": "2,10"},
        {"boxId": 2, "giveAssets": "11", "assetsNum": "50", "giveItemId": "1120149", "itemNum": "1", "giveHeroId": 26},
        {"boxId": 3, "giveAssets": "0", "assetsNum": "0", "giveItemId": "2120501,1120032", "itemNum": "1,3"},
        {"boxId": 4, "giveAssets": "1", "assetsNum": "500", "giveItemId": "0", "itemNum": "0"},
        {"boxId": 5, "giveAssets": "1", "assetsNum": "500", "giveItemId": "0", "itemNum": "0"}]})"));
    const Weak<SevenGiftView> window = open<SevenGiftView>();
    EXPECT_EQ(all(root, "tagGot").size(), 2u);
    ASSERT_EQ(all(root, "btnGet").size(), 2u) << "the third box, and the fourth in sight";
    tap(all(root, "btnGet")[1]);
    EXPECT_FALSE(server->sent.has()) << "its day has not come";
    tap(all(root, "btnGet")[0]);
    EXPECT_EQ(server->sent["boxId"], 3);
    server->reply(RemoteList::GET_SEVEN_GIFT, "{}");
    EXPECT_EQ(all(root, "tagGot").size(), 3u);

    tap({5, 5});
    pass(0.5);
    EXPECT_FALSE(window.get());
}

TEST_F(EventWindows, TheGiftCentreClosesWithItsLastPack) {
    auto* const model = context->get<GiftCenterModel>();
    model->getInfo();
    server->reply(RemoteList::GET_GIFT_INFO, R"({"rewardList": [
        {"rewardType": 1, "rewardId": 1, "rewardItem": "1120032,1900000", "rewardItemNum": "1,5", "rewardAssets": "1", "rewardAssetsNum": "5000"},
        {"rewardType": 7, "rewardId": 2, "rewardItem": "777", "rewardItemNum": "3", "rewardAssets": "1,5", "rewardAssetsNum": "50000,250"}]})");
    const Weak<GiftCenterView> window = open<GiftCenterView>();
    tap(all(root, "btnGet")[0]);
    server->reply(RemoteList::GET_GIFT, R"({"money": 5000})");
    pass(0.1);
    ASSERT_EQ(all(root, "btnGet").size(), 1u);
    tap(all(root, "btnGet")[0]);
    EXPECT_EQ(server->sent["rewardType"], 7);
    server->reply(RemoteList::GET_GIFT, R"({"money": 50000, "rankId": 2})");
    pass(0.6);
    EXPECT_FALSE(window.get());
}

TEST_F(EventWindows, TreasureIsDugByButtonAndByShaking) {
    auto* const model = context->get<LostTreasureModel>();
    model->setBaseInfo(
        readJson(R"({"leftTimes": 12, "leftFreeTimes": 0, "exchangeNeedProps": 2, "exchangeGainMoney": 4800})"));
    const auto sensor = make<MotionSensor>();
    setMotionSensor(sensor);
    auto* const window = open<LostTreasureView>();
    EXPECT_EQ(window->txtPropsCount->text(), "花10元宝，得4800金币");
    tap(window->btnBatchExchange);
    EXPECT_FALSE(server->sent.has()) << "that is for VIPs";
    tap(window->btnExchange);
    pass(0.4);
    server->reply(RemoteList::TREESURE_EXCHANGE, R"({"money": 4800, "leftTimes": 11, "exchangeGainMoney": 4800})");

    const auto digs = [&](double x) {
        server->sent = {};
        sensor->raise(MotionSensor::UPDATE, {x, 0, 0});
        const bool dug = server->sent.has();
        if (dug) server->reply(RemoteList::TREESURE_EXCHANGE, R"({"money": 1, "leftTimes": 11})");
        return dug;
    };
    EXPECT_FALSE(digs(4));
    EXPECT_TRUE(digs(-0.2));
    pass(0.8);
    EXPECT_FALSE(digs(8)) << "too soon";
    pass(0.3);
    EXPECT_TRUE(digs(-8));

    model->setBaseInfo(readJson("{}"));
    context->everywhere->raise(LostTreasureEvent::REFRESH_EXCHANGE_COUNTS);
    EXPECT_FALSE(window->btnExchange->enabled());
    setMotionSensor(nullptr);
}

TEST_F(EventWindows, AJarIsShakenAndEachSixthPrizeComesInTwoHalves) {
    context->get<HappyBreakJarModel>()->breakJarTimes = 5;
    auto* const window = open<BreakJarView>();
    tap(window->jar);
    server->reply(RemoteList::START_BREAK_JAR, R"({"shakeJarCount": 6, "payOmoney": 10, "money": 8000})");
    pass(0.5);
    EXPECT_FALSE(window->btnOk->visible());
    tap(window->btnViewReward);
    EXPECT_EQ(SYS::apps->children().back(), window) << "nothing is touched while the jar shakes";
    pass(5);
    ASSERT_TRUE(window->btnOk->visible());
    tap(window->btnOk);
    EXPECT_TRUE(window->jar->visible());
    tap(window->btnViewReward);
    pass(0.5);
    EXPECT_TRUE(dynamic_cast<BreakJarShows*>(SYS::apps->children().back().get()));
}

TEST_F(EventWindows, LevelGiftsAreLoadedOnceAndFollowTheLevel) {
    open<LvGiftView>();
    server->reply(RemoteList::OPEN_SERVER_VIEW, R"({"lvGrow": {"hasGetLvList": [2]}})");
    pass(0.1);
    ASSERT_EQ(all(root, "btnGet").size(), 3u);
    tap(all(root, "btnGet")[0]);
    EXPECT_EQ(server->sent["rewardId"], 1);
    server->reply(RemoteList::OPEN_SERVER_GET_LVGROW_REWARD, R"({"hasGetLvList": [2, 1]})");
    EXPECT_EQ(all(root, "tagGot").size(), 2u);

    server->sent = {};
    tap({5, 5});
    pass(0.5);
    open<LvGiftView>();
    EXPECT_FALSE(server->sent.has());
    EXPECT_EQ(all(root, "tagGot").size(), 2u);
}

TEST_F(EventWindows, TheHubOpensWhatIsOpenAndSaysWhatIsNot) {
    PopupManager::getInstance()->showTopPanel<ActiveCenterView>({.urgent = true});
    pass(1.5);
    const auto opened = [&](const char* tile) {
        const Ref<Display> before = SYS::apps->children().back();
        tap(all(root, tile).at(0));
        pass(0.5);
        const Ref<Display> now = SYS::apps->children().back();
        return now == before ? "" : classOf(*now);
    };
    EXPECT_EQ(opened("bg3"), "") << "the road to it is not open yet";
    EXPECT_NE(opened("bg1").find("BreakJarView"), std::string::npos);
    tap({5, 5});
    drag({700, 300}, {300, 300}, 0.3), lift({300, 300});
    pass(1);
    EXPECT_NE(opened("bg6").find("LostTreasureView"), std::string::npos);
}

}   // namespace
}   // namespace zenka
