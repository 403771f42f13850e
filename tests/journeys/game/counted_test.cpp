// Whatever counts for a task or for the day, with all of them open: both sides have counted the same after each deed, also
// after one that was refused.
#include "game/campaign/heroicdungeonsmodel.h"
#include "game/campaign/infsoulmodel.h"
#include "game/campaign/topfightmodel.h"
#include "game/companions/fairymodel.h"
#include "game/companions/totemmodel.h"
#include "game/escort/takebiblemodel.h"
#include "game/events/losttreasuremodel.h"
#include "game/farm/plantmodel.h"
#include "game/fishing/fishingmodel.h"
#include "game/friends/friendmodel.h"
#include "game/heroes/starlightmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/recruit/pubmodel.h"
#include "game/tables/staticinfomanager.h"
#include "game/workshop/factorymodel.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class Counted : public PackageJourney {
protected:
    void calm() {
        wait(0.2);
        ASSERT_TRUE(until([this] { return !answers->awaited(); }));
    }
    void comeHomeWithAllTasks() {
        comeHome();
        server->player([](server::Player& player) {
            player.info().set("vipName", "VIP12");
            player.info().set("userZkMoney", 100'000);
            player.part("elite").set("won", {{"10001", 1}});
            player.part("heroStages").set("frontier", 30002);
            player.part("endless").set("best", 10);
            const Value open = Value::Map();
            for (const Value& task : server::rows("s_task").list()) open.set(task["task_id"].asText(), 0);
            player.part("tasks").set("open", open);
        });
        restart();
        comeHome();
        StaticInfoManager::getInstance()->isConusemrTs = false;   // nothing is asked before it is bought
    }
};

TEST_F(Counted, EachDeedCountsAsMuchOnBothSides) {
    comeHomeWithAllTasks();
    auto* const elite = model<TopFightModel>();
    auto* const pond = model<FishingModel>();
    auto* const spirits = model<FairyModel>();
    auto* const lamps = model<PubModel>();
    auto* const farm = model<PlantModel>();
    auto* const friends = model<FriendModel>();
    auto* const stars = model<TotemModel>();
    HeroVo* const hero = model<HeroModel>()->starArr().front();
    elite->initData(), spirits->viewFairy({}), pond->getDataFromSever(), lamps->init(), stars->getDataFromSever();
    friends->addFriend(FriendModel::BY_NAME, "老铁"), calm();

    const std::function<void()> deeds[] = {
        [] { model<FactoryModel>()->sendQianghua(*BackpackModel::instance()->getEquipByType(0).front()); },
        [=] { farm->sendPlant(1, 1050001); },
        [=] { farm->sendPlant(1, 1050001); },   // where something grows
        [=] { pond->sendGetFish(3); },
        [=] { pond->sendOneKeyFishing(); },
        [=] { pond->sendOneKeyFishing(); },   // with no cast left
        [=] { model<StarlightModel>()->trainMoney(hero); },
        [=] { model<StarlightModel>()->trainAdvanve(hero, 2); },
        [] { model<LostTreasureModel>()->exchange(); },
        [] { model<LostTreasureModel>()->batchExchange(); },
        [=] { spirits->callFairy(spirits->callData()->callLv, FairyModel::GOLD); },
        [=] { spirits->callFairy(6, FairyModel::BELL); },
        [=] { spirits->callFairyAll(); },
        [=] { lamps->callHero(*lamps->pool(PubVo::GOLD), PubModel::TEN); },
        [=] { lamps->callHero(*lamps->pool(PubVo::EPIC), PubModel::ONE); },
        [=] { friends->sendPhythong(friends->friendVect().front()->friendID); },
        [=] { friends->sendPhythong(friends->friendVect().front()->friendID); },   // who has got his
        [=] { model<InfSoulModel>()->addFightSoul(1, hero); },
        [=] {
            stars->sendStarUpgrade(*stars->totemObj().at(1), stars->getNearTotemInfo(stars->reached(1))->star_stone);
        },
        [=] { elite->sendShaoDangFun(1, TopFightModel::KEEP); },
        [=] { elite->sendShaoDangFun(1, TopFightModel::KEEP); },   // what was swept today
        [=] { elite->sendHuntingShaoDangFun(10, TopFightModel::KEEP, 3); },
        [] { model<HeroicDungeonsModel>()->heroSaoDang(30001); },
        [] { model<TakeBibleModel>()->start_take_bible(); },
        [=, this] { turn(24 * 3600), wait(15), farm->sendGain(1); },
    };
    for (std::size_t i = 0; i < std::size(deeds) && !HasFailure(); ++i) {
        SCOPED_TRACE(i);
        deeds[i](), calm(), compare();
    }
}

}   // namespace zenka
