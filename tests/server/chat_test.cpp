// The client's chat line, with the local server at its other end.
#include "server/guilds.h"
#include "tests/server/local.h"
#include "tests/support/chatline.h"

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

    std::vector<int> ids;
    std::vector<Ref<ChatLine>> lines;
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

    local->player([&](Player& last) { server::leave(server::guildOf(last), ids[1]); });
    say(2, "他走了");
    lines[2]->say({{"channel", WORLD}, {"message", "晚安"}});
    ASSERT_TRUE(until([&] { return lines[0]->read.ends_with(from(2, "晚安")); }));
    ASSERT_TRUE(until([&] { return lines[1]->read.ends_with(from(2, "晚安")); }));
    EXPECT_EQ(lines[0]->read, from(2, "晚安"));
    EXPECT_EQ(lines[1]->read, from(2, "有人守门吗") + from(1, "我在") + from(2, "晚安"));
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

// He says who he is, and then never reads.
TEST_F(TheChat, GoesOnWithoutAGuestWhoDoesNotRead) {
    asio::io_context context;
    asio::ip::tcp::socket guest(context);
    guest.connect({asio::ip::address_v4::loopback(), static_cast<asio::ip::port_type>(local->chatPort())});
    const auto login = make<DataModel>();
    login->userId = std::to_string(ids[2]);
    asio::write(guest, asio::buffer(packetOf(*login)));
    char first = 0;
    asio::read(guest, asio::buffer(&first, 1));   // he has been let in

    const std::string text(60'000, 'x');
    constexpr std::size_t LINES = 250;   // more than the system keeps for him
    for (std::size_t i = 0; i < LINES; ++i) {
        lines[0]->say({{"channel", WORLD}, {"message", text}});
        ASSERT_TRUE(until([&] { return lines[1]->read.size() > i * text.size(); }));
    }
    std::error_code error;
    for (std::string bytes(1 << 20, ' '); !error;) guest.read_some(asio::buffer(bytes), error);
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
    const auto line = make<ChatLine>(loop->game, id);
    EXPECT_TRUE(until([&] { return line->read.find("omoney,60,1") != std::string::npos; }));
    line->dispose();
}

TEST_F(TheChat, TellsWhoSpeaksToNobodyThatHeDoes) {
    const int nobody = enter("away")["UserInfo"]["userId"].asInt();
    lines[0]->say({{"channel", PRIVATE}, {"message", "来喝汤"}, {"duifangUserId", std::to_string(nobody)}});
    EXPECT_TRUE(until([&] { return lines[0]->read.find("没人听见") != std::string::npos; }));
}

}   // namespace zenka
