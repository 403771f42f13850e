// The arena's ladder: who may challenge whom, what a fight changes, and what happens while the player is away.
#include "server/arena.h"
#include "server/common.h"
#include "server/game.h"
#include "tests/server/several.h"

namespace zenka {

using namespace server;

namespace {

constexpr double DAY = 24 * 3600;

class Ladder : public testing::Test {
protected:
    // He agrees to any price.
    Value ask(const std::string& command, const Value& asked = Value::Map()) {
        asked.set("omoney", 10'000);
        Player player(state, now);
        return Commands::all().at(command)(player, asked);
    }
    int refusal(const std::string& command, const Value& asked = Value::Map()) {
        try {
            ask(command, asked);
        } catch (const Refused& refused) {
            return refused.code;
        }
        return 0;
    }
    int rank() { return ask("arena!intoArena")["reward"]["rank"].asInt(); }
    Value opponent(std::size_t place) {
        const Value all = ask("arena!intoArena")["enemyList"];
        return all.list()[place];
    }

    double now = 1.6e9;
    Common town{""};
    const Common::Use use{town};
    const Value state = (readTablesFrom(ASSETS "/tables/"), newPlayer(10'001, now, true));
};

}   // namespace

TEST_F(Ladder, AWinnerTakesTheRankOfWhomHeHasBeaten) {
    EXPECT_EQ(rank(), 81);
    const Value weakest = opponent(0);
    EXPECT_EQ(weakest["rankId"], 80);
    const Value fight = ask("pvp!playArena", {{"enemyId", weakest["userId"]}});
    ASSERT_EQ(fight["win"], 1) << "a player of level 25 against one of level 5";
    EXPECT_EQ(fight["rank"], 80);
    EXPECT_EQ(rank(), 80);
    EXPECT_EQ(refusal("pvp!playArena", {{"enemyId", opponent(0)["userId"]}}), TOO_EARLY);
    ask("arena!clearCD");
    EXPECT_EQ(refusal("arena!clearCD"), CONDITION_NOT_MET) << "he has rested already";

    // Nobody is challenged who isn't offered.
    EXPECT_EQ(refusal("pvp!playArena", {{"enemyId", 1}}), GONE);
    EXPECT_EQ(refusal("pvp!playArena", {{"enemyId", 0}}), GONE) << "himself";
    EXPECT_EQ(refusal("pvp!playArena", {{"enemyId", "x"}}), GONE);
}

TEST_F(Ladder, ThereIsAlwaysSomebodyWhomHeShouldBeat) {
    const auto below = [&] {
        const Value all = ask("arena!intoArena")["enemyList"];
        EXPECT_EQ(all.list().size(), 5u);
        return std::ranges::count_if(all.list(),
                                     [own = rank()](const Value& row) { return row["rankId"].asInt() > own; });
    };
    EXPECT_EQ(below(), 0) << "he is the last one";
    const auto moveTo = [](std::size_t place) {
        const Value arena = Common::now().part("arena");
        Value::List all = arena["ladder"].list();
        std::swap(*std::ranges::find(all, Value(10'001)), all[place]);
        arena.set("ladder", all);
    };
    moveTo(39);
    EXPECT_EQ(below(), 2);
    moveTo(0);
    EXPECT_EQ(below(), 5) << "he is the first one";
}

TEST_F(Ladder, ADayHasSoManyFightsAndSomeMoreForIngots) {
    const auto fight = [&] {
        now += 300;
        return refusal("pvp!playArena", {{"enemyId", opponent(0)["userId"]}});
    };
    for (int i = 0; i < 10; ++i) EXPECT_EQ(fight(), 0) << i;
    EXPECT_EQ(fight(), DAY_LIMIT);
    const int most = vipBenefit(6, 1);
    for (int i = 0; i < most; ++i) {
        EXPECT_EQ(refusal("arena!addExtraArenaCount"), 0);
        EXPECT_EQ(fight(), 0);
    }
    EXPECT_EQ(refusal("arena!addExtraArenaCount"), DAY_LIMIT);
    now += DAY;
    EXPECT_EQ(fight(), 0);
}

TEST_F(Ladder, OthersChallengeHimWhileHeIsAway) {
    for (int i = 0; i < 3; ++i) {
        ask("pvp!playArena", {{"enemyId", opponent(0)["userId"]}});
        now += 300;
    }
    const int before = rank();
    now += DAY;
    const Value entry = ask("arena!intoArena"), log = entry["userArenaLog"]["result"];
    EXPECT_EQ(log.list().size(), 4u);
    const Value last = log.list().back();
    EXPECT_EQ(last["7"], 2);
    EXPECT_EQ(entry["reward"]["rank"], last["4"] == 1 ? before : before + 1);
    EXPECT_EQ(last["5"], entry["reward"]["rank"]);
    EXPECT_EQ(rank(), entry["reward"]["rank"].asInt()) << "not each time that he looks in";

    // The rank that he had in the evening is rewarded, once.
    const Value reward = ask("arena!arenaReward");
    EXPECT_EQ(reward["rank"], before);
    EXPECT_EQ(refusal("arena!arenaReward"), CLAIMED);
}

using Challengers = Several;

TEST_F(Challengers, PlayersOfOneServerStandOnOneLadder) {
    double now = 1.6e9;
    local->setTime(now);
    const Somebody first = comes("first"), second = comes("second");
    const auto enter = [&](const Somebody& who) { return as(who, RemoteList::ENTER_ARENA); };
    EXPECT_EQ(enter(first)["reward"]["rank"], 81);
    const Value entry = enter(second), last = entry["enemyList"].list().front();
    EXPECT_EQ(entry["reward"]["rank"], 82);
    EXPECT_EQ(last["userId"], first.id);

    // The one below has a line-up, the other one has sent his away.
    local->player([&](Player& player) {
        player.neighbours().visit(first.id, [](Player& other) {
            const Value heroes = other.heroes();
            for (const Value& hero : heroes.list()) hero.set("fieldNum", 0);
        });
    });
    const Value fight = as(second, RemoteList::GET_PVPDATA, {{"enemyId", first.id}});
    ASSERT_EQ(fight["win"], 1);
    EXPECT_EQ(fight["rank"], 81);
    const Value found = enter(first), log = found["userArenaLog"]["result"];
    EXPECT_EQ(found["reward"]["rank"], 82);
    ASSERT_EQ(log.list().size(), 1u);
    EXPECT_EQ(log.list().front()["2"], second.id);
    EXPECT_EQ(log.list().front()["4"], 0);

    // Whom he has seen there he may challenge, wherever that one has gone.
    EXPECT_EQ(refusal(first, RemoteList::GET_PVPDATA, {{"enemyId", 1}}), GONE);
    EXPECT_EQ(refusal(first, RemoteList::GET_PVPDATA, {{"enemyId", second.id}}), CONDITION_NOT_MET) << "alone";

    // Each is rewarded for the rank of his evening, whoever comes first in the morning.
    local->setTime(now += DAY);
    enter(second);
    EXPECT_EQ(as(first, RemoteList::ARENA_REWARD)["rank"], 82);
}

// Who loses goes on seeing those whom he was offered, wherever others have moved them meanwhile.
TEST_F(Challengers, WhoHasLostMayChallengeWhomHeSees) {
    double now = 1.6e9;
    local->setTime(now);
    const Somebody weak = comes("weak"), strong = comes("strong");
    local->player(
        [](Player& player) {
            const Value heroes = player.heroes();
            for (const Value& hero : heroes.list()) hero.set("fieldNum", hero == heroes.list().front() ? 1 : 0);
        },
        weak.id);
    as(weak, RemoteList::ENTER_ARENA);
    const Value offered = as(strong, RemoteList::ENTER_ARENA)["enemyList"], above = offered.list()[1];
    as(weak, RemoteList::ENTER_ARENA);
    ASSERT_EQ(as(strong, RemoteList::GET_PVPDATA, {{"enemyId", above["userId"]}})["win"], 1);
    for (int fight = 1; fight <= 2; ++fight, local->setTime(now += 300))
        EXPECT_EQ(as(weak, RemoteList::GET_PVPDATA, {{"enemyId", strong.id}})["win"], 0) << fight;
}

}   // namespace zenka
