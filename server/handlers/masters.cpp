// Masters and disciples. Each side has something from the other once a day, more the closer they are.
#include "server/command.h"
#include "server/common.h"
#include "server/friends.h"
#include "server/people.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int MASTER = 1, DISCIPLE = 2;           // what the other one is
constexpr int CLOSER = 10, MOST_DISCIPLES = 47;   // what a letter gives, and the VIP benefit
constexpr int GOLD = 1000, EXPERIENCE = 200;      // a day

Value ties(const Player& player) {
    const Value part = player.part("masters");
    if (!part.find("all")) part.set("all", Value::List());
    return part["all"];
}

// Of players who would have him as a disciple.
Value offers(const Player& player) {
    const Value part = player.part("masters");
    if (!part.find("offers")) part.set("offers", Value::List());
    return part["offers"];
}

Value tie(const Player& player, const Value& other, int side) {
    const Value all = ties(player);
    for (const Value& each : all.list())
        if (each["otherId"] == other && each["type"] == side) return each;
    refuse(GONE);
}

void bind(Player& player, const Player& other, int side) {
    ties(player).add({{"userId", player.id()},
                      {"otherId", other.id()},
                      {"name", other.info()["userNickName"]},
                      {"type", side},
                      {"level", other.level()},
                      {"arenaRank", 0},
                      {"status", 1},
                      {"intimacy", 0},
                      {"sex", 1}});
}
void untie(Player& player, const Value& other) {
    const Value all = ties(player);
    Value::List kept = all.list();
    std::erase_if(kept, [&](const Value& each) { return each["otherId"] == other; });
    player.part("masters").set("all", kept);
}

bool knows(const Player& player, int other) {
    const Value all = ties(player);
    return std::ranges::any_of(all.list(), [=](const Value& each) { return each["otherId"] == other; });
}

Value viewPanel(const Player& player, const Value&) { return {{"masterDiscipleList", ties(player)}}; }

// Both sides write it down.
void join(Player& player, const Player& other, int side) {
    check(!knows(player, other.id()), CLAIMED);
    bind(player, other, side);
    if (isOneOfThem(other.id())) return;
    const Value me = player.state();
    player.neighbours().visit(other.id(), [me, now = player.now(), side](Player& there) {
        if (!knows(there, Player(me, now).id())) bind(there, Player(me, now), side == MASTER ? DISCIPLE : MASTER);
    });
}

// A neighbour who is always there is glad to be asked; a player is told, and answers when he likes.
Value takeDisciple(Player& player, const Value& asked) {
    const Value all = ties(player);
    const auto disciples =
        std::ranges::count_if(all.list(), [](const Value& each) { return each["type"] == DISCIPLE; });
    check(disciples < vipBenefit(MOST_DISCIPLES, player.vip()), VIP_TOO_LOW);
    const Player other = friendOf(player, asked["discipleId"].asInt());
    if (isOneOfThem(other.id())) {
        join(player, other, DISCIPLE);
    } else {
        const Value heard = player.today("offers");   // he has to wave each of them away
        const std::string who = std::to_string(other.id());
        check(!heard[who].has(), DAY_LIMIT);
        heard.set(who, 1);
        player.neighbours().visit(other.id(), [me = player.id()](Player& there) { offers(there).add(me); });
        Common::now().tip(other.id(), "takeDisciple," + std::to_string(player.id()) + "," +
                                          player.info()["userNickName"].asText() + ",1");
    }
    return Value::Map();
}

Value discipleConfirm(Player& player, const Value& asked) {
    const int id = asked["masterId"].asInt();
    if (isOneOfThem(id)) {
        join(player, person(id, player.level()), MASTER);
    } else {
        const Value open = offers(player);
        check(std::ranges::count(open.list(), Value(id)) > 0, GONE);
        player.part("masters").remove("offers");
        join(player, player.neighbours().look(id), MASTER);
    }
    return Value::Map();
}

Value once(Player& player, const Value& other, int side) {
    const Value known = tie(player, other, side), today = player.today("masters");
    check(!today.find(other.asText()), CLAIMED);
    today.set(other.asText(), 1);
    return known;
}

Value getContribute(Player& player, const Value& asked) {
    const Value disciple = once(player, asked["discipleId"], DISCIPLE);
    const int gold = GOLD + disciple["intimacy"].asInt() * 10;
    player.earn(money::GOLD, gold);
    return {{"money", gold}, {"masterDiscipleInfo", disciple}};
}

Value gainMasterExp(Player& player, const Value& asked) {
    const Value master = once(player, asked["masterId"], MASTER);
    player.learn(EXPERIENCE);
    return {{"addExp", EXPERIENCE},
            {"exp", player.info()["expValue"]},
            {"level", player.level()},
            {"masterDiscipleInfo", master}};
}

Value relieveOrSeparateRelation(Player& player, const Value& asked) {
    const Value other = asked["otherId"];
    check(knows(player, other.asInt()), GONE);
    untie(player, other);
    if (!isOneOfThem(other.asInt()))
        player.neighbours().visit(other.asInt(), [me = player.id()](Player& there) { untie(there, me); });
    return {{"removeId", other}};
}

Value increaseIntimacy(Player& player, const Value& asked) {
    const Value reply = Value::Map(),
                known = tie(player, asked["otherId"], asked["type"] == MASTER ? MASTER : DISCIPLE);
    player.payFor(ItemId::MASTERS_LETTER, 1, asked, reply);
    known.set("intimacy", known["intimacy"].asInt() + CLOSER);
    reply.set("targetId", asked["otherId"]);
    reply.set("intimacy", known["intimacy"]);
    reply.set("increaseValue", CLOSER);
    return reply;
}

const Commands commands{{"master!viewPanel", viewPanel},
                        {"master!takeDisciple", takeDisciple},
                        {"master!discipleConfirm", discipleConfirm},
                        {"master!getContribute", getContribute},
                        {"master!gainMasterExp", gainMasterExp},
                        {"master!relieveOrSeparateRelation", relieveOrSeparateRelation},
                        {"master!increaseIntimacy", increaseIntimacy}};

}   // namespace

}   // namespace zenka::server
