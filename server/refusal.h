// Ends a command that may not go on.
#pragma once

#include "game/common/refusal.h"

namespace zenka::server {

using enum Refusal::Code;

struct Refused {
    int code;
};

// Ends the command: the player gets the code, and nothing of what the command has changed.
[[noreturn]] inline void refuse(int code) { throw Refused{code}; }
inline void check(bool allowed, int code) {
    if (!allowed) refuse(code);
}

}   // namespace zenka::server
