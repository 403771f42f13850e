// Numbers that the battle shares with its tables and with the server.
#pragma once

namespace zenka::battle {

struct Consts {
    enum { BATTLERESULTTYPE_LOST = 0, BATTLERESULTTYPE_WIN = 1 };
};

} // namespace zenka::battle
