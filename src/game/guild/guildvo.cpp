#include "game/guild/guildvo.h"

#include "game/tables/items.h"
#include "game/tables/tables.h"

namespace zenka {

void GuildMemberVO::setPosition(int position) {
    position_ = position;
    my_color = position <= GuildType::Position_Vice_President ? 0xFFFF00 : 0xFFFFFF;
    const bool known = position >= 1 && position <= std::ssize(GuildType::Position_Name);
    career = known ? GuildType::Position_Name[position - 1] : "";
}

void GuildVO::setGuildLevel(int level) {
    guildLevel_ = level;
    if (const auto* row = tables().getGuildBuildByTypeAndLevel(GuildType::BUILDING_UNION, level))
        updateRequestExp = row->exp;
}

void GuildBuildVO::setLevel(int level) {
    level_ = level;
    buildStaticVo = tables().getGuildBuildByTypeAndLevel(type, level);
    if (buildStaticVo) updateExp = buildStaticVo->exp;
}

void GuildIncenseVO::setLevel(int level) {
    GuildBuildVO::setLevel(level);
    for (std::size_t i = 0; i < incenseData.size(); ++i)
        incenseData[i] = tables().getIncenseDataByTypeAndLevel(static_cast<int>(i) + 1, level);
}

const GuildIncenseStatcVO* GuildIncenseVO::getIncenseStaticVoByType(int grade) const {
    for (const GuildIncenseStatcVO* const row : incenseData)
        if (row && row->type == grade) return row;
    return nullptr;
}

int GuildIncenseVO::getIncensePrice(int grade) const {
    constexpr int INGOTS = 11;
    const GuildIncenseStatcVO* const row = getIncenseStaticVoByType(grade);
    if (!row) return 0;
    if (row->money_type != INGOTS) return row->price;
    return row->item_count * tables().getBaseItemInfo(GuildType::Burn_Incense_Item_Id)->z_price;
}

void GuildActivityStateVO::setType(int type) {
    type_ = type;
    buildStaticVo = tables().getGuildBuildByTypeAndLevel(type, level);
}

}   // namespace zenka
