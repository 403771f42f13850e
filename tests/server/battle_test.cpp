// Battles on the server's side: waves are entered in their order, pay what the tables say, and stay won over a restart.
#include "tests/server/local.h"

namespace zenka {

namespace {

constexpr int STAGE = 51;   // comes next for a new player; it has three waves, and a boss ends its group at 54
constexpr int BOSS = 50;    // won already

class Battles : public Local {
protected:
    Battles() { login = enter(); }

    Value enterStage(int stage, int kind = 1) {
        battle = call(RemoteList::BATTLEFIELD_GETDATA, {{"pveType", kind}, {"battleType", 0}, {"pointId", stage}});
        return battle;
    }
    Value win(int stage, int wave, int hp = 5) {
        return call(RemoteList::BATTLEFIELD_RESULT, {{"waveId", wave},
                                                     {"pveType", 1},
                                                     {"battleType", 0},
                                                     {"pointInstanceId", battle["pointInstanceId"]},
                                                     {"resultType", 1},
                                                     {"hpNow", hp},
                                                     {"pointId", stage}});
    }
    Value order(int point, const Value& hero, int type) {
        return {{"pointInstanceId", battle["pointInstanceId"]},
                {"userHeroId", hero["id"]},
                {"towerType", type},
                {"towerId", point}};
    }
    int owned(std::string_view kind) {
        int amount = 0;
        local->player([&](Player& player) { amount = player.info()[kind].asInt(); });
        return amount;
    }

