// What the player may use already: by a finished task, by the campaign, or by the VIP grade.
#pragma once

#include <string>
#include <vector>

namespace zenka {

struct OpenManager {
    static inline bool openManage = true;   // false: everything is open

    // The feature's number is a FunctionType, as text. Its row names a task, or else a stage to be passed.
    static bool checkOpen(const std::string& id, const std::vector<std::string>* finishedTasks, int passedStage = 0);
};

// Benefits of the VIP grades 0 to 12, by the number of their row. A benefit without a row is 0 for everybody.
struct VipHelp {
    static constexpr int PHYSICAL_PURCHASES = 2, PHYSICAL_MAX = 3;

    static int needVipGrade(int id, double value = 1);   // the lowest grade that has as much; 0 if none has
    static int levelRequirements(int id);                // the level that has it without VIP; -1: no such benefit
    static int getCurVipGradeValue(int id, int grade = 0);
};

}   // namespace zenka
