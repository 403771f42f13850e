// A gift for staying: a box that opens after some minutes in the game, a few times a day. The player panel counts the time
// down, claims the box here and books what it holds.
#pragma once

#include "game/player/basemodel.h"

namespace zenka {

class OnlineBoxModel : public BaseModel {
public:
    void getOnlineGift();

private:
    void onGift(const Value& reply);
};

}   // namespace zenka
