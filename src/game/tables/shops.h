// Where players spend: recruiting, VIP levels and benefits, badges, share feeds.
#pragma once

#include "game/tables/attributes.h"

namespace zenka {

class RecruitVo : public Record {   // one of the three pools
public:
    int recruit_id = 0;
    int max_amass_count = 0;   // free draws that it keeps
    double money = NO_NUMBER, omoney = NO_NUMBER;
    double cd_time = NO_NUMBER;   // seconds between two free draws
    FIELDS(RecruitVo, Record, recruit_id, max_amass_count, money, omoney, cd_time)
};

class RecruitRewardVo : public Record {
public:
    int recruit_id = 0;
    int type = 0;
    std::string hero_id, item_id;
    int item_count = 0;
    int probability = 0;
    FIELDS(RecruitRewardVo, Record, recruit_id, type, hero_id, item_id, item_count, probability)
};

class RecruitSoulVo : public Record {   // the soul item of a hero in its first form
public:
    int hero_id = 0;
    std::string soul_id;
    int soul_count = 0;
    int state = 0;
    FIELDS(RecruitSoulVo, Record, hero_id, soul_id, soul_count, state)
};

class PubOldVo : public Record {
public:
    int level = 0;
    std::string hero_id;
    bool tagSuggest = false;
    int starsoul1 = 0, starsoul2 = 0, starsoul3 = 0;
    FIELDS(PubOldVo, Record, level, hero_id, tagSuggest, starsoul1, starsoul2, starsoul3)
};

class VipVo : public Record {
public:
    int vip_level = 0;
    std::string vip_name;
    double coin = NO_NUMBER;   // recharged in all to reach it
    std::string privilege;     // markup
    double money = 0;          // given once, with the items
    std::vector<std::string> itemArr, itemnumArr;
    void item_id(const std::string& list);
    void item_num(const std::string& list);
    FIELDS(VipVo, Record, vip_level, vip_name, coin, privilege, money, item_id, item_num)
};

class VipInfo : public Record {   // a benefit, and how much of it each grade has
public:
    int id = 0;
    int type = 0, comment = 0;
    int levelopen = 0;   // the player level from which it needs no VIP
    int vip0 = 0, vip1 = 0, vip2 = 0, vip3 = 0, vip4 = 0, vip5 = 0, vip6 = 0;
    int vip7 = 0, vip8 = 0, vip9 = 0, vip10 = 0, vip11 = 0, vip12 = 0;
    FIELDS(VipInfo, Record, id, type, comment, levelopen, vip0, vip1, vip2, vip3, vip4, vip5, vip6, vip7, vip8, vip9,
           vip10, vip11, vip12)
};

class GlintCofing : public Record {   // the badge of the social platform, as config.xml has it
public:
    int isopen = 0;
    std::string openglintUrl, xufeiglintUrl, openYaerglintUrl;   // to buy it, to renew it, to buy a year
    FIELDS(GlintCofing, Record, isopen, openglintUrl, xufeiglintUrl, openYaerglintUrl)
};

class GlintEveryDayVo : public Record {
public:
    int glintLevel = 0;
    std::string itemId;
    double money = NO_NUMBER;
    FIELDS(GlintEveryDayVo, Record, glintLevel, itemId, money)
};

class GlintYearsAndNewPlayerVo : public Record {
public:
    double years_money = NO_NUMBER, new_player_money = NO_NUMBER;
    FIELDS(GlintYearsAndNewPlayerVo, Record, years_money, new_player_money)
};

class GlintVo : public Record {
public:
    std::vector<Ref<GlintEveryDayVo>> GlintEveryDayVet;
    std::vector<Ref<GlintYearsAndNewPlayerVo>> GlintYearsAndNewPlayerVoVet;
};

class FeedVo : public Record {
public:
    std::string feed_id;
    double money = NO_NUMBER;   // for sharing it
    std::string title, img, msg;
    int multiple = 0;   // 1: as often as one likes, otherwise once a day
    FIELDS(FeedVo, Record, feed_id, money, title, img, msg, multiple)
};

}   // namespace zenka
