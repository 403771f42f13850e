// The guild hall: a guild is looked for and joined, another one founded and led, and both are built up.
#include "game/common/announced.h"
#include "game/guild/guildmodel.h"
#include "game/player/usermodel.h"
#include "runtime/files/secrets.h"
#include "server/command.h"
#include "server/guilds.h"
#include "tests/journeys/game/package.h"
#include "tests/support/chatline.h"

#include <map>

namespace zenka {
namespace {

class GuildHall : public PackageJourney {
protected:
    explicit GuildHall(ScreenSize screen = usualScreen()) : PackageJourney(screen) {}

    const UserVo* user() { return model<UserModel>()->userVo(); }
    GuildModel* guild() { return model<GuildModel>(); }
    void open(const char* what) {
        visit("GHDT");
        ASSERT_TRUE(reach(what));
        wait(1);
    }
    void sure() {   // answers the question
        ASSERT_TRUE(reach("btnOk", 5));
        wait(0.5);
        tap("btnOk");
    }
    // Somebody who has been a member of an old guild for long, with all that he could want to give.
    void beMember(server::Position position) {
        comeHome();
        restart();
        server->player([&](server::Player& player) {
            player.earn(server::money::GOLD, 1'000'000);
            const Value own = server::guildOf(player), all = server::guilds();
            for (const auto& [id, guild] : all.map()) {
                if (guild["name"] != "纸鸢社") continue;
                const Value member = server::memberFrom(player);
                member.set("power", static_cast<int>(position));
                server::join(guild, member);
            }
        });
        comeHome();
    }
    void expel() {
        server->player([](server::Player& player) {
            server::leave(server::guildOf(player), player.id());
            server::Common::now().tip(player.id(), "kickUnion");
        });
        server->goOn();
    }
};
class WideGuildHall : public GuildHall {
protected:
    WideGuildHall() : GuildHall({1280, 720}) {}
};

TEST_F(GuildHall, AGuildIsFoundAndLetsThePlayerIn) {
    comeHome();
    open("resCreatBtn");
    picture("list");
    tap("resSearchBtn");
    EXPECT_TRUE(reach("请输入查询条件"));
    write("searchTxt", "打更");
    tap("resSearchBtn");
    ASSERT_TRUE(until([&] { return guild()->guilds.size() == 1; }, 10));
    wait(1);
    tap("resReadBtn");
    ASSERT_TRUE(reach("打更的都来。"));
    wait(1);
    picture("detail");
    tap("jiaruButton");
    ASSERT_TRUE(reach("已发送申请"));
    ASSERT_TRUE(reach("resPartnerBtn", 3600)) << "they let in whoever asks";
    wait(1);
    EXPECT_FALSE(shows("resSoldBtn")) << "a plain member leads nobody";
    EXPECT_FALSE(shows("resDealBtn"));
    picture("member");
    restart();
    comeHome();
    open("resPartnerBtn");
    EXPECT_EQ(guild()->myGuildData->guildName, "打更人夜宵会");
}

TEST_F(GuildHall, AGuildIsFoundedLedAndHandedOver) {
    comeHome();
    restart();
    server->player([](server::Player& player) { player.earn(server::money::GOLD, 1'000'000); });
    comeHome();
    open("resCreatBtn");
    tap("resCreatBtn");
    ASSERT_TRUE(reach("nameTxt"));
    tap("resOkCreateBtn");
    EXPECT_TRUE(reach("请输入公会名"));
    write("nameTxt", "夜-灯");
    tap("resOkCreateBtn");
    EXPECT_TRUE(reach("公会名只包含汉字"));
    picture("create");
    write("nameTxt", "夜里的灯");
    tap("resOkCreateBtn");
    ASSERT_TRUE(reach("resPartnerBtn", 20));
    wait(1.5);
    compare();

    const auto applicant = [&] {   // one who waits
        return until(
            [&] {
                if (guild()->myGuildApplication.empty())
                    guild()->request_application_for_membership(guild()->myGuildData->guildId), wait(20);
                return !guild()->myGuildApplication.empty();
            },
            3600);
    };
    ASSERT_TRUE(applicant());
    tap("resDealBtn");
    ASSERT_TRUE(reach("resAgreeBtn", 10));
    wait(1);
    picture("applications");
    const std::string name = guild()->myGuildApplication.front()->userName;
    tap("resAgreeBtn");
    sure();
    ASSERT_TRUE(reach("处理成功"));
    ASSERT_TRUE(until([&] { return guild()->myGuildData->guildMembers.size() == 2; }, 5));

    tap("resPartnerBtn");
    ASSERT_TRUE(reach(name));
    const auto act = [&](const char* button, const char* done) {
        wait(1.5);
        tap(name);
        ASSERT_TRUE(reach(button));
        wait(1);
        if (std::string_view(button) == "resUpBtn") picture("popup");
        tap(button);
        sure();
        ASSERT_TRUE(reach(done));
    };
    act("resUpBtn", "操作成功");
    EXPECT_EQ(guild()->myGuildData->guildMembers.back()->career, "精英会员");
    wait(3);
    act("resUpBtn", "操作成功");
    EXPECT_EQ(guild()->myGuildData->guildMembers.back()->career, "副会长");

    tap("resInfoBtn");
    wait(1);
    tap("resChangeBtn");
    ASSERT_TRUE(reach("gonggaoInput"));
    wait(0.5);
    write("gonggaoInput", "<b>灯</b>别灭");
    tap("btnOk");
    EXPECT_TRUE(reach("修改成功"));
    EXPECT_TRUE(reach("<b>灯</b>别灭")) << "as it was written";
    wait(1);
    picture("info");
    compare();

    tap("resPartnerBtn");
    wait(1);
    tap("resSoldBtn");
    ASSERT_TRUE(reach("公会每日只可转让一次"));
    wait(1);
    picture("transfer");
    tap("btnOk");
    sure();
    ASSERT_TRUE(reach("转让成功"));
    ASSERT_TRUE(until([&] { return guild()->me()->position() == GuildType::Position_Vice_President; }, 5));
    compare();
    restart();
    comeHome();
    open("resPartnerBtn");
    EXPECT_EQ(guild()->me()->position(), GuildType::Position_Vice_President);
}

TEST_F(GuildHall, IncenseBurnsAtEachPriceAndFiveSealTheDemon) {
    beMember(server::MEMBER);
    open("resActiveBtn");
    tap("resActiveBtn");
    ASSERT_TRUE(reach("resShenxiang", 5));
    wait(1);
    picture("activities");
    tap("resShenxiang");
    ASSERT_TRUE(reach("resGetBtn0", 20));
    wait(1.5);
    const int fame = user()->userFame;
    for (const char* const incense : {"resGetBtn0", "resGetBtn1", "resGetBtn2"}) {
        tap(incense);
        wait(1);
        if (shows("btnOk")) tap("btnOk");
        wait(1.5);
    }
    ASSERT_TRUE(until([&] { return guild()->leftPrayCount == 0; }, 10));
    EXPECT_EQ(user()->userFame, fame + 1110) << "at the statue's first level";
    tap("resGoldBtn");
    sure();
    EXPECT_TRUE(reach("建设成功"));
    wait(1);
    picture("statue");
    compare();
    turn(24 * 3600);   // he looks again in the morning
    EXPECT_TRUE(until([&] { return guild()->leftPrayCount == 3; }, 20));

    tap("returnButton");
    ASSERT_TRUE(reach("resActiveBtn", 20));
    wait(1.5);
    tap("resActiveBtn");
    ASSERT_TRUE(reach("resFengmotai", 5));
    wait(1);
    tap("resFengmotai");
    ASSERT_TRUE(reach("resInviteBtn", 20));
    wait(2);
    picture("altar");
    const int before = user()->userFame;
    tap("resGoldBtn");
    sure();
    ASSERT_TRUE(reach("封魔成功"));
    wait(1);
    tap("resInviteBtn");
    EXPECT_TRUE(reach("邀请成功"));
    picture("sealed");
    ASSERT_TRUE(until([&] { return user()->userFame == before + 120; }, 3600)) << "the others have come, and he sleeps";
    turn(24 * 3600), wait(15);
    tap("resGoldBtn");
    sure();
    EXPECT_TRUE(reach("封魔成功")) << "each day";
}

// He has sealed today, and waits before the door.
TEST_F(GuildHall, TheAltarOpensAgainAtMidnight) {
    beMember(server::ELITE);
    server->player([](server::Player& player) { player.today("guild").set("sealed", 1); });
    open("resActiveBtn");
    tap("resActiveBtn");
    ASSERT_TRUE(reach("resFengmotai", 5));
    turn(24 * 3600), wait(15);
    tap("resFengmotai");
    ASSERT_TRUE(reach("resInviteBtn", 20));
    wait(2);
    tap("resGoldBtn");
    sure();
    EXPECT_TRUE(reach("封魔成功"));
}

TEST_F(GuildHall, AViceExpelsAMemberAndLeaves) {
    beMember(server::VICE_PRESIDENT);
    open("resPartnerBtn");
    const auto members = [&] { return guild()->myGuildData->guildMembers; };
    const std::size_t before = members().size();
    std::map<std::string, int> namesakes;   // a leader may be called like somebody else
    for (const auto& member : members()) ++namesakes[member->userName];
    std::string name;   // of somebody below him
    for (const auto& member : members())
        if (member->position() > GuildType::Position_Vice_President && namesakes[member->userName] == 1 &&
            shows(member->userName))
            name = member->userName;
    tap(name);
    ASSERT_TRUE(reach("resGooutBtn"));
    wait(1);
    tap("resGooutBtn");
    sure();
    ASSERT_TRUE(reach("操作成功"));
    ASSERT_TRUE(until([&] { return members().size() == before - 1; }, 5));
    EXPECT_TRUE(until([&] { return !shows(name); }, 5));   // his own window takes a moment to go
    compare();

    guild()->request_exit_guild(guild()->myGuildData->guildId);
    ASSERT_TRUE(until([&] { return !shows("resPartnerBtn"); }, 10));
    compare();
    restart();
    comeHome();
    EXPECT_LE(user()->factionId, 0);
    open("resCreatBtn");
}

TEST_F(GuildHall, TwoMembersTalkInTheChat) {
    beMember(server::MEMBER);
    const int other = static_cast<int>(user()->userId);
    const std::string name = user()->userName;
    restart();
    ASSERT_TRUE(Secrets(device->dataFolder + "secrets").set("channelTicket", ""));   // his sister has the device now
    beMember(server::ELITE);
    ASSERT_NE(user()->userId, other);

    const auto his = make<ChatLine>(loop->overlay, other);
    tap("btnChat");
    ASSERT_TRUE(reach("btnSend"));
    wait(1);
    tap("btnTeam");
    wait(1);
    his->say({{"channel", 12}, {"message", "灯油还有吗"}});
    ASSERT_TRUE(reach(name + "：灯油还有吗"));
    write("txtMessage", "还有半桶");
    tap("btnSend");
    ASSERT_TRUE(reach("我：还有半桶"));
    EXPECT_TRUE(until([&] { return his->read.find("还有半桶 ") != std::string::npos; }, 10));
    wait(1);
    picture("talk");
    his->dispose();
}

TEST_F(GuildHall, WhoIsHandedTheGuildDoesNotEndItByLeaving) {
    beMember(server::PRESIDENT);
    const int before = static_cast<int>(user()->userId);
    restart();
    ASSERT_TRUE(Secrets(device->dataFolder + "secrets").set("channelTicket", ""));   // his sister has the device now
    beMember(server::VICE_PRESIDENT);
    open("resPartnerBtn");
    tap("resDesolveBtn");
    ASSERT_TRUE(reach("公会还在"));
    const Value next{{"memberId", user()->userId}};
    server->player([&](auto& player) { server::Commands::all().at("union!transferUnion")(player, next); }, before);
    ASSERT_TRUE(until([&] { return guild()->me()->position() == GuildType::Position_President; }, 10));
    EXPECT_EQ(guild()->getMemberByUserId(before)->position(), GuildType::Position_Vice_President);
    sure();
    ASSERT_TRUE(reach("重新打开看看"));
    server->player([](server::Player& player) { EXPECT_EQ(server::guildOf(player)["name"], "纸鸢社"); });
    wait(3);
    tap("resDesolveBtn");
    EXPECT_TRUE(reach("确定解散公会？"));
}

TEST_F(GuildHall, WhoIsDemotedLeadsNobodyAnyMore) {
    beMember(server::VICE_PRESIDENT);
    open("resPartnerBtn");
    ASSERT_TRUE(shows("resSoldBtn") && shows("resDealBtn"));
    server->player([](server::Player& player) {
        const Value members = server::guildOf(player)["members"];
        for (const Value& member : members.list())
            if (member["userId"] == player.id()) member.set("power", static_cast<int>(server::MEMBER));
        server::Common::now().tip(player.id(), "downPower,4");
    });
    server->goOn();
    ASSERT_TRUE(until([&] { return guild()->me()->position() == server::MEMBER; }, 600));
    wait(1);
    picture("demoted");
    EXPECT_FALSE(shows("resSoldBtn"));
    EXPECT_FALSE(shows("resDealBtn")) << "nor does he decide who comes in";
    tap("resInfoBtn");
    wait(0.5);
    EXPECT_FALSE(shows("resChangeBtn")) << "nor what the guild says of itself";

    server->player([](server::Player& player) {
        const Value guild = server::guildOf(player), own = server::memberOf(guild, player.id());
        own.set("power", static_cast<int>(server::VICE_PRESIDENT));
        server::announce(guild, Announced::PROMOTED, own, "副会长");
    });
    server->goOn();
    EXPECT_TRUE(reach("resChangeBtn"));
    EXPECT_TRUE(shows("resDealBtn"));
}

// He was president for an hour, had no chat meanwhile, and hears of it now.
TEST_F(GuildHall, AnOldWordMakesNobodyPresident) {
    beMember(server::VICE_PRESIDENT);
    open("resPartnerBtn");
    const std::size_t asked = server->calls("union!viewUnion").size();
    server->player([](server::Player& player) {
        const Value guild = server::guildOf(player), own = server::memberOf(guild, player.id());
        server::announce(guild, Announced::GUILD_HANDED_OVER, guild["members"].list().front(),
                         own["userId"].asText() + "_" + own["name"].asText() + "_1", own["name"].asText());
    });
    server->goOn();
    ASSERT_TRUE(until([&] { return server->calls("union!viewUnion").size() > asked; }));
    wait(1);
    EXPECT_EQ(guild()->me()->position(), GuildType::Position_Vice_President);
}

TEST_F(GuildHall, WhomAnotherLeaderHasLetInWaitsNoMore) {
    beMember(server::VICE_PRESIDENT);
    server->player([](server::Player& player) {
        const Value who = server::memberFrom(player);
        who.set("userId", -20'000), who.set("name", "算盘响"), who.set("time", player.now());
        server::guildOf(player)["requests"].add(who);
    });
    open("resDealBtn");
    tap("resDealBtn");
    ASSERT_TRUE(reach("算盘响"));
    wait(1);
    server->player([](server::Player& player) { server::withdraw(-20'000, server::guildOf(player)); });
    tap("resAgreeBtn");
    sure();
    EXPECT_TRUE(reach("他的申请已经有人办过了"));
    EXPECT_TRUE(reach("还没有人来申请"));
}

TEST_F(GuildHall, AQuestionGoesWithTheWindowThatAskedIt) {
    beMember(server::VICE_PRESIDENT);
    open("resPartnerBtn");
    tap("resDesolveBtn");
    ASSERT_TRUE(reach("公会还在"));
    expel();
    EXPECT_TRUE(until([&] { return !shows("公会还在"); }, 600));
}

TEST_F(WideGuildHall, WhoIsExpelledSeesHisGuildsWindowGo) {
    beMember(server::ELITE);
    open("resPartnerBtn");
    picture("members");
    tap(guild()->myGuildData->guildMembers.front()->userName);
    ASSERT_TRUE(reach("addFriendBtn"));
    EXPECT_FALSE(shows("resGooutBtn"));
    expel();
    ASSERT_TRUE(until([&] { return !shows("resPartnerBtn") && !shows("addFriendBtn"); }, 600));
    EXPECT_TRUE(reach("您已被移出公会"));
    picture("expelled");
    wait(1);
    open("resCreatBtn");
}

}   // namespace
}   // namespace zenka
