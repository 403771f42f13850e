// What the client holds after each deed is what the server would tell it anew.
#include "game/companions/fairymodel.h"
#include "game/escort/takebiblemodel.h"
#include "game/farm/bugaboomodel.h"
#include "game/farm/fuzzletmodel.h"
#include "game/farm/plantmodel.h"
#include "game/fishing/fishingmodel.h"
#include "game/recruit/pubmodel.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/files/json.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class Holding : public PackageJourney {
protected:
    struct Deed {
        const char* name;
        std::function<void()> act;
    };
    void calm() {
        ASSERT_TRUE(until([&] { return !answers->awaited(); }, 10));
    }
    void hold(const std::function<void()>& ask, const std::function<Value::List()>& held,
              const std::vector<Deed>& deeds) {
        ask(), calm();
        for (const auto& [name, act] : deeds) {
            act(), calm();
            EXPECT_FALSE(readJson(server->calls().back().answered)["f"].has()) << name << " is refused";
            const std::string before = writeJson(held());
            ask(), calm();
            EXPECT_EQ(before, writeJson(held())) << "after " << name;
        }
    }
};

TEST_F(Holding, IsWhatTheServerWouldTellAnew) {
    comeHome();
    server->player([](server::Player& player) {
        player.info().set("vipName", "VIP12");
        player.info().set("userZkMoney", 100'000);
        player.info().set("userMoney", 10'000'000);
        player.info().set("expLevel", 40);
        player.info().set("gridCount", 100);
    });
    restart();
    comeHome();
    StaticInfoManager::getInstance()->isConusemrTs = false;   // nothing is asked before it is paid

    auto* const spirits = model<FairyModel>();
    hold([=] { spirits->viewFairy({}); },
         [=] {
             const auto& calls = *spirits->callData();
             Value::List all{calls.callLv, calls.leftFreeTimes, calls.leftPropsTimes, calls.chips};
             for (const auto* cells : {&spirits->tmpBagData(), &spirits->pmtBagData()})
                 for (const auto& each : *cells)
                     if (each) all.push_back(each->fairyInfo->fairy_id), all.push_back(each->curExp());
             return all;
         },
         {{"a free call", [=] { spirits->callFairy(spirits->callData()->callLv, FairyModel::GOLD); }},
          {"one for gold", [=] { spirits->callFairy(spirits->callData()->callLv, FairyModel::GOLD); }},
          {"one with a bell", [=] { spirits->callFairy(6, FairyModel::BELL); }},
          {"many calls", [=] { spirits->callFairyAll(); }},
          {"a meal", [=] { spirits->devourFairyAll(); }}});

    auto* const pond = model<FishingModel>();
    hold([=] { pond->getDataFromSever(); },
         [=] {
             Value::List all{pond->vo()->count()};
             for (const auto& fish : pond->fishVect()) all.push_back(fish->count());
             return all;
         },
         {{"a cast", [=] { pond->sendGetFish(3); }},
          {"all casts", [=] { pond->sendOneKeyFishing(); }},
          {"all fish", [=] { pond->sendOneKeyGain(); }}});

    auto* const farm = model<PlantModel>();
    auto* const pest = model<BugabooModel>();
    hold([=] { farm->requestPlantData(); },
         [=] {
             const auto& now = *pest->vo();
             Value::List all{now.level, now.curExp, now.freeTimes, now.vipTimes};
             for (const auto& field : farm->fieldVector())
                 for (const Value& each : {Value(int(field->style())), Value(field->seedId),
                                           Value(toInt(field->timeMature())), Value(field->fertilizeId())})
                     all.push_back(each);
             return all;
         },
         {{"a seed", [=] { farm->sendPlant(1, 1050001); }},
          {"dung", [=] { farm->sendFertilize(1, 1140001); }},
          {"a harvest", [=] { farm->sendGain(1); }},
          {"a free drive", [=] { pest->requestDriveBugaboo(1); }},
          {"a paid drive", [=] { pest->requestDriveBugaboo(2); }},
          {"a new field", [=] { farm->sendOpenField(*farm->getOneFieldByIndex(8)); }}});

    auto* const cat = model<FuzzletModel>();
    hold([=] { cat->initPetData(); },
         [=] {
             const FuzzletVo& now = *cat->cachedData();
             return Value::List{cat->leftRewardCount, now.feedCount, now.curExp, now.curLevel(), int(now.style())};
         },
         {{"a fish for the cat", [=] { cat->feedPet(); }}, {"another", [=] { cat->feedPet(); }}});

    auto* const lamps = model<PubModel>();
    std::vector<Deed> calls;
    for (int id = 1; id <= 3; ++id)
        for (const auto& [name, way] : {std::pair{"a free hero", PubModel::FREE}, {"a hero", PubModel::ONE}})
            calls.push_back({name, [=, way = way] { lamps->callHero(*lamps->pool(id), way); }});
    hold([=] { lamps->init(); },
         [=] {
             Value::List all;
             for (int id = 1; id <= 3; ++id) all.push_back(lamps->pool(id)->leftCountFree());
             return all;
         },
         calls);

    auto* const road = model<TakeBibleModel>();
    hold([=] { road->get_take_bible_road_info(); },
         [=] {
             const auto& now = *road->takeBibleInfo();
             return Value::List{road->canRobTimes,
                                road->protectTimes,
                                road->helpFriendTimes,
                                road->worshipTimes,
                                now.canProtection,
                                now.refreshPrice,
                                road->ownTeam() ? road->ownTeam()->awardCoin : 0};
         },
         {{"another dragon", [=] { road->refresh_angel(false, road->takeBibleInfo()->refreshPrice); }},
          {"a gift to the dragon god", [=] { road->worship_dragon_god(1); }},
          {"a start", [=] { road->start_take_bible(); }},
          {"an arrival", [=] { road->accelerate_take_bible(); }}});
}

}   // namespace zenka
