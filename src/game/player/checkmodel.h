// What many windows ask before they act: enough of something, room in the bag, a feature open. And the one place that
// gives the player what a server's reply rewards.
#pragma once

#include "game/common/usermevent.h"
#include "runtime/module/module.h"

namespace zenka {

class BackpackModel;
class BaseItemVo;
class EquipmentVo;
class HeroModel;
class HeroVo;
class UserModel;

class CheckModel : public Model {
public:
    enum TotemState { NOT_YET = 0, POINT = 1, GRADE = 2 };   // what the star altar's next step would be

    // The ids "-1", "-2" and "-3" are gold, premium currency and coupons.
    bool checkItemEnough(const std::string& id, double count) const;
    bool checkBuildLvEnough(int buildingType, int level) const;
    bool checkBackPackEnough(const std::vector<std::string>& itemIds) const;   // room for all of them
    bool checkItemCanSell(const BaseItemVo& item) const;

    // By its FunctionType, as text. Of the player, or of a friend.
    bool checkFunctionOpen(const std::string& id) const;
    bool checkFunctionOpen(const std::string& id, const std::vector<std::string>& friendTasks, int friendWave) const;
    std::string getOpenConditionDes(const std::string& id) const;

    bool checkEquipCanXianQian(const EquipmentVo& piece) const;   // it takes one more gem
    bool checkHeroCanXiangQian(const HeroVo& hero) const;
    TotemState checkTotemCanClick(int totemId) const;   // by the row that the altar has reached

    // The reply, or the part of it that holds the rewards. Both raise GET_ITEM with what came in. The second one is for
    // the seven-day gifts and the prestige merchant, whose replies call things otherwise.
    void insertItemToBag(const Value& reply);
    void insertItemToBag1(const Value& reply);

private:
    using Got = std::vector<GotItem>;
    struct Reward {
        const char* field;
        void (CheckModel::*apply)(const Value& value, Got& got);
    };
    static const Reward REWARDS[], OTHER_REWARDS[];
    void give(std::span<const Reward> rewards, const Value& reply, Got& got);

    void contribution(const Value& amount, Got& got);
    void money(const Value& amount, Got& got);
    void reputation(const Value& amount, Got& got);
    void userExp(const Value& amount, Got& got);
    void chip(const Value& amount, Got& got);
    void addHero(const Value& hero, Got& got);
    void souls(const Value& rows, Got& got);
    void physical(const Value& amount, Got& got);
    void zMoney(const Value& amount, Got& got);
    void coupons(const Value& amount, Got& got);
    void pets(const Value& pets, Got& got);
    void items(const Value& rows, Got& got);

    Inject<UserModel> userModel;
    Inject<BackpackModel> bagModel;
    Inject<HeroModel> heroModel;
};

}   // namespace zenka
