// Stand-ins for what lies below a feature in the game: the server calls and the player.
#pragma once

#include "runtime/base/value.h"
#include "runtime/module/module.h"

namespace zenka {

class Remote : public Object {
public:
    virtual void call(const char* command, const Value& arguments, Callback<const Value&> reply) = 0;
};

class PlayerModel : public Model {
public:
    int gold = 0;
};

}   // namespace zenka
