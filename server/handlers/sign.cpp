// Signing in once a day. A missed day of the month can be made up for: once a day for nothing, then for a card.
#include "server/command.h"
#include "server/daytime.h"

#include <algorithm>
#include <array>
#include <bit>
#include <chrono>

namespace zenka::server {

namespace {

using namespace std::chrono;

constexpr int SIGN_IN = 1, BOXES = 2;   // in the tables of events

// The day is that of the player's device, which may stand anywhere: the server's own zone comes first, then the outermost ones.
std::array<double, 3> zones() { return {secondsAhead, -12 * 3600, 14 * 3600}; }

year_month_day dayAt(const Player& player, double zone) {
    return floor<days>(sys_seconds(seconds(static_cast<std::int64_t>(player.now() + zone))));
}

std::string nameOf(year_month month) {
    return std::to_string(static_cast<int>(month.year())) + "-" + std::to_string(static_cast<unsigned>(month.month()));
}
unsigned signedDays(const Player& player, year_month month) {
    const Value days = player.part("sign")[nameOf(month)];
    return days.has() ? days.asUnsigned() : 0;
}

void putMonths(const Player& player, const Value& reply, year_month month) {
    reply.set("signDates", signedDays(player, month));
    reply.set("lastSignDates", signedDays(player, month - months(1)));
}

int daysFor(const Value& box, year_month month) {   // a short month's last box takes all of its days
    return std::min(box["need_value"].asInt(), static_cast<int>(static_cast<unsigned>((month / last).day())));
}

// What a row brings, by the names that the sign-in window reads.
Value reward(Player& player, const Value& row) {
    const Value given = Value::Map(), reply = Value::Map();
    player.rewardAll(given, row);
    constexpr std::pair<const char*, const char*> NAMES[] = {{"itembonus", "items"},
                                                             {"money", "gold"},
                                                             {"zkMoney", "oMoney"},
                                                             {"reputation", "reputation"},
                                                             {"cprice", "coupons"}};
    for (const auto& [ours, theirs] : NAMES)
        if (given[ours].has()) reply.set(theirs, given[ours]);
    return reply;
}

void signDay(Player& player, const Value& reply, year_month_day date) {
    const year_month month = date.year() / date.month();
    const unsigned before = signedDays(player, month), bit = 1u << (static_cast<unsigned>(date.day()) - 1);
    check(!(before & bit), CLAIMED);
    player.part("sign").set(nameOf(month), before | bit);

    const int count = std::popcount(before) + 1;
    const int day = static_cast<int>(static_cast<unsigned>(date.day()));
    reply.set("onceReward", reward(player, row("s_active_gift_reward", {{"active_id", SIGN_IN}, {"need_value", day}})));
    for (const Value& box : rows("s_active_gift_reward").list())
        if (box["active_id"] == BOXES && daysFor(box, month) == count) reply.set("moreReward", reward(player, box));
    reply.set("signCount", count);
    putMonths(player, reply, month);
}

Value viewSign(const Player& player, const Value&) {
    Value::List boxes;
    for (const Value& row : rows("s_active_gift_reward").list()) {
        if (row["active_id"] != BOXES) continue;
        std::string ids = row["reward_item"].asText(), counts = row["reward_item_num"].asText();
        const auto kinds = numbers(row["reward_assets"]), amounts = numbers(row["reward_assets_num"]);
        for (std::size_t i = 0; i < kinds.size() && i < amounts.size(); ++i) {
            const char* const name = kinds[i] == 1    ? "money"
                                     : kinds[i] == 2  ? "coupons"
                                     : kinds[i] == 5  ? "prestige"
                                     : kinds[i] == 11 ? "oMoney"
                                                      : nullptr;
            if (name) ids += std::string(",") + name, counts += "," + std::to_string(amounts[i]);
        }
        boxes.push_back({{"ids", ids}, {"idCount", counts}});
    }
    const year_month_day today = dayAt(player, secondsAhead);
    const Value reply{{"freeState", player.today("sign")["madeUp"].has()}, {"rewardList", boxes}};
    putMonths(player, reply, today.year() / today.month());
    return reply;
}

Value signIn(Player& player, const Value& asked) {
    for (const double zone : zones()) {
        const year_month_day today = dayAt(player, zone);
        if (asked["date"] != static_cast<unsigned>(today.day())) continue;
        const Value reply = Value::Map();
        signDay(player, reply, today);
        return reply;
    }
    refuse(CONDITION_NOT_MET);
}

// A day of the month that the player is in, wherever he is.
year_month_day missedDay(const Player& player, const Value& asked) {
    const int date = asked["date"].asInt();
    check(date >= 1 && date <= 31, CONDITION_NOT_MET);
    for (const double zone : zones()) {
        const year_month_day today = dayAt(player, zone), missed = today.year() / today.month() / date;
        if (asked["month"] == static_cast<unsigned>(today.month()) && missed.ok() && missed < today) return missed;
    }
    refuse(CONDITION_NOT_MET);
}

Value addedSign(Player& player, const Value& asked) {
    const year_month_day missed = missedDay(player, asked);
    const Value reply = Value::Map(), free = player.today("sign");
    if (free["madeUp"].has()) player.payFor(ItemId::SIGNING_PEN, 1, asked, reply);
    else free.set("madeUp", 1);
    reply.set("state", true);
    signDay(player, reply, missed);
    return reply;
}

const Commands commands{{"sign!viewSign", viewSign}, {"sign!signIn", signIn}, {"sign!addedSign", addedSign}};

}   // namespace

}   // namespace zenka::server
