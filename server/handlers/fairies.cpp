// The spirits: calls, which may lead on to better and dearer ones, the two depots, the heroes' places, and merging.
#include "server/chance.h"
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

enum Store { TEMPORARY = 1, PERMANENT, HERO };
constexpr int CELLS[] = {0, 16, 9, 8};
constexpr const char* NAMES[] = {"", "temp", "save", "fairyLoad"};

constexpr int BELL_CALL = 6, BEST_CALL = 5, FREE_CALLS = 1;
constexpr int BENEFIT_BELL = 38, BENEFIT_BELLS_A_DAY = 39, BENEFIT_ONE_KEY = 40;

// How likely each quality is, by the level of the call
const std::vector<int> QUALITIES[] = {
    {}, {70, 30}, {30, 55, 15}, {0, 40, 50, 10}, {0, 10, 50, 35, 5}, {0, 0, 35, 45, 20}, {0, 0, 0, 45, 40, 15}};

// ---- Cells: {id, fairyId, fairyExp} for each that is not empty

Value owner(const Player& player, int store, const Value& userHeroId) {
    check(store >= TEMPORARY && store <= HERO, IMPOSSIBLE);
    return store == HERO ? player.hero(userHeroId) : player.part("fairies");
}

Value inCell(const Value& owner, int store, int cell) {
    const Value all = owner[NAMES[store]];
    for (const Value& each : all.list())
        if (each["id"] == cell) return each;
    return {};
}

void take(const Value& owner, int store, int cell) {
    Value::List left = owner[NAMES[store]].list();
    std::erase_if(left, [=](const Value& each) { return each["id"] == cell; });
    owner.set(NAMES[store], left);
}

void put(const Value& owner, int store, const Value& fairy) {
    take(owner, store, fairy["id"].asInt());
    Value::List all = owner[NAMES[store]].list();
    all.push_back(fairy);
    owner.set(NAMES[store], all);
}

int freeCell(const Value& owner) {   // for a while; 0: none
    for (int cell = 1; cell <= CELLS[TEMPORARY]; ++cell)
        if (!inCell(owner, TEMPORARY, cell).has()) return cell;
    return 0;
}

// ---- How they grow

const Value& rowOf(const Value& fairy) { return row("s_fairy", {{"fairy_id", fairy["fairyId"]}}); }

int needed(const Value& kind, int level) {
    return row("s_fairy_exp", {{"fairy_level", level}})["fairy_quality" + kind["fairy_quality"].asText()].asInt();
}

bool isFull(const Value& fairy) {
    const Value& kind = rowOf(fairy);
    return kind["fairy_next_id"] == 0 && fairy["fairyExp"].asInt() >= needed(kind, kind["fairy_level"].asInt());
}

bool isStronger(const Value& one, const Value& other) {
    const auto strength = [](const Value& fairy) {
        const Value& kind = rowOf(fairy);
        return std::tuple(kind["fairy_quality"].asInt(), kind["fairy_level"].asInt(), fairy["fairyExp"].asInt());
    };
    return strength(one) > strength(other);
}

// The stronger one takes in the other, and rises as far as that leads.
Value merged(const Value& one, const Value& other, int cell) {
    const Value &best = isStronger(other, one) ? other : one, &rest = isStronger(other, one) ? one : other;
    check(!isFull(best), FAIRY_FULL);
    int exp = best["fairyExp"].asInt() + rest["fairyExp"].asInt();
    const Value* kind = &rowOf(best);
    while ((*kind)["fairy_next_id"] != 0 && exp >= needed(*kind, (*kind)["fairy_level"].asInt() + 1))
        kind = &row("s_fairy", {{"fairy_id", (*kind)["fairy_next_id"]}});
    if ((*kind)["fairy_next_id"] == 0) exp = std::min(exp, needed(*kind, (*kind)["fairy_level"].asInt()));
    return {{"id", cell}, {"fairyId", (*kind)["fairy_id"]}, {"fairyExp", exp}};
}

Value newFairy(const Value& kind, int cell) {
    return {{"id", cell}, {"fairyId", kind["fairy_id"]}, {"fairyExp", needed(kind, 1)}};
}

