// Two players of one town meet in a guild, and each may do what his position allows.
#include "server/guilds.h"
#include "tests/server/several.h"

namespace zenka {
namespace {

using Guild = Several;

TEST_F(Guild, OneFoundsItTheOtherJoinsAndEachHasHisRights) {
    const Somebody axin = comes("axin"), ayan = comes("ayan");
    EXPECT_EQ(refusal(axin, RemoteList::GUILD_CREATE_REQUEST, {{"unionName", "灯油互助会"}}), server::GUILD_NAME_TAKEN);
    EXPECT_EQ(refusal(axin, RemoteList::GUILD_CREATE_REQUEST, {{"unionName", "九个字的公会名字太长"}}),
              server::IMPOSSIBLE);
    const Value made = as(axin, RemoteList::GUILD_CREATE_REQUEST, {{"unionName", "城门洞"}});
    ASSERT_EQ(made["unionInf"]["unionName"], "城门洞") << writeJson(made);
    const Value id = made["unionInf"]["unionId"],
                all = as(ayan, RemoteList::GUILD_ALL_DATA, {{"pageSize", 50}})["unionList"];
    EXPECT_EQ(all.list().back()["unionId"], id) << "the youngest stands below the others";

    EXPECT_EQ(as(ayan, RemoteList::GUILD_REQUEST_ENTER, {{"unionId", id}})["unionId"], id);
    EXPECT_EQ(refusal(ayan, RemoteList::GUILD_REQUEST_ENTER, {{"unionId", id}}), server::ASKED_ALREADY);
    const auto answer = [&](const Somebody& who) {
        return as(who, RemoteList::GUILD_APPLY_REQUEST_HANDLER,
                  {{"unionId", id}, {"requestUserId", ayan.id}, {"agree", 1}});
    };
    EXPECT_EQ(answer(ayan)["f"].asInt(), server::NO_SUCH_GUILD) << "he is in none yet";
    EXPECT_EQ(answer(axin)["unionInf"]["count"], 2);
    EXPECT_EQ(as(ayan, RemoteList::GUILD_ALL_DATA, {{"pageSize", 10}})["unionInf"]["unionId"], id);

    // Each call gets its own: the road writes the caller into it.
    const auto kick = [&] { return Value{{"memberId", axin.id}}; };
    const auto vice = [&] { return Value{{"memberId", ayan.id}, {"power", 2}}; };
    EXPECT_EQ(refusal(ayan, RemoteList::GUILD_KICKED_PERSON, kick()), server::NO_RIGHT);
    EXPECT_EQ(refusal(ayan, RemoteList::GUILD_CHANGE_POSITION, vice()), server::NO_RIGHT);
    EXPECT_EQ(refusal(axin, RemoteList::GUILD_TRANSFER_TO_OTHER, {{"memberId", ayan.id}}), server::CONDITION_NOT_MET);
    EXPECT_EQ(as(axin, RemoteList::GUILD_CHANGE_POSITION, vice())["power"], 2);
    EXPECT_EQ(refusal(ayan, RemoteList::GUILD_KICKED_PERSON, kick()), server::NO_RIGHT) << "nobody above him";
    EXPECT_EQ(as(axin, RemoteList::GUILD_CHANGE_POSITION, {{"memberId", ayan.id}, {"power", 6}})["power"], 4);
    as(axin, RemoteList::GUILD_CHANGE_POSITION, vice());

    start();   // again, with all that it has kept
    const Somebody again = comes("axin"), other = comes("ayan");
    EXPECT_FALSE(as(again, RemoteList::GUILD_TRANSFER_TO_OTHER, {{"memberId", ayan.id}})["f"].has());
    EXPECT_EQ(as(other, RemoteList::GUILD_KICKED_PERSON, kick())["memberId"], axin.id) << "who led it is below him now";
    EXPECT_EQ(as(again, RemoteList::GUILD_ALL_DATA, {{"pageSize", 10}})["isEnter"], 0);
    EXPECT_FALSE(as(other, RemoteList::GUILD_DISBAND, {{"unionId", id}})["f"].has());
    EXPECT_EQ(refusal(again, RemoteList::GUILD_VIEW_OTHER, {{"unionId", id}}), server::NO_SUCH_GUILD);
    EXPECT_EQ(refusal(other, RemoteList::GUILD_CREATE_REQUEST, {{"unionName", "又一个"}}), server::DAY_LIMIT);
}

// Whoever has asked two guilds ends up in one, whether another one lets him in or he founds his own.
TEST_F(Guild, WhoHasFoundOneMeanwhileIsNotLetIntoAnother) {
    const Somebody she = comes("she"), they = comes("they"), he = comes("he"), founder = comes("founder");
    const auto letsIn = [&](const Somebody& who, const Somebody& whom) {
        return refusal(who, RemoteList::GUILD_APPLY_REQUEST_HANDLER, {{"requestUserId", whom.id}, {"agree", 1}});
    };
    for (const auto& [who, name] : {std::pair(she, "灯下"), std::pair(they, "檐上")}) {
        const Value made = as(who, RemoteList::GUILD_CREATE_REQUEST, {{"unionName", name}})["unionInf"];
        for (const Somebody& asks : {he, founder})
            EXPECT_EQ(refusal(asks, RemoteList::GUILD_REQUEST_ENTER, {{"unionId", made["unionId"]}}), 0);
    }
    EXPECT_EQ(refusal(founder, RemoteList::GUILD_CREATE_REQUEST, {{"unionName", "自己的"}}), 0);
    EXPECT_EQ(letsIn(she, founder), server::NO_APPLICANT);
    EXPECT_EQ(letsIn(she, he), 0);
    EXPECT_EQ(letsIn(they, he), server::NO_APPLICANT);
}

// As it was written down when two guilds could let in the same player.
TEST_F(Guild, WhoIsInSeveralStaysWhereHeLeads) {
    const Somebody founder = comes("founder"), member = comes("member");
    as(founder, RemoteList::GUILD_CREATE_REQUEST, {{"unionName", "自己的"}});
    local->player([&](Player& player) {
        const Value list = server::guilds();
        for (const char* const id : {"1", "2"})
            for (const int who : {founder.id, member.id}) {
                const Value row = server::memberFrom(player);
                row.set("userId", who);
                server::join(list[id], row);
            }
        server::Common::now().part("guilds").remove("eachOnce");
    });
    const auto guildNow = [&](const Somebody& who) {
        return as(who, RemoteList::GUILD_ALL_DATA, {{"pageSize", 10}})["unionInf"]["unionName"];
    };
    EXPECT_EQ(guildNow(founder), "自己的");
    EXPECT_EQ(guildNow(member), "灯油互助会") << "where he came last";
    local->player([&](Player&) {
        EXPECT_FALSE(server::memberOf(server::guilds()["1"], member.id).has());
        EXPECT_FALSE(server::memberOf(server::guilds()["2"], founder.id).has());
    });
}

// He sits down once a day and pays each time. Yesterday's seal, which others end after midnight, is yesterday's.
TEST_F(Guild, EachSeatAtTheAltarIsRewarded) {
    constexpr double MINUTE = 60, NOON = 1'600'488'000;
    double now = NOON + 12 * 60 * MINUTE - 10 * MINUTE;
    local->setTime(now);
    const Somebody axin = comes("axin");
    local->player([](Player& player) {
        server::guildOf(player);
        const Value guild = server::guilds()["1"];
        server::join(guild, server::memberFrom(player));
        guild.set("seats", Value::List());
        guild.set("nextSeat", player.now() + 15 * MINUTE);
    });
    int before = 0, after = 0;
    const auto lookAt = [&](int& fame) {
        local->player([&](Player& player) { fame = player.info()[server::money::FAME].asInt(); });
    };
    const auto sit = [&] { EXPECT_EQ(refusal(axin, RemoteList::GUILD_JOININ_DEMON_PLATFORM), 0); };
    const auto seal = [&] {
        as(axin, RemoteList::GUILD_INVITE_MEMBERS_FENGMO);
        local->setTime(now += MINUTE), local->goOn();
    };
    for (const int day : {1, 2}) {
        lookAt(before);
        sit();
        local->setTime(now += 15 * MINUTE);   // midnight passes
        seal();
        lookAt(after);
        EXPECT_EQ(after - before, 120) << "day " << day;
    }

    // Nobody else has come since yesterday, and he sits there twice.
    for (const int day : {3, 4}) {
        local->setTime(now += 24 * 60 * MINUTE);
        local->player([&](Player& player) { server::guilds()["1"].set("nextSeat", player.now() + 48 * 60 * MINUTE); });
        if (day == 3) local->player([](Player&) { server::guilds()["1"].set("seats", Value::List()); });
        sit();
    }
    lookAt(before);
    seal();
    lookAt(after);
    EXPECT_EQ(after - before, 240);
}

// He has paid for his seat: whoever is expelled before he hears of the seal, or before there is one, has the fame for it.
TEST_F(Guild, WhoIsExpelledIsRewardedForHisSeat) {
    const Somebody leader = comes("leader"), sits = comes("sits"), sealed = comes("sealed");
    local->player([&](Player& player) {
        server::guildOf(player);
        const Value guild = server::guilds()["1"];
        guild.set("nextSeat", player.now() + 3600);
        guild.set("seats", Value::List());
        for (const Somebody& who : {leader, sits, sealed}) {
            const Value member = server::memberFrom(player);
            member.set("userId", who.id), member.set("power", who.id == leader.id ? 1 : 4);
            server::join(guild, member);
        }
    });
    const auto fame = [&](const Somebody& who) {
        int all = 0;
        local->player([&](Player& player) { all = player.info()[server::money::FAME].asInt(); }, who.id);
        return all;
    };
    for (const Somebody& who : {sealed, sits}) {
        const int before = fame(who);
        EXPECT_EQ(refusal(who, RemoteList::GUILD_JOININ_DEMON_PLATFORM), 0);
        if (who.id == sealed.id)
            local->player([&](Player& player) {
                const Value guild = server::guilds()["1"], members = guild["members"];
                for (std::size_t i = 0; i < server::SEATS - 1; ++i)
                    server::sitDown(guild, members.list()[i], player.now());
            });
        EXPECT_EQ(refusal(leader, RemoteList::GUILD_KICKED_PERSON, {{"memberId", who.id}}), 0);
        local->goOn();
        EXPECT_EQ(fame(who) - before, 120);
    }
}

}   // namespace
}   // namespace zenka
