// The star altar: the player lights one point after another with star stones, and each makes the heroes stronger. The lead
// hero has the first altar, every other one that of his stars. The game's start goes on when the first view is answered.
#pragma once

#include "game/common/iremote.h"
#include "game/player/herobonus.h"
#include "runtime/module/module.h"

#include <map>

namespace zenka {

class BackpackModel;
class CheckModel;
class UserModel;

class TotemVo : public Object {   // how far an altar has come
public:
    explicit TotemVo(int id) : id(id) {}
    const int id;   // the step that it has reached

    const TotemInfo* info() const;   // none if the tables lack it, as below
    const TotemSkillInfo* skillInfo() const;
};

class TotemModel : public Model, public ITotemBonus {
public:
    static constexpr int SHIELD = 1;   // the altar that every player has

    enum { UNKNOWN = -1 };
    int canClick = UNKNOWN;           // a CheckModel::TotemState: whether any altar can go on
    bool allUpdateComplete = false;   // the view has been answered

    const std::map<int, Ref<TotemVo>>& totemObj() const { return altars_; }                    // by the altar's number
    const std::map<int, Ref<const TotemInfo>>& totemAttributeObj() const { return totals_; }   // their attributes count

    void getDataFromSever();
    // isGradeUpRecrod: a step to the next grade. itemNeed: the stones that it costs.
    void sendStarUpgrade(const TotemVo& totemVo, int itemNeed, bool isGradeUpRecrod = false);
    const TotemInfo* getNearTotemInfo(int id) const;   // the step after this one; none at the altar's end

    double getTotemVoAttribute(int heroId, const std::string& attribute) const override;
    int reached(int starNumber) const override;

private:
    void getDataFromSeverOver(const Value& reply);
    void sendStarUpgradeOver(int altar, int point, int stones, bool gradeUp, const Value& reply);
    void addUp(int altar);

    std::map<int, Ref<TotemVo>> altars_;
    std::map<int, Ref<const TotemInfo>> totals_;

    Inject<IRemote> remote;
    Inject<UserModel> userModel;
    Inject<BackpackModel> bagModel;
};

// Finds out whether an altar can go on, whenever the stones or an altar have changed.
class TotemCheckCanClick : public Command {
public:
    void run();

private:
    Inject<TotemModel> totemModel;
    Inject<CheckModel> checkModel;
};

// After the login.
class GetTotemDataCommand : public Command {
public:
    void run() { totemModel->getDataFromSever(); }

private:
    Inject<TotemModel> totemModel;
};

}   // namespace zenka
