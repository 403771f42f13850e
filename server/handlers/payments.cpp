// Ingots for real money, and the month card, which brings some each day.
#include "server/payments.h"

#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int MONTH_CARD = 1;   // of the offers
constexpr int CARD_LIST = 4;    // of the lists of events

const Value& cardRow() { return row("s_active_gift_reward", {{"active_id", CARD_LIST}, {"reward_id", 1}}); }

int daysLeft(const Player& player) {   // today counts
    const Value card = player.part("monthCard");
    return card["until"].has() ? std::max(0, card["until"].asInt() - player.day()) : 0;
}

// A second card begins when the first one ends.
void addCard(Player& player) {
    player.part("monthCard").set("until", player.day() + daysLeft(player) + cardRow()["need_value"].asInt());
}

// The highest grade whose sum has been reached.
int gradeFor(double bought) {
    int grade = 0;
    for (const Value& step : rows("s_vip").list())
        if (bought >= step["coin"].asNumber()) grade = std::max(grade, step["vip_level"].asInt());
    return grade;
}

bool isClaimed(const Player& player) { return player.today("monthCard")["claimed"].has(); }

Value cardState(const Player& player) {
    const int days = daysLeft(player);
    return {{"isAward", days == 0           ? -1
                        : isClaimed(player) ? 0
                                            : 1},
            {"days", days == 0 ? -1 : days},
            {"award", days == 0 ? 0 : cardRow()["reward_assets_num"].asInt()}};
}

Value info(const Player& player, const Value&) { return cardState(player); }

Value award(Player& player, const Value&) {
    check(daysLeft(player) > 0, CONDITION_NOT_MET);
    check(!isClaimed(player), CLAIMED);
    player.today("monthCard").set("claimed", 1);
    const double ingots = cardRow()["reward_assets_num"].asNumber();
    player.earn(money::INGOTS, ingots);
    return {{"omoney", ingots}};
}

// As its name says: the card without the payment.
Value testBuy(Player& player, const Value&) {
    credit(player, MONTH_CARD);
    const Value reply = cardState(player);
    reply.set("omoney", row("pay", {{"id", MONTH_CARD}})["specialGive"]);
    return reply;
}

const Commands commands{{"monthcard!info", info}, {"monthcard!award", award}, {"monthcard!testBuy", testBuy}};

}   // namespace

std::string credit(Player& player, const Value& offerId) {
    const Value& offer = row("pay", {{"id", offerId}});
    check(offer.has(), GONE);
    const double ingots = offer["specialGive"].asNumber(), paidFor = offer["yuanbao"].asNumber();
    if (offerId == MONTH_CARD) addCard(player);
    player.earn(money::INGOTS, ingots);

    const Value info = player.info(), today = player.today("charge");
    info.set("buyOmoney", (info["buyOmoney"].has() ? info["buyOmoney"].asNumber() : 0) + paidFor);
    today.set("ingots", today["ingots"].asInt() + static_cast<int>(paidFor));
    const int grade = std::max(player.vip(), gradeFor(info["buyOmoney"].asNumber()));
    info.set("vipName", "VIP" + std::to_string(grade));
    return "omoney," + Value(ingots).asText() + "," + std::to_string(grade);
}

}   // namespace zenka::server
