#include "game/remote/sex.h"
#include "runtime/files/file.h"
#include "server/common.h"
#include "tests/server/local.h"

#include <asio.hpp>
#include <fstream>

namespace zenka {

TEST_F(Local, SignsPlayersInAsTheirPasswordsAndSessionsAllow) {
    EXPECT_EQ(registered("axin", "lamp%20oil")["code"], 4) << "signed for another password";
    EXPECT_EQ(registered("axin", "lampoil")["code"], 0);
    EXPECT_EQ(registered("axin", "other")["code"], 1);
    EXPECT_EQ(account("login.action?u=ayan&ps=lampoil")["code"], 1);
    EXPECT_EQ(account("login.action?u=axin&ps=Lampoil")["code"], 2);
    EXPECT_EQ(readFile(folder + "accounts.json")->find("lampoil"), std::string::npos);

    start();
    const Value login = account("login.action?u=axin&ps=lampoil");
    ASSERT_EQ(login["code"], 0);
    EXPECT_EQ(login["user"]["playedSid"], "");
    const std::string code = login["user"]["sessCode"].asText();
    const auto go = [&](const char* server, const std::string& session) {
        return account(std::string("gotogame.action?u=axin&sid=") + server + "&c=" + session)["code"].asInt();
    };
    EXPECT_EQ(go("2", code), 0);
    EXPECT_NE(go("4", code), 0) << "this one is closed";
    EXPECT_NE(go("1", "0"), 0);
    EXPECT_EQ(account("login.action?u=axin&ps=lampoil")["user"]["playedSid"], "[2]");
    EXPECT_NE(go("2", code), 0) << "a newer session has begun";
}

TEST_F(Local, KeepsAPlayerOverARestartAndRefusesWhatIsNotHis) {
    const Value first = enter();
    ASSERT_EQ(first["UserInfo"]["expLevel"], 25) << writeJson(first);
    EXPECT_GE(first["HeroList"].list().size(), 7u);
    local->player([](Player& player) { player.pay(server::money::GOLD, 1); });
    const std::string session = ZenkaConfig::getInstance()->loginSession;

    start();
    const Value again = enter();
    EXPECT_EQ(again["UserInfo"]["userMoney"], first["UserInfo"]["userMoney"].asInt() - 1);
    EXPECT_NE(enter("another")["UserInfo"]["userId"], again["UserInfo"]["userId"]);
}

TEST_F(Local, LetsPlayersInWhenSecondsNoLongerFitIntoAnInt) {
    local->setTime(2'200'000'000);   // in September 2039
    EXPECT_FALSE(enter()["f"].has());
}

TEST_F(Local, WhoWasOnlyHalfWrittenWhenItDiedStandsInNobodysWay) {
    enter();
    ASSERT_TRUE(replaceFile(folder + "game1_10099.json.new", "{"));
    EXPECT_FALSE(call(RemoteList::FRIEND_SUGGEST_FRIEND)["f"].has());
}

TEST_F(Local, WhoseFileCannotBeReadStandsInNobodysWay) {
    const std::string lost = enter("lost")["UserInfo"]["userId"].asText();
    enter();
    EXPECT_FALSE(call("friend!addFriend", {{"friendId", lost}})["f"].has());
    const std::string file = folder + "game1_" + lost + ".json";
    for (const bool isGone : {true, false}) {
        start();
        if (isGone) std::filesystem::remove(file);
        else ASSERT_TRUE(replaceFile(file, "{"));
        EXPECT_FALSE(enter()["f"].has());
        const Value friends = call("userlogin!getUserFriends")["friendList"];
        EXPECT_EQ(friends.list().size(), 1u);
    }
    EXPECT_FALSE(call("friend!givePhystrength", {{"friendId", lost}})["f"].has());
    EXPECT_FALSE(call("endless!openRankDialog")["f"].has());
}

TEST_F(Local, ADamagedFileIsNamedAndWhereNothingIsLostByItNotNeeded) {
    ASSERT_TRUE(replaceFile(folder + "sessions.json", ""));
    start();
    EXPECT_FALSE(enter()["f"].has());
    ASSERT_EQ(local->problems().size(), 1u);
    EXPECT_NE(local->problems()[0].find("sessions.json is damaged"), std::string::npos);
    ASSERT_TRUE(replaceFile(folder + "accounts.json", ""));
    try {
        start();
        ADD_FAILURE() << "all players would be gone";
    } catch (const std::exception& error) {
        EXPECT_NE(std::string(error.what()).find("accounts.json is damaged"), std::string::npos) << error.what();
    }
}

TEST_F(Local, LooksAfterWhoPlaysAndNobodyElse) {
    enter();
    const auto isLookedAfter = [&] {
        local->player([](Player& player) { player.part("endless").remove("settled"); });
        local->goOn();
        bool is = false;
        local->player([&](Player& player) { is = player.part("endless")["settled"].has(); });
        return is;
    };
    EXPECT_TRUE(isLookedAfter());
    for (int round = 0; round < 450; ++round) local->goOn();
    EXPECT_FALSE(isLookedAfter());
    call(RemoteList::GET_GIFT_INFO);
    EXPECT_TRUE(isLookedAfter());
}

// Two files belong together: his price, and what he has bought in common with others.
TEST_F(Local, WhoeverDiedBetweenTwoFilesHasWrittenBoth) {
    const std::string his = folder + "game1_" + enter()["UserInfo"]["userId"].asText() + ".json",
                      common = folder + "common1.json";
    local->setReachable(false);   // and looks after nobody, which would write them, too
    const auto buys = [](Player& player) {
        player.part("test").set("paid", player.part("test")["paid"].asInt() + 1);
        const Value shared = server::Common::now().part("test");
        shared.set("bought", shared["bought"].asInt() + 1);
    };
    local->player(buys);
    for (const bool commonHasItsName : {false, true}) {
        const std::string before = *readFile(his), commonBefore = *readFile(common);
        local->player(buys);
        std::filesystem::rename(his, his + ".due");
        EXPECT_TRUE(replaceFile(his, before));
        if (!commonHasItsName) {
            std::filesystem::rename(common, common + ".new");
            std::ofstream(common) << commonBefore;
        }
        local->restart();
        local->player([&](Player& player) {
            const int paid = commonHasItsName ? 3 : 2;
            EXPECT_EQ(player.part("test")["paid"], paid);
            EXPECT_EQ(server::Common::now().part("test")["bought"], paid);
        });
    }
}

TEST_F(Local, AnswersWhatFollowsTheLoginAndCountsTheCallsThatCarryAToken) {
    enter();
    EXPECT_EQ(call(RemoteList::HUNTINGGROUND_GETDATA)["huntInfo"], 50);
    EXPECT_TRUE(call(RemoteList::GET_GIFT_INFO)["rewardList"].has());
    EXPECT_TRUE(call(RemoteList::TOTEM_VIEW)["star_lists"]["1"].has());
    const Value tasks = call(RemoteList::SYS_TASKINFO_MSG)["taskInfo"]["task"];
    EXPECT_FALSE(tasks.list().empty());
    EXPECT_TRUE(local->problems().empty()) << local->problems().front();

    // Counted, and rightly signed: it is only that no game has begun.
    EXPECT_EQ(call(RemoteList::KILL_MOUSE_END)["f"].asInt(), server::GONE);
    EXPECT_EQ(call(RemoteList::KILL_MOUSE_END)["f"].asInt(), server::GONE);
}

TEST_F(Local, CanBeSlowBreakOffAndAnswerBadly) {
    const auto seconds = [&](const char* path) {
        const auto start = std::chrono::steady_clock::now();
        get(path);
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    const char* const path = "/zenkalogin/user!login.action?p=kv&u=ticket";
    local->setDelay(0.3);
    EXPECT_GT(seconds(path), 0.3);
    local->setDelay(0);
    const std::string whole = get(path);
    EXPECT_EQ(readJson(whole)["code"], 0);
    for (const auto trouble : {server::Trouble::BREAK_OFF, server::Trouble::NOTHING, server::Trouble::NO_JSON}) {
        local->trouble("login", trouble);
        EXPECT_THROW(readJson(get(path)), DataError);
        EXPECT_EQ(readJson(get(path))["code"], 0) << "once for each time that it is asked for";
    }
}

TEST_F(Local, AnswersWhileOthersNeverEndTheirRequests) {
    asio::io_context context;
    std::vector<asio::ip::tcp::socket> others;
    const auto port = static_cast<asio::ip::port_type>(std::stoi(local->url("").substr(local->url("").rfind(':') + 1)));
    for (int i = 0; i < 100; ++i) {
        others.emplace_back(context).connect({asio::ip::address_v4::loopback(), port});
        asio::write(others.back(), asio::buffer(std::string("POST /game1/battle!endBattle.action HTTP/1.1\r\n")));
    }
    EXPECT_EQ(account("login.action?p=kv&u=ticket")["code"], 0);
    EXPECT_TRUE(std::ranges::all_of(others, [](auto& other) { return other.available() == 0; }))
        << "they were sent away first";
}

TEST_F(Local, RefusesACallThatIsWrongByOneByte) {
    enter();
    changeSetting("signingKey", setting("signingKey").asText() + " ");
    bool answered = false;
    caller->then = [&](int) { answered = true; };
    caller->call(RemoteList::TOTEM_VIEW, 1);
    ASSERT_TRUE(until([&] { return !local->problems().empty(); }));
    ASSERT_TRUE(until([&] { return !answers->awaited(); }));
    EXPECT_FALSE(answered);
    EXPECT_EQ(local->problems().front(), "starskill!viewStarskill is signed wrongly");
}

// Whoever has recorded what another player won cannot win it, too.
TEST_F(Local, ACallThatCarriesATokenCountsOnce) {
    const Value login = enter();
    std::string body =
        writeJson({{"userId", login["UserInfo"]["userId"]}, {"loginSession", login["UserInfo"]["loginSession"]}});
    const double token = login["zkToken"].asNumber() + setting("tokenStep").asNumber();
    const auto send = [&](double counted) {
        const auto reader = make<Reader>();
        const std::string digest = Sex::hash(body, counted);
        const auto fetch = device->http->send(
            {.url = local->url("/game1/battle!endBattle.action"),
             .headers = {"upstreamMd5: " + digest, "upstream: " + setting("headerPrefix").asText() + "_" + digest},
             .body = body},
            reader->onReply());
        EXPECT_TRUE(until([&] { return reader->text.has_value(); }));
        return readJson(*reader->text)["f"].asInt();
    };
    EXPECT_EQ(send(0), server::BADLY_SIGNED);
    EXPECT_NE(send(token), server::BADLY_SIGNED);
    EXPECT_EQ(send(token), server::BADLY_SIGNED);
    body = writeJson({{"loginSession", "he plays on another device now"}});
    EXPECT_EQ(send(token), server::SESSION_OVER);
}

TEST_F(Local, AnUpdateGoesOnWhereItBrokeOffAndNothingElseIsGivenOut) {
    const std::string update = randomBytes(300'000, 11), file = folder + "got.zip";
    std::filesystem::create_directories(folder + "resource");
    ASSERT_TRUE(replaceFile(folder + "resource/1_2.zip", update));
    local->trouble("1_2.zip", server::Trouble::BREAK_OFF);
    const auto reader = make<Reader>();
    const auto fetch =
        device->http->send({.url = local->url("/QXUpdate/resource/1_2.zip"), .file = file}, reader->onReply());
    ASSERT_TRUE(until([&] { return reader->text.has_value(); }));
    EXPECT_TRUE(readFile(file) == update);

    registered("axin", "lampoil");
    ASSERT_NE(get("/QXUpdate/accounts.json"), "") << "the way to it that is allowed here";
    const std::string here = std::filesystem::path(folder).parent_path().filename();
    for (const std::string& path :
         {std::string("nothing.zip"), "%2e%2e/" + here + "/accounts.json", "/" + folder + "accounts.json"})
        EXPECT_EQ(get("/QXUpdate/" + path), "") << path;
}

TEST_F(Local, ARefusedCommandChangesNothing) {
    enter();
    const auto gold = [&] {
        int amount = 0;
        local->player([&](Player& player) { amount = player.info()["userMoney"].asInt(); });
        return amount;
    };
    local->player([](Player& player) { player.info().set("userMoney", 100); });
    EXPECT_EQ(call(RemoteList::SYS_CONSTRUCT_UP, {{"type", 1}, {"userBuildingId", 1}})["f"].asInt(),
              server::TOO_LITTLE_GOLD);
    EXPECT_EQ(gold(), 100);
}

}   // namespace zenka
