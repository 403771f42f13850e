// A line goes out to the world and comes back.
#include "tests/journeys/game/package.h"

namespace zenka {

using Chatting = PackageJourney;

TEST_F(Chatting, ALineReachesTheWorld) {
    comeHome();
    tap("btnChat");
    ASSERT_TRUE(reach("btnSend"));
    wait(1);
    EXPECT_TRUE(reach("连接聊天服务器成功！"));
    picture("open");
    write("txtMessage", "灯还亮着吗");
    tap("btnSend");
    ASSERT_TRUE(reach("我：灯还亮着吗"));
    wait(1);
    picture("said");
    write("txtMessage", "还在吗");
    tap("btnSend");
    EXPECT_TRUE(reach("说话太急")) << "too soon";
    picture("hasty");
    tap("btnTeam");
    wait(6);
    tap("btnSend");
    EXPECT_TRUE(reach("您还未加入公会！"));
    picture("guild");
}

} // namespace zenka
