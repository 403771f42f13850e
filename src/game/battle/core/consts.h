// Numbers that the battle shares with its tables and with the server.
#pragma once

namespace zenka::battle {

struct Consts {
    enum { BATTLERESULTTYPE_LOST = 0, BATTLERESULTTYPE_WIN = 1 };
    enum { PHYSICAL = 1, MAGIC = 2 };   // damage
    enum { NO_BULLET, SIMPLE_BULLET, PARABOLA_BULLET, LIGHTNDOWN_BULLET, SUPERSTAR_BULLET };
    static constexpr double BULLETARRIVETDISTANCE = 10;   // pixels from its aim: it has hit
};

}   // namespace zenka::battle
