// Tasks: the main road and what branches off it, and the small things of each day.
#include "runtime/files/json.h"
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int REACH_STAGE = 29;   // the kind of task whose target is a stage
constexpr int FIRST_TASK = 1001;

// The tasks that a player has behind him who has come this far, and those that wait for him.
void walk(int task, int stage, Value::List& finished, const Value& open) {
    const Value& known = row("s_task", {{"task_id", task}});
    if (!known.has()) return;
    const bool ahead = known["target_type"] == REACH_STAGE && known["target"].asInt() > stage;
    if (ahead || known["task_type"] != 1) return open.set(std::to_string(task), 0);
    finished.push_back(task);
    for (const int next : numbers(known["next_task_ids"]))
        if (next != 0) walk(next, stage, finished, open);
}

Value tasks(const Player& player) {
    const Value tasks = player.part("tasks");
    if (tasks["open"].has()) return tasks;
    Value::List finished;
    const Value open = Value::Map();
    walk(FIRST_TASK, player.info()["huntInfo"].asInt(), finished, open);
    tasks.set("finished", finished);
    tasks.set("open", open);
    return tasks;
}

bool isClaimed(const Value& dailyState) { return dailyState.asText().ends_with(",1"); }   // "3,0": done, claimed

const AtLogin finished{[](Player& player, const Value& reply) {
    const Value all = tasks(player)["finished"];
    std::string ids;
    for (const Value& id : all.list()) ids += (ids.empty() ? "" : ",") + id.asText();
    reply.set("finished", ids);

    const Value day = player.today("dayTasks"), states = Value::Map();
    for (const Value& task : rows("s_everyday_task").list()) {
        const std::string id = task["task_id"].asText();
        states.set(id, day[id].has() ? day[id] : Value("0,0"));
    }
    reply.set("everydayTask", states);
}};

// What counts for a type of tasks and for a kind of daily ones, by its command. The client counts the same; this is what
// it begins with the next time.
struct Counted {
    std::string_view command;
    int task, daily;
};
constexpr Counted COUNTED[] = {
    {"mania!equipmentUpLevel", 2, 2},  {"plant!cropPlant", 24, 25},       {"plant!gainPlant", 32, 0},
    {"fishing!getFish", 33, 39},       {"fishing!getAllFish", 33, 39},    {"fishing!goldFishing", 33, 39},
    {"build!recruitYouXiu", 0, 71},    {"build!recruitShiShi", 0, 71},    {"build!recruitChuanQi", 0, 71},
    {"starskill!starUpgrade", 0, 61},  {"fairy!fairyCall", 0, 51},        {"fairy!fairyCallAll", 0, 51},
    {"exchange!luckyExchange", 0, 53}, {"exchange!batchExchange", 0, 53}, {"friend!givePhystrength", 0, 72},
    {"dart!startDart", 0, 62},         {"endless!endBattle", 0, 73},      {"endless!addFightSoul", 0, 74},
    {"pvp!playArena", 0, 75}};

const AfterCommand count{[](Player& player, std::string_view command, const Value&) {
    const auto deed = std::ranges::find(COUNTED, command, &Counted::command);
    if (deed == std::end(COUNTED)) return;

    const Value open = tasks(player)["open"], day = player.today("dayTasks");
    for (const auto& [id, done] : Value::Map(open.map())) {
        const Value& task = row("s_task", {{"task_id", id}});
        if (task["target_type"] == deed->task) open.set(id, std::min(done.asInt() + 1, task["target_num"].asInt()));
    }
    for (const Value& task : rows("s_everyday_task").list()) {
        const std::string id = task["task_id"].asText();
        if (task["event_type"] == deed->daily && !isClaimed(day[id]))
            day.set(id, std::to_string(std::atoi(day[id].asText().c_str()) + 1) + ",0");
    }
}};

Value entry(const std::string& id) {
    const Value& task = row("s_task", {{"task_id", id}});
    return {{"taskId", id}, {"money", task["money"]}, {"exp", task["exp"]}};
}

Value taskInfo(Player& player, const Value&) {
    const Value open = tasks(player)["open"];
    Value::List list;
    const Value progress = Value::Map();
    for (const auto& [id, done] : open.map()) {
        list.push_back(entry(id));
        progress.set(id, {{"s", done}});
    }
    return {{"taskInfo", {{"task", list}, {"taskStatus", progress}}}, {"refreshCount", 0}};
}

// Most goals are counted by the client alone; how far the roads are open is known here.
Value finishTask(Player& player, const Value& asked) {
    const Value all = tasks(player), open = all["open"];
    const std::string id = asked["taskId"].asText();
    check(open.find(id), GONE);
    const Value& task = row("s_task", {{"task_id", id}});
    check(task["open_lv"].asInt() <= player.level(), LEVEL_TOO_LOW);
    check(task["target_type"] != REACH_STAGE || task["target"].asInt() <= player.info()["huntInfo"].asInt(), CONDITION);

    open.remove(id);
    all["finished"].add(std::atoi(id.c_str()));
    const int before = player.level();
    player.earn(money::GOLD, task["money"].asNumber());
    player.learn(task["exp"].asNumber());
    const Value reply{{"finishedRightnow", id},
                      {"money", task["money"]},
                      {"addExp", task["exp"]},
                      {"exp", player.info()["expValue"]},
                      {"level", player.level()}};
    if (player.level() > before) reply.set("levelUpObj", {{"level", player.level()}});

    Value::List given, next;
    for (const char* column : {"item_ps", "eq_ps"}) {   // {"1120032": 2}
        const std::string text = task[column].asText();
        const Value things = text.empty() ? Value(Value::Map()) : readJson(text);
        for (const auto& [item, count] : things.map())
            for (int i = 0; i < (column[0] == 'e' ? count.asInt() : 1); ++i)
                given.push_back(player.give(item, column[0] == 'e' ? 1 : count.asInt()));
    }
    reply.set("addPackageItemList", given);
    const Value progress = Value::Map();
    for (const int follows : numbers(task["next_task_ids"])) {
        if (follows == 0) continue;
        open.set(std::to_string(follows), 0);
        next.push_back(entry(std::to_string(follows)));
        progress.set(std::to_string(follows), {{"s", 0}});
    }
    reply.set("nextTaskInfo", next);
    reply.set("nextTaskInfoStatus", progress);
    return reply;
}

Value finishSingleDayTask(Player& player, const Value& asked) {
    const Value day = player.today("dayTasks");
    const std::string id = asked["taskId"].asText();
    const Value& task = row("s_everyday_task", {{"task_id", id}});
    check(task.has(), GONE);
    check(!isClaimed(day[id]), CLAIMED);
    day.set(id, task["operate_num"].asText() + ",1");
    player.learn(task["reward_user_exp"].asNumber());
    return {{"exp", player.info()["expValue"]}, {"level", player.level()}, {"addExp", task["reward_user_exp"]}};
}

const Commands commands{
    {"task!taskInfo", taskInfo}, {"task!finishTask", finishTask}, {"task!finishSingleDayTask", finishSingleDayTask}};

}   // namespace

}   // namespace zenka::server
