// Neighbours who are always there, whoever else plays: they let themselves be befriended, answer what one says to them,
// and give back what they get. Their ids are below those of the strangers whom one only fights.
#pragma once

#include "server/player.h"

namespace zenka::server {

std::vector<int> people();
bool isOneOfThem(int userId);
Player person(int userId, int level);                        // about as strong as a player of this level
std::string hello(int userId);                               // when somebody has made him a friend
std::string thanks(int userId);                              // for stamina
std::string answerOf(int userId, const std::string& line);   // in a private talk; the same line, the same answer
const char* nameOf(int userId);

}   // namespace zenka::server
