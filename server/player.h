// What the server knows of one player on one game server, and how commands change it. All of it is one value that is
// written down after each command: the same fields that the game login sends, and a part for each feature.
#pragma once

#include "game/common/itemid.h"
#include "game/common/itemtype.h"
#include "server/refusal.h"
#include "server/tables.h"

#include <functional>

namespace zenka::server {

// Names of the login's fields that hold what can be paid.
namespace money {
inline constexpr std::string_view GOLD = "userMoney", INGOTS = "userZkMoney", SILVER = "userCoupons",
                                  FAME = "reputation", STAMINA = "physicalStrength", STAR_SOULS = "starSoulCount";
}

class Player;

// The others who play on the same game server, for commands in which people meet.
class Neighbours {
public:
    virtual std::vector<int> ids() const = 0;          // of all who have ever played here, himself too
    virtual const Player look(int userId) const = 0;   // as he stands
    virtual void visit(int userId, std::function<void(Player& other)> deed) = 0;   // once the command has gone well

protected:
    ~Neighbours() = default;
};

class Player {
public:
    Player(Value state, double now, Neighbours* neighbours = nullptr)
        : state_(std::move(state)), now_(now), neighbours_(neighbours) {}

    Neighbours& neighbours() const { return *neighbours_; }   // within a command

    const Value& state() const { return state_; }
    double now() const { return now_; }        // seconds since 1970
    double until(const Value& moment) const;   // whole seconds; 0 when it has come, or if there is none
    int day() const;                           // changes at the player's midnight
    int id() const { return info()["userId"].asInt(); }
    int level() const { return info()["expLevel"].asInt(); }
    int vip() const;

    // His own, not copies: who writes into them takes a Player&. To fill in what he has from the start is no change.
    Value info() const { return state_["UserInfo"]; }   // name, level, what he owns
    Value heroes() const { return state_["HeroList"]; }
    Value bag() const { return state_["UserPackageItemList"]; }
    Value part(std::string_view feature) const;    // a feature's own map, empty at first
    Value today(std::string_view feature) const;   // the same, but empty again each morning

    // Each refuses if there is too little. part("spent") has the gold and ingots of the last days, by day().
    void pay(std::string_view kind, double amount);
    void take(const Value& itemId, int count = 1);
    // An action that costs things: those in the bag go first, ingots for what is missing. Never more ingots than the
    // player has agreed to; holders of the platform's badge pay less. The reply says what was paid, and the client books
    // that.
    void payFor(const Value& itemId, int count, const Value& asked, const Value& reply);
    void buy(double ingots, const Value& asked, const Value& reply);   // what has its price in ingots alone

    void earn(std::string_view kind, double amount);
    int count(const Value& itemId) const;
    // The bag's row, as replies name what was given. What has no room goes by letter afterwards (room.h).
    Value give(const Value& itemId, int count = 1);
    Value filled() const { return filled_; }            // the bag's rows that this command has begun
    Value recruit(const Value& heroId, int star = 0);   // heroId, userHeroId, starLevel
    Value adopt(const Value& petId);                    // a pet, as replies have it
    bool hasRecruited(const Value& heroId) const;       // in whatever form he is now
    Value hero(const Value& userHeroId) const;          // refuses if he has none
    Value piece(const Value& userPackageId) const;      // a bag's row; the same
    void learn(double experience);                      // the player's own, with his next levels
    void train(const Value& hero, double experience);

    // A row of parallel lists, as reward tables have them, in the form that the client's reward window reads:
    // kinds 1 gold, 2 silver, 3 fairy chips, 4 experience, 5 fame, 9 a hero, 10 stamina, 11 ingots, 13 a pet; 0 an item.
    void reward(const Value& reply, int kind, const Value& itemId, double amount);
    // All that a row promises in reward_item, reward_assets and the columns with their counts.
    void rewardAll(const Value& reply, const Value& row);

    int newId();   // for a hero, a bag row ...

private:
    Value bagRow(const Value& itemId) const;
    void noteSpent(std::string_view kind, double amount);

    const Value state_;
    const double now_;
    Neighbours* const neighbours_;
    const Value filled_ = Value::List();
};

Value mapIn(const Value& map, std::string_view name);   // the one of that name within it, empty at first
int vipBenefit(int benefit, int grade);                 // of s_vip_benefit
Value firstForm(Value heroId);                          // the one that he was recruited in
Value skillOf(const Value& heroId);                     // his big skill, as replies name a new one
int mostStamina(const Player& player);
void refillStamina(Player& player);          // with what has come back until now
double untilStamina(const Player& player);   // seconds until there is more of it
// Each reply says when its command was done, and what stamina was left then: it may be heard much later.
void tellStanding(const Player& player, const Value& reply);

}   // namespace zenka::server
