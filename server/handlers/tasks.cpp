// Tasks: the main road and what branches off it, and the small things of each day.
#include "server/command.h"

#include <sstream>

namespace zenka::server {

namespace {

constexpr int REACH_STAGE = 29;   // the kind of task whose target is a stage
constexpr int FIRST_TASK = 1001;

std::vector<int> numbers(const std::string& text) {
    std::vector<int> all;
    std::istringstream in(text);
    for (std::string each; std::getline(in, each, ',');)
        if (const int number = std::atoi(each.c_str())) all.push_back(number);
    return all;
}

// The tasks that a player has behind him who has come this far, and those that wait for him.
void walk(int task, int stage, Value::List& finished, const Value& open) {
    const Value& known = row("s_task", {{"task_id", task}});
    if (!known.has()) return;
    const bool ahead = known["target_type"] == REACH_STAGE && known["target"].asInt() > stage;
    if (ahead || known["task_type"] != 1) return open.set(std::to_string(task), 0);
    finished.push_back(task);
    for (const int next : numbers(known["next_task_ids"].asText())) walk(next, stage, finished, open);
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

Value taskInfo(Player& player, const Value&) {
    const Value open = tasks(player)["open"];
    Value::List list;
    const Value progress = Value::Map();
    for (const auto& [id, done] : open.map()) {
        const Value& task = row("s_task", {{"task_id", id}});
        list.push_back({{"taskId", id}, {"money", task["money"]}, {"exp", task["exp"]}});
        progress.set(id, {{"s", done}});
    }
    return {{"taskInfo", {{"task", list}, {"taskStatus", progress}}}, {"refreshCount", 0}};
}

const Commands commands{{"task!taskInfo", taskInfo}};

} // namespace

} // namespace zenka::server
