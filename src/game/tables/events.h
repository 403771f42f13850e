// Events for a time, the day's activity, sign-in gifts, the jar and the lottery.
// What a player has already taken is kept on copies of the rows: isGot, isBuy, progress, openStatus.
#pragma once

#include "game/tables/attributes.h"
#include "game/tables/gifts.h"

namespace zenka {

class BaseItemInfo;

class OpenServerInfo : public Record {
public:
    // 1 level rank, 2 arena rank, 3 campaign rank, 4 first elite kills, 5 level gifts, 6 recharged in all,
    // 7 invited friends, 8 first recharge, 9 first recharge of the day
    int activity_type = 0;
    std::string activity_name, activity_des;
    std::string start_time, end_time;
    FIELDS(OpenServerInfo, Record, activity_type, activity_name, activity_des, start_time, end_time)
};

class OpenServerRewardInfo : public Record {
public:
    int activity_type = 0;
    int reward_id = 0;
    int need_type = 0, need_value = 0;
    std::string reward_hero;
    std::string reward_item, reward_item_num;
    std::string reward_assets, reward_assets_num;   // for a hero, fish or pet the id instead of the amount
    bool isGot = false;
    FIELDS(OpenServerRewardInfo, Record, activity_type, reward_id, need_type, need_value, reward_hero, reward_item,
           reward_item_num, reward_assets, reward_assets_num)

    Gifts gifts() const;
    std::string rewardInfo() const;   // a line for each
};

class LimitGoodsInfo : public Record {
public:
    int id = 0;
    int type = 0;          // kind of reward
    std::string item_id;   // of an item, hero, fish or pet
    int item_count = 0;
    int need_level = 0;
    double old_price = NO_NUMBER, omoney = NO_NUMBER;
    bool isBuy = false;
    FIELDS(LimitGoodsInfo, Record, id, type, item_id, item_count, need_level, old_price, omoney)

    std::string itemId() const;   // of what is no item, its kind
    std::string itemName() const;
    std::string itemIco() const;
};

class ActivityVo : public Record {
public:
    int id = 0;
    int activity_id = 0;
    std::string activity_name;
    int activity_num = 0;     // times until it is done
    int activity_value = 0;   // points for each
    int activity_type = 0;
    std::string function_id;
    int progress = 0;
    FIELDS(ActivityVo, Record, id, activity_id, activity_name, activity_num, activity_value, activity_type, function_id)

    bool isComplete() const { return progress >= activity_num; }
    int addPoint() const { return progress * activity_value; }
};

class ActivityRewardVo : public Record {
public:
    int reward_id = 0;
    int need_activity_value = 0;
    std::string reward_item, reward_item_num;
    std::string reward_assets, reward_assets_num;
    FIELDS(ActivityRewardVo, Record, reward_id, need_activity_value, reward_item, reward_item_num, reward_assets,
           reward_assets_num)

    std::vector<std::string> rewardItemArr() const;
    std::string rewardInfo() const;
};

class GiftPackVo : public Record {
public:
    int packId = 0;   // kind of pack: 1 each day's, 2 VIP, 3 arena, 4 and 5 endless mode, 7 and 8 world bosses
    int packLv = 0;
    std::string items, itemsCount;
    std::string assets, assetsCount;
    bool isGot = false, isCanGet = false;
    FIELDS(GiftPackVo, Record, packId, packLv, items, itemsCount, assets, assetsCount)

    std::string packName() const;
    Gifts gifts() const;
};

class BreakJarAwardVO : public Record {
public:
    int id = 0;
    std::string name;
    std::string itemid = "0";   // an item, or ...
    double itemnum = 0;
    std::string other = "0";   // ... another kind of reward
    double othernum = 0;
    std::string color;
    int rate = 0;
    FIELDS(BreakJarAwardVO, Record, id, name, itemid, itemnum, other, othernum, color, rate)

    std::string awardItemId() const { return itemid == "0" ? other : itemid; }
    double awardItemCount() const { return itemnum == 0 ? othernum : itemnum; }
    void setAwardItemCount(double count);
    std::string itemIcon() const;
    std::string itemName() const;
};

class LotteryRankStepInfo : public Record {   // what the first five of one step get
public:
    int id = 0;
    int item_id1 = 0, item_id2 = 0, item_id3 = 0, item_id4 = 0, item_id5 = 0;
    int reward_count1 = 0, reward_count2 = 0, reward_count3 = 0, reward_count4 = 0, reward_count5 = 0;
    FIELDS(LotteryRankStepInfo, Record, id, item_id1, item_id2, item_id3, item_id4, item_id5, reward_count1,
           reward_count2, reward_count3, reward_count4, reward_count5)
};

class LotteryPrizeInfo : public Record {
public:
    int id = 0;
    int item_id = 0;
    int item_type = 0, luck_value = 0, rate = 0;
    FIELDS(LotteryPrizeInfo, Record, id, item_id, item_type, luck_value, rate)

    const BaseItemInfo* info() const;
};

class ActiveVo : public Record {
public:
    int active_id = 0;
    std::string active_name, start_time, end_time;
    int status = 0;
    FIELDS(ActiveVo, Record, active_id, active_name, start_time, end_time, status)
};

class ActiveRewardVo : public Record {
public:
    int active_id = 0, reward_id = 0;
    int need_type = 0, need_value = 0;
    std::string reward_item, reward_item_num;
    std::string reward_assets, reward_assets_num;
    bool isGot = false;
    FIELDS(ActiveRewardVo, Record, active_id, reward_id, need_type, need_value, reward_item, reward_item_num,
           reward_assets, reward_assets_num)

    Gifts gifts() const;
    std::string rewardInfo() const;
};

class OnlineBoxGiftVo : public Record {
public:
    int box_id = 0;
    int box_give_num = 0;
    std::string box_item_id;
    int box_giveitem_num = 0, box_give_money = 0, box_cdtime = 0;
    FIELDS(OnlineBoxGiftVo, Record, box_id, box_give_num, box_item_id, box_giveitem_num, box_give_money, box_cdtime)
};

class ActiveHallVo : public Record {
public:
    int active_id = 0;
    std::string active_name;
    int active_days = 0;
    std::string reward_days;
    int next_active_id = 0, last_active_id = 0;
    int openStatus = 1;   // 2: open, 3: the next one
    FIELDS(ActiveHallVo, Record, active_id, active_name, active_days, reward_days, next_active_id, last_active_id)
};

class ActiveHallRewardVo : public Record {
public:
    int active_id = 0, period_id = 0, reward_id = 0;
    int need_type = 0, need_value = 0;
    std::string reward_type, reward_item, reward_num;   // kind, id and count
    bool isGot = false;
    FIELDS(ActiveHallRewardVo, Record, active_id, period_id, reward_id, need_type, need_value, reward_type, reward_item,
           reward_num)

    Gifts gifts() const;
    std::string rewardInfo() const;
};

}   // namespace zenka
