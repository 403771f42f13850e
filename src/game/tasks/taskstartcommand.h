// Joins the tasks to the rest of the game.
#pragma once

#include "runtime/module/module.h"

namespace zenka {

class EveryDayTaskModel;

class TaskStartCommand : public Command {
public:
    void run();

private:
    Inject<EveryDayTaskModel> everyDayTasks;   // counts from now on
};

}   // namespace zenka
