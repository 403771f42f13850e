// The activity hall: a wheel with a ranking, offers, a rebate and a game of cards, one after the other, three days each. And
// the rebate of the first week, which has commands of its own.
#include "server/chance.h"
#include "server/command.h"
#include "server/daytime.h"

#include <algorithm>
#include <chrono>

namespace zenka::server {

namespace {

// Four events take turns by the number of the player's day. Each request to one of them passes
// through state(), which turns it away while another event is open and empties their common record
// when a new run begins. What a player has spent is only read here, from sums kept by day, and
// gives him draws, offers and rebates. The first week's rebate has a record of its own and does
// not depend on which event is open.
enum Event { WHEEL = 1, OFFERS, REBATE, CARDS, EVENTS = CARDS };
constexpr int DAYS_EACH = 3, DAY = 24 * 3600;

// Day 7 gives 7 / 3 = 2, and 2 % 4 + 1 = 3, the rebate. On day 12 the wheel is back, as 4 % 4 + 1
// = 1, and period() rises from 0 to 1.
int openEvent(const Player& player) { return player.day() / DAYS_EACH % EVENTS + 1; }
int period(const Player& player) { return player.day() / (DAYS_EACH * EVENTS); }
// The division drops the remainder, so days 6, 7 and 8 all give 6.
int firstDay(const Player& player) { return player.day() / DAYS_EACH * DAYS_EACH; }

// Seconds until the next event opens, at the player's midnight.
double timeLeft(const Player& player) {
    // The day's number times its seconds is midnight by the player's clock; taking off
    // secondsAhead brings it back to the clock of now(). DAY is made a double because an int would
    // overflow beyond day 24855.
    return (firstDay(player) + DAYS_EACH) * double{DAY} - secondsAhead - player.now();
}

// What the player has done in the event that is open; it is empty when the next one begins.
Value state(const Player& player, Event event) {
    check(openEvent(player) == event, CLOSED);
    const Value hall = player.part("activityHall");
    // The first day tells one run from the next. The event's number could not: the wheel returns
    // after twelve days, and its old draws would still count.
    if (hall["since"] != firstDay(player)) {
        hall.set("since", firstDay(player));
        hall.set("state", Value::Map());
    }
    return hall["state"];
}

Value answer(const Player& player, std::initializer_list<Value::Entry> more) {
    const Value reply(more);
    reply.set("period", period(player));
    reply.set("activeLeftTime", timeLeft(player));
    return reply;
}

// Both ends belong to the range. A day without a record, or without this kind of money, adds
// nothing.
double spent(const Player& player, int from, int to, std::string_view kind) {
    double sum = 0;
    const Value days = player.part("spent");
    for (int day = from; day <= to; ++day)
        if (const Value on = days[std::to_string(day)]; on[kind].has()) sum += on[kind].asNumber();
    return sum;
}
// Counts from the first day of the open event, so ingots spent before it bring neither draws nor
// offers.
int ingotsSpent(const Player& player) {
    return static_cast<int>(spent(player, firstDay(player), player.day(), money::INGOTS));
}

Value viewHall(const Player& player, const Value&) { return {{"openActiveId", openEvent(player)}}; }

// ---- The wheel: a draw for each so many ingots spent, and one to begin with

constexpr int INGOTS_A_DRAW = 100;

struct Neighbour {
    const char* name;
    int score;
};
// These scores stand still; only the player's own changes.
constexpr Neighbour NEIGHBOURS[] = {{"赵阿满", 60}, {"钱小秋", 35}, {"孙石头", 10}};
struct Prize {
    const char* name;
    int kind, item, count, score, rate;
};
constexpr Prize PRIZES[] = {{"金币", 1, 0, 5000, 5, 40},
                            {"热汤面", 0, 1120032, 1, 8, 30},
                            {"小暖丸", 0, 1900000, 3, 5, 20},
                            {"紫灯帖", 0, 1120149, 1, 20, 10}};
constexpr int FOR_A_PLACE[] = {100, 60, 30};   // ingots for the first three

Value wheelRanks(const Player& player, int score) {
    std::vector<std::pair<int, std::string>> all;
    for (const Neighbour& each : NEIGHBOURS) all.emplace_back(each.score, each.name);
    // The player is added last and the sort is stable, so with equal points he stands below the
    // neighbour. claimPlace counts by the same rule, and the two must agree: 35 points make him
    // third in both.
    all.emplace_back(score, player.info()["userNickName"].asText());
    std::ranges::stable_sort(all, std::ranges::greater(), &std::pair<int, std::string>::first);
    Value::List rows;
    for (const auto& [points, name] : all) rows.push_back({{"userName", name}, {"score", points}});
    return rows;
}
int drawsLeft(const Player& player, const Value& wheel) {
    // Whole hundreds count: after 250 ingots there are 1 + 2 = 3 draws, less those already made.
    return 1 + ingotsSpent(player) / INGOTS_A_DRAW - wheel["draws"].asInt();
}

Value viewWheel(const Player& player, const Value&) {
    const Value wheel = state(player, WHEEL);
    const int score = wheel["score"].asInt();
    return answer(player, {{"openStatu", 1},
                           {"rewardStatu", wheel["paid"].asInt()},
                           {"lotteryTimes", wheel["draws"].asInt()},
                           {"leftLotteryTimes", drawsLeft(player, wheel)},
                           {"singleScore", 0},
                           {"totalScore", score},
                           {"consumeValue", ingotsSpent(player)},
                           {"rankList", wheelRanks(player, score)},
                           {"recordList", Value::List()},
                           {"items", static_cast<int>(std::size(PRIZES))}});
}

Value turnWheel(Player& player, const Value&) {
    const Value wheel = state(player, WHEEL), reply = Value::Map();
    check(drawsLeft(player, wheel) > 0, DAY_LIMIT);
    std::vector<int> rates;
    // The rates keep the order of PRIZES, so the place drawn finds the prize and is also what the
    // client gets as catalog.
    for (const Prize& each : PRIZES) rates.push_back(each.rate);
    const std::size_t place = drawn(rates);
    const Prize& prize = PRIZES[place];
    player.reward(reply, prize.kind, prize.item, prize.count);
    wheel.set("draws", wheel["draws"].asInt() + 1);
    wheel.set("score", wheel["score"].asInt() + prize.score);
    reply.set("catalog", place);
    reply.set("desc", prize.name);
    reply.set("score", prize.score);
    reply.set("singleScore", prize.score);
    reply.set("totalScore", wheel["score"]);
    reply.set("lotteryTimes", wheel["draws"]);
    // Must come after the draw has been added above, or the reply would promise one draw too many.
    reply.set("leftLotteryTimes", drawsLeft(player, wheel));
    reply.set("rankList", wheelRanks(player, wheel["score"].asInt()));
    return reply;
}

Value refreshWheelRanks(const Player& player, const Value&) {
    return {{"rankList", wheelRanks(player, state(player, WHEEL)["score"].asInt())}};
}

// On the last day, when the places are settled.
Value claimPlace(Player& player, const Value&) {
    const Value wheel = state(player, WHEEL), reply = Value::Map();
    // An event that begins on day 12 settles its places on day 14.
    check(player.day() == firstDay(player) + DAYS_EACH - 1, TOO_EARLY);
    check(!wheel["paid"].has(), CLAIMED);
    // The number of neighbours with at least his points is also his index in FOR_A_PLACE. With 40
    // points one is ahead, which brings 60 ingots; with 10 points or fewer all three are, and he
    // gets nothing.
    const auto ahead = static_cast<std::size_t>(
        std::ranges::count_if(NEIGHBOURS, [&](const Neighbour& each) { return each.score >= wheel["score"].asInt(); }));
    check(ahead < std::size(FOR_A_PLACE), CONDITION_NOT_MET);
    wheel.set("paid", 1);
    player.reward(reply, 11, 0, FOR_A_PLACE[ahead]);
    return reply;
}

// ---- Offers: one for nothing each day, others for ingots spent

struct Offer {
    int ingots, item, count;
};
// A gift's rewardId is its place here plus one, and the record of claimed gifts keeps that number.
// Another order would change what players have already claimed.
constexpr Offer GIFTS[] = {{100, 1900001, 3}, {300, 1120149, 1}, {1000, 1120150, 1}};

int freeGift(const Player& player) { return player.today("freeOffer")["claimed"].asInt(); }
Value claimedGifts(const Value& offers) {
    // The list is put into the record before it is handed out, so that what claimGift adds to it
    // stays there.
    if (!offers["claimed"].has()) offers.set("claimed", Value::List());
    return offers["claimed"];
}

Value viewOffers(const Player& player, const Value&) {
    const Value offers = state(player, OFFERS);
    return answer(player, {{"freeStatus", freeGift(player)},
                           {"consumeValue", ingotsSpent(player)},
                           {"hasGetList", claimedGifts(offers)}});
}

Value claimFreeGift(Player& player, const Value&) {
    // Called for its check that the offers are open. The free gift itself is recorded by the day,
    // not by the event, which is why it can be had again tomorrow.
    state(player, OFFERS);
    check(freeGift(player) == 0, CLAIMED);
    player.today("freeOffer").set("claimed", 1);
    const Value reply{{"freeStatus", 1}};
    player.reward(reply, 0, 1900000, 2);
    return reply;
}

Value claimGift(Player& player, const Value& asked) {
    const Value claimed = claimedGifts(state(player, OFFERS)), id = asked["rewardId"].asInt();
    // The number comes from the client and becomes an index below, so it has to be within 1 to 3
    // first; 0 less one would wrap round.
    check(id.asInt() >= 1 && id.asInt() <= std::ssize(GIFTS), GONE);
    check(std::ranges::count(claimed.list(), id) == 0, CLAIMED);
    const Offer& gift = GIFTS[id.asUnsigned() - 1];
    // The ingots are a threshold and are not used up: whoever has spent 300 may take both the
    // first gift and the second.
    check(ingotsSpent(player) >= gift.ingots, CONDITION_NOT_MET);
    // Added before the reply is made, so that hasGetList already names this gift.
    claimed.add(id);
    const Value reply{{"freeStatus", freeGift(player)}, {"hasGetList", claimed}};
    player.reward(reply, 0, gift.item, gift.count);
    return reply;
}

// ---- Rebates: a share of what was spent, day by day, paid once

constexpr double GOLD_BACK = 0.05, INGOTS_BACK = 0.1;
constexpr int INGOTS_A_STONE = 100;

// Days are counted from 1970-01-01, which is day 0; day 31 gives "1970-02-01". Month and day
// always have two digits.
std::string dateOf(int day) {
    using namespace std::chrono;
    const year_month_day date{sys_days(days(day))};
    const auto two = [](unsigned part) { return (part < 10 ? "0" : "") + std::to_string(part); };
    return std::to_string(static_cast<int>(date.year())) + "-" + two(static_cast<unsigned>(date.month())) + "-" +
           two(static_cast<unsigned>(date.day()));
}

// gold, ingots and stones are what comes back; spentGold and spentIngots are what it was reckoned
// from. days has a row for each day, even if nothing was spent on it.
struct Rebate {
    Value::List days;   // date, rebateGold, rebateOmoney, rebateItem
    double gold = 0, ingots = 0, stones = 0, spentGold = 0, spentIngots = 0;
};
Rebate rebateFor(const Player& player, int from, int to) {
    Rebate all;
    for (int day = from; day <= to; ++day) {
        const double gold = spent(player, day, day, money::GOLD), ingots = spent(player, day, day, money::INGOTS);
        // Each day is rounded down by itself, so that the rows add up to the totals. Two days of
        // 55 ingots bring back 5 + 5 = 10, not 11, and two days of 150 bring two stones, not
        // three.
        const double back = std::floor(gold * GOLD_BACK), ingotsBack = std::floor(ingots * INGOTS_BACK),
                     stones = std::floor(ingots / INGOTS_A_STONE);
        all.days.push_back(
            {{"date", dateOf(day)}, {"rebateGold", back}, {"rebateOmoney", ingotsBack}, {"rebateItem", stones}});
        all.spentGold += gold, all.spentIngots += ingots;
        all.gold += back, all.ingots += ingotsBack, all.stones += stones;
    }
    return all;
}
// Writes into the caller's reply. The names with "rebate" are what comes back, the others what was
// spent.
void tellTotals(const Rebate& rebate, const Value& reply) {
    reply.set("totalGold", rebate.spentGold);
    reply.set("totalOmoney", rebate.spentIngots);
    reply.set("totalItem", 0);
    reply.set("rebateTotalGold", rebate.gold);
    reply.set("rebateTotalOmoney", rebate.ingots);
    reply.set("rebateTotalItem", rebate.stones);
}
// Neither asks whether it was paid before nor notes that it is now: both callers check and set
// "paid" first.
Value payBack(Player& player, const Rebate& rebate) {
    player.earn(money::GOLD, rebate.gold);
    player.earn(money::INGOTS, rebate.ingots);
    const Value reply{{"itembonus", Value::List()}};
    // Without stones the empty itembonus stays in the reply.
    if (rebate.stones > 0) player.reward(reply, 0, ItemId::TRAINING_STONE, rebate.stones);
    tellTotals(rebate, reply);
    return reply;
}

Value viewRebate(const Player& player, const Value&) {
    // 0 until the rebate has been claimed, then 1.
    const Value status = state(player, REBATE)["paid"].asInt();
    // Goes up to today only, so the list grows by a row each day of the event.
    const Rebate rebate = rebateFor(player, firstDay(player), player.day());
    const Value reply = answer(player, {{"status", status}, {"consumeList", rebate.days}});
    tellTotals(rebate, reply);
    return reply;
}

// On the event's last day.
Value claimRebate(Player& player, const Value&) {
    const Value own = state(player, REBATE);
    check(player.day() == firstDay(player) + DAYS_EACH - 1, TOO_EARLY);
    check(!own["paid"].has(), CLAIMED);
    own.set("paid", 1);
    return payBack(player, rebateFor(player, firstDay(player), player.day()));
}

// ---- The rebate of a player's first week, paid when it is over

constexpr int FIRST_WEEK = 7;

// A second Player on the same state, set to the moment of his birth, tells the day. So the
// birthday follows the same rule as day() does for today.
int bornOn(const Player& player) { return Player(player.state(), player.state()["born"].asNumber()).day(); }

Value viewFirstRebate(const Player& player, const Value&) {
    const int born = bornOn(player);
    // While the week runs, the list ends today; afterwards it stays at its seven days. For someone
    // born on day 100 these are 100 to 106.
    const Rebate rebate = rebateFor(player, born, std::min(player.day(), born + FIRST_WEEK - 1));
    const Value reply{{"goldAndItemList", rebate.days},
                      {"omoneyList", rebate.days},
                      {"status", player.part("firstRebate")["paid"].asInt()}};
    tellTotals(rebate, reply);
    return reply;
}

Value claimFirstRebate(Player& player, const Value&) {
    const Value own = player.part("firstRebate");
    const int born = bornOn(player);
    // Unlike the event's rebate, this one waits until the last day is over: born on day 100, he
    // can claim from day 107.
    check(player.day() >= born + FIRST_WEEK, TOO_EARLY);
    check(!own["paid"].has(), CLAIMED);
    own.set("paid", 1);
    return payBack(player, rebateFor(player, born, born + FIRST_WEEK - 1));
}

// ---- The game of cards: each that is turned brings what is on it

constexpr int CARDS_A_GAME = 9, FREE_TURNS = 2;
// A face is its place here plus one, since 0 stands for a closed card. The cards cost no ingots,
// so the first number is not used.
constexpr Offer FACES[] = {{0, 1900000, 1}, {0, 1120056, 2}, {0, 1120032, 1}, {0, 1900001, 1}, {0, 1120113, 1}};

void shuffle(const Value& game) {
    Value::List faces;
    // Every card is drawn for itself, so faces repeat, as they must with nine cards and five
    // faces, and some may be missing altogether.
    for (int i = 0; i < CARDS_A_GAME; ++i) faces.push_back(between(1, static_cast<int>(std::size(FACES))));
    game.set("faces", faces);
    game.set("turned", Value::List());
}

Value cardShown(const Value& face, bool isOpen) {
    const Offer& gift = FACES[face.asUnsigned() - 1];
    // A closed card goes out as zeros, so that the client does not learn what lies under it.
    if (!isOpen) return {{"id", 0}, {"color", 0}, {"type", 0}, {"itemId", 0}, {"itemCount", 0}};
    return {{"id", face}, {"color", face}, {"type", 0}, {"itemId", gift.item}, {"itemCount", gift.count}};
}

void tellTurns(const Value& game, const Value& reply) {
    const int turned = static_cast<int>(game["turned"].list().size());
    reply.set("leftTimes", CARDS_A_GAME - turned);
    // The price of the next card, by the same formula as in turnCard; change both together. The
    // first two are free, the third costs one slip, the fourth two, and the ninth seven.
    reply.set("nextNeedCount", std::max(0, turned + 1 - FREE_TURNS));
    reply.set("nextRestTime", 0);
}

void tellTable(const Value& game, const Value& reply) {
    Value::List gifts, cards;
    for (const Offer& gift : FACES) gifts.push_back({{"type", 0}, {"itemId", gift.item}, {"itemCount", gift.count}});
    for (const Value& face : game["faces"].list()) {
        // The number of cards listed so far is the place of this one, counted from 0 as in
        // "turned".
        const int place = static_cast<int>(cards.size());
        cards.push_back(cardShown(face, std::ranges::count(game["turned"].list(), Value(place)) > 0));
    }
    reply.set("itemList", gifts);
    reply.set("cardList", cards);
    tellTurns(game, reply);
}

Value cards(Player& player) {
    const Value game = state(player, CARDS);
    // Deals when there are no faces yet, which is so at the first visit in each run of the event,
    // because state() has emptied the record. Looking at the cards can therefore change the
    // player's state.
    if (!game["faces"].has()) shuffle(game);
    return game;
}

Value viewCards(Player& player, const Value&) {
    const Value reply = answer(player, {});
    tellTable(cards(player), reply);
    return reply;
}

Value turnCard(Player& player, const Value& asked) {
    const Value game = cards(player), reply = Value::Map(), place = asked["index"].asInt();
    const Value turned = game["turned"];
    // The place is the client's and serves as an index into the faces, so it must be 0 to 8.
    check(place.asInt() >= 0 && place.asInt() < CARDS_A_GAME, GONE);
    check(std::ranges::count(turned.list(), place) == 0, CLAIMED);
    // Reckoned before this card is added to the turned ones: with two open, 2 + 1 - 2 = 1 slip.
    const int slips = std::max(0, static_cast<int>(turned.list().size()) + 1 - FREE_TURNS);
    if (slips > 0) player.payFor(ItemId::TURNING_SLIP, slips, asked, reply);
    turned.add(place);

    const Value face = game["faces"].list()[place.asUnsigned()];
    const Offer& gift = FACES[face.asUnsigned() - 1];
    player.reward(reply, 0, gift.item, gift.count);
    reply.set("cardData", cardShown(face, true));
    reply.set("index", place);
    // Now the card counts as turned, so this tells the price of the one after it.
    tellTurns(game, reply);
    return reply;
}

// For nothing once all lie open.
Value resetCards(Player& player, const Value& asked) {
    const Value game = cards(player), reply = Value::Map();
    // A slip buys new cards at any time; without paying, all nine must be open. Either way the
    // next two turns are free again, since shuffle() empties the list of turned cards.
    if (asked["isPay"].asFlag()) player.payFor(ItemId::SHUFFLING_SLIP, 1, asked, reply);
    else check(game["turned"].list().size() == CARDS_A_GAME, TOO_EARLY);
    shuffle(game);
    tellTable(game, reply);
    return reply;
}

const Commands commands{{"activeHall!viewActiveHall", viewHall},
                        {"activeHall!viewTurntableActive", viewWheel},
                        {"activeHall!lotteryItem", turnWheel},
                        {"activeHall!refreshRank", refreshWheelRanks},
                        {"activeHall!getRankReward", claimPlace},
                        {"activeHall!viewOfferActive", viewOffers},
                        {"activeHall!getFreeGift", claimFreeGift},
                        {"activeHall!getGift", claimGift},
                        {"activeHall!viewRebateActive", viewRebate},
                        {"activeHall!getRebateReward", claimRebate},
                        {"activeHall!viewOrResetMahjong", viewCards},
                        {"activeHall!turnCards", turnCard},
                        {"activeHall!resetCards", resetCards},
                        {"consumerRebate!viewActive", viewFirstRebate},
                        {"consumerRebate!getRebateReward", claimFirstRebate}};

}   // namespace

}   // namespace zenka::server
