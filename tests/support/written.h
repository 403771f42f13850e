// Tests put the player's account and the tables' rows as they need them. In the game only UserModel changes the one, and
// only the reading of the tables writes the other.
#pragma once

#include "game/player/uservo.h"

namespace zenka {

template <class R> R& written(const R* record) { return const_cast<R&>(*record); }
template <class R> R& written(const Ref<const R>& row) { return written(row.get()); }

}   // namespace zenka
