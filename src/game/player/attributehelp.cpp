#include "game/player/attributehelp.h"

#include "game/player/bagitems.h"
#include "game/resources/languagemanager.h"
#include "game/tables/heroes.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

namespace {

struct Words {
    std::string_view attributeName;
    const char* name;   // ids of texts
    const char* description;
};
constexpr Words WORDS[] = {   // in the order in which they are shown
    {"strength", "BAG_LAN_16", "Hero_Tips4"},
    {"agile", "BAG_LAN_17", "Hero_Tips5"},
    {"wisdom", "BAG_LAN_18", "Hero_Tips6"},
    {"brave", "BAG_LAN_19", "Hero_Tips7"},
    {"physique", "BAG_LAN_20", "Hero_Tips8"},
    {"attack", "BAG_LAN_21", "Hero_xq_Tips1"},
    {"hit", "BAG_LAN_22", "Hero_xq_Tips2"},
    {"crit", "BAG_LAN_23", "Hero_xq_Tips3"},
    {"slay", "BAG_LAN_24", "Hero_xq_Tips4"},
    {"armor", "BAG_LAN_25", "Hero_xq_Tips5"},
    {"attack_speed", "BAG_LAN_26", "Hero_xq_Tips6"},
    {"attack_range", "BAG_LAN_27", "Hero_xq_Tips7"},
    {"defense", "BAG_LAN_28", "Hero_xq_Tips9"},
    {"dodge", "BAG_LAN_29", "Hero_xq_Tips10"},
    {"toughness", "BAG_LAN_30", "Hero_xq_Tips11"},
    {"parry", "BAG_LAN_31", "Hero_xq_Tips12"},
    {"life", "BAG_LAN_32", "BAG_LAN_32"},
    {"move_speed", "BAG_LAN_33", "BAG_LAN_33"}};

template <class Read> std::vector<AttributeRow> rowsOf(Read valueOf) {
    std::vector<AttributeRow> rows;
    for (const Words& words : WORDS) {
        const double value = valueOf(words.attributeName);
        if (value != 0 && !std::isnan(value))
            rows.push_back({_lang(words.name), value, std::string(words.attributeName)});
    }
    return rows;
}

}   // namespace

std::vector<AttributeRow> AttributeHelp::getAttributeArr(const Record* row) {
    if (!row) return {};
    return rowsOf([=](std::string_view name) { return row->get(name).asNumber(); });
}

std::vector<AttributeRow> AttributeHelp::getAttributeArr(EquipmentVo* piece, bool ignoreGems) {
    if (!piece) return {};

    piece->ignoreGemAddition = ignoreGems;
    const auto rows = rowsOf([=](std::string_view name) -> double {
        const bool ofRowsOnly = name == "attack_speed" || name == "attack_range" || name == "move_speed";
        return ofRowsOnly ? 0 : piece->attribute(EquipmentVo::attributeOf(name));
    });
    piece->ignoreGemAddition = false;
    return rows;
}

std::string AttributeHelp::getAttributeDesc(std::string_view attributeName) {
    const auto words = std::ranges::find(WORDS, attributeName, &Words::attributeName);
    if (words == std::end(WORDS)) throw std::runtime_error("属性名字不存在!");
    return _lang(words->description);
}

std::string attributeText(const std::vector<AttributeRow>& attributes, int inLine) {
    std::string text;
    for (int i = 0; const AttributeRow& attribute : attributes)
        text += "<font color='#ffffff'>" + attribute.name + "</font><font color='#BFF54C'>+" +
                std::to_string(toInt(attribute.value)) + "</font> " + (inLine && ++i % inLine == 0 ? "<br>" : "");
    return text;
}

const ExpInfo& HeroExpHelp::getExpInfo(double level) {
    const auto& levels = StaticInfoManager::getInstance()->expInfoDic;
    if (levels.size() == 0) throw std::runtime_error("数据错误，等级不存在");
    const ExpInfo* const row = levels[level];
    return row ? *row : *std::prev(levels.end())->second;
}

unsigned HeroExpHelp::getNextExpByLevel(unsigned level) { return getExpInfo(level).hero_exp; }

unsigned HeroExpHelp::getTotalExpByLevel(unsigned level) {
    unsigned sum = 0;
    for (const auto& [key, row] : StaticInfoManager::getInstance()->expInfoDic)
        if (row->level >= 1 && row->level < level) sum += row->hero_exp;
    return sum;
}

unsigned HeroExpHelp::getLevelByTotalExp(unsigned exp) {
    unsigned level = 1, sum = 0;
    for (const auto& [key, row] : StaticInfoManager::getInstance()->expInfoDic) {
        if (row->level < 1) continue;
        level = row->level;
        if ((sum += row->hero_exp) > exp) break;
    }
    return level;
}

}   // namespace zenka
