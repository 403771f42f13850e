// A small task of each day: do something so many times.
#pragma once

#include "runtime/base/object.h"
#include "runtime/base/value.h"

namespace zenka {

class EveryDayTaskVO : public Object {
public:
    explicit EveryDayTaskVO(const Value& row) : row_(row) {}

    int task_id() const { return row_["task_id"].asInt(); }
    std::string task_name() const { return row_["task_name"].asText(); }   // markup, like the next one
    std::string task_desc() const { return row_["task_desc"].asText(); }
    int event_type() const { return row_["event_type"].asInt(); }     // what has to be done ...
    int operate_num() const { return row_["operate_num"].asInt(); }   // ... and how often
    int reward_user_exp() const { return row_["reward_user_exp"].asInt(); }
    std::string jump_guide() const { return row_["jump_guide"].asText(); }

    int progress() const { return progress_; }   // counts on beyond the target
    void setProgress(int progress) {
        if (progress != progress_ && progress >= operate_num()) isComplete = true;
        progress_ = progress;
    }
    bool isComplete = false;   // it has been done ...
    bool completed = false;    // ... and its reward was claimed

private:
    const Value row_;
    int progress_ = 0;
};

}   // namespace zenka
