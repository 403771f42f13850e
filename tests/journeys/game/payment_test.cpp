// All that is sold for ingots, over a line that loses the answer each time. The player tries again, and both books agree.
#include "game/campaign/inffightmodel.h"
#include "game/escort/takebiblemodel.h"
#include "game/events/happybreakjarmodel.h"
#include "game/events/losttreasuremodel.h"
#include "game/farm/bugaboomodel.h"
#include "game/fishing/fishingmodel.h"
#include "game/friends/bankmodel.h"
#include "game/heroes/starlightmodel.h"
#include "game/heroes/starmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/recruit/pubmodel.h"
#include "game/shops/perstigemerchantmodel.h"
#include "game/shops/secretshopmodel.h"
#include "game/tables/staticinfomanager.h"
#include "game/town/buildmodel.h"
#include "game/town/killmousemodel.h"
#include "game/town/minemodel.h"
#include "runtime/files/json.h"
#include "tests/journeys/game/package.h"

namespace zenka {

namespace {

class Paying : public PackageJourney {
protected:
    void isRich() {
        constexpr int INGOTS = 10'000, STAMINA = 50, GRADE = 12;
        server->player([](server::Player& player) {
            player.info().set(server::money::INGOTS, INGOTS);
            player.info().set(server::money::STAMINA, STAMINA);
            player.info().set("vipName", "VIP" + std::to_string(GRADE));
        });
        model<UserModel>()->updateVip(GRADE);
        model<UserModel>()->updateZMenoy(INGOTS, UserModel::SET);
        model<UserModel>()->updatePhysical(STAMINA, UserModel::SET);
        StaticInfoManager::getInstance()->isConusemrTs = false;   // he has ticked "don't ask again"
    }
    // What the windows ask for when they open
    void looksAtEverything() {
        model<InfFightModel>()->initData(), model<FishingModel>()->getDataFromSever(),
            model<StarModel>()->getDataFromServer();
        model<PubModel>()->init(), model<PerstigeMerchantModel>()->init(), model<SecretShopModel>()->getInfo();
        model<MineModel>()->getDataFromServer(), model<TakeBibleModel>()->get_take_bible_road_info();
        model<KillMouseModel>()->ReqOpen();
        wait(3);
    }
};

}   // namespace

TEST_F(Paying, NothingIsDoneTwiceWhenAnAnswerIsLost) {
    comeHome();
    isRich();
    looksAtEverything();
    const struct {
        const char* command;
        std::function<void()> buy;
    } actions[] = {
        {"battle!addPhysicalStrength", [] { model<UserModel>()->addPhysFun(UserModel::ADD_PHYSICAL_ITEMID); }},
        {"shake!shakeJar", [] { model<HappyBreakJarModel>()->start_break_jar(); }},
        {"exchange!batchExchange", [] { model<LostTreasureModel>()->batchExchange(); }},
        {"build!useBuffItem", [] { model<BuildModel>()->useEffectItem(); }},
        {"build!useBuffItem", [] { model<BankModel>()->useEffectItem(); }},
        {"devil!driveDevil", [] { model<BugabooModel>()->requestDriveBugaboo(2); }},
        {"fishing!goldFishing", [] { model<FishingModel>()->goldFishing(); }},
        {"endless!addOmoneyCount", [] { model<InfFightModel>()->addCounts(); }},
        {"starlight!trainHeroProperty",
         [] { model<StarlightModel>()->trainAdvanve(model<HeroModel>()->starArr().front(), 1); }},
        {"build!openHeroTrainCell", [] { model<StarModel>()->sendOpenCell(); }},
        {"build!recruitShiShi",
         [] { model<PubModel>()->callHero(*model<PubModel>()->pool(PubVo::EPIC), PubModel::TEN); }},
        {"reputationStore!refreshStore", [] { model<PerstigeMerchantModel>()->refresh(); }},
        {"store!refreshStore", [] { model<SecretShopModel>()->refreshGoods(SecretShopModel::PAID); }},
        {"build!openMine", [] { model<MineModel>()->sendOpenMine(2); }},
        {"dart!refreshOrCall", [] { model<TakeBibleModel>()->refresh_angel(false); }},
        {"dart!oblationDragon", [] { model<TakeBibleModel>()->worship_dragon_god(2); }},
        {"dart!callDragon", [] { model<TakeBibleModel>()->super_call_request(); }},
        {"stickAction!buyStickNum", [] { model<KillMouseModel>()->ReqBuy(); }},
    };
    for (const auto& [command, buy] : actions) {
        SCOPED_TRACE(command);
        const std::size_t before = server->calls(command).size();
        server->trouble(command, server::Trouble::BREAK_OFF);
        buy();
        ASSERT_TRUE(reach("网络无法连接"));
        tap("btnOk");
        ASSERT_TRUE(until([&] { return server->calls(command).size() == before + 2 && !answers->awaited(); }));
        const auto calls = server->calls(command);
        EXPECT_FALSE(readJson(calls[before].answered)["f"].has()) << calls[before].answered;
        EXPECT_EQ(calls[before + 1].answered, calls[before].answered);
        compare();
    }
}

}   // namespace zenka
