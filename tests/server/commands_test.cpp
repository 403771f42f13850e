#include "server/battles.h"
#include "tests/server/local.h"

namespace zenka {

namespace {

class Commands : public Local {
protected:
    Commands() { enter(); }

    int refusal(std::string_view key, const Value& params) { return call(key, params)["f"].asInt(); }
    template <class T> T ask(const std::function<T(Player&)>& question) {
        T answer{};
        local->player([&](Player& player) { answer = question(player); });
        return answer;
    }
    int amount(std::string_view kind) {
        return ask<int>([&](Player& player) { return player.info()[kind].asInt(); });
    }
    int rowOf(int itemId) {   // in the bag, of the first one that nobody wears
        return ask<int>([&](Player& player) {
            const Value bag = player.bag();
            for (const Value& each : bag.list())
                if (each["itemId"] == itemId && each["userHeroId"] == -1) return each["userPackageId"].asInt();
            return 0;
        });
    }
    int heroIn(int place) {
        return ask<int>([&](Player& player) {
            const Value heroes = player.heroes();
            for (const Value& each : heroes.list())
                if (each["fieldNum"] == place) return each["id"].asInt();
            return 0;
        });
    }
};

}   // namespace

TEST_F(Commands, NoTwoFeaturesAnswerTheSame) {
    EXPECT_THROW((server::Commands{{"mail!viewUserMails", nullptr}}), std::logic_error);
}

TEST_F(Commands, WhatIsSoldIsPaidAndGone) {
    constexpr int WINGS = 2160100;
    const int gold = amount("userMoney"), soups = rowOf(1120032);
    const int wings = ask<int>([](Player& player) { return player.give(WINGS)["userPackageId"].asInt(); });
    const std::string both = std::to_string(soups) + ",2;" + std::to_string(wings) + ",1";
    const Value sold = call(RemoteList::SYS_SELL_ITEM, {{"itemInfo", both}});
    EXPECT_GT(sold["tprice"].asInt(), 800) << "two soups alone bring that";
    EXPECT_EQ(amount("userMoney"), gold + sold["tprice"].asInt());
    EXPECT_EQ(rowOf(WINGS), 0);
    EXPECT_EQ(refusal(RemoteList::SYS_SELL_ITEM, {{"itemInfo", both}}), server::GONE);
    EXPECT_EQ(ask<int>([](Player& player) { return player.count(1120032); }), 3)
        << "nothing is sold if one thing is missing";
    EXPECT_EQ(refusal(RemoteList::SYS_SELL_ITEM, {{"itemInfo", std::to_string(soups) + ",-2"}}), server::IMPOSSIBLE);
}

TEST_F(Commands, ALineUpHasOneHeroForEachPlaceThatIsOpen) {
    const int first = heroIn(1), second = heroIn(2);
    const auto lineUp = [&](int place, int other) {
        return Value{{"embattle", Value::List{Value{{"userHeroId", first}, {"fieldNum", place}},
                                              Value{{"userHeroId", second}, {"fieldNum", other}}}}};
    };
    EXPECT_EQ(refusal(RemoteList::SAVE_FORMATION, lineUp(3, 3)), server::IMPOSSIBLE);
    EXPECT_EQ(refusal(RemoteList::SAVE_FORMATION, lineUp(1, 8)), server::LEVEL_TOO_LOW);
    EXPECT_EQ(heroIn(1), first);
    EXPECT_FALSE(call(RemoteList::SAVE_FORMATION, lineUp(2, 1))["f"].has());
    EXPECT_EQ(heroIn(1), second);
    EXPECT_EQ(heroIn(3), 0) << "who is not named stands nowhere";
}

TEST_F(Commands, BoxesOpenInTheirTimeAndOnce) {
    double now = HandTimes::START + 100 * 24 * 3600;
    local->setTime(now);
    enter("latecomer");
    EXPECT_EQ(refusal(RemoteList::GET_ONLINE_GIFT, Value::Map()), server::TOO_EARLY);
    local->setTime(now += 61);
    EXPECT_EQ(call(RemoteList::GET_ONLINE_GIFT)["onlineBox"]["stage"], 2);
    EXPECT_EQ(refusal(RemoteList::GET_ONLINE_GIFT, Value::Map()), server::TOO_EARLY);
    local->setTime(now += 298.5);
    EXPECT_EQ(call(RemoteList::GET_ONLINE_GIFT)["onlineBox"]["stage"], 3) << "the player's clock may be ahead";
    local->setTime(now += 24 * 3600);
    EXPECT_EQ(call(RemoteList::GET_ONLINE_GIFT)["onlineBox"]["stage"], 2) << "who was here at midnight finds one open";
    local->setTime(now -= 24 * 3600);

    EXPECT_EQ(refusal(RemoteList::GET_SEVEN_GIFT, {{"boxId", 3}}), server::TOO_EARLY);
    local->setTime(now += 2 * 24 * 3600);
    const Value third = call(RemoteList::GET_SEVEN_GIFT, {{"boxId", 3}});
    EXPECT_EQ(third["addHero"]["heroId"], 12);
    EXPECT_EQ(third["money"], 80000);
    EXPECT_EQ(refusal(RemoteList::GET_SEVEN_GIFT, {{"boxId", 3}}), server::CLAIMED);
}

TEST_F(Commands, AMissedDayIsMadeUpForOnTheLastEveningOfItsMonth) {
    constexpr double EVENING = 1'601'463'600;   // 30 September 2020, 19:00 in the game's zone
    local->setTime(EVENING);
    enter("latecomer");
    EXPECT_FALSE(call(RemoteList::ADD_SIGN, {{"date", 3}, {"month", 9}})["f"].has());
}

TEST_F(Commands, AHeroWhoIsGivenTwiceComesAsCrystals) {
    constexpr int HERO = 26, CRYSTAL = 1130026;
    local->player([](Player& player) {
        player.info().set("buyOmoney", 60);
        player.recruit(HERO);
    });
    const Value gift = call(RemoteList::OPEN_SERVER_GET_FIRSTCHARGE_REWARD);
    EXPECT_FALSE(gift["addHero"].has()) << writeJson(gift);
    int crystals = 0;
    for (const Value& row : gift["itembonus"].list())
        if (row["itemId"] == CRYSTAL) crystals = row["itemCount"].asInt();
    EXPECT_GT(crystals, 0);
}

TEST_F(Commands, TheLaunchWeeksKnowWhoIsAheadAndWhoWonFirst) {
    constexpr int SECOND_REWARDED = 10016;
    local->player([](Player& player) {
        player.info().set("userNickName", "阿九");
        player.info().set("expLevel", 99);
        server::winElite(player, SECOND_REWARDED);
    });
    const Value ranks = call(RemoteList::OPEN_SERVER_VIEW)["rankList"];
    EXPECT_EQ(ranks["userLvList"].list().front()["userName"], "阿九");
    EXPECT_EQ(ranks["pvcList"].list()[1]["userName"], "阿九");
    EXPECT_FALSE(ranks["pvcList"].list()[2].has());

    const auto won = [&](const char* title = "夜路首胜") {
        std::vector<int> ingots;
        const Value letters = call(RemoteList::MAIL_GET_DATA)["userMails"];
        for (const Value& letter : letters.list())
            if (letter["title"] == title) ingots.push_back(letter["zkOmoney"].asInt());
        return ingots;
    };
    EXPECT_EQ(won(), std::vector{200}) << "as the window promises";
    local->player([](Player& player) { server::winElite(player, SECOND_REWARDED); });
    EXPECT_EQ(won().size(), 1u);
    call(RemoteList::OPEN_SERVER_VIEW);
    EXPECT_EQ(won("冲级榜"), std::vector{500}) << "once for each place";
}

TEST_F(Commands, AFinishedTaskPaysAndOpensTheNext) {
    const Value tasks = call(RemoteList::SYS_TASKINFO_MSG)["taskInfo"]["taskStatus"];
    ASSERT_TRUE(tasks["1036"].has() || tasks["1037"].has()) << writeJson(tasks);
    local->player([](Player& player) { player.info().set("huntInfo", 54); });
    int last = 0;
    for (const auto& [id, progress] : tasks.map())
        if (id.starts_with("10")) last = std::atoi(id.c_str());
    const int gold = amount("userMoney");
    const Value done = call(RemoteList::SYS_FINISHTASK_MSG, {{"taskId", last}});
    EXPECT_EQ(amount("userMoney"), gold + done["money"].asInt());
    EXPECT_EQ(done["nextTaskInfo"].has(), true);
    EXPECT_EQ(refusal(RemoteList::SYS_FINISHTASK_MSG, {{"taskId", last}}), server::GONE);
}

TEST_F(Commands, EachMorningBringsOtherSmallTasks) {
    double now = HandTimes::START + 100 * 24 * 3600;
    local->setTime(now);
    enter("neighbour");
    const auto today = [&] {
        std::string ids;
        const Value tasks = call(RemoteList::SYS_TASKINFO_MSG)["dayTaskInfo"]["task"];
        for (const Value& task : tasks.list()) ids += task["taskId"].asText() + " ";
        return ids;
    };
    const std::string first = today();
    EXPECT_EQ(first.size(), 15u) << first;
    EXPECT_EQ(today(), first);
    const std::string done = first.substr(0, 4);
    local->player([&](Player& player) { player.part("tasks")["open"].set(done, 5); });
    local->setTime(now += 24 * 3600);
    EXPECT_TRUE(today().starts_with(done)) << "its reward waits";
    EXPECT_FALSE(call(RemoteList::SYS_FINISHTASK_MSG, {{"taskId", done}})["f"].has());
    EXPECT_EQ(today().size(), 15u);
    EXPECT_NE(today(), first);
}

TEST_F(Commands, WhatIsDoneCountsForTheTasksThatAskForIt) {
    constexpr int RADISH = 1050001;
    call(RemoteList::SYS_TASKINFO_MSG);
    local->player([](Player& player) { player.part("tasks")["open"].set("1011", 2); });   // to plant three times
    EXPECT_EQ(refusal(RemoteList::SYS_FINISHTASK_MSG, {{"taskId", 1011}}), server::CONDITION_NOT_MET);
    EXPECT_EQ(refusal(RemoteList::SYS_EVERY_DAY_TASK, {{"taskId", 4}}), server::CONDITION_NOT_MET);
    for (const int field : {1, 2})
        EXPECT_FALSE(call(RemoteList::SYS_POOL_PLANT, {{"plantId", field}, {"seedId", RADISH}})["f"].has());
    EXPECT_EQ(call(RemoteList::SYS_TASKINFO_MSG)["taskInfo"]["taskStatus"]["1011"]["s"].asInt(), 3);
    EXPECT_EQ(enter()["everydayTask"]["4"], "2,0");
    EXPECT_FALSE(call(RemoteList::SYS_FINISHTASK_MSG, {{"taskId", 1011}})["f"].has());
}

TEST_F(Commands, TheEndOfARegionBringsThePlayersOwnStar) {
    enter();
    call(RemoteList::SYS_TASKINFO_MSG);
    for (const char* lead : {"1001", "1003"}) {
        int before = 0;
        const std::string crystals = std::string("113") + lead;
        local->player([&](Player& player) {
            player.info().set("userAvatarImageUrl", lead);
            player.part("tasks")["open"].set("1029", 0);
            before = player.count(crystals);
        });
        EXPECT_FALSE(call(RemoteList::SYS_FINISHTASK_MSG, {{"taskId", 1029}})["f"].has());
        local->player([&](Player& player) { EXPECT_EQ(player.count(crystals), before + 40); });
    }
}

TEST_F(Commands, WhoEndedARegionBeforeThatBroughtHisStarFindsItAtHisLogin) {
    enter();
    local->player([](Player& player) {
        player.info().set("userAvatarImageUrl", "1001");
        player.state().set("UserPackageItemList", Value::List());
        player.part("tasks").set("finished", Value::List{1028, 1029, 1045});
    });
    for (int login = 1; login <= 2; ++login) {
        const Value bag = enter()["UserPackageItemList"];
        ASSERT_EQ(bag.list().size(), 1u) << login;
        EXPECT_EQ(bag.list()[0]["itemId"], "1131001");
        EXPECT_EQ(bag.list()[0]["itemCount"], 100);
    }
}

TEST_F(Commands, WhoHasSoldAWeaponThatHisSecondTaskWantsFindsANewOne) {
    enter();
    local->player([](Player& player) {
        player.state().set("UserPackageItemList", Value::List());
        player.state().set("tasks", {{"finished", Value::List{1001}}, {"open", {{"1002", 0}}}});
        player.give(2110100), player.give(2110100);
    });
    for (int login = 1; login <= 2; ++login) {
        const Value bag = enter()["UserPackageItemList"];
        EXPECT_EQ(bag.list().size(), 3u) << login;
        local->player([&](Player& player) { EXPECT_EQ(writeJson(player.bag()), writeJson(bag)); });
    }
}

TEST_F(Commands, ANewPlayerChoosesOneCharacterWithANameOfItsOwn) {
    const std::string neighbour = enter("another")["UserInfo"]["userNickName"].asText();
    enter();
    const auto create = [&](int heroId, const std::string& name) {
        return call(RemoteList::SAVE_GUIDER_FLAG, {{"heroId", heroId}, {"roleName", name}, {"flag", 1}, {"step", 1}});
    };
    EXPECT_EQ(create(1001, "阿满")["f"].asInt(), server::CLAIMED);
    local->player([](Player& player) {
        player.state().set("HeroList", Value::List());
        player.info().set("guideStep", "");
    });
    EXPECT_EQ(create(5, "阿满")["f"].asInt(), server::IMPOSSIBLE);
    EXPECT_EQ(create(1001, "<b>灯</b>")["f"].asInt(), server::IMPOSSIBLE);
    for (const std::string& taken : {std::string("雪栗"), std::string("老铁"), neighbour})
        EXPECT_EQ(create(1001, taken)["f"].asInt(), server::NAME_TAKEN) << taken;
    const Value made = create(1001, "阿满");
    const Value heroes = made["returnValue"]["addHeroList"];
    EXPECT_EQ(heroIn(1), heroes.list()[0]["userHeroId"].asInt());
    EXPECT_EQ(enter()["UserInfo"]["userNickName"], "阿满");
}

}   // namespace zenka
