// Midnight: what a player does in the first seconds of a day counts for that day, and what the server did yesterday counts
// for yesterday, whenever he hears of it.
#include "game/campaign/topfightmodel.h"
#include "game/companions/fairymodel.h"
#include "game/events/giftcentermodel.h"
#include "game/events/losttreasuremodel.h"
#include "game/friends/friendmodel.h"
#include "game/player/usermodel.h"
#include "game/tables/staticinfomanager.h"
#include "game/tasks/everydaytaskmodel.h"
#include "game/tasks/taskmodel.h"
#include "game/town/buildqueuemodel.h"
#include "server/daytime.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class NewDay : public PackageJourney {
protected:
    static const UserVo& user() { return *model<UserModel>()->userVo(); }

    double tomorrow() const { return 86400 - std::fmod(times->wall() + server::secondsAhead, 86400); }
    void calm() {
        ASSERT_TRUE(until([&] { return !answers->awaited(); }, 10));
    }
    void comeToMidnight(double before = -2) {   // seconds
        calm();
        turn(tomorrow() - 5);
        wait(5 - before);
        calm();
    }
    // Who has done a lot, and may buy more
    void comeHomeRich() {
        comeHome();
        server->player([](server::Player& player) {
            player.info().set("vipName", "VIP12");
            player.info().set("userZkMoney", 10'000);
            player.info().set("physicalStrength", 100);
            player.part("elite").set("won", Value{{"10001", 1}});
            const Value queues = player.part("town")["queues"];
            queues.list()[0].set("busy", player.now() + 3 * 86400);
        });
        restart();
        comeHome();
        StaticInfoManager::getInstance()->isConusemrTs = false;   // nothing is asked before it is bought
    }
    void loseAnswer(const char* command, const std::function<void()>& deed) {
        server->trouble(command, server::Trouble::BREAK_OFF);
        deed();
        ASSERT_TRUE(reach("网络无法连接"));
    }
    void askAgain() {
        tap("btnOk");
        wait(1), calm();
    }
};

TEST_F(NewDay, WhatIsDoneInItsFirstSecondsCounts) {
    comeHomeRich();
    auto* const spirits = model<FairyModel>();
    auto* const friends = model<FriendModel>();
    auto* const elite = model<TopFightModel>();
    auto* const daily = model<EveryDayTaskModel>();
    elite->initData(), calm();
    spirits->viewFairy({}), calm();
    friends->addFriend(FriendModel::BY_NAME, "老铁"), calm();
    const FriendVo& who = *friends->friendVect().at(0);
    friends->feedPet(who.friendID), calm();
    comeToMidnight();

    const std::function<void()> deeds[] = {
        [] { model<UserModel>()->addPhysFun(UserModel::ADD_PHYSICAL_ITEMID); },
        [=] { spirits->callFairy(spirits->callData()->callLv, FairyModel::GOLD); },   // one is free
        [=] { spirits->callFairy(6, FairyModel::BELL); },
        [&] { friends->sendPhythong(who.friendID); },
        [=] { elite->sendShaoDangFun(1, TopFightModel::Sale{}); },
        [=] { elite->sendChongzhiFun(1); },
        [] {
            model<BuildQueueModel>()->sendClearTime({{"itemID", "1120011"}, {"queueId", 0}, {"itemCount", 1}});
        },
        [] { model<LostTreasureModel>()->exchange(); },
        [=] { daily->submitTask(7); },   // for digging
    };
    const auto counts = [&] {
        return std::vector<int>{user().buyPhisicalCount,
                                spirits->callData()->leftFreeTimes,
                                spirits->callData()->leftPropsTimes,
                                friends->getSendPhyLastTime(),
                                who.hasSendPhy,
                                who.wei(),   // hungry again
                                model<BuildQueueModel>()->vo()->clearCount,
                                daily->getTaskVO(7)->completed};
    };
    for (const auto& deed : deeds) deed(), calm();
    const std::vector<int> done{1, 0, 9, 9, 1, 1, 1, 1};
    EXPECT_EQ(counts(), done);
    wait(15);
    EXPECT_EQ(counts(), done) << "a little later";
}

TEST_F(NewDay, ItsPackComesIntoTheOpenList) {
    comeHomeRich();
    tap("newBtn_btnGetGift");
    ASSERT_TRUE(reach("每日登录礼包"));
    wait(1);
    model<GiftCenterModel>()->getGift(model<GiftCenterModel>()->userGifts()->front());
    ASSERT_TRUE(until([&] { return !shows("每日登录礼包"); }));
    EXPECT_TRUE(shows("VIP登录礼包")) << "yesterday's, which stays";
    comeToMidnight();
    EXPECT_TRUE(reach("每日登录礼包"));
}

TEST_F(NewDay, ItsTasksAreHandedOut) {
    comeHome();
    const auto daily = [] {
        std::vector<std::string> ids;
        for (const auto& task : model<TaskModel>()->getAllTaskList())
            if (task->task_type == 3) ids.push_back(task->task_id);
        return ids;
    };
    const auto yesterday = daily();
    ASSERT_FALSE(yesterday.empty());
    comeToMidnight();
    EXPECT_TRUE(until([&] { return daily() != yesterday; }, 20));
}

TEST_F(NewDay, APurchaseOfYesterdayCountsForYesterday) {
    comeHomeRich();
    comeToMidnight(30);
    loseAnswer("battle!addPhysicalStrength", [] { model<UserModel>()->addPhysFun(UserModel::ADD_PHYSICAL_ITEMID); });
    wait(60);
    askAgain();
    EXPECT_EQ(user().buyPhisicalCount, 0);
}

// A fight goes on behind the question, and ends the next day.
TEST_F(NewDay, WhatIsDoneBehindAnOldQuestionCounts) {
    comeHomeRich();
    comeToMidnight(30);
    loseAnswer("battle!addPhysicalStrength", [] { model<UserModel>()->addPhysFun(UserModel::ADD_PHYSICAL_ITEMID); });
    wait(60);
    model<LostTreasureModel>()->exchange();
    wait(5);
    askAgain();
    EXPECT_EQ(user().buyPhisicalCount, 0);
    EXPECT_EQ(model<EveryDayTaskModel>()->getTaskVO(7)->progress(), 1) << "for digging";
}

// The server has gone on counting since it took the stamina.
TEST_F(NewDay, StaminaHasComeBackSinceAnAnswerWasLost) {
    comeHomeRich();
    model<TopFightModel>()->initData(), calm();
    loseAnswer("againBattle", [] { model<TopFightModel>()->sendShaoDangFun(1, TopFightModel::Sale{}); });
    turn(3600), server->goOn(), wait(2);
    askAgain();
    EXPECT_EQ(user().physicalValue, 100 - 5 + 2 * 5);
}

}   // namespace zenka