    Value login, battle;
};

}   // namespace

TEST_F(Battles, AStageIsWonWaveByWaveAndStaysWon) {
    for (int wave = 1; wave <= 3; ++wave) {
        EXPECT_EQ(enterStage(STAGE)["waveId"], wave) << "he may leave between the waves";
        const int gold = owned(server::money::GOLD), stamina = owned(server::money::STAMINA);
        EXPECT_EQ(win(STAGE, wave + 1)["f"].asInt(), server::IMPOSSIBLE) << "this one is not on yet";
        EXPECT_EQ(win(STAGE, wave, 0)["f"].asInt(), server::IMPOSSIBLE) << "nothing of the base is left";
        const Value reply = win(STAGE, wave);
        EXPECT_EQ(reply["money"], (500 + 50 * STAGE) / 3);
        EXPECT_EQ(owned(server::money::GOLD), gold + reply["money"].asInt());
        EXPECT_EQ(owned(server::money::STAMINA), stamina - 5);
        EXPECT_EQ(reply["heroExpList"].list().size(), 7u) << "the line-up";

        start();
        login = enter();
        EXPECT_EQ(login["userWave"]["curWaveId"], wave % 3);
        EXPECT_EQ(login["UserInfo"]["huntInfo"], wave == 3 ? STAGE : STAGE - 1);
    }
}

TEST_F(Battles, AWonWaveWhoseAnswerIsLostIsPaidOnceAndWon) {
    enterStage(STAGE);
    const int gold = owned(server::money::GOLD);
    local->trouble("battle!endBattle", server::Trouble::BREAK_OFF);
    const auto retry = [&] { return caller->failures == 1 && (service->retryAction(), true); };
    const auto asker = make<Asker>();
    service->load(RemoteList::BATTLEFIELD_RESULT,
                  {{"waveId", 1},
                   {"pveType", 1},
                   {"battleType", 0},
                   {"pointInstanceId", battle["pointInstanceId"]},
                   {"resultType", 1},
                   {"hpNow", 5},
                   {"pointId", STAGE}},
                  asker->onReply());
    ASSERT_TRUE(until(retry));
    ASSERT_TRUE(until([&] { return asker->reply.has_value(); }));
    EXPECT_EQ(owned(server::money::GOLD), gold + (*asker->reply)["money"].asInt());
    EXPECT_FALSE(win(STAGE, 2)["f"].has());
}

TEST_F(Battles, WhoMayNotEnterIsTurnedAway) {
    EXPECT_EQ(enterStage(STAGE + 1)["f"].asInt(), server::CONDITION_NOT_MET);
    EXPECT_EQ(enterStage(999)["f"].asInt(), server::GONE);
    EXPECT_EQ(enterStage(10001 + 20, 2)["f"].asInt(), server::CONDITION_NOT_MET) << "an elite stage far ahead";
    local->player([](Player& player) { player.info().set(server::money::STAMINA, 4); });
    EXPECT_EQ(enterStage(STAGE)["f"].asInt(), server::TOO_LITTLE_STAMINA);
    local->player([](Player& player) {
        player.info().set(server::money::STAMINA, 50);
        player.info().set("gridCount", 1);
    });
    EXPECT_EQ(enterStage(BOSS)["f"].asInt(), server::BAG_FULL);
    EXPECT_EQ(enterStage(STAGE)["waveId"], 1) << "only bosses leave something";
}

TEST_F(Battles, TowersStandWhereTheyWerePutWhenThePlayerComesBack) {
    enterStage(STAGE);
    const auto& heroes = login["HeroList"].list();
    const Value first = order(3, heroes[1], heroes[1]["heroId"].asInt()),
                second = order(4, heroes[2], heroes[2]["heroId"].asInt());
    EXPECT_FALSE(call(RemoteList::BATTLEFIELD_BUILDTOWER, first)["f"].has());
    EXPECT_FALSE(call(RemoteList::BATTLEFIELD_BUILDTOWER, second)["f"].has());
    EXPECT_EQ(call(RemoteList::BATTLEFIELD_BUILDTOWER, order(5, heroes[1], 17))["f"].asInt(), server::WRONG_TOWER)
        << "another hero's tower";
    EXPECT_FALSE(call(RemoteList::BATTLEFIELD_BUILDTOWER, order(4, heroes[1], heroes[1]["heroId"].asInt()))["f"].has())
        << "dragged there: the two change places";
    const auto standing = [&] {
        std::string all;
        const Value towers = enterStage(STAGE)["pointData"];
        for (const Value& tower : towers.list())
            all += tower["towerId"].asText() + (tower["userHeroId"] == heroes[1]["id"] ? "first " : "second ");
        return all;
    };
    EXPECT_EQ(standing(), "4first 3second ");
    EXPECT_FALSE(call(RemoteList::BATTLEFIELD_SELLTOWER, order(3, heroes[1], 0))["f"].has());
    EXPECT_EQ(call(RemoteList::BATTLEFIELD_SELLTOWER, order(3, heroes[1], 0))["f"].asInt(), server::GONE);
    EXPECT_EQ(standing(), "4first ");

    constexpr int ELSEWHERE = 10;
    enterStage(ELSEWHERE);
    const Value there = order(3, heroes[2], heroes[2]["heroId"].asInt());
    EXPECT_FALSE(call(RemoteList::BATTLEFIELD_BUILDTOWER, there)["f"].has());
    EXPECT_FALSE(win(ELSEWHERE, battle["waveId"].asInt())["f"].has());
    EXPECT_EQ(standing(), "4first ") << "he has left it in the middle";
    EXPECT_EQ(writeJson(enterStage(ELSEWHERE)["pointData"]), "[]") << "that battle was over";
}

TEST_F(Battles, ASweepBringsWhatItsBattlesWouldBring) {
    const int gold = owned(server::money::GOLD), stamina = owned(server::money::STAMINA);
    const Value sweep{{"pveType", 1}, {"battleType", 0}, {"pointId", BOSS}, {"autoSale", 0}, {"battleNum", 3}};
    const Value reply = call(RemoteList::HUNTING_SHAODANG, sweep);
    EXPECT_EQ(reply["tNum"], 3);
    EXPECT_EQ(reply["battleArr"].list().size(), 3u);
    EXPECT_EQ(owned(server::money::GOLD), gold + 3 * (500 + 50 * BOSS));
    EXPECT_EQ(owned(server::money::STAMINA), stamina - 15);
    sweep.set("battleNum", 1000);
    EXPECT_EQ(call(RemoteList::HUNTING_SHAODANG, sweep)["f"].asInt(), server::TOO_LITTLE_STAMINA);
    sweep.set("pointId", BOSS + 4);
    EXPECT_EQ(call(RemoteList::HUNTING_SHAODANG, sweep)["f"].asInt(), server::CONDITION_NOT_MET);
}

TEST_F(Battles, WhatASweepHasSoldIsGoldInItsList) {
    local->player([](Player& player) { player.part("elite").set("won", {{"10001", 1}, {"10002", 1}}); });
    const Value campaign{{"pveType", 1}, {"battleType", 0}, {"pointId", BOSS}, {"autoSale", 1}, {"battleNum", 3}},
        elite{{"pveType", 2}, {"battleType", 0}, {"chapterId", 1}, {"isSale", 1}};
    for (const auto& [sweep, battles, things] :
         {std::tuple{campaign, "battleArr", "bonusItemList"}, std::tuple{elite, "pointList", "addPackageList"}}) {
        const int before = owned(server::money::GOLD);
        const Value reply = call(RemoteList::HUNTING_SHAODANG, sweep);
        double gold = 0;
        for (const Value& battle : reply[battles].list()) {
            gold += battle["money"].asNumber();
            for (const Value& kept : battle[things].list())
                EXPECT_LE(server::item(kept["itemId"])["sell_price"].asInt(), 0) << battles;
        }
        EXPECT_GT(gold, 0);
        EXPECT_EQ(owned(server::money::GOLD), before + gold) << battles;
    }
}

TEST_F(Battles, TheLastHeroStageCanBeSweptOnceItWasWon) {
    constexpr int LAST = 30024, HERO_STAGE = 4;
    local->player([](Player& player) {
        player.part("heroStages").set("frontier", LAST);
        player.info().set("vipName", "VIP2");
    });
    const Value sweep{{"pveType", HERO_STAGE}, {"battleType", 0}, {"pointId", LAST}};
    EXPECT_EQ(call(RemoteList::HERO_SAODANG, sweep)["f"].asInt(), server::CONDITION_NOT_MET);
    enterStage(LAST, HERO_STAGE);
    EXPECT_FALSE(win(LAST, 1)["f"].has());
    EXPECT_EQ(call(RemoteList::HERO_SAODANG, sweep)["tNum"], 2) << "the attempts that are left";
}

TEST_F(Battles, AnEndlessRunIsBegunOnceADayAndPaidAtItsEnd) {
    const auto enterRun = [&] { return battle = call(RemoteList::ENDLESSBATTLEFIELD_GETDATA, {{"pveType", 1}}); };
    const auto report = [&](std::string_view key, int success) {
        return call(
            key, {{"pointInstanceId", battle["pointInstanceId"]}, {"success", success}, {"hpNow", 1}, {"count", 12}});
    };
    EXPECT_EQ(enterRun()["waveId"], 1);
    const int before = owned(server::money::GOLD);
    double gold = 0;
    for (int wave = 1; wave <= 5; ++wave)
        gold += report(RemoteList::ENDLESSBATTLEFIELD_RESULT, 1)["currReward"]["money"].asNumber();
    EXPECT_EQ(report(RemoteList::ENDLESSBATTLEFIELD_RESULT, 0)["formerReward"]["money"], gold)
        << "a lost wave takes nothing";
    EXPECT_EQ(enterRun()["waveId"], 6) << "left, and gone on with";
    EXPECT_EQ(owned(server::money::GOLD), before) << "nothing is paid yet";
    EXPECT_EQ(report(RemoteList::ENDLESSBATTLEFIELD_ENDBATTLE, 1)["money"], gold);
    EXPECT_EQ(owned(server::money::GOLD), before + gold);
    EXPECT_EQ(enterRun()["f"].asInt(), server::NO_ENDLESS_RUN_LEFT) << "tomorrow again";
    EXPECT_EQ(call(RemoteList::GET_INF_FIGHT_INFO, Value::Map())["maxWave"], 5);
}

TEST_F(Battles, AnEndlessRunWhoseWavesAreAllWonIsStillPaid) {
    constexpr int LAST = 200;
    local->setTime(1'600'000'000);
    local->player([](Player& player) {
        const Value run = player.part("endless");
        run.set("running", 1), run.set("best", LAST), run.set("wave", LAST), run.set("gold", 5000);
    });
    const auto report = [&](std::string_view key) {
        return call(key, {{"pointInstanceId", battle["pointInstanceId"]}, {"success", 1}, {"hpNow", 1}, {"count", 12}});
    };
    battle = call(RemoteList::ENDLESSBATTLEFIELD_GETDATA, {{"pveType", 1}});
    EXPECT_EQ(battle["waveId"], LAST);
    EXPECT_EQ(report(RemoteList::ENDLESSBATTLEFIELD_RESULT)["formerReward"]["money"], 5000) << "it brings no more";
    EXPECT_EQ(report(RemoteList::ENDLESSBATTLEFIELD_ENDBATTLE)["money"], 5000);
    EXPECT_EQ(call(RemoteList::GET_INF_FIGHT_INFO)["total"], 0) << "nor does it count";

    local->setTime(1'600'000'000 + 86400);
    const Value clearedOut = call(RemoteList::CLEAR_OUT_INF_FIGHT);
    EXPECT_EQ(clearedOut["currWave"], LAST - 5) << "the last boss is left";
    battle = call(RemoteList::ENDLESSBATTLEFIELD_GETDATA, {{"pveType", 1}});
    EXPECT_EQ(battle["waveId"], LAST - 4);
    (void)report(RemoteList::ENDLESSBATTLEFIELD_ENDBATTLE);
    EXPECT_EQ(call(RemoteList::GET_INF_FIGHT_INFO)["total"], 12) << "who was beaten in the wave that he left";
}

}   // namespace zenka
