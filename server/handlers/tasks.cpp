// Tasks: the main road and what branches off it, and the small things of each day.
#include "runtime/files/json.h"
#include "server/goals.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int USE_ITEM = 15, REACH_STAGE = 29;   // kinds of tasks whose target is an item, and a stage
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

// Using a thing has many commands: it is seen by what is left of it.
int timesUsed(const Player& player, const Value& item) {
    const Value held = player.part("tasks")["held"];
    const Value before = held[item.asText()];
    const int now = player.count(item);
    held.set(item.asText(), now);
    return before.has() && before != now ? 1 : 0;
}

const AfterCommand count{[](Player& player, const Done& done) {
    const Value all = tasks(player), open = all["open"], day = player.today("dayTasks");
    if (!all["held"].has()) all.set("held", Value::Map());
    for (const auto& [id, before] : Value::Map(open.map())) {
        const Value& task = row("s_task", {{"task_id", id}});
        const int type = task["target_type"].asInt();
        const int times = type == USE_ITEM ? timesUsed(player, task["target"]) : timesDone(Deed::TASK, type, done);
        if (times > 0) open.set(id, std::min(before.asInt() + times, task["target_num"].asInt()));
    }
    for (const Value& task : rows("s_everyday_task").list()) {
        const std::string id = task["task_id"].asText();
        const int times = timesDone(Deed::DAILY, task["event_type"].asInt(), done);
        if (times > 0 && !isClaimed(day[id]))
            day.set(id, std::to_string(std::atoi(day[id].asText().c_str()) + times) + ",0");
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
