// The numbers and fixed texts of the guilds ("公会"; the server says union, other parts of the game faction).
#pragma once

#include "game/common/itemid.h"

namespace zenka {

struct GuildType {
    // What a guild builds up
    static constexpr int BUILDING_UNION = 0;    // itself
    static constexpr int BUILDING_MONSER = 1;   // the altar where five seal a demon
    static constexpr int BUILDING_BURNER = 2;   // the statue, where incense burns
    static constexpr int BUILDING_STATUE = 3;
    static constexpr int BUILDING_SHOP = 4;

    static constexpr const char* Guild_Incense_Names[] = {"[普通领取]", "[大量领取]", "[巨额领取]"};   // by grade
    static constexpr unsigned Guild_Incense_Names_Colors[] = {0xFFFFFF, 0x66CC33, 0xFFCC00};

    static constexpr const char* Item_Build_Building = ItemId::GUILD_STONE;
    static constexpr const char* Burn_Incense_Item_Id = ItemId::GUILD_INCENSE;

    static constexpr int LineNum = 10;   // guilds on a page

    // Positions, by rank
    static constexpr int Position_President = 1;
    static constexpr int Position_Vice_President = 2;
    static constexpr int Position_Elite_VIP = 3;
    static constexpr int Position_VIP = 4;
    static constexpr const char* Position_Name[] = {"会长", "副会长", "精英会员", "会员"};
};

}   // namespace zenka
