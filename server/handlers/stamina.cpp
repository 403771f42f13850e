// Stamina: comes back with time, and can be bought.
#include "game/common/staminarules.h"
#include "server/command.h"

#include <algorithm>
#include <cmath>

namespace zenka::server {

namespace {

constexpr double REFILL = StaminaRules::REFILL_SECONDS;
constexpr int PURCHASES = 2, MORE_STAMINA = 3;   // VIP benefits

const AtLogin stamina{[](const Player& player, const Value& reply) {
    const Value info = reply["UserInfo"];
    info.set("surplusSecond", untilStamina(player));
    info.set("buyPhysicalCount", player.today("stamina")["bought"].asInt());
}};

Value addPhysicalStrength(Player& player, const Value& asked) {
    const Value today = player.today("stamina");
    check(player.info()[money::STAMINA].asInt() < mostStamina(player), STAMINA_FULL);
    check(today["bought"].asInt() < vipBenefit(PURCHASES, player.vip()), DAY_LIMIT);
    const Value reply = Value::Map();
    player.payFor(ItemId::NOODLE_SOUP, 1, asked, reply);
    player.earn(money::STAMINA, item(ItemId::NOODLE_SOUP)["item_effect_value"].asNumber());
    today.set("bought", today["bought"].asInt() + 1);
    reply.set("buyPhysicalCount", today["bought"]);
    return reply;
}

const Commands commands{{"battle!addPhysicalStrength", addPhysicalStrength}};

}   // namespace

int mostStamina(const Player& player) {
    const int grade = std::max(player.vip(), StaminaRules::vipGradeFor(player.level()));
    return StaminaRules::USUAL_MOST + vipBenefit(MORE_STAMINA, grade);
}

// As the client counts: while there is enough, one refill gets ready and waits until there is room for it.
void refillStamina(Player& player) {
    const Value info = player.info(), state = player.state();
    const int most = mostStamina(player);
    double since = state["refilled"].asNumber();
    for (; info[money::STAMINA].asInt() < most && player.now() - since >= REFILL; since += REFILL)
        player.earn(money::STAMINA, StaminaRules::REFILL);
    if (info[money::STAMINA].asInt() >= most) since = std::max(since, player.now() - REFILL);
    state.set("refilled", since);
}

void tellStanding(const Player& player, const Value& reply) {
    reply.set("nowTime", player.now() * 1000);
    reply.set("staminaLeft", player.info()[money::STAMINA]);
    reply.set("staminaSince", player.state()["refilled"].asNumber() * 1000);
}

double untilStamina(const Player& player) {
    return std::max(1.0, std::ceil(REFILL - (player.now() - player.state()["refilled"].asNumber())));
}

}   // namespace zenka::server
