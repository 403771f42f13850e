// What leads a player through the game: tasks, the guide's steps, stories, and when features open.
#pragma once

#include "game/tables/attributes.h"

namespace zenka {

// A task. The model of tasks has a copy of those that the player has, with how far he has come.
class TaskVo : public Record {
public:
    static constexpr int updateRewardtoplimit = 5;   // promotions of one task's reward

    std::string task_id, task_name;
    int task_type = 0;     // 1 main, 2 branch, 3 daily
    int target_type = 0;   // the rule that counts
    std::string target;
    int target_num = 0;
    std::string target_desc;
    int open_lv = 0;
    double money = NO_NUMBER, exp = NO_NUMBER;
    std::string item_ps, eq_ps, box_ps;   // empty, or JSON: how many of each id
    std::string show_desc, jump_guide, task_desc, next_task_ids;
    int guid_flag = 0;
    int finishTargetNum = 0;
    bool ifCanComplete = false;
    int updateRewardCount = 0;   // each doubles the reward
    FIELDS(TaskVo, Record, task_id, task_name, task_type, target_type, target, target_num, target_desc, open_lv, money,
           exp, item_ps, eq_ps, box_ps, show_desc, jump_guide, task_desc, next_task_ids, guid_flag)
};

class UpdateTaskRewardVo : public Record {
public:
    int update_count = 0;   // the how-manieth promotion
    int item_id = 0, item_num = 0;
    FIELDS(UpdateTaskRewardVo, Record, update_count, item_id, item_num)
};

// One step of the guide.
class GuiderInfo : public Record {
public:
    std::string flag;   // its number
    int step = 0;       // the group that it belongs to
    std::string guider_name;
    std::string task_id;
    std::string function_id;   // the feature whose opening starts it
    std::string code;          // what to do ...
    std::string param;         // ... and with what: JSON
    Value paraObj;

    void importObj(const Value& row);
    void setParam(const std::string& json);   // an error that names the step if it is none
};

class StoryTriggeInfo : public Record {
public:
    int id = 0;
    int type = 0;   // 1: the player has reached the level "value"
    Value value;
    int dialogId = 0;
    FIELDS(StoryTriggeInfo, Record, id, type, value, dialogId)
};

class DialogInfo : public Record {   // one line of a dialogue
public:
    int dialogId = 0, stepId = 0;
    std::string roleName, uiName, language, movieName;
    FIELDS(DialogInfo, Record, dialogId, stepId, roleName, uiName, language, movieName)
};

// When a feature or building opens.
class OpenListInfo : public Record {
public:
    std::string id, comment;
    int levelId = 0;      // the campaign stage that opens it
    std::string taskId;   // the task that does, if it is not "0"
    int type = 0;         // 1: a building of the town
    int belongs = 0;      // whose button is marked as new; 0: its own

    void importData(const Value& row);
};

class RandomNameInfo : public Record {
public:
    int id = 0;
    std::string familyName, manName, womanName;
    FIELDS(RandomNameInfo, Record, id, familyName, manName, womanName)
};

}   // namespace zenka
