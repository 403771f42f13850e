// What the server may not do for a player: its reply has "f" then, a code. The client has a text for each one,
// "SYS_ERROR_" and the number.
#pragma once

#include "runtime/base/value.h"

namespace zenka {

struct Refusal {
    enum Code {
        SESSION_OVER = -2,   // these two end the client's run
        BADLY_SIGNED = -4,
        IMPOSSIBLE = -1,
        UNKNOWN_PLAYER = 1001,
        LEVEL_TOO_LOW = 1002,
        TOO_LITTLE_GOLD = 1003,
        TOO_LITTLE_SILVER = 1004,
        TOO_EARLY = 1005,
        VIP_TOO_LOW = 1006,
        TOO_FEW_INGOTS = 1007,
        TOO_FEW_ITEMS = 1008,
        TOO_LITTLE_STAMINA = 1009,
        BAG_FULL = 1010,
        CLAIMED = 1011,
        DAY_LIMIT = 1012,
        CONDITION_NOT_MET = 1013,
        GONE = 1014,
        CLOSED = 1015,
        NOTHING_PAID = 1016,   // yet, with real money
        NOBODY_OF_THAT_NAME = 1020,
        A_FRIEND_ALREADY = 1021,
        FRIENDS_FULL = 1022,
        HIS_FRIENDS_FULL = 1023,
        ONESELF = 1024,
        GIVEN_TODAY = 1025,
        NO_FRIEND = 1026,
        GUILD_NAME_TAKEN = 1030,
        IN_A_GUILD = 1031,
        GUILD_FULL = 1032,
        NO_RIGHT = 1033,
        ASKED_ALREADY = 1034,
        NO_SUCH_GUILD = 1035,
        NOT_A_MEMBER = 1036,
        SEAL_SEAT_TAKEN = 1037,
        NO_APPLICANT = 1038,   // any more
        UNKNOWN_GIFT_CODE = 1040,
        USED_GIFT_CODE = 1041,
        TOWER_PLACE_CLOSED = 1042,
        HERO_NOT_FREE = 1046,
        WRONG_TOWER = 1047,   // for this hero
        NOTHING_TO_OPEN = 1051,
        CAT_FED = 1056,
        STAMINA_FULL = 1059,
        HERO_AT_PLAYERS_LEVEL = 1060,
        TOO_LITTLE_ENERGY = 1061,
        OTHER_ALTAR_FIRST = 1097,
        FAIRY_FULL = 1111,         // it can take in nobody more
        FAIRY_OTHER_KIND = 1112,   // it doesn't fit this place of the hero
        NO_DRIVE_LEFT = 1122,      // of the farm's pest
        NO_ENDLESS_RUN_LEFT = 1128,
        TOO_LITTLE_FAME = 1155,
        NAME_TAKEN = 2010,
        STILL_COUNTING = 2023,   // what the endless waves have brought
    };
};

// The code, or null if the server did what it was asked.
inline const Value* refusal(const Value& reply) { return reply.find("f"); }
inline bool refusedFor(const Value& reply, Refusal::Code reason) { return reply["f"].asInt() == reason; }

}   // namespace zenka
