// The happy jar: a draw costs a jar or its price, and each sixth one brings twice as much.
#include "server/chance.h"
#include "server/command.h"

namespace zenka::server {

namespace {

constexpr int DOUBLE_EACH = 6;
constexpr int GOLD = 1, CHIPS = 3, PURPLE = 7, GOLDEN = 8;   // kinds of reward

void giveSouls(Player& player, std::size_t colour, int count) {
    const Value souls = player.part("souls");
    Value::List all = souls["count"].has() ? souls["count"].list() : Value::List{0, 0, 0};
    all[colour] = all[colour].asInt() + count;
    souls.set("count", all);
}

Value shakeJar(Player& player, const Value& asked) {
    const Value reply = Value::Map(), jar = player.part("jar");
    player.payFor(ItemId::JAR_HAMMER, 1, asked, reply);
    const int draws = jar["draws"].asInt() + 1, times = draws % DOUBLE_EACH == 0 ? 2 : 1;
    jar.set("draws", draws);
    reply.set("shakeJarCount", draws);

    const Value::List& prizes = rows("s_jar_reward").list();
    std::vector<int> rates;
    for (const Value& prize : prizes) rates.push_back(prize["rate"].asInt());
    const Value& prize = prizes[drawn(rates)];
    const int count = prize["othernum"].asInt() * times;
    switch (prize["other"].asInt()) {
    case GOLD:
    case CHIPS: player.reward(reply, prize["other"].asInt(), 0, count); break;
    case PURPLE:
        giveSouls(player, 1, count);
        reply.set("purplesoul", count);
        break;
    case GOLDEN:
        giveSouls(player, 2, count);
        reply.set("goldSoul", count);
        break;
    default: player.reward(reply, 0, prize["itemid"], prize["itemnum"].asInt() * times);
    }
    return reply;
}

const AtLogin jar{[](const Player& player, const Value& reply) {
    reply["UserInfo"].set("shakeJarCount", player.part("jar")["draws"].asInt());
}};

const Commands commands{{"shake!shakeJar", shakeJar}};

}   // namespace

}   // namespace zenka::server
