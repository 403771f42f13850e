// Friends: other players of this server, and the neighbours who are always there. Friendship is mutual. What one gives a
// friend comes to him as a letter.
#include "server/friends.h"

#include "server/command.h"
#include "server/fights.h"
#include "server/mail.h"
#include "server/people.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int MOST = 30, GIFTS_A_DAY = 10, STAMINA = 5, SUGGESTED_AT_ONCE = 4;
constexpr int CAT_GOLD = 100, CAT_FAME = 2;
constexpr int FREE_FLOWER = 1, FLOWER_FAME = 10;

// By the friend's id: since when, how close, and how many flowers he got.
Value friends(const Player& player) {
    const Value part = player.part("friends");
    if (!part.find("all")) part.set("all", Value::Map());
    return part["all"];
}
bool isFriend(const Player& player, int userId) { return friends(player)[std::to_string(userId)].has(); }
Value friendship(const Player& player, const Value& userId) {
    const Value found = friends(player)[userId.asText()];
    check(found.has(), NO_FRIEND);
    return found;
}

// The guilds' own members know each other, and nobody else.
bool isOfAGuild(int userId) { return userId <= -10'000; }

bool has(const Value& list, int userId) { return std::ranges::count(list.list(), Value(userId)) > 0; }
Value listOf(const Value& today, const char* name) {
    if (!today.find(name)) today.set(name, Value::List());
    return today[name];
}

Value friendRow(const Player& player, int userId) {
    const Player other = look(player, userId);
    const Value tie = friendship(player, userId);
    return {{"friendId", userId},
            {"friendName", other.info()["userNickName"]},
            {"friendLevel", other.level()},
            {"avatarImage", pictureOf(other)},
            {"isFlatFriend", tie["close"].asInt()},
            {"employerId", 0},
            {"inviteTime", 0},
            {"huntInfo", isOneOfThem(userId) ? player.info()["huntInfo"] : other.info()["huntInfo"]},
            {"flowerValue", tie["flowers"].asInt()},
            {"feed", canFeedCatOf(player, userId) ? 1 : 0}};
}

Value getUserFriends(const Player& player, const Value&) {
    Value::List rows;
    for (const int id : friendsOf(player)) rows.push_back(friendRow(player, id));
    return {{"friendList", rows}, {"psIdList", listOf(player.today("friends"), "stamina")}};
}

// ---- Adding and deleting

void tie(Player& player, int userId) {
    friends(player).set(std::to_string(userId), {{"since", player.now()}, {"close", 0}, {"flowers", 0}});
}

int idOf(const Player& player, const std::string& name) {
    for (const int id : people())
        if (name == nameOf(id)) return id;
    for (const int id : player.neighbours().ids())
        if (player.neighbours().look(id).info()["userNickName"] == name) return id;
    refuse(NOBODY_OF_THAT_NAME);
}

Value add(Player& player, int userId) {
    check(userId != player.id(), ONESELF);
    check(!isFriend(player, userId), A_FRIEND_ALREADY);
    check(std::ssize(friendsOf(player)) < MOST, FRIENDS_FULL);
    const std::string me = player.info()["userNickName"].asText();
    if (isOneOfThem(userId)) {
        send(player, {.sender = nameOf(userId), .title = "你好", .text = hello(userId)});
    } else {
        check(std::ranges::count(player.neighbours().ids(), userId) > 0, UNKNOWN_PLAYER);
        check(std::ssize(friendsOf(look(player, userId))) < MOST, HIS_FRIENDS_FULL);
        player.neighbours().visit(userId, [id = player.id(), me](Player& other) {
            tie(other, id);
            send(other, {.sender = me, .title = "新朋友", .text = me + "把你记在了好友簿上。"});
        });
    }
    tie(player, userId);
    return friendRow(player, userId);
}

Value addFriend(Player& player, const Value& asked) {
    Value::List added;
    for (const int id : numbers(asked["friendIds"])) added.push_back(add(player, id));
    if (!added.empty()) return {{"userFriendList", added}};

    const int id = asked["friendId"].asInt();   // of a member of the guild
    check(!isOfAGuild(id), HIS_FRIENDS_FULL);
    added.push_back(add(player, id != 0 ? id : idOf(player, asked["friendName"].asText())));
    return {{"userFriendList", added}};
}

void part(Player& player, int userId) {
    friendship(player, userId);
    friends(player).remove(std::to_string(userId));
    if (isOneOfThem(userId)) return;
    player.neighbours().visit(userId, [id = player.id()](Player& other) { friends(other).remove(std::to_string(id)); });
}

Value deleteFriend(Player& player, const Value& asked) {
    part(player, asked["friendId"].asInt());
    return {{"friendId", asked["friendId"]}};
}

Value deleteBatchFriend(Player& player, const Value& asked) {
    Value::List gone;
    for (const int id : numbers(asked["friendIds"])) {
        part(player, id);
        gone.push_back(id);
    }
    return {{"idList", gone}};
}

Value addOrRemoveFastFriend(Player& player, const Value& asked) {
    const Value tie = friendship(player, asked["friendId"]);
    tie.set("close", asked["moveWay"] == 1 ? 1 : 0);
    return {{"isFlatFriend", tie["close"]}};
}

// Real players first; who was shown last comes last.
Value referFriend(Player& player, const Value&) {
    std::vector<int> ids = player.neighbours().ids();
    const auto always = people();
    ids.insert(ids.end(), always.begin(), always.end());
    std::erase_if(ids, [&](int id) { return id == player.id() || isFriend(player, id); });

    const Value part = player.part("friends");
    const std::size_t from = part["shown"].asUnsigned(), count = std::min<std::size_t>(SUGGESTED_AT_ONCE, ids.size());
    Value::List rows;
    for (std::size_t i = 0; i < count; ++i) {
        const Player other = look(player, ids[(from + i) % ids.size()]);
        rows.push_back({{"userId", std::to_string(other.id())},
                        {"userHead", pictureOf(other)},
                        {"userName", other.info()["userNickName"]},
                        {"level", other.level()},
                        {"fightForce", lineUpOf(other).fightValue()}});
    }
    part.set("shown", ids.empty() ? 0 : (from + count) % ids.size());
    return {{"tuiList", rows}};
}

// ---- Gifts

Value givePhystrength(Player& player, const Value& asked) {
    const int id = asked["friendId"].asInt();
    const Value gifts = listOf(player.today("friends"), "stamina");
    friendship(player, id);
    check(!has(gifts, id), GIVEN_TODAY);
    check(std::ssize(gifts.list()) < GIFTS_A_DAY, DAY_LIMIT);
    gifts.add(id);
    if (isOneOfThem(id)) {
        send(player, {.sender = nameOf(id), .title = "热汤一碗", .text = thanks(id), .stamina = STAMINA});
    } else {
        player.neighbours().visit(id, [me = player.info()["userNickName"].asText()](Player& other) {
            send(other, {.sender = me, .title = "热汤一碗", .text = "趁热喝。", .stamina = STAMINA});
        });
    }
    return Value::Map();
}

// One flower a day: the first kind is free, the others are paid for.
Value giveFlower(Player& player, const Value& asked) {
    const Value today = player.today("friends"), tie = friendship(player, asked["friendId"]), reply = Value::Map();
    check(!today["flower"].has(), DAY_LIMIT);
    today.set("flower", 1);
    const int kind = asked["type"].asInt();
    if (kind != FREE_FLOWER) player.payFor(ItemId::FLOWER, 1, asked, reply);
    const int worth = kind == FREE_FLOWER ? 1 : 10;
    tie.set("flowers", tie["flowers"].asInt() + worth);
    player.earn(money::FAME, FLOWER_FAME * worth);
    reply.set("userAddPrestige", FLOWER_FAME * worth);
    reply.set("friendGetNum", worth);
    reply.set("isGiveFlower", 0);
    return reply;
}

const Commands commands{{"userlogin!getUserFriends", getUserFriends},
                        {"friend!addFriend", addFriend},
                        {"friend!deleteFriend", deleteFriend},
                        {"friend!deleteBatchFriend", deleteBatchFriend},
                        {"friend!addOrRemoveFastFriend", addOrRemoveFastFriend},
                        {"friend!referFriend", referFriend},
                        {"friend!givePhystrength", givePhystrength},
                        {"friend!giveFlower", giveFlower}};

}   // namespace

const Player look(const Player& player, int userId) {
    return isOneOfThem(userId) ? person(userId, player.level()) : player.neighbours().look(userId);
}

// The newest first.
std::vector<int> friendsOf(const Player& player) {
    std::vector<int> ids;
    const Value all = friends(player);
    for (const auto& [id, tie] : all.map()) ids.insert(ids.begin(), std::atoi(std::string(id).c_str()));
    return ids;
}

const Player friendOf(const Player& player, int userId) {
    friendship(player, userId);
    return look(player, userId);
}

bool canFeedCatOf(const Player& player, int friendId) { return !has(listOf(player.today("friends"), "fed"), friendId); }

Value feedCatOf(Player& player, int friendId) {
    friendship(player, friendId);
    check(canFeedCatOf(player, friendId), CAT_FED);
    listOf(player.today("friends"), "fed").add(friendId);
    player.earn(money::GOLD, CAT_GOLD);
    player.earn(money::FAME, CAT_FAME);
    return {{"reward", CAT_GOLD}, {"reputation", CAT_FAME}};
}

}   // namespace zenka::server
