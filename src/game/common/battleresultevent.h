// How waves and battles end. Everywhere, with the server's reply.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct BattleResultEvent : MyEvent {
    static constexpr EventName<Value> CROSSWAVE{"crossWave"};           // a wave is won
    static constexpr EventName<Value> HEROCROSSWAVE{"HEROCROSSWAVE"};   // in a hero dungeon
    static constexpr EventName<Value> ENDLESSCROSSWAVE{"ENDLESSCROSSWAVE"};
    static constexpr EventName<Value> FAILINWAVE{"failInWave"};             // lost; nothing if the server was not asked
    static constexpr EventName<> WAVEAGAIN{"waveAgain"};                    // the server refused it: it is played again
    static constexpr EventName<Value> ENDLESSGETAWARD{"ENDLESSGETAWARD"};   // the player leaves an endless battle
    static constexpr EventName<int, Value> CROSSLEVEL{"crossLevel"};        // the last wave is over: 1 won, 0 lost
    static constexpr EventName<int, Value> PVP_CROSSLEVEL{"crossLevelpvp"};
    static constexpr EventName<> FirstBattleOver{"FirstBattleOver"};
};

}   // namespace zenka
