// Counts how far the player is in his tasks. Each type of task has its rule: some add up what is done, others look how
// things stand. It hears from all over the game when a type has to be looked at again.
#pragma once

#include "runtime/base/value.h"
#include "runtime/module/module.h"

#include <optional>

namespace zenka {

class BackpackModel;
class BaseItemVo;
class HeroModel;
class HuntingGroundModel;
class TaskModel;
class TaskVo;
class UserModel;

class ProcessMap : public Model {
public:
    ProcessMap();

    // All tasks of this type: so much more was done, with this item if one is meant.
    void check(int type, const std::string& relateId = "0", int amount = 0);
    void checkAll();   // as things stand, and tells the whole game

private:
    // How things stand, for the task's target
    struct Process {
        int type;
        int (ProcessMap::*count)(const std::string& target) const;
    };
    static const Process RECOUNTED[];

    void checkTask(TaskVo& task, const std::string& relateId, int amount);
    std::optional<int> progress(const TaskVo& task, const std::string& relateId, int amount) const;

    int heroesOfLevel(const std::string& target) const;
    int heroesOfType(const std::string& target) const;
    int buildingLevel(const std::string& target) const;
    int isLifeTreeOfLevel(const std::string& target) const;
    int ofItem(const std::string& target) const;
    int itemsOfQuality(const std::string& target) const;
    int gemsOfLevel(const std::string& target) const;
    int equipmentOfLevel(const std::string& target) const;
    int wornEquipment(const std::string& target) const;
    int gold(const std::string& target) const;
    int friends(const std::string& target) const;
    int monsters(const std::string& target) const;
    int isStagePassed(const std::string& target) const;
    int wavesBehind(const std::string& target) const;

    void onEvent(int type, int amount) { check(type, "0", amount); }
    void onItemUsed(const BaseItemVo& item);
    void onReply(int type, const std::string& field, const Value& reply);

    Inject<TaskModel> taskModel;
    Inject<UserModel> userModel;
    Inject<HeroModel> heroModel;
    Inject<BackpackModel> backpackModel;
    Inject<HuntingGroundModel> huntingGroundModel;
};

}   // namespace zenka
