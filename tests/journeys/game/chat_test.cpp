// A line goes out to the world and comes back.
#include "tests/journeys/game/package.h"

namespace zenka {

using Chatting = PackageJourney;

class WideChatting : public Chatting {
protected:
    WideChatting() : Chatting({1280, 720}) {}
};

TEST_F(Chatting, ALineReachesTheWorld) {
    comeHome();
    tap("btnChat");
    ASSERT_TRUE(reach("btnSend"));
    wait(1);
    EXPECT_TRUE(reach("灯给你留着"));
    picture("open");
    write("txtMessage", "灯 还亮着吗 ");
    pressKey('\r');
    write("txtMessage", "还在吗");
    tap("btnSend");
    EXPECT_TRUE(reach("说话太急")) << "too soon";
    EXPECT_TRUE(reach("我：灯还亮着吗"));
    picture("hasty");
    tap("btnTeam");
    wait(6);
    tap("btnSend");
    EXPECT_TRUE(reach("您还未加入公会！"));
    picture("guild");
}

TEST_F(WideChatting, NoticesAndLoudspeakersFloatBesideTheLines) {
    comeHome();
    tap("btnChat");
    ASSERT_TRUE(reach("灯给你留着"));
    server->say([] { return Value{{"channel", 3}, {"msgType", 1}, {"message", "今晚灯会，灯油自带。"}}; });
    for (const char* const text : {"%E8%B0%81%E6%9C%89%E7%81%AF%E6%B2%B9", "%E6%88%91%E6%9C%89"})
        server->say([=] {
            return Value{{"channel", 6}, {"msguserId", 9}, {"msguserName", "鹅七"}, {"message", text}};
        });
    for (int i = 1; i <= 12; ++i)
        server->say([=] {
            return Value{
                {"channel", 1}, {"userId", "9"}, {"userName", "鹅七"}, {"message", "第" + std::to_string(i) + "盏灯"}};
        });
    ASSERT_TRUE(reach("鹅七：第12盏灯"));
    EXPECT_TRUE(reach("今晚灯会"));
    wait(5);
    picture("strips");
}

TEST_F(Chatting, ALongTalkGoesOn) {
    comeHome();
    tap("btnChat");
    ASSERT_TRUE(reach("灯给你留着"));
    for (int i = 1; i <= 1500; ++i)
        server->say([=] {
            return Value{{"channel", 1},
                         {"userId", "9"},
                         {"userName", "鹅七"},
                         {"message", "今晚第" + std::to_string(i) + "盏灯，也亮到天明，谁家的窗都照得见"}};
        });
    EXPECT_TRUE(reach("今晚第1500盏灯"));
}

}   // namespace zenka
