// What happens to the player's tasks: the state that windows and the town's task button show, the wishes of the task
// windows, and the server's answers.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

class TaskVo;

// Raised everywhere
struct TaskDataEvent : MyEvent {
    static constexpr EventName<TaskVo*> TASK_STATE_COMPLETE_CHANGE{
        "task_data_task_state_complete_change"};   // or none: many
    static constexpr EventName<TaskVo> TASK_STATE_COMPLETE_CHANGE_ONE{"task_data_task_state_complete_change_one"};

    enum Tasks { MAIN = 0, DAILY = 1 };                                                       // whose mark changes
    static constexpr EventName<Tasks> SHOW_TASK_FINISH_ICON{"show_task_finish_icon"};         // one can be claimed
    static constexpr EventName<Tasks> SHOW_TASK_NO_FINISH_ICON{"show_task_no_finish_icon"};   // some are left
    static constexpr EventName<Tasks> HIDE_TASK_ALERT_ICON{"hide_task_alert_icon"};
    static constexpr EventName<std::string> SHOW_CURRENT_TASK_NAME{"show_current_task_name"};
};

// Raised within the main module, but for FINISH_TASK_BUILD
struct TaskEvent : MyEvent {
    static constexpr EventName<> CHECK_ALL_TASK{"CHECK_ALL_TASK"};
    static constexpr EventName<TaskVo&, std::string> FINISH_TASK{
        "FINISH_TASK"};   // with the item that finishes it, or ""
    static constexpr EventName<TaskVo> FINISH_TASK_SUCCESS{"FINISH_TASK_SUCCESS"};
    static constexpr EventName<std::string> FINISH_TASK_BUILD{
        "FINISH_TASK_Build"};   // the finished task's id; everywhere
    static constexpr EventName<TaskVo&> UPDATE_TASK_REWATD{"UPDATE_TASK_REWATD"};   // asks for a better reward
    static constexpr EventName<TaskVo&> POPUP_TASK_PANEL{"POPUP_TASK_PANEL"};
};

// The server's replies. Raised everywhere
struct TaskServiceEvent : MyEvent {
    static constexpr EventName<Value> GET_TASK_LIST_CALL_BACK{"task_service_get_task_list_call_back"};
    static constexpr EventName<Value, TaskVo&> COMPLETE_TASK_CALL_BACK{"task_service_complete_task_call_back"};
    static constexpr EventName<Value, TaskVo&> UPDATETASKREWARD_BACK{"UPDATETASKREWARD_BACK"};
    static constexpr EventName<Value> NEXT_TASKS{"next_tasks"};   // the player's new level has brought some
};

}   // namespace zenka
