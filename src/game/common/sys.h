// What exists once in the running game and is needed everywhere: its roots and the game server's address.
#pragma once

#include "runtime/display/display.h"

namespace zenka {

class Apps;
class ZenkaStage;

struct SYS {
    static inline ZenkaStage* STAGE = nullptr;   // the game's root stage, in design units
    static inline Apps* apps = nullptr;          // holds the layers
    static inline Stage* OSTAGE = nullptr;       // the overlay above the game

    static inline bool isBinary = false;   // packed calls instead of texts
    static inline std::string phoneLoginName;
    static inline std::string sessionCode;   // goes with phoneLoginName

    // The address of a call is SERVER_HEAD + its path + SERVER_FOOT. The choice of the game server sets both.
    static inline std::string SERVER_HEAD;
    static inline std::string SERVER_FOOT = ".action";
};

}   // namespace zenka
