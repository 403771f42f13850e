#include "server/room.h"

#include "server/common.h"
#include "server/mail.h"

#include <algorithm>

namespace zenka::server {

namespace {

// Seeds, heroes' potions, what heroes wear and a few other things take none.
bool takesCell(const Value& row) {
    constexpr int NOBODY = -1, WITH_A_CELL[] = {1, 2, 3, 4, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16};   // item types
    return row["userHeroId"] == NOBODY && row["itemCount"].asInt() > 0 &&
           std::ranges::count(WITH_A_CELL, row["itemType"].asInt()) > 0;
}

int freeCells(const Player& player) {   // below 0 if the bag holds too much
    const Value bag = player.bag();
    return player.info()["gridCount"].asInt() - static_cast<int>(std::ranges::count_if(bag.list(), takesCell));
}

void strike(const Value& reply, const Value::List& places) {   // the rows of these places of the bag
    const auto isGone = [&](const Value& row) {
        const Value place = row["userPackageId"];
        return place.has() && std::ranges::count(places, place) > 0;
    };
    const Value::Map fields = reply.map();
    for (const auto& [name, field] : fields) {
        if (isGone(field)) {
            reply.remove(name);
        } else if (field.kind() == Value::LIST) {
            Value::List left = field.list();
            std::erase_if(left, isGone);
            for (const Value& row : left) strike(row, places);
            reply.set(name, left);
        } else {
            strike(field, places);
        }
    }
}

}   // namespace

bool bagIsFull(const Player& player) { return freeCells(player) <= 0; }

bool hasRoomForAll(const Player& player) {
    const Value filled = player.filled();
    return freeCells(player) >= 0 || std::ranges::none_of(filled.list(), takesCell);
}

void takeOut(Player& player, const Value& row) {
    if (row["itemType"] != ItemType::EQUIPMENT) return row.set("itemCount", 0);   // the stack keeps its place
    const Value bag = player.bag();
    Value::List left = bag.list();
    std::erase(left, row);
    player.state().set("UserPackageItemList", left);
}

void sendWhatHasNoRoom(Player& player, const Value& reply) {
    if (hasRoomForAll(player)) return;
    Letter letter{.sender = "小炮", .title = "背包装不下的", .text = "你的背包满了，我帮你抱回来的。路上没点着。"};
    std::string names;
    Value::List places;
    const Value filled = player.filled();
    for (auto row = filled.list().rbegin(); row != filled.list().rend() && freeCells(player) < 0; ++row) {
        if (!takesCell(*row)) continue;
        const std::string id = (*row)["itemId"].asText();
        const int count = (*row)["itemCount"].asInt();
        letter.items.set(id, count + (letter.items[id].has() ? letter.items[id].asInt() : 0));
        names += (names.empty() ? "" : "、") + item(id)["item_name"].asText() + "×" + std::to_string(count);
        places.push_back((*row)["userPackageId"]);
        takeOut(player, *row);
    }
    strike(reply, places);
    send(player, letter);
    constexpr int SYSTEM = 3;   // the channel
    Common::now().tell(player.id(), {{"channel", SYSTEM}, {"message", "背包满了，" + names + "寄到邮件里了。"}});
}

}   // namespace zenka::server
