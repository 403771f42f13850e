#include "game/player/uservo.h"

#include "game/tables/lists.h"

namespace zenka {

void UserVo::settaskList(std::string_view ids) { taskList = splitList(ids); }

}   // namespace zenka
