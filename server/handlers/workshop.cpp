// The workshop: strengthen levels, ranks and gild levels of equipment. Each leads to the next row of its table.
#include "server/command.h"

namespace zenka::server {

namespace {

constexpr int ABOVE_PLAYER = 5;
constexpr const char* GILD_LEVEL = "1003";

void pay(Player& player, const Value& gold, const Value& materials, const Value& counts) {
    player.pay(money::GOLD, gold.asNumber());
    const auto items = numbers(materials), amounts = numbers(counts);
    for (std::size_t i = 0; i < items.size(); ++i)
        if (items[i]) player.take(items[i], amounts[i]);
}

Value pieceOf(const Player& player, const Value& asked) {
    const Value piece = player.piece(asked["userPackageId"]);
    check(piece["itemType"] == ItemType::EQUIPMENT, IMPOSSIBLE);
    return piece;
}

Value equipmentUpLevel(Player& player, const Value& asked) {
    const Value piece = pieceOf(player, asked);
    const Value& now = item(piece["itemId"]);
    check(now["uplevel_id"].asInt() != 0, CONDITION_NOT_MET);
    check(now["equipment_level"].asInt() < player.level() + ABOVE_PLAYER, LEVEL_TOO_LOW);
    pay(player, now["uplevel_money"], now["uplevel_item"], now["uplevel_item_count"]);
    piece.set("itemId", now["uplevel_id"].asInt());
    return Value::Map();
}

Value equipmentUpStage(Player& player, const Value& asked) {
    const Value piece = pieceOf(player, asked);
    const Value& now = item(piece["itemId"]);
    check(now["uplevel_id"].asInt() == 0 && now["upstage_id"].asInt() != 0, CONDITION_NOT_MET);
    pay(player, now["upstage_money"], now["upstage_item"], now["upstage_item_count"]);
    piece.set("itemId", now["upstage_id"].asInt());
    return Value::Map();
}

Value equipUpStar(Player& player, const Value& asked) {
    const Value piece = pieceOf(player, asked);
    const int level = piece["ps"][GILD_LEVEL].asInt();
    const Value& step = row("s_equipment_star_level", {{"star_level", level}});
    check(step["upstar"].asInt() != 0, CONDITION_NOT_MET);
    check(item(piece["itemId"])["stage_count"].asInt() >= step["up_need_stage"].asInt(), CONDITION_NOT_MET);
    pay(player, step["up_need_gmoney"], step["up_items"], step["up_item_counts"]);
    mapIn(piece, "ps").set(GILD_LEVEL, level + 1);
    return {{"starLevel", level + 1}};
}

const Commands commands{{"mania!equipmentUpLevel", equipmentUpLevel},
                        {"mania!equipmentUpStage", equipmentUpStage},
                        {"mania!equipUpStar", equipUpStar}};

}   // namespace

}   // namespace zenka::server
