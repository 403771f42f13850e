// What harvests and the cat pay in, by the server's numbers. Any other number of a harvest is an item's id.
#pragma once

namespace zenka {

class UserModel;

struct FarmReward {
    enum : int { GOLD = 1, COUPONS = 2, INGOTS = 11 };
    static bool book(UserModel& user, int type, int count);   // false if it is none of these
};

}   // namespace zenka
