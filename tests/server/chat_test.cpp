// The client's chat line, with the local server at its other end.
#include "server/guilds.h"
#include "tests/server/local.h"
#include "tests/support/chatline.h"
#include "tests/support/fulldisk.h"

#include <asio.hpp>

namespace zenka {

namespace {

constexpr int WORLD = 1, PRIVATE = 2, GUILD = 12;   // channels

class TheChat : public Local {
protected:
    TheChat() {
        ZenkaConfig::getInstance()->SOCKET_HOST = "127.0.0.1";
        ZenkaConfig::getInstance()->SOCKET_PORT = local->chatPort();
        for (const char* ticket : {"axin", "ayan", "aman"}) ids.push_back(enter(ticket)["UserInfo"]["userId"].asInt());
        for (const int id : ids) {   // who talks to himself and hears it is signed in
            lines.push_back(make<ChatLine>(loop->game, id));
            lines.back()->say({{"channel", PRIVATE}, {"message", "喂"}, {"duifangUserId", std::to_string(id)}});
        }
        EXPECT_TRUE(until([&] { return std::ranges::none_of(lines, [](auto& line) { return line->read.empty(); }); }));
        for (const auto& line : lines) line->read.clear();
    }
    void TearDown() override {
        for (const auto& line : lines) line->dispose();
        lines.clear();
        Local::TearDown();
    }
    std::string from(std::size_t player, const std::string& text) const {
        return std::to_string(ids[player]) + ": " + text + " ";
    }
    // Somebody else's program: it says who the last player is, and then whatever it likes.
    void letInAStranger() {
        stranger.connect({asio::ip::address_v4::loopback(), static_cast<asio::ip::port_type>(local->chatPort())});
        const auto login = make<DataModel>();
        login->userId = std::to_string(ids[2]);
        asio::write(stranger, asio::buffer(packetOf(*login)));
        char first = 0;
        asio::read(stranger, asio::buffer(&first, 1));
    }

