// The mailbox, from the town's button to an empty desk.
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "tests/journeys/game/package.h"

namespace zenka {

using Letters = PackageJourney;

TEST_F(Letters, WhatIsEnclosedIsTakenOnceAndALetterCanGo) {
    startFromChannel();
    tap("EnterButton");
    ASSERT_TRUE(reach("newBtn_btnYoujian", 300));
    const auto* const user = model<UserModel>()->userVo();
    const auto* const bag = model<BackpackModel>();
    const double gold = user->userMenoy, ingots = user->userZMenoy;
    const unsigned soups = bag->getBagItemCountByItemId("1120032");

    tap("newBtn_btnYoujian");
    ASSERT_TRUE(reach("守城的谢礼"));
    wait(1);
    picture("open");
    tap("ResGetBtn");
    EXPECT_TRUE(until([&] { return user->userMenoy == gold + 2000; }));
    EXPECT_EQ(user->userZMenoy, ingots + 60);
    EXPECT_EQ(bag->getBagItemCountByItemId("1120032"), soups + 2);
    wait(3);
    EXPECT_FALSE(shows("ResGetBtn"));
    picture("taken");

    tap("ResDeleteBtn");
    tap("btnOk");
    ASSERT_TRUE(reach("删除成功"));
    EXPECT_TRUE(reach("老七算的")) << "the next letter lies open";
    EXPECT_FALSE(shows("守城的谢礼"));

    tap("别喂汪汪太多");
    ASSERT_TRUE(reach("它每天都说它没吃。"));
    EXPECT_FALSE(shows("ResGetBtn")) << "nothing is enclosed";
    EXPECT_TRUE(until([&] { return server->calls("mail!readMail").size() == 3; })) << "each as it was opened";
    wait(3);
    picture("plain");
}

}   // namespace zenka
