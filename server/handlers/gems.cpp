// The gems in a piece of equipment. Each hole takes gems of one kind.
#include "server/command.h"

#include <map>
#include <sstream>

namespace zenka::server {

namespace {

constexpr int WINGS = 6;
constexpr const char* GEMS_SET = "1002";   // "1,1020501;3,1020502": a hole, and what is in it

std::map<int, int> gemsIn(const Value& piece) {
    std::map<int, int> gems;
    std::istringstream entries(piece["ps"][GEMS_SET].asText());
    for (std::string entry; std::getline(entries, entry, ';');)
        if (const auto parts = numbers(entry); parts.size() == 2) gems[parts[0]] = parts[1];
    return gems;
}

void setGems(const Value& piece, const std::map<int, int>& gems) {
    std::string text;
    for (const auto& [hole, gem] : gems)
        text += (text.empty() ? "" : ";") + std::to_string(hole) + "," + std::to_string(gem);
    mapIn(piece, "ps").set(GEMS_SET, text);
}

bool isOpen(const Value& hole, const Value& equipment) {
    return std::pair(hole["need_stage"].asInt(), hole["need_level"].asInt()) <=
           std::pair(equipment["stage_count"].asInt(), equipment["equipment_level"].asInt());
}

int levelOf(int gem) { return gem ? item(gem)["item_level"].asInt() : 0; }

// The best gem of the bag for each open hole, where it is better than what is there. That one comes back.
Value onekeyInstallGemstone(Player& player, const Value& asked) {
    const Value piece = player.piece(asked["ePackageId"]), bag = player.bag();
    const Value& equipment = item(piece["itemId"]);
    check(piece["itemType"] == ItemType::EQUIPMENT && equipment["equipment_type"] != WINGS, IMPOSSIBLE);

    auto gems = gemsIn(piece);
    Value::List used, back;
    for (const Value& hole : rows("s_open_gemstone_hole").list()) {
        if (!isOpen(hole, equipment)) continue;
        int& now = gems[hole["hole_num"].asInt()];
        int best = now;
        for (const Value& each : bag.list())
            if (each["itemType"] == ItemType::GEM && each["itemCount"].asInt() > 0 &&
                item(each["itemId"])["attribute_type"] == hole["hole_type"] &&
                levelOf(each["itemId"].asInt()) > levelOf(best))
                best = each["itemId"].asInt();
        if (best == now) continue;
        player.take(best);
        used.push_back({{"itemId", best}, {"itemCount", -1}});
        if (now) back.push_back(player.give(now));
        now = best;
    }
    std::erase_if(gems, [](const auto& each) { return each.second == 0; });
    setGems(piece, gems);
    return {{"ePackageId", piece["userPackageId"]}, {"ps", piece["ps"]}, {"delList", used}, {"addList", back}};
}

// ---- One hole

Value gearOf(const Player& player, const Value& userPackageId) {
    const Value piece = player.piece(userPackageId);
    check(piece["itemType"] == ItemType::EQUIPMENT && item(piece["itemId"])["equipment_type"] != WINGS, IMPOSSIBLE);
    return piece;
}

Value installGemstone(Player& player, const Value& asked) {
    const Value piece = gearOf(player, asked["ePackageId"]), gem = player.piece(asked["gPackageId"]);
    const Value& hole = row("s_open_gemstone_hole", {{"hole_num", asked["holeNum"]}});
    check(hole.has() && isOpen(hole, item(piece["itemId"])), CONDITION_NOT_MET);
    check(gem["itemType"] == ItemType::GEM && item(gem["itemId"])["attribute_type"] == hole["hole_type"], IMPOSSIBLE);
    auto gems = gemsIn(piece);
    int& place = gems[asked["holeNum"].asInt()];
    check(place == 0, CLAIMED);
    place = gem["itemId"].asInt();
    player.take(gem["itemId"]);
    setGems(piece, gems);
    return Value::Map();
}

Value uninstallGemstone(Player& player, const Value& asked) {
    const Value piece = gearOf(player, asked["ePackageId"]);
    auto gems = gemsIn(piece);
    const auto gem = gems.find(asked["holeNum"].asInt());
    check(gem != gems.end(), GONE);
    const Value back = player.give(gem->second);
    gems.erase(gem);
    setGems(piece, gems);
    return {{"adduserPackageList", Value::List{back}}};
}

// The gem in the hole counts as one of those that make the better one.
Value equipGemstoneSynthesis(Player& player, const Value& asked) {
    const Value piece = gearOf(player, asked["userPackageId"]);
    auto gems = gemsIn(piece);
    const auto gem = gems.find(asked["holeNum"].asInt());
    check(gem != gems.end(), GONE);
    const Value& way = row("s_item_synthesis", {{"item_id", gem->second}});
    check(way.has(), CONDITION_NOT_MET);
    player.take(gem->second, way["item_count"].asInt() - 1);
    gem->second = way["target_item_id"].asInt();
    setGems(piece, gems);
    return Value::Map();
}

const Commands commands{{"mania!onekeyInstallGemstone", onekeyInstallGemstone},
                        {"mania!installGemstone", installGemstone},
                        {"mania!uninstallGemstone", uninstallGemstone},
                        {"mania!equipGemstoneSynthesis", equipGemstoneSynthesis}};

}   // namespace

}   // namespace zenka::server
