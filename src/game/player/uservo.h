// The player's account. Everybody reads it; UserModel keeps the one record and changes it.
#pragma once

#include "game/common/encoded.h"
#include "runtime/base/object.h"

namespace zenka {

class UserVo : public Object {
public:
    double userId = 0;
    std::string userName;
    std::string userPic;
    Encoded<int> userLv;
    Encoded<double> userExp;
    int vip = 0;   // 0 to 12
    int sexHero = 0;

    Encoded<double> userMenoy;      // gold
    Encoded<int> userZMenoy;        // premium currency, "元宝"
    Encoded<int> userScore;         // coupons, "银锭"
    Encoded<double> buyOZmoney;     // premium currency bought in total
    double dailyChargeOmoney = 0;   // bought today
    int userFame = 0;
    int userBonusStar = 0;                                         // star souls
    int userStarSoul1 = 0, userStarSoul2 = 0, userStarSoul3 = 0;   // blue, purple and gold souls
    int userPower = 0;
    int factionId = -1;   // the guild; -1: none
    unsigned factionContribution = 0;

    int bagGridCount = 0;
    int bagExtendCount = 0;   // cells beyond the 20 that everybody has

    // Stamina
    Encoded<int> physicalValue;
    Encoded<int> physicalMax;
    int buyPhisicalCount = 0;       // times bought today
    int physicalLeftTime = 0;       // milliseconds from physicalPointTime to the next refill
    double physicalPointTime = 0;   // by the server's clock

    double userLoginTime = 1;          // the server's clock, milliseconds since 1970; 1: not known yet
    double todayTotalLoginTime = -1;   // seconds played today; -1: not counted

    std::vector<std::string> taskList;        // finished ones
    void settaskList(std::string_view ids);   // "1,2,3"

    int onlineBoxCD = 0;       // seconds until the online gift box opens
    int onlineBoxTep = 0;      // its stage
    int vipReward = 0;         // the highest grade whose reward was claimed
    int newCardStatus = 0;     // 1: the new player's card was exchanged
    int freeXilianTimes = 3;   // free re-rolls of pets
    int infFightWaveId = 0;    // the best endless wave
    int isGlint = 0;           // above 0: holds the social platform's badge
    int glintLevel = 1;
};

}   // namespace zenka
