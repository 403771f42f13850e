#include "game/remote/remotelist.h"

#include <gtest/gtest.h>

namespace zenka {

TEST(RemoteListTest, EveryKeyLeadsToOneMethodOfTheServer) {
    const auto& list = RemoteList::Z_REMOTE_LIST;
    EXPECT_EQ(list.size(), 364u);
    for (const auto& [key, path] : list) EXPECT_EQ(std::ranges::count(path, '!'), 1) << key;

    EXPECT_EQ(list.at(RemoteList::USER_LOGIN), "userlogin!userLogin");
    EXPECT_EQ(list.at("9212101"), "battle!addPhysicalStrength") << "paid, consume type 1";
    EXPECT_EQ(list.at("92121010"), "plant!increaseProduct") << "paid, consume type 10";
    EXPECT_EQ(list.at(RemoteList::PERSTIGE_MERCHANT_INIT), "reputationStore!enterAndRefreshStore")
        << "and not consume type 46";
    EXPECT_FALSE(list.contains("11006"));
}

}   // namespace zenka
