// How a feature answers its commands. A file in handlers/ holds the functions and one table:
//
//     Value buy(Player& player, const Value& asked) {
//         player.pay(money::GOLD, item(asked["itemId"])["item_price"].asNumber());   // refuses if there is too little
//         return {{"item", player.give(asked["itemId"])}};
//     }
//     const Commands commands{{"market!buyMarketGoods", buy}};
//
// refuse(code) ends a command with an error code. What it has changed until then is as before.
#pragma once

#include "server/player.h"

#include <map>

namespace zenka::server {

// Who only looks at the player takes a const one.
using Command = std::function<Value(Player& player, const Value& asked)>;
using LoginPart = std::function<void(Player& player, const Value& reply)>;
struct Done {
    std::string_view command;
    const Value &asked, &reply;
};
using Afterwards = void (*)(Player& player, const Done& done);

constexpr int CLOCKS_APART = 2;    // seconds by which the player's may be ahead, so what he waits for is there sooner
int countIn(const Value& named);   // that a caller names; refuses what nobody has or does

struct Commands {
    Commands(std::initializer_list<std::pair<const std::string, Command>> commands);   // each has one answer
    static std::map<std::string, Command>& all();
};

// What a feature adds to the game login's reply.
struct AtLogin {
    explicit AtLogin(LoginPart part) { all().push_back(part); }
    static std::vector<LoginPart>& all();
};

// What a feature does whenever any command went well.
struct AfterCommand {
    explicit AfterCommand(Afterwards deed) { all().push_back(deed); }
    static std::vector<Afterwards>& all();
};

// What happens to a player every few seconds while he plays, whether he does something or not.
struct Meanwhile {
    using Deed = void (*)(Player& player);
    explicit Meanwhile(Deed deed) { all().push_back(deed); }
    static std::vector<Deed>& all();
};

}   // namespace zenka::server