    std::vector<int> ids;
    std::vector<Ref<ChatLine>> lines;
    asio::io_context context;
    asio::ip::tcp::socket stranger{context};
};

}   // namespace

TEST_F(TheChat, BringsALineToWhomItIsForUnderItsWritersOwnName) {
    lines[0]->say({{"channel", WORLD}, {"message", "灯亮了"}, {"userId", std::to_string(ids[1])}});
    ASSERT_TRUE(
        until([&] { return std::ranges::all_of(lines, [&](auto& line) { return line->read == from(0, "灯亮了"); }); }));

    lines[1]->say({{"channel", PRIVATE}, {"message", "来喝汤"}, {"duifangUserId", std::to_string(ids[2])}});
    lines[1]->say({{"channel", WORLD}, {"message", "晚安"}});
    ASSERT_TRUE(until(
        [&] { return std::ranges::all_of(lines, [&](auto& line) { return line->read.ends_with(from(1, "晚安")); }); }));
    EXPECT_EQ(lines[0]->read, from(0, "灯亮了") + from(1, "晚安"));
    EXPECT_EQ(lines[1]->read, from(0, "灯亮了") + from(1, "来喝汤") + from(1, "晚安"));
    EXPECT_EQ(lines[2]->read, lines[1]->read);
}

TEST_F(TheChat, KnowsWhoIsNewByTheNameThatHeHasChosenSince) {
    local->player([](Player& last) { last.info().set("userNickName", "急脚小虎"); });
    lines[2]->say({{"channel", WORLD}, {"message", "我来了"}});
    EXPECT_TRUE(until([&] { return lines[0]->read == from(2, "我来了"); }));
    EXPECT_EQ(lines[0]->writer, "急脚小虎");
}

TEST_F(TheChat, NamesEachAsHeIsCalledWhereHePlaysNow) {
    for (const char* ticket : {"axin", "ayan", "aman"}) {
        enter(ticket, 2);
        local->player([&](Player& last) { last.info().set("userNickName", ticket); });
    }
    for (std::size_t who = 0; who < lines.size(); ++who) {
        lines[who]->say({{"channel", WORLD}, {"message", "我搬来了"}});
        ASSERT_TRUE(until([&] { return lines[0]->read.ends_with(from(who, "我搬来了")); }));
        EXPECT_EQ(lines[0]->writer, (std::array{"axin", "ayan", "aman"}[who]));
    }
}

TEST_F(TheChat, KeepsWhatIsSaidInAGuildAmongItsMembers) {
    const auto say = [&](std::size_t who, const char* text) {
        lines[who]->say({{"channel", GUILD}, {"message", text}, {"msgType", 3}, {"objectId", "1"}});
    };
    local->player([&](Player& last) {
        const Value guild = server::found(last, "城门洞");
        server::join(guild, server::memberFrom(last.neighbours().look(ids[1])));
    });
    say(2, "有人守门吗");
    say(0, "我也想进来");   // of no guild
    ASSERT_TRUE(until([&] { return !lines[1]->read.empty(); }));
    say(1, "我在");
    ASSERT_TRUE(until([&] { return lines[2]->read.ends_with(from(1, "我在")); }));
    EXPECT_EQ(lines[2]->read, from(2, "有人守门吗") + from(1, "我在"));

    EXPECT_FALSE(call(RemoteList::GUILD_INVITE_MEMBERS_FENGMO)["f"].has());
    const std::string invited = from(2, "封魔台还差5个人，谁来？");
    ASSERT_TRUE(until([&] { return lines[1]->read.ends_with(invited); }));

    local->player([&](Player& last) { server::leave(server::guildOf(last), ids[1]); });
    say(2, "他走了");
    lines[2]->say({{"channel", WORLD}, {"message", "晚安"}});
    ASSERT_TRUE(until([&] { return lines[0]->read.ends_with(from(2, "晚安")); }));
    ASSERT_TRUE(until([&] { return lines[1]->read.ends_with(from(2, "晚安")); }));
    EXPECT_EQ(lines[0]->read, from(2, "晚安"));
    EXPECT_EQ(lines[1]->read, from(2, "有人守门吗") + from(1, "我在") + invited + from(2, "晚安"));
}

TEST_F(TheChat, LetsNobodySpeakInTheServersName) {
    lines[0]->say({{"channel", WORLD},
                   {"message", "灯会取消"},
                   {"msgType", 2},
                   {"actionId", 31},
                   {"msguserId", ids[1]},
                   {"objectId", "7"}});
    ASSERT_TRUE(until([&] { return !lines[1]->read.empty(); }));
    EXPECT_EQ(lines[1]->last, "{\"channel\":1,\"msgType\":0,\"actionId\":0,\"msguserId\":0}");
    for (const int channel : {3, 4, 6}) lines[0]->say({{"channel", channel}, {"message", "omoney,9999,12"}});
    lines[0]->say({{"channel", WORLD}, {"message", "晚安"}});
    ASSERT_TRUE(until([&] { return lines[1]->read.ends_with(from(0, "晚安")); }));
    EXPECT_EQ(lines[1]->read, from(0, "灯会取消") + from(0, "晚安"));
}

TEST_F(TheChat, PassesOnWordsAndNothingThatGrows) {
    constexpr int DEPTH = 20;
    constexpr char OBJECT = 10, ARRAY = 9, NUMBER = 4, NEW = 1;
    const auto name = [](const std::string& text) { return static_cast<char>(2 * text.size() + 1) + text; };
    std::string record = std::string{OBJECT, 11, NEW} + name("channel") + std::string{NUMBER, WORLD} + name("message");
    for (int i = 0; i < DEPTH; ++i) record += {ARRAY, 5, NEW};   // each list holds the next one ...
    record += std::string{ARRAY, 1, NEW} + std::string{ARRAY, 1, NEW};
    for (int i = DEPTH; i > 1; --i) record += {ARRAY, static_cast<char>(2 * i)};   // ... twice
    record += NEW;
    letInAStranger();
    asio::write(stranger, asio::buffer(std::string{0, 0, 0, static_cast<char>(record.size()), 0, 0} + record));
    lines[0]->say({{"channel", WORLD}, {"message", "晚安"}});
    EXPECT_TRUE(until([&] { return lines[1]->read == from(2, "") + from(0, "晚安"); })) << lines[1]->read;
}

// Whoever asks only wants to know: a disk that takes nothing more refuses no word.
TEST_F(TheChat, GoesOnWhenTheDiskIsFull) {
    const FullDisk full(1);
    local->setTime(static_cast<double>(time(nullptr)) + 24 * 3600);
    lines[0]->say({{"channel", GUILD}, {"message", "有人吗"}});
    lines[0]->say({{"channel", WORLD}, {"message", "晚安"}});
    EXPECT_TRUE(until([&] { return lines[1]->read == from(0, "晚安"); }));
}

TEST_F(TheChat, SaysNothingOfWhatCouldNotBeWrittenDown) {
    const auto pays = [](Player& player) {
        player.earn(server::money::INGOTS, 60);
        server::Common::now().tip(player.id(), "omoney,60,1");
    };
    {
        const FullDisk full(1);
        EXPECT_THROW(local->player(pays), std::runtime_error);
    }
    local->goOn();
    lines[0]->say({{"channel", WORLD}, {"message", "晚安"}});
    ASSERT_TRUE(until([&] { return !lines[2]->read.empty(); }));
    EXPECT_EQ(lines[2]->read, from(0, "晚安"));
}

// There may be room for the small file of what players have in common, and none for his.
TEST_F(TheChat, HasNothingInCommonThatAPlayerCouldNotPayFor) {
    const auto count = [&] {
        int all = 0;
        local->player([&](Player&) { all = server::Common::now().part("test")["paid"].asInt(); });
        return all;
    };
    const auto pays = [](Player& player) {
        player.earn(server::money::GOLD, 1);
        server::Common::now().part("test").set("paid", 1);
    };
    {
        const FullDisk full(4000);
        EXPECT_THROW(local->player(pays), std::runtime_error);
    }
    EXPECT_EQ(count(), 0);
    local->player(pays);
    EXPECT_EQ(count(), 1);
}

TEST_F(TheChat, GoesOnWithoutAGuestWhoDoesNotRead) {
    letInAStranger();
    const std::string text(60'000, 'x');
    constexpr std::size_t LINES = 250;   // more than the system keeps for him
    for (std::size_t i = 0; i < LINES; ++i) {
        lines[0]->say({{"channel", WORLD}, {"message", text}});
        ASSERT_TRUE(until([&] { return lines[1]->read.size() > i * text.size(); }));
    }
    std::error_code error;
    for (std::string bytes(1 << 20, ' '); !error;) stranger.read_some(asio::buffer(bytes), error);
    EXPECT_TRUE(error) << "he has been sent away";
}

TEST_F(TheChat, KnowsOnlyPlayersWhoHaveSignedIn) {
    const auto nobody = make<ChatLine>(loop->game, 4711);
    nobody->say({{"channel", WORLD}, {"message", "有人吗"}});
    ASSERT_TRUE(until([&] { return nobody->read.find("聊天服务器已断开！") != std::string::npos; }));
    nobody->dispose();
    lines[0]->say({{"channel", WORLD}, {"message", "晚安"}});
    ASSERT_TRUE(until([&] { return !lines[1]->read.empty(); }));
    EXPECT_EQ(lines[1]->read, from(0, "晚安"));
}

TEST_F(TheChat, TellsWhoComesLaterWhatHeHasMissed) {
    const int id = enter("late")["UserInfo"]["userId"].asInt();
    local->player([](Player& player) { server::Common::now().tip(player.id(), "omoney,60,1"); });
    local->goOn();
    EXPECT_EQ(call(RemoteList::USER_LOGIN, {{"userId", "nobody"}})["f"].asInt(), server::UNKNOWN_PLAYER);
    const auto line = make<ChatLine>(loop->game, id);
    EXPECT_TRUE(until([&] { return line->read.find("omoney,60,1") != std::string::npos; }));
    line->dispose();
}

TEST_F(TheChat, TellsWhoHasAnOlderWindowOpenWhatHisNewOneHasMissed) {
    enter("aman");
    local->player([](Player& player) { server::Common::now().tip(player.id(), "omoney,60,1"); });
    local->goOn();
    ASSERT_TRUE(until([&] { return !lines[2]->read.empty(); }));
    const auto line = make<ChatLine>(loop->game, ids[2]);
    EXPECT_TRUE(until([&] { return line->read.find("omoney,60,1") != std::string::npos; }));
    line->dispose();
}

TEST_F(TheChat, HangsUpOnNobodyBeforeTheLastWord) {
    constexpr int WORDS = 200;
    local->player([](Player& last) {
        for (int i = 1; i <= WORDS; ++i) server::Common::now().tip(last.id(), std::to_string(i));
    });
    local->goOn();
    local->restart();
    EXPECT_TRUE(until([&] { return lines[2]->read.find(": " + std::to_string(WORDS) + " ") != std::string::npos; }));
}

TEST_F(TheChat, TellsWhoSpeaksToNobodyThatHeDoes) {
    const int nobody = enter("away")["UserInfo"]["userId"].asInt();
    lines[0]->say({{"channel", PRIVATE}, {"message", "来喝汤"}, {"duifangUserId", std::to_string(nobody)}});
    EXPECT_TRUE(until([&] { return lines[0]->read.find("没人听见") != std::string::npos; }));
}

}   // namespace zenka
