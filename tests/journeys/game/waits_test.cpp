// What is there again after a while: as soon as the client says so, the server agrees. The client counts whole seconds, and
// may be ahead by one.
#include "game/arena/arenamodel.h"
#include "game/campaign/huntinggroundmodel.h"
#include "game/common/huntinggroundevent.h"
#include "game/events/onlineboxmodel.h"
#include "game/farm/fuzzletmodel.h"
#include "game/farm/plantmodel.h"
#include "game/friends/friendbankmodel.h"
#include "game/friends/friendmodel.h"
#include "game/player/usermodel.h"
#include "game/shops/secretshopmodel.h"
#include "game/tables/town.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "game/town/minemodel.h"
#include "runtime/files/json.h"
#include "tests/journeys/game/package.h"

namespace zenka {

namespace {

class Rent : public Object {
public:
    Rent() {
        listen(WiringHelper::getInstance()->getMediatorMap()->everywhere, HuntingGroundEvent::HUNTING_CAN_GAIN,
               &Rent::note);
    }
    int left = 0;

private:
    void note(int seconds, bool) { left = seconds; }
};

class Waits : public PackageJourney {
protected:
    void calm() {
        ASSERT_TRUE(until([this] { return !answers->awaited(); }));
    }
    void fight() {
        const Value enemies = readJson(server->calls("arena!intoArena").back().answered)["enemyList"];
        model<ArenaModel>()->startArena(enemies.list().front()["userId"], 1);
    }
    static void raise(int building) {
        model<BuildModel>()->sendUpBuildingMsg(
            {{"buildType", building},
             {"userBuildingId", building},
             {"useMoney", model<BuildModel>()->getBuildVo(building)->buildInfoVo()->upgrade_need_money}});
    }
};

}   // namespace

TEST_F(Waits, WhatTheClientOffersAgainIsDone) {
    comeHome();
    auto* const arena = model<ArenaModel>();
    auto* const roads = model<HuntingGroundModel>();
    auto* const friends = model<FriendModel>();
    auto* const bank = model<FriendBankModel>();
    auto* const mines = model<MineModel>();
    auto* const shop = model<SecretShopModel>();
    auto* const farm = model<PlantModel>();
    auto* const cat = model<FuzzletModel>();
    const auto rent = make<Rent>();
    roads->init(), mines->getDataFromServer(), friends->addFriend(FriendModel::BY_NAME, "老铁"), calm();
    bank->getFriendBankData(std::atoi(friends->friendVect().front()->friendID.c_str())), calm();
    cat->initPetData(), calm();
    int building = 1;
    const struct {
        const char* command;
        std::function<void()> begin;
        std::function<double()> left;   // seconds
        std::function<void()> again;
    } waits[] = {
        {"battle!impose", [] {}, [&] { return rent->left; }, [=] { roads->gainFromServer(); }},
        {"pvp!playArena", [&] { arena->enterArena({}), calm(), fight(), calm(), arena->enterArena({}); },
         [=] { return arena->_tiaozhanLeftTime; }, [this] { fight(); }},
        {"build!upgradeBuilding", [&] { raise(building++); },
         [] { return model<BuildQueueModel>()->getQueueById(0)->time(); }, [&] { raise(building++); }},
        {"build!obtainWorkReward", [=] { bank->workForFriend(); }, [=] { return std::max(0, bank->workCDTime()); },
         [=] { bank->getReward("", ""); }},
        {"build!obtainFromMine",
         [=] {
             mines->sendStartWork({{"mineId", 1}});
         },
         [=] { return MineModel::TIMEBASE - mines->getMineVo(1)->timeWork(); }, [=] { mines->sendGetItem(1); }},
        {"store!refreshStore", [=] { shop->getInfo(); }, [=] { return shop->cdTime(); }, [] { /* by itself */ }},
        {"plant!gainPlant", [=] { farm->sendPlant(1, 1050001); },
         [=] { return farm->getOneFieldByIndex(1)->timeMature(); }, [=] { farm->sendGain(1); }},
        {"fuzz!gainsReward",
         [=, this] {
             for (int fish = 0; fish < 10; ++fish) cat->feedPet(), calm();
         },
         [=] { return cat->cachedData()->leftSleepTime(); }, [=] { cat->getPetExp(); }},
        {"onlinebox!onLineBox", [] {}, [] { return model<UserModel>()->userVo()->onlineBoxCD; },
         [] { model<OnlineBoxModel>()->getOnlineGift(); }},
    };
    for (const auto& [command, begin, left, again] : waits)
        for (int time = 0; time < 3; ++time) {
            wait(0.3), begin(), calm(), wait(1.1);
            turn(left() - 2);
            ASSERT_TRUE(until([&] { return left() <= 0; }, 5)) << command;
            again(), wait(0.5), calm();
            EXPECT_FALSE(readJson(server->calls(command).back().answered)["f"].has()) << command;
        }
}

}   // namespace zenka
