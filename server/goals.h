// What a command has done for tasks and activities, by the list that the client counts by, too.
#pragma once

#include "game/common/deeds.h"
#include "server/command.h"

namespace zenka::server {

int timesDone(Deed::Goal goal, int number, const Done& done);   // 0: it has nothing to do with that

}   // namespace zenka::server
