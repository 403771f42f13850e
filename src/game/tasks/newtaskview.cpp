#include "game/tasks/newtaskview.h"

#include "game/common/taskevents.h"
#include "game/player/usermodel.h"
#include "game/tasks/everydaytaskmodel.h"
#include "game/tasks/everydaytaskserver.h"
#include "game/tasks/taskrow.h"
#include "game/ui/featurewindows.h"
#include "game/ui/selectbutton.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

using namespace layout;

// clang-format off
const Layout NewTaskView::LAYOUT{"new_task_gpu_ui", {
    control<SelectButton>({34, 22}, "new_task_gpu_ui", "taskButton").named("taskButton").as(&NewTaskView::taskTab_)
        .on(SelectButton::MOUSE_CLICK, &NewTaskView::onTab, true),
    control<SelectButton>({210, 22}, "new_task_gpu_ui", "everyDayTaskButton").named("everyDayTaskButton")
        .as(&NewTaskView::dailyTab_)
        .on(SelectButton::MOUSE_CLICK, &NewTaskView::onTab, false),
    control<ZenkaScroller>({32, 78}, 897.f, 475.f).as(&NewTaskView::scroller_),
    text("任务都做完了，明天再来看看。", {32, 290, 897}, {.size = 22, .colour = 0xb8d0cc, .align = Align::CENTER})
        .as(&NewTaskView::nothing_).hidden(),
}};
// clang-format on

void NewTaskView::$createChildren() {
    build(LAYOUT);
    scroller_->vPageSize = TaskRow::HEIGHT;
    changeShowType(true);
}

void NewTaskView::onTab(bool tasks) {
    changeShowType(tasks);
    raise(CHANGE);
}

void NewTaskView::changeShowType(bool tasks) {
    isTask_ = tasks;
    taskTab_->setSeleted(tasks);
    dailyTab_->setSeleted(!tasks);
    scroller_->goToVPage(0, false);
}

void NewTaskView::ShowTaskItems(const TaskModel::Tasks& tasks, int playerLevel) {
    std::vector<Ref<TaskRow>> rows;
    for (const auto& task : tasks) {
        rows.push_back(make<SingleTaskItem>(task.get(), playerLevel));
        listenWith(rows.back(), TaskRow::CLAIM, boundFor<>(bind(&NewTaskView::onClaim, task.get())), false, {});
    }
    showRows(rows);
}

void NewTaskView::showEveryDayTaskItems(const std::vector<Ref<EveryDayTaskVO>>& tasks) {
    std::vector<Ref<TaskRow>> rows;
    for (const auto& task : tasks) {
        rows.push_back(make<EveryDayTaskItemView>(task.get()));
        listenWith(rows.back(), TaskRow::CLAIM, boundFor<>(bind(&NewTaskView::onDailyClaim, task->task_id())), false,
                   {});
    }
    showRows(rows);
}

void NewTaskView::showRows(const std::vector<Ref<TaskRow>>& rows) {
    const auto list = make<List>(TaskRow::HEIGHT);
    for (const auto& row : rows) list->add(row);
    scroller_->setSrc(list);
    nothing_->setVisible(rows.empty());
}

// Between the window and the models

void NewTaskViewMediator::onResourceLoaded() {
    listen(view, NewTaskView::CHANGE, &NewTaskViewMediator::show);
    listen(view, NewTaskView::REQUEST_GET_AWARD, &NewTaskViewMediator::onClaim);
    listen(view, NewTaskView::REQUEST_DAILY_AWARD, &NewTaskViewMediator::onDailyClaim);
    listen(everywhere, TaskEvent::FINISH_TASK_BUILD, &NewTaskViewMediator::onTaskChange);
    // The arena lies above this window, and midnight brings others.
    listen(everywhere, TaskDataEvent::TASK_STATE_COMPLETE_CHANGE, &NewTaskViewMediator::onTaskChange);
    listen(everyDayTasks, EveryDayTaskModel::CHANGE, &NewTaskViewMediator::onDailyChange);
    // The sign in the town may have meant a task of the day.
    const bool paysDaily = everyDayState->state() == EveryDayTaskServer::CLAIMABLE;
    view->changeShowType(!paysDaily || std::ranges::any_of(taskModel->getAllTaskList(), &TaskVo::ifCanComplete));
    show();
}

void NewTaskViewMediator::show() {
    if (view->isTask())
        view->ShowTaskItems(taskModel->getTaskListByType(taskModel->mainTask()), userModel->userVo()->userLv);
    else view->showEveryDayTaskItems(everyDayTasks->getTaskList());
}

void NewTaskViewMediator::onClaim(TaskVo& task) { here->raise(TaskEvent::FINISH_TASK, task, ""); }
void NewTaskViewMediator::onDailyClaim(int id) { everyDayTasks->submitTask(id); }

void NewTaskStartCommand::run() {
    context->mediate<NewTaskViewMediator>();
    FeatureWindows::getInstance()->add<NewTaskView>();
}

}   // namespace zenka
