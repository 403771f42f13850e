// What counts is counted on both sides: each goal of the tables by the server, and by an event that the client raises.
#include "game/common/deeds.h"
#include "game/tasks/tasktype.h"
#include "runtime/files/file.h"
#include "runtime/files/json.h"
#include "server/game.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace zenka {

namespace {

using server::Player;

// The server's own player after this command went well.
class Counting : public testing::Test {
protected:
    static void SetUpTestSuite() { server::readTablesFrom(ASSETS "/tables/"); }

    Value afterLogin() {
        Value reply{{"UserInfo", player.info()}};
        for (const server::LoginPart& part : server::AtLogin::all()) part(player, reply);
        return reply;
    }
    void does(const Deed& deed) {
        const Value asked = Value::Map();
        if (!deed.only.empty()) asked.set(deed.only, std::string(deed.is.substr(0, deed.is.find(' '))));
        const Value reply = Value::Map();
        for (const server::Afterwards part : server::AfterCommand::all()) part(player, {deed.command, asked, reply});
    }
    static const Deed* deedFor(Deed::Goal goal, int number) {
        const auto found =
            std::ranges::find_if(DEEDS, [=](const Deed& deed) { return deed.goal == goal && deed.number == number; });
        return found == std::end(DEEDS) ? nullptr : found;
    }

    Player player{server::newPlayer(1, 1.6e9, true), 1.6e9};
};

// Tasks of these kinds ask how things stand, and the client looks.
constexpr int LOOKED_AT[] = {TaskType::HERO_LEVEL_TASK, TaskType::STRENGTHEN_AGAIN_TASK, TaskType::INLAY_JEWEL_TASK,
                             TaskType::COLLECT_TASK,    TaskType::GET_ITEM_TASK,         TaskType::GET_GOODHERO_TASK,
                             TaskType::OWN_FRIEND_TASK, TaskType::OWN_MONEY_TASK,        TaskType::HAVE_TWO_HERO,
                             TaskType::WEAR_EQUIP_TASK, TaskType::PASS_SCREEING_TASK};

std::string allSources() {
    std::string all;
    for (const auto& file : std::filesystem::recursive_directory_iterator("src/game"))
        if (file.path().extension() == ".cpp" || file.path().extension() == ".h")
            all += readFile(file.path().string()).value_or("");
    return all;
}

}   // namespace

TEST_F(Counting, TheServerKeepsTheProgressOfEveryTaskThatIsAddedUp) {
    for (const Value& task : server::rows("s_task").list()) {
        const int type = task["target_type"].asInt();
        if (std::ranges::count(LOOKED_AT, type)) continue;
        const std::string id = task["task_id"].asText();
        player.part("tasks").set("open", {{id, 0}});
        if (type == TaskType::USE_ITEM_TASK) {
            player.give(task["target"], 2);
            does({Deed::TASK, 0, "", "any!other"});
            player.take(task["target"]);
            does({Deed::TASK, 0, "", "any!command"});
        } else if (const Deed* const deed = deedFor(Deed::TASK, type)) {
            does(*deed);
        }
        EXPECT_EQ(player.part("tasks")["open"][id], 1) << id << " of type " << type;
    }
}

// Beside a gem that is set lies an arrow as soon as there are others to make a better one of, and one tap does it.
TEST_F(Counting, WhatATaskBringsForTheNextOneCannotBeMergedAway) {
    for (const Value& task : server::rows("s_task").list())
        for (const int next : server::numbers(task["next_task_ids"])) {
            const Value& wants = server::row("s_task", {{"task_id", next}});
            if (wants["target_type"] != int{TaskType::INLAY_JEWEL_TASK}) continue;
            const Value brought = readJson(task["item_ps"].asText().empty() ? "{}" : task["item_ps"].asText());
            for (const auto& [id, count] : brought.map())
                if (server::item(id)["item_level"] == wants["target"])
                    EXPECT_LT(count.asInt(), server::row("s_item_synthesis", {{"item_id", id}})["item_count"].asInt())
                        << task["task_name"].asText();
        }
}

TEST_F(Counting, TheServerKeepsTheDaysTasksAndActivities) {
    for (const Value& task : server::rows("s_everyday_task").list()) {
        const std::string id = task["task_id"].asText();
        const Deed* const deed = deedFor(Deed::DAILY, task["event_type"].asInt());
        ASSERT_TRUE(deed) << id;
        const int before = std::atoi(afterLogin()["everydayTask"][id].asText().c_str());
        does(*deed);
        EXPECT_EQ(std::atoi(afterLogin()["everydayTask"][id].asText().c_str()), before + 1) << id;
    }
    for (const Value& activity : server::rows("s_activity").list()) {
        const std::string id = activity["activity_id"].asText();
        const Deed* const deed = deedFor(Deed::ACTIVITY, activity["activity_id"].asInt());
        ASSERT_TRUE(deed) << id;
        does(*deed);
        EXPECT_GE(afterLogin()["activityInfo"]["allActivityIdCount"][id].asInt(), 1) << id;
    }
}

// Some features aren't there yet. Once the server answers the command, the client has to raise what counts.
TEST_F(Counting, TheClientRaisesWhatCounts) {
    const std::string sources = allSources();
    for (const Deed& deed : DEEDS) {
        if (deed.event == std::string_view(ACTED)) continue;   // that one is the same for all, and carries a number
        if (!server::Commands::all().contains(std::string(deed.command))) continue;
        const std::string declared = "{\"" + std::string(deed.event) + "\"}";   // EventName<> NAME{"text"}
        std::size_t text = sources.find(declared);
        while (text != std::string::npos && sources[text - 1] == '>') text = sources.find(declared, text + 1);
        ASSERT_NE(text, std::string::npos) << "no event is called " << deed.event;
        const std::size_t before = sources.rfind(' ', text);
        const std::string name = "::" + sources.substr(before + 1, text - before - 1);
        bool raised = false;
        for (std::size_t at = 0; !raised && (at = sources.find("raise(", at)) != std::string::npos; ++at)
            raised = sources.substr(at, sources.find_first_of(",)", at + 6) - at).ends_with(name);
        EXPECT_TRUE(raised) << "nobody raises " << deed.event;
    }
}

}   // namespace zenka
