// How heroes grow: the client's models and the server book the same, and nobody gets anything for nothing.
#include "game/campaign/infsoulmodel.h"
#include "game/heroes/medalmodel.h"
#include "game/heroes/starlightmodel.h"
#include "game/heroes/starmodel.h"
#include "game/player/attributehelp.h"
#include "game/recruit/pubmodel.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "tests/server/playing.h"

namespace zenka {

namespace {

class Growing : public Playing {
protected:
    Growing() {
        root->map<BuildModel>(), root->map<BuildQueueModel>();
        root->map<MedalModel>(), root->map<StarlightModel>(), root->map<StarModel>(), root->map<PubModel>();
        for (const int type : {BuildVo::STAR_ACADEMY, BuildVo::STARLIGHT_POOL}) {
            const auto building = make<BuildVo>();
            building->userBuildingId = building->buildType = type;
            building->buildLevel = login["BuildingList"].list()[static_cast<std::size_t>(type) - 1]["level"].asInt();
            root->get<BuildModel>()->addBuildVo(building);
        }
        lead = heroes->getMainHeroVo();
    }
    HeroVo* lead;
};

}   // namespace

// Both sides reckon it by themselves.
TEST_F(Growing, AHeroWaitsForTheTeamsLevelAndRisesWithIt) {
    constexpr const char* PILL = "1900000";
    const int id = heroes->starArr().back()->userHeroId;
    const Value gift = Value::List{};
    local->player([&](Player& player) {
        player.train(player.hero(id), 1e6);
        gift.add(player.give(PILL, 2));
        heroes->heroGetExpByUserHeroId(id, player.hero(id)["exp"].asUnsigned(), player.hero(id)["level"].asUnsigned());
    });
    bag->autoInsert(gift);
    const HeroVo& pupil = *heroes->getHeroByUserHeroId(id);
    const unsigned before = pupil.level;
    EXPECT_EQ(before, static_cast<unsigned>(user->userVo()->userLv));
    heroes->takeMedicine(id, PILL, {});
    EXPECT_EQ(answered(), "refused") << "it would do nothing";
    expectSameBalance();

    local->player([&](Player& player) {
        player.learn(server::row("s_level_relate", {{"level", player.level()}})["user_exp"].asNumber());
        user->updateExp(player.info()["expValue"].asNumber(), player.level());
        EXPECT_EQ(player.hero(id)["level"].asUnsigned(), pupil.level);
        EXPECT_EQ(player.hero(id)["exp"].asUnsigned(), pupil.exp);
    });
    EXPECT_EQ(pupil.level, before + 1);

    local->player([](Player& player) { player.part("tasks").set("open", {{"1008", 0}}); });
    heroes->takeMedicine(id, PILL, {});
    EXPECT_EQ(answered(), "") << "a task wants it";
}

TEST_F(Growing, TrainingCostsMoreTheFurtherAHeroHasCome) {
    StarlightModel* const pool = root->get<StarlightModel>();
    const int cap = store->getHeroMaxPropertyByLv(user->userVo()->userLv);
    for (int i = 0; i < 60 && std::ranges::min(lead->addPoint) < cap; ++i) {
        if (i % 2) pool->trainMoney(lead);
        else
            pool->trainAdvanve(lead,
                               store->getNextTrainNeedStoneByTotalPoint(lead->totalPoint(), StaticInfoManager::STONES));
        ASSERT_EQ(answered(), "");
        expectSameBalance();
    }
    EXPECT_EQ(lead->addPoint, (std::array{cap, cap, cap, cap, cap})) << "and no further";
    pool->trainMoney(lead);
    EXPECT_EQ(answered(), "refused");
}

TEST_F(Growing, MedalsAreLitInTheirOrder) {
    MedalModel* const medals = root->get<MedalModel>();
    medals->getOpenMedal(lead, medals->stages(1)[0]);
    EXPECT_EQ(answered(), "refused") << "he has nothing to pay with";
    const Value gifts = Value::List{};
    for (const MedalStaticVo* stage : medals->stages(1))
        for (const auto& [itemId, count] : MedalModel::itemsOf(*stage)) {
            local->player([&](Player& player) { gifts.add(player.give(itemId, 9)); });
        }
    bag->autoInsert(gifts);
    medals->getOpenMedal(lead, medals->stages(1)[1]);
    EXPECT_EQ(answered(), "refused") << "the first stage comes first";
    const int before = lead->strength();
    for (int i = 0; i < 3; ++i) {
        medals->getOpenMedal(lead, medals->stages(1)[0]);
        EXPECT_EQ(answered(), "");
    }
    EXPECT_EQ(lead->strength(), before + 3 + 2 + 1);
    medals->getOpenMedal(lead, medals->stages(1)[0]);
    EXPECT_EQ(answered(), "refused") << "there are only three";
    expectSameBalance();
}

TEST_F(Growing, StarsAskedForTogetherGoToTheirHeroes) {
    root->map<InfSoulModel>();
    local->player([](Player& player) { player.part("endless").set("best", 6); });
    HeroVo *const first = heroes->starArr()[0], *const second = heroes->starArr()[1];
    const auto level = [](const HeroVo* hero) {
        return hero->heroFightSoulInfo ? hero->heroFightSoulInfo->soul_level : 0;
    };
    const int before = level(second);
    root->get<InfSoulModel>()->addFightSoul(level(first) + 1, first);
    root->get<InfSoulModel>()->addFightSoul(99, second);   // refused
    const int lit = level(first) + 1;
    EXPECT_EQ(answered(), "refused");
    EXPECT_EQ(level(first), lit);
    EXPECT_EQ(level(second), before);
    expectSameBalance();
}

TEST_F(Growing, AHeroLeavesTheAcademyWithWhatHeHasLearned) {
    StarModel* const academy = root->get<StarModel>();
    HeroVo* const pupil = heroes->starArr().back();
    academy->getDataFromServer();
    academy->StartTrain(pupil->hero_id(), 0, 2, 2000);
    EXPECT_EQ(answered(), "");
    expectSameBalance();
    ASSERT_TRUE(academy->getHeroCurExp(pupil->hero_id()));
    academy->StopTrain(pupil->hero_id());
    answered();
    EXPECT_TRUE(academy->getHeroCurExp(pupil->hero_id())) << "too early";

    local->setTime(times->wall() + 3600);   // half of it
    academy->ClearTime(pupil->hero_id());
    EXPECT_EQ(answered(), "");
    EXPECT_FALSE(academy->getHeroCurExp(pupil->hero_id()));
    EXPECT_GT(pupil->exp_total(), HeroExpHelp::getTotalExpByLevel(12));
    academy->sendOpenCell();
    answered();
    EXPECT_EQ(academy->cellCount(), 2);
    expectSameBalance();
}

TEST_F(Growing, ALongTrainingBringsWhatTheAcademyShows) {
    constexpr int HOURS = 8;
    StarModel* const academy = root->get<StarModel>();
    HeroVo* const pupil = heroes->starArr().back();
    local->setTime(times->wall());
    academy->getDataFromServer();
    academy->StartTrain(pupil->hero_id(), 0, HOURS, 1000 * HOURS);
    answered();
    const auto before = static_cast<double>(pupil->exp_total());
    const auto shownAfter = [&](double seconds) {
        local->setTime(times->wall() + seconds);
        academy->getDataFromServer();
        answered();
        return academy->getHeroCurExp(pupil->hero_id())->expGet();
    };
    EXPECT_EQ(shownAfter(-3600), 0u) << "the clock was ahead when he began";
    const double shown = shownAfter(HOURS * 3600 - 1);
    academy->StopTrain(pupil->hero_id());
    EXPECT_EQ(answered(), "");
    EXPECT_NEAR(static_cast<double>(pupil->exp_total()) - before, shown, 1);
}

TEST_F(Growing, SoulsBringAHeroOnce) {
    PubModel* const pub = root->get<PubModel>();
    const std::size_t before = heroes->starArr().size();
    const auto ear = make<Ear>();
    ear->hear(root->everywhere, PubEvent::PUB_EXCHANGE_HERO_SUCCESS, "came");
    pub->exchangeHero("9");
    EXPECT_EQ(answered(), "refused");
    local->player([](Player& player) { player.give(1130009, 99); });
    pub->exchangeHero("9");
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(ear->heard, "came");
    EXPECT_EQ(heroes->starArr().size(), before + 1);
    pub->exchangeHero("9");
    EXPECT_EQ(answered(), "refused");
}

}   // namespace zenka
