// The escort's road is everybody's: friends guard each other's dragons, and players stop them.
#include "server/refusal.h"
#include "tests/server/several.h"

namespace zenka {
namespace {

using OnTheRoad = Several;

Value rowOf(const Value& reply, int userId) {
    for (const Value& row : reply["playerDartData"].list())
        if (row["userId"] == userId) return row;
    return {};
}

TEST_F(OnTheRoad, OnlyFriendsGuardAndAreThankedByLetter) {
    double now = 1.6e9;
    local->setTime(now);
    const Somebody axin = comes("axin"), ayan = comes("ayan");
    const auto helpers = [&] {
        const Value all = as(axin, RemoteList::GET_FRIENDS_INFO)["friendData"];
        return all.list().size();
    };
    EXPECT_EQ(helpers(), 0u);
    EXPECT_EQ(refusal(axin, RemoteList::FRIENDS_HELP_TAKE_BIBLE, {{"friendId", ayan.id}}), server::NO_FRIEND);

    as(axin, RemoteList::FRIEND_ADD_FRIEND, {{"friendIds", std::to_string(ayan.id) + ",-201"}});
    ASSERT_EQ(helpers(), 2u);
    const Value started = as(axin, RemoteList::FRIENDS_HELP_TAKE_BIBLE, {{"friendId", ayan.id}});
    EXPECT_EQ(rowOf(started, axin.id)["friendId"], ayan.id);
    EXPECT_EQ(as(ayan, RemoteList::OPEN_TAKE_BIBLE_PANEL)["leftGTS"], 1);
    EXPECT_EQ(refusal(ayan, RemoteList::ROB_PLAYER, {{"robedId", axin.id}}), server::CONDITION_NOT_MET)
        << "he guards it";

    // Whoever got at it or not, its owner is paid, and the guard hears of him only if nobody did.
    local->setTime(now += 3600);
    const Value arrived = as(axin, RemoteList::FINISH_TAKE_BIBLE, {{"isSpeed", false}});
    EXPECT_GT(arrived["getGold"].asInt(), 0);
    const Value letters = as(ayan, RemoteList::MAIL_GET_DATA)["userMails"];
    const auto thanks =
        std::ranges::count_if(letters.list(), [](const Value& each) { return each["title"] == "龙到家了"; });
    EXPECT_EQ(thanks, arrived["robInfoList"].list().empty() ? 1 : 0);
}

TEST_F(OnTheRoad, WhomAnotherPlayerHasStoppedLosesWhatThatOneTook) {
    double now = 1.6e9;
    local->setTime(now);
    const Somebody strong = comes("strong"), weak = comes("weak");
    as(weak, RemoteList::SELF_START_TAKE_BIBLE);
    local->player([](Player& player) {   // he came last, and nobody is left in his line-up
        const Value heroes = player.heroes();
        for (const Value& hero : heroes.list()) hero.set("fieldNum", 0);
    });
    as(weak, RemoteList::GUILD_CREATE_REQUEST, {{"unionName", "半夜的灯"}});
    EXPECT_EQ(rowOf(as(strong, RemoteList::OPEN_TAKE_BIBLE_PANEL), weak.id)["gangPs"], "半夜的灯");
    const Value robbery = as(strong, RemoteList::ROB_PLAYER, {{"robedId", weak.id}});
    ASSERT_EQ(robbery["pvpData"]["win"], 1) << writeJson(robbery["f"]);
    EXPECT_EQ(rowOf(robbery, weak.id)["robedNum"], 1);
    EXPECT_EQ(rowOf(as(strong, RemoteList::REFRESH_TAKE_BIBLE_PLAYERS), weak.id)["robedNum"], 1);
    EXPECT_EQ(refusal(strong, RemoteList::ROB_PLAYER, {{"robedId", weak.id}}), server::TOO_EARLY);

    local->setTime(now += 3600);
    const Value losses = as(weak, RemoteList::FINISH_TAKE_BIBLE, {{"isSpeed", false}})["robInfoList"];
    ASSERT_FALSE(losses.list().empty());
    EXPECT_EQ(losses.list().front()["loseGold"], robbery["getGold"]);
}

TEST_F(OnTheRoad, TheDragonCallIsEverybodys) {
    const Somebody axin = comes("axin"), ayan = comes("ayan");
    const auto panel = [&](const Somebody& who) { return as(who, RemoteList::OPEN_TAKE_BIBLE_PANEL); };
    const auto bestGold = [](const Value& panel) {
        const Value grades = panel["dartDataList"];
        return grades.list().back()["goldProfit"].asInt();
    };
    const int before = bestGold(panel(ayan));
    const Value called = as(axin, RemoteList::CALL_JULONG, {{"omoney", 1000}});
    ASSERT_FALSE(called["f"].has()) << writeJson(called);

    const Value other = panel(ayan);
    EXPECT_GT(other["leftCallTime"].asInt(), 0);
    EXPECT_EQ(other["callPlayerId"], axin.id);
    EXPECT_GT(bestGold(other), before);
    EXPECT_EQ(refusal(ayan, RemoteList::CALL_JULONG, {{"omoney", 1000}}), server::TOO_EARLY) << "it flies already";
}

}   // namespace
}   // namespace zenka
