// Which picture guides the player has seen: a bit for each, which the server keeps.
#pragma once

#include "game/player/basemodel.h"

namespace zenka {

class ImageGuiderModel : public BaseModel {
public:
    void updateFlag(unsigned seen) { seen_ = seen; }
    bool checkOpen(int id) const;                      // true: nothing to show, as for -1
    void startGuider(int id);                          // shows it unless it was seen: what a window's mediator calls
    void reauestMark(int id);                          // it was seen to its end
    std::vector<std::string> pictures(int id) const;   // their addresses

private:
    void onMarked(int id) { seen_ |= bitOf(id); }
    static unsigned bitOf(int id) { return 1u << (id % 32); }

    unsigned seen_ = 0;
};

}   // namespace zenka