// ---- Calls

int callLevel(const Value& own) { return std::max(1, own["callLv"].asInt()); }
int freeCalls(const Player& player) { return std::max(0, FREE_CALLS - player.today("fairies")["free"].asInt()); }
int bells(const Player& player) {
    return std::max(0, vipBenefit(BENEFIT_BELLS_A_DAY, player.vip()) - player.today("fairies")["bells"].asInt());
}
int priceOf(int level) { return row("s_fairy_call", {{"call_level", level}})["call_gold"].asInt(); }

Value called(const Value& own, int level) {
    const int quality = static_cast<int>(drawn(QUALITIES[level])) + 1;
    std::vector<Value> kinds;
    for (const Value& kind : rows("s_fairy").list())
        if (kind["fairy_quality"] == quality && kind["fairy_level"] == 1) kinds.push_back(kind);
    const Value fairy =
        newFairy(kinds[static_cast<std::size_t>(between(0, static_cast<int>(kinds.size()) - 1))], freeCell(own));
    put(own, TEMPORARY, fairy);
    return fairy;
}

int chipsOf(const Value& own, int level) {   // now and then some fall off
    const int chips = between(1, 3) == 1 ? between(level, 3 * level) : 0;
    own.set("chip", own["chip"].asInt() + chips);
    return chips;
}

// A better call opens by luck; without it, the next one begins anew.
void goOn(const Value& own, int level) {
    const int chance = level < BEST_CALL ? row("s_fairy_call", {{"call_level", level + 1}})["open_rate"].asInt() : 0;
    own.set("callLv", between(1, 100) <= chance ? level + 1 : 1);
}

Value viewFairy(const Player& player, const Value&) {
    const Value own = player.part("fairies");
    return {{"callLv", callLevel(own)},        {"leftFreeTimes", freeCalls(player)},
            {"leftPropsTimes", bells(player)}, {"fairyChip", own["chip"].asInt()},
            {"tempDepot", own["temp"].list()}, {"saveDepot", own["save"].list()}};
}

Value fairyCall(Player& player, const Value& asked) {
    const Value own = player.part("fairies"), today = player.today("fairies");
    const int level = asked["callId"].asInt();
    const bool withBell = asked["isProps"].asText() == "true";
    check(freeCell(own), BAG_FULL);
    const Value reply = Value::Map();
    if (withBell) {
        check(level == BELL_CALL, IMPOSSIBLE);
        check(vipBenefit(BENEFIT_BELL, player.vip()) > 0, VIP_TOO_LOW);
        check(bells(player) > 0, DAY_LIMIT);
        player.payFor(ItemId::FAIRY_BELL, 1, asked, reply);
        today.set("bells", today["bells"].asInt() + 1);
        reply.set("leftPropsTimes", bells(player));
    } else {
        check(level == callLevel(own), CONDITION_NOT_MET);
        if (freeCalls(player) > 0) {
            today.set("free", today["free"].asInt() + 1);
        } else {
            player.pay(money::GOLD, priceOf(level));
            reply.set("needGold", priceOf(level));
        }
        goOn(own, level);
    }
    reply.set("fairyInfo", called(own, level));
    reply.set("getFairyChip", chipsOf(own, level));
    reply.set("nextCallId", callLevel(own));
    reply.set("leftFreeTimes", freeCalls(player));
    return reply;
}

// One call after the other, as long as there is room and gold.
Value fairyCallAll(Player& player, const Value&) {
    check(vipBenefit(BENEFIT_ONE_KEY, player.vip()) > 0 ||
              player.level() >= row("s_vip_benefit", {{"id", BENEFIT_ONE_KEY}})["levelopen"].asInt(),
          VIP_TOO_LOW);
    const Value own = player.part("fairies"), today = player.today("fairies");
    check(freeCell(own), BAG_FULL);
    Value::List levels;
    int paid = 0, chips = 0;
    while (freeCell(own)) {
        const double gold = player.info()[money::GOLD].asNumber();
        int level = callLevel(own);
        if (freeCalls(player) > 0) {
            today.set("free", today["free"].asInt() + 1);
        } else {
            if (gold < priceOf(level)) level = 1;
            if (gold < priceOf(level)) break;
            player.pay(money::GOLD, priceOf(level));
            paid += priceOf(level);
        }
        goOn(own, level);
        called(own, level);
        chips += chipsOf(own, level);
        levels.push_back(callLevel(own));
    }
    check(!levels.empty(), TOO_LITTLE_GOLD);
    return {{"needGold", paid},
            {"callList", levels},
            {"leftFreeTimes", freeCalls(player)},
            {"fairyInfo", own["temp"].list()},
            {"getFairyChip", chips}};
}

