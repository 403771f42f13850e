// The rankings of the endless battle: all who play here stand in them, and each day and each week end with prizes.
#include "tests/server/several.h"

namespace zenka {
namespace {

class Runners : public Several {
protected:
    Somebody comesAndBeats(const char* ticket, int kills) {   // waves are counted for who came last
        const Somebody who = comes(ticket);
        const Value battle = as(who, RemoteList::ENDLESSBATTLEFIELD_GETDATA);
        const Value wave{
            {"pointInstanceId", battle["pointInstanceId"]}, {"success", 1}, {"hpNow", 5}, {"count", kills}};
        EXPECT_FALSE(as(who, RemoteList::ENDLESSBATTLEFIELD_RESULT, wave)["f"].has());
        return who;
    }
    Value standing(const Somebody& who) { return as(who, RemoteList::GET_INF_FIGHT_INFO); }
    std::vector<std::string> letters(const Somebody& who) {   // each with its gold
        const Value all = as(who, RemoteList::MAIL_GET_DATA)["userMails"];
        std::vector<std::string> found;
        for (const Value& each : all.list())
            if (each["senderName"] == "石守檐") found.push_back(each["title"].asText() + " " + each["gold"].asText());
        return found;
    }
};

constexpr double SATURDAY = 1'600'488'000, DAY = 24 * 3600;   // noon in Greenwich, the 19th of September 2020

TEST_F(Runners, StandInOneRankingAndFindTheirPrizesInTheMorning) {
    local->setTime(SATURDAY);
    Somebody axin = comesAndBeats("axin", 300), ayan = comesAndBeats("ayan", 200);
    const Value first = standing(axin), second = standing(ayan);
    EXPECT_EQ(first["dayReward"]["rankId"], 3);
    EXPECT_EQ(second["dayReward"]["rankId"], 6) << "after the other one, and three of those who always run";
    EXPECT_EQ(writeJson(first["dailyRanks"]), writeJson(second["dailyRanks"]));
    EXPECT_TRUE(letters(axin).empty());

    local->setTime(SATURDAY + DAY);
    axin = comesAndBeats("axin", 2000);
    EXPECT_EQ(standing(axin)["hisReward"]["rankId"], 1) << "with what he has beaten the day before";
    EXPECT_EQ(standing(ayan)["dayReward"]["rankId"], 11) << "nobody yet";
    EXPECT_EQ(standing(ayan)["dayReward"]["money"], 0);

    local->setTime(SATURDAY + 2 * DAY);
    axin = comes("axin"), ayan = comes("ayan");
    const std::vector<std::string> his{"上周的晨曦跃 100000", "昨天的晨曦跃 20000", "昨天的晨曦跃 6666"};
    EXPECT_EQ(letters(axin), his);
    EXPECT_EQ(letters(ayan).size(), 2u) << "for Saturday, and for the week";
    EXPECT_EQ(standing(axin)["hisReward"]["rankId"], 11) << "a new week";
}

TEST_F(Runners, FindTheirPrizesHoweverLongTheyWereAway) {
    local->setTime(SATURDAY);
    comesAndBeats("axin", 3000);
    local->setTime(SATURDAY + 30 * DAY);
    const std::vector<std::string> his{"那周的晨曦跃 100000", "那天的晨曦跃 20000"};
    EXPECT_EQ(letters(comes("axin")), his);
}

TEST_F(Runners, WithAsManyKillsShareNoPlace) {
    const Somebody axin = comesAndBeats("axin", 300), ayan = comesAndBeats("ayan", 300);
    EXPECT_EQ(standing(axin)["dayReward"]["rankId"].asInt() + standing(ayan)["dayReward"]["rankId"].asInt(), 3 + 4);
}

}   // namespace
}   // namespace zenka
