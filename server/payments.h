// What a player gets for real money. On this machine the channel's payment is a question that he answers with yes.
#pragma once

#include "server/player.h"

namespace zenka::server {

// Credits an offer of the list, and says what the chat tells him: "omoney", the ingots, his VIP grade.
std::string credit(Player& player, const Value& offerId);

}   // namespace zenka::server