Value fairyChipExchange(Player& player, const Value& asked) {
    const Value own = player.part("fairies");
    const Value& offer = row("s_fairy_chip_exchange", {{"fairy_id", asked["fairyId"]}});
    check(offer.has(), GONE);
    check(player.level() >= offer["need_level"].asInt(), LEVEL_TOO_LOW);
    check(freeCell(own), BAG_FULL);
    const int chips = offer["need_chip"].asInt();
    check(own["chip"].asInt() >= chips, TOO_FEW_ITEMS);
    own.set("chip", own["chip"].asInt() - chips);
    const Value fairy = newFairy(rowOf(asked), freeCell(own));
    put(own, TEMPORARY, fairy);
    return {{"needChipCount", chips}, {"fairyInfo", fairy}};
}

// The strongest that can still grow takes in the others until it is full, the least ones first: the rest stays.
Value fairyDevourAll(Player& player, const Value&) {
    const Value own = player.part("fairies");
    Value::List all = own["temp"].list();
    std::ranges::stable_sort(all, isStronger);
    const auto best = std::ranges::find_if_not(all, isFull);
    check(best != all.end() && all.end() - best > 1, CONDITION_NOT_MET);
    Value grown = *best;
    const int cell = grown["id"].asInt();
    for (auto other = all.end() - 1; other != best && !isFull(grown); --other) {
        grown = merged(grown, *other, cell);
        take(own, TEMPORARY, (*other)["id"].asInt());
    }
    put(own, TEMPORARY, grown);
    return {{"fairyInfo", own["temp"].list()}};
}

// ---- From cell to cell

template <int STORE> Value moveTo(Player& player, const Value& asked) {
    const int from = asked["type"].asInt(), source = asked["currentId"].asInt(), target = asked["targetId"].asInt();
    const Value giver = owner(player, from, asked["userHeroId"]), taker = owner(player, STORE, asked["userHeroId"]);
    const Value fairy = inCell(giver, from, source), there = inCell(taker, STORE, target);
    check(fairy.has() && target >= 1 && target <= CELLS[STORE], GONE);
    check(from != STORE || source != target, IMPOSSIBLE);

    const Value moved = there.has()
                            ? merged(fairy, there, target)
                            : Value{{"id", target}, {"fairyId", fairy["fairyId"]}, {"fairyExp", fairy["fairyExp"]}};
    if (STORE == HERO) {
        const Value& place = row("s_fairy_hero_slot", {{"slot_id", target}});
        check(taker["level"].asInt() >= place["open_level"].asInt(), LEVEL_TOO_LOW);
        check(rowOf(moved)["fairy_slot_id"] == place["slot_type"], FAIRY_OTHER_KIND);
    }
    take(giver, from, source);
    put(taker, STORE, moved);
    return {{"type", from}, {"removeId", source}, {"fairyInfo", moved}};
}

const Commands commands{{"fairy!viewFairy", viewFairy},
                        {"fairy!fairyCall", fairyCall},
                        {"fairy!fairyCallAll", fairyCallAll},
                        {"fairy!fairyDevourAll", fairyDevourAll},
                        {"fairy!fairyChipExchange", fairyChipExchange},
                        {"fairy!fairyForTempDepot", moveTo<TEMPORARY>},
                        {"fairy!fairyForSaveDepot", moveTo<PERMANENT>},
                        {"fairy!fairyForHeroSlot", moveTo<HERO>}};

}   // namespace

}   // namespace zenka::server
