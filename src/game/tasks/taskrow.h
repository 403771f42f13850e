// A row of the task window: what is to be done, what it brings, and a button that either claims it or leads there.
#pragma once

#include "game/ui/itemicon.h"
#include "game/ui/layout.h"

namespace zenka {

class EveryDayTaskVO;
class TaskVo;

class TaskRow : public Display {
public:
    static constexpr float HEIGHT = 196;
    static constexpr EventName<> CLAIM{"getAward"};

protected:
    TaskRow();

    enum Look { TO_DO, CLAIMABLE, TOO_EARLY, CLAIMED };
    void show(Look look);
    void showCount(int done, int wanted);   // over the button, while there is something to count
    ItemIcon* addReward(const std::string& picture, const std::string& count);   // beside the others

    Label *name_ = nullptr, *wanted_ = nullptr;
    std::string link_;   // where the task is done

private:
    static const Layout LAYOUT;
    void onClaim() { raise(CLAIM); }
    void onGo();

    GpuReelButton *claim_ = nullptr, *go_ = nullptr;
    Label* count_ = nullptr;
    Display *toDo_ = nullptr, *done_ = nullptr, *claimed_ = nullptr, *rewards_ = nullptr;
};

class SingleTaskItem : public TaskRow {
public:
    SingleTaskItem(TaskVo* task, int playerLevel);
    TaskVo* data() const { return task_; }

private:
    void showItems(double factor);

    const Ref<TaskVo> task_;
};

class EveryDayTaskItemView : public TaskRow {
public:
    explicit EveryDayTaskItemView(EveryDayTaskVO* task);
    int id() const { return id_; }

private:
    const int id_;
};

}   // namespace zenka
