// The guilds of a game server: some with members who are always there, others founded by players. They live on by
// themselves: members come and go, write, burn incense and take seats at the altar.
#pragma once

#include "server/common.h"
#include "server/player.h"

namespace zenka::server {

enum Position { PRESIDENT = 1, VICE_PRESIDENT = 2, ELITE = 3, MEMBER = 4 };
enum GuildBuilding { THE_GUILD = 0, ALTAR = 1, STATUE = 2 };
enum GuildLog { INCENSE_LOG = 0, DEED_LOG = 1, LEVEL_LOG = 2 };
constexpr std::size_t SEATS = 5;   // at the altar

Value guilds();                        // by their id
Value guildOf(const Player& player);   // nothing: he is in none
Value found(const Player& player, const std::string& name);
void disband(const Value& guild);

Value memberOf(const Value& guild, const Value& userId);   // nothing: he is not one
Value memberFrom(const Player& player);                    // as others see him
void join(const Value& guild, const Value& member);
void leave(const Value& guild, const Value& userId);
int mostMembers(const Value& guild);
bool isRealPlayer(const Value& userId);

double applicationOf(const Player& player, const Value& guild);   // when he has asked to join; 0: not at all
void apply(const Player& player, const Value& guild);
void withdraw(const Value& userId, const Value& guild);   // whatever becomes of it

void log(const Value& guild, int type, const Value& member, std::initializer_list<Value> values, double now);
// A building's experience, with the levels that it brings. True for the guild itself if its level has risen.
void build(const Value& guild, int building, int experience, double now);
void announce(const Value& guild, int deed, const Value& member, const std::string& what,
              const std::string& name = "");                                   // to its players
void say(const Value& guild, const Value& member, const std::string& words);   // in its chat
void sitDown(const Value& guild, const Value& member, double now);             // the fifth seals the demon
void owe(const Value& member, int exp);   // for one seat; he may have had another one since yesterday
void goOn(const Value& guild, double now);

}   // namespace zenka::server
