// Tasks: the main road and what branches off it, and the small things of each day.
#include "runtime/files/json.h"
#include "server/friends.h"
#include "server/goals.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int USE_ITEM = 15, FRIENDS = 18, REACH_STAGE = 29;   // what some tasks ask for
constexpr int FIRST_TASK = 1001;
constexpr int MAIN = 1, DAILY = 3;                                                      // kinds of tasks
constexpr int FINISH_AT_ONCE = 23, PROMOTE = 22, MOST_ON_A_TASK = 5, MOST_A_DAY = 20;   // the first two: VIP benefits

// The tasks that a player has behind him who has come this far, and those that wait for him.
void walk(int task, int stage, Value::List& finished, const Value& open) {
    const Value& known = row("s_task", {{"task_id", task}});
    if (!known.has()) return;
    const bool ahead = known["target_type"] == REACH_STAGE && known["target"].asInt() > stage;
    if (ahead || known["task_type"] != MAIN) return open.set(std::to_string(task), 0);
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

const AtLogin finished{[](const Player& player, const Value& reply) {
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

// For the star of the player himself tasks name her crystals: he gets his.
constexpr const char* OWN_CRYSTALS = "1131003";
std::string ownOf(const Player& player, const std::string& item) {
    return item == OWN_CRYSTALS ? "113" + player.info()["userAvatarImageUrl"].asText() : item;
}

// The reply has the bag as it was.
void giveAtLogin(Player& player, const Value& reply, const Value& item, int count = 1) {
    player.give(item, count);
    const Value bag = player.bag();
    reply["UserPackageItemList"].add(readJson(writeJson(bag.list().back())));
}

// Weapons could once be sold, and only tasks bring new ones: the second one wants all three worn.
const AtLogin soldWeapons{[](Player& player, const Value& reply) {
    constexpr int WEAPONS = 3, WEAPON = 2110100;
    const Value open = tasks(player)["open"], bag = player.bag();
    if (!open.find("1002")) return;
    const auto owned =
        std::ranges::count_if(bag.list(), [](const Value& row) { return row["itemType"] == ItemType::EQUIPMENT; });
    for (auto missing = WEAPONS - owned; missing > 0; --missing) giveAtLogin(player, reply, WEAPON);
}};

// Only tasks bring a player's own crystals, and once they didn't: who had done them by then has never had any.
const AtLogin ownCrystals{[](Player& player, const Value& reply) {
    const std::string own = ownOf(player, OWN_CRYSTALS);
    const Value done = tasks(player)["finished"], bag = player.bag();
    if (std::ranges::any_of(bag.list(), [&](const Value& row) { return row["itemId"] == own; })) return;
    int count = 0;
    for (const Value& id : done.list())
        if (const std::string things = row("s_task", {{"task_id", id}})["item_ps"].asText(); !things.empty())
            count += readJson(things)[OWN_CRYSTALS].asInt();
    if (count > 0) giveAtLogin(player, reply, own, count);
}};

// Using a thing has many commands: it is seen by how many there are. The client counts it so, too, and takes what comes in
// for used: whoever is told there that he is done gets his reward.
int timesUsed(Player& player, const Value& item) {
    const Value held = mapIn(player.part("tasks"), "held"), before = held[item.asText()];
    const int now = player.count(item);
    held.set(item.asText(), now);
    return before.has() && now != before.asInt() ? 1 : 0;
}

// Who was a friend counts for good: when he parts again, the client has yet to hear of it.
int progressOf(const Player& player, const Value& task) {
    const int counted = tasks(player)["open"][task["task_id"].asText()].asInt();
    return task["target_type"] == FRIENDS ? std::max(counted, static_cast<int>(friendsOf(player).size())) : counted;
}

const AfterCommand count{[](Player& player, const Done& done) {
    const Value open = tasks(player)["open"], day = player.today("dayTasks");
    for (const auto& [id, before] : Value::Map(open.map())) {
        const Value& task = row("s_task", {{"task_id", id}});
        const int type = task["target_type"].asInt();
        const int times = type == USE_ITEM ? timesUsed(player, task["target"]) : timesDone(Deed::TASK, type, done);
        const int now = progressOf(player, task) + times;
        if (now > before.asInt()) open.set(id, std::min(now, task["target_num"].asInt()));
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

// How often the reward of an open task was doubled.
Value doubled(const Player& player) { return mapIn(tasks(player), "doubled"); }

bool isDaily(const Value& id) { return row("s_task", {{"task_id", id}})["task_type"] == DAILY; }

// Others come each morning, in place of those that weren't done yesterday.
void handOutDaily(Player& player) {
    constexpr std::size_t AT_ONCE = 3;
    const Value all = tasks(player), open = all["open"], doubled = server::doubled(player);
    std::vector<std::string> known;
    for (const Value& task : rows("s_task").list())
        if (task["task_type"] == DAILY && task["open_lv"].asInt() <= player.level())
            known.push_back(task["task_id"].asText());
    if (known.empty() || all["handedOut"] == player.day()) return;
    all.set("handedOut", player.day());
    for (const std::string& id : known)
        if (open[id].asInt() < row("s_task", {{"task_id", id}})["target_num"].asInt())
            open.remove(id), doubled.remove(id);
    for (std::size_t i = 0; i < std::min(AT_ONCE, known.size()); ++i) {
        const std::string& id = known[(static_cast<std::size_t>(player.day()) * AT_ONCE + i) % known.size()];
        if (!open.find(id)) open.set(id, 0);
    }
}

Value taskInfo(Player& player, const Value&) {
    handOutDaily(player);
    const Value open = tasks(player)["open"], doubled = server::doubled(player);
    const auto list = [&](bool daily) -> Value {
        Value::List entries;
        const Value progress = Value::Map();
        for (const auto& [id, done] : open.map()) {
            if (isDaily(id) != daily) continue;
            entries.push_back(entry(id));
            progress.set(id, {{"s", progressOf(player, row("s_task", {{"task_id", id}}))}, {"r", doubled[id].asInt()}});
        }
        return {{"task", entries}, {"taskStatus", progress}};
    };
    return {{"taskInfo", list(false)},
            {"dayTaskInfo", list(true)},
            {"refreshCount", player.today("doubledTasks")["count"].asInt()}};
}

Value refreshDayTask(Player& player, const Value& asked) {
    const std::string id = asked["taskId"].asText();
    const Value open = tasks(player)["open"], doubled = server::doubled(player), today = player.today("doubledTasks");
    check(open.find(id), GONE);
    check(vipBenefit(PROMOTE, player.vip()) > 0, VIP_TOO_LOW);
    const int before = doubled[id].asInt();
    check(before < MOST_ON_A_TASK && today["count"].asInt() < MOST_A_DAY, DAY_LIMIT);
    const int price = row("updateTaskReward_info", {{"update_count", before + 1}})["item_num"].asInt();
    player.take(ItemId::REWARD_DOUBLER, price);
    doubled.set(id, before + 1);
    today.set("count", today["count"].asInt() + 1);
    return {{"itemId", ItemId::REWARD_DOUBLER}, {"itemNum", price}};
}

// What he has done is counted here, too; what he has got, the client looks at.
bool isDone(const Player& player, const Value& task) {
    const int type = task["target_type"].asInt();
    if (type == REACH_STAGE) return task["target"].asInt() <= player.info()["huntInfo"].asInt();
    const bool isCounted = type == USE_ITEM || type == FRIENDS || std::ranges::any_of(DEEDS, [=](const Deed& deed) {
                               return deed.goal == Deed::TASK && deed.number == type;
                           });
    return !isCounted || progressOf(player, task) >= task["target_num"].asInt();
}

Value finishTask(Player& player, const Value& asked) {
    const Value all = tasks(player), open = all["open"];
    const std::string id = asked["taskId"].asText();
    check(open.find(id), GONE);
    const Value& task = row("s_task", {{"task_id", id}});
    check(task["open_lv"].asInt() <= player.level(), LEVEL_TOO_LOW);
    const bool atOnce = asked["itemId"].has();
    if (atOnce) {
        check(asked["itemId"] == ItemId::ERRAND_SLIP, IMPOSSIBLE);
        check(vipBenefit(FINISH_AT_ONCE, player.vip()) > 0, VIP_TOO_LOW);
        player.take(ItemId::ERRAND_SLIP);
    }
    check(atOnce || isDone(player, task), CONDITION_NOT_MET);

    open.remove(id);
    if (!isDaily(id)) all["finished"].add(std::atoi(id.c_str()));
    const int before = player.level(), factor = 1 << doubled(player)[id].asInt();
    const double gold = task["money"].asNumber() * factor, exp = task["exp"].asNumber() * factor;
    player.earn(money::GOLD, gold);
    player.learn(exp);
    const Value reply{{"finishedRightnow", id},
                      {"money", gold},
                      {"addExp", exp},
                      {"exp", player.info()["expValue"]},
                      {"level", player.level()}};
    if (atOnce) reply.set("itemId", ItemId::ERRAND_SLIP), reply.set("itemNum", 1);
    if (player.level() > before) reply.set("levelUpObj", {{"level", player.level()}});

    Value::List given, next;
    const auto promised = [&](const char* column) {   // {"1120032": 2}
        const std::string text = task[column].asText();
        return text.empty() ? Value(Value::Map()) : readJson(text);
    };
    const Value things = promised("item_ps"), equipment = promised("eq_ps");
    for (const auto& [item, count] : things.map())
        given.push_back(player.give(ownOf(player, item), count.asInt() * factor));
    for (const auto& [item, count] : equipment.map())   // each piece lies by itself
        for (int i = 0; i < count.asInt() * factor; ++i) given.push_back(player.give(ownOf(player, item)));
    reply.set("addPackageItemList", given);
    const Value progress = Value::Map();
    for (const int follows : numbers(task["next_task_ids"])) {
        if (follows == 0) continue;
        const std::string nextId = std::to_string(follows);
        open.set(nextId, 0);
        next.push_back(entry(nextId));
        progress.set(nextId, {{"s", progressOf(player, row("s_task", {{"task_id", nextId}}))}});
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
    check(std::atoi(day[id].asText().c_str()) >= task["operate_num"].asInt(), CONDITION_NOT_MET);
    day.set(id, task["operate_num"].asText() + ",1");
    player.learn(task["reward_user_exp"].asNumber());
    return {{"exp", player.info()["expValue"]}, {"level", player.level()}, {"addExp", task["reward_user_exp"]}};
}

const Commands commands{{"task!taskInfo", taskInfo},
                        {"task!finishTask", finishTask},
                        {"task!refreshDayTask", refreshDayTask},
                        {"task!finishSingleDayTask", finishSingleDayTask}};

}   // namespace

}   // namespace zenka::server
