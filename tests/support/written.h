// Tests put the player's account as they need it. In the game only UserModel changes it.
#pragma once

#include "game/player/uservo.h"

namespace zenka {

inline UserVo& written(const UserVo* user) { return const_cast<UserVo&>(*user); }

}   // namespace zenka
