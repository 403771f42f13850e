// The dwarfs' mines. The first one is always open, the others for a week each time that somebody opens them.
#include "runtime/files/json.h"
#include "server/command.h"
#include "server/room.h"

#include <algorithm>
#include <cmath>

namespace zenka::server {

namespace {

constexpr int BUILDING = 10, MINES = 3;
constexpr int CHISELS[] = {0, 0, 1, 3};                                                    // for each mine
constexpr double HOUR = 3600, LONGEST = 8 * HOUR, LEAST = 600, OPEN_FOR = 7 * 24 * HOUR;   // seconds
constexpr double MORE[] = {0, 1, 1.5, 2};                                                  // than the first one yields
constexpr int USUAL_YIELD = 25;   // of the building's first level

Value mine(Player& player, const Value& asked) {
    const int id = asked.asInt();
    check(id >= 1 && id <= MINES, GONE);
    const Value mines = player.part("mines");
    const std::string name = std::to_string(id);
    if (!mines[name].has()) mines.set(name, {{"since", player.now()}, {"until", 0}});
    return mines[name];
}

bool isOpen(const Player& player, const Value& mine, int id) {
    return id == 1 || mine["until"].asNumber() > player.now();
}

double worked(const Player& player, const Value& mine) {
    return std::clamp(std::floor(player.now() - mine["since"].asNumber()), 0.0, LONGEST);
}

Value openMineDlg(Player& player, const Value&) {
    Value::List mines;
    for (int id = 1; id <= MINES; ++id) {
        const Value each = mine(player, id);
        const bool open = isOpen(player, each, id);
        const Value row{{"mineId", id}, {"digTime", open ? worked(player, each) : 0}, {"isOpen", open}};
        if (id > 1 && open) row.set("mineEndTime", std::ceil(each["until"].asNumber() - player.now()));
        mines.push_back(row);
    }
    return {{"mineList", mines}, {"maxTime", LONGEST}};
}

Value openMine(Player& player, const Value& asked) {
    const Value wanted = mine(player, asked["mineId"]), reply = Value::Map();
    const int id = asked["mineId"].asInt();
    check(!isOpen(player, wanted, id), CLAIMED);
    player.payFor(ItemId::CHISEL, CHISELS[id], asked, reply);
    wanted.set("since", player.now());
    wanted.set("until", player.now() + OPEN_FOR);
    reply.set("mineLeftTime", OPEN_FOR);
    return reply;
}

Value digMine(Player& player, const Value& asked) {
    const Value wanted = mine(player, asked["mineId"]);
    check(isOpen(player, wanted, asked["mineId"].asInt()), CLOSED);
    wanted.set("since", player.now());
    return {{"digLeftTime", 0}};
}

Value obtainFromMine(Player& player, const Value& asked) {
    const int id = asked["mineId"].asInt();
    const Value wanted = mine(player, asked["mineId"]);
    check(isOpen(player, wanted, id), CLOSED);
    const double time = worked(player, wanted);
    check(time >= LEAST - CLOCKS_APART, TOO_EARLY);
    const Value levels = player.part("town")["levels"];
    const int level = levels.has() ? levels.list()[BUILDING].asInt() : 1;
    const Value& building = row("s_building", {{"building_type", BUILDING}, {"building_level", level}});
    const double power = readJson(building["ps"].asText())["5"].asNumber() / USUAL_YIELD;
    const Value& product = row("s_build_mine_bonus", {{"id", id}});
    const double count = product["item_count"].asNumber() * power * MORE[id] * time / LONGEST;
    wanted.set("since", player.now());
    const Value found = player.give(product["item_id"], std::max(1, static_cast<int>(count)));
    check(hasRoomForAll(player), BAG_FULL);   // it stays in the mine
    return found;
}

const Commands commands{{"build!openMineDlg", openMineDlg},
                        {"build!openMine", openMine},
                        {"build!digMine", digMine},
                        {"build!obtainFromMine", obtainFromMine}};

}   // namespace

}   // namespace zenka::server
