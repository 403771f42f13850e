// Who comes to a game server for the first time: what he is and has.
#include "server/game.h"

namespace zenka::server {

namespace {

constexpr int BAG_CELLS = 96;
constexpr double FIRST_GOLD = 1000;
constexpr int STAMINA = 200;

struct Owned {
    int id, count;
};
// Who has settled in: past the opening, with nearly everything open. The line-up is in the order of its places.
constexpr int LEVEL = 25, STAGE = 50, ALTAR = 12;   // the last: a grade of the star altar
constexpr int HEROES[] = {1003, 5, 4, 10, 6, 17, 13};
constexpr int RESERVE[] = {7, 22, 37, 43};
constexpr Owned ITEMS[] = {{1120032, 5},  {1900000, 30}, {1900001, 10},  {1900002, 2},  {1120149, 3},   {1120150, 1},
                           {1120006, 5},  {1120007, 5},  {1120050, 2},   {1120056, 50}, {1120055, 700}, {1120122, 40},
                           {1120010, 3},  {1120011, 5},  {1120121, 5},   {1120151, 3},  {1120145, 5},   {1120130, 5},
                           {1120109, 3},  {1120133, 10}, {1120137, 3},   {1120132, 5},  {1120113, 5},   {1120040, 3},
                           {1130006, 12}, {1130010, 8},  {1150001, 3},   {1050001, 10}, {1050002, 5},   {1050004, 5},
                           {1140001, 5},  {1140002, 5},  {1131003, 110}, {1130004, 45}, {1020101, 6},   {1020402, 3},
                           {1020501, 4},  {1030005, 20}, {1030020, 10}};
constexpr int SPARE_EQUIPMENT[] = {2110502, 2120501, 2130500, 2110600};

// As the list of names makes them: a family name, then one of hers.
std::string nameFor(int userId) {
    const auto& names = rows("randomName").list();
    const auto part = [&](std::size_t number, const char* column) {
        return names[number % names.size()][column].asText();
    };
    const auto number = static_cast<std::size_t>(userId);
    return part(number, "familyName") + part(number * 7, "womanName");
}

std::string finishedSteps() {
    std::string steps, last;
    for (const Value& each : rows("guiderList").list()) {
        const std::string step = each["step"].asText();
        if (step != last) steps += (steps.empty() ? "" : ",") + step;
        last = step;
    }
    return steps;
}

void settle(Player& player) {
    const Value info = player.info();
    const Value grown{{"expLevel", LEVEL},  {"userMoney", 800'000},         {"userZkMoney", 5000},
                      {"userCoupons", 500}, {"reputation", 2000},           {"vipName", "VIP1"},
                      {"huntInfo", STAGE},  {"guideStep", finishedSteps()}, {"pictureFlag", 0x7fffffff}};
    for (const auto& [name, value] : grown.map()) info.set(name, value);

    int place = 0;
    for (const int heroId : HEROES) {
        const Value hero = player.hero(player.recruit(heroId)["userHeroId"]);
        hero.set("fieldNum", ++place);
        hero.set("level", LEVEL - place / 2);
        // Weapon, hat, clothes, shoes and necklace of the rank that belongs to the level.
        const Value bag = player.bag();
        for (int slot = 1; slot <= 5; ++slot) {
            player.give(2'100'000 + slot * 10'000 + (place < 4 ? 500 : 400));
            bag.list().back().set("userHeroId", hero["id"]);
        }
    }
    for (const int heroId : RESERVE) player.hero(player.recruit(heroId)["userHeroId"]).set("level", LEVEL / 2);
    for (const auto& [id, count] : ITEMS) player.give(id, count);
    for (const int id : SPARE_EQUIPMENT) player.give(id);
    player.part("altar").set("reached", ALTAR);
}

}   // namespace

Value newPlayer(int userId, double now, bool settled) {
    const Value state{{"lastId", 100},
                      {"refilled", now},
                      {"born", now},
                      {"UserInfo",
                       {{"userId", userId},
                        {"userNickName", nameFor(userId)},
                        {"userAvatarImageUrl", "1003"},
                        {"expLevel", 1},
                        {"expValue", 0},
                        {"userMoney", FIRST_GOLD},
                        {"userZkMoney", 0},
                        {"userCoupons", 0},
                        {"userBuildValue", 0},
                        {"reputation", 0},
                        {"vipName", "VIP0"},
                        {"gridCount", BAG_CELLS},
                        {"buyOmoney", 0},
                        {"vipReward", 0},
                        {"starSoulCount", 0},
                        {"physicalStrength", STAMINA},
                        {"seeMonster", ""},
                        {"huntInfo", 0},
                        {"shakeJarCount", 0},
                        {"newCardStatus", 0},
                        {"guideStep", ""},
                        {"pictureFlag", 0}}},
                      {"HeroList", Value::List()},
                      {"heroSkillList", Value::List()},
                      {"UserPackageItemList", Value::List()}};
    Player player(state, now);
    if (settled) settle(player);
    return state;
}

}   // namespace zenka::server
