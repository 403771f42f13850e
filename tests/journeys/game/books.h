// What the client believes, held against what the server has written down: purse, bag, heroes and counters.
#pragma once

#include "runtime/display/display.h"
#include "server/localserver.h"

namespace zenka {

// A line for each difference, and for each number on the screen that is not the player's. None before he has come in.
std::vector<std::string> differences(server::LocalServer& server, const Display& screen);

}   // namespace zenka
