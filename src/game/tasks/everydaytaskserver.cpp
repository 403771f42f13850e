#include "game/tasks/everydaytaskserver.h"

#include "game/common/taskevents.h"
#include "game/player/usermodel.h"
#include "game/remote/remotelist.h"

namespace zenka {

void EveryDayTaskServer::setState(State state) {
    state_ = state;
    everywhere->raise(state == CLAIMABLE ? TaskDataEvent::SHOW_TASK_FINISH_ICON
                      : state == LEFT    ? TaskDataEvent::SHOW_TASK_NO_FINISH_ICON
                                         : TaskDataEvent::HIDE_TASK_ALERT_ICON,
                      TaskDataEvent::DAILY);
}

void EveryDayTaskServer::submitTask(int taskId, const Callback<const Value&>& done) {
    remote->load(RemoteList::SYS_EVERY_DAY_TASK, {{"userId", userModel->userVo()->userId}, {"taskId", taskId}}, done);
}

}   // namespace zenka
