#include "game/common/zenkaconfig.h"
#include "tests/support/scene.h"

namespace zenka {

using Settings = Tidy;

TEST_F(Settings, TheLoginKeyFillsTheFieldsThatItNamesAndNoOthers) {
    const auto config = make<ZenkaConfig>();
    config->resourcePath = "/game/";
    config->loginKey("userId=12&userId=7&sign=ab=cd=ef&&=1&time&SOCKET_PORT=x&isInLocal=false&nobody=1"
                     "&resourcePath=/tmp/&CONFIG_NAME=evil.xml&pf=web");
    EXPECT_EQ(config->userId, "7");
    EXPECT_EQ(config->sign, "ab");
    EXPECT_EQ(config->time, "");
    EXPECT_EQ(config->SOCKET_PORT, 0);
    EXPECT_TRUE(config->isInLocal) << "any text switches it on";
    EXPECT_EQ(config->pf, "web");
    EXPECT_EQ(config->CONFIG_URL() + config->CONFIG_NAME, "/game/assets/config.xml") << "nobody moves the resources";
}

}   // namespace zenka
