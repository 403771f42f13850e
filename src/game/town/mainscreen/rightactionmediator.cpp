/*
 * Turns clicks in the right column into windows, and task events into the sign over the task
 * button. Two states are kept, one for the daily tasks and one for the others; setState stores the
 * one that changed and then shows both as a single sign. It also serves the guide: it answers
 * where a feature's button stands, and lets the view mark the task button when the guide has come
 * to it. The listeners have to be in place before the constructor asks the task model to report.
 */
#include "game/town/mainscreen/rightactionmediator.h"

#include "game/common/firstguiderevent.h"
#include "game/common/functiontype.h"
#include "game/common/gameclock.h"
#include "game/common/guiderevent.h"
#include "game/player/checkmodel.h"
#include "game/player/guidermodel.h"
#include "game/tasks/everydaytaskserver.h"
#include "game/tasks/taskmodel.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

class ActiveCenterView;
class ArenaView;
class FubenView;
class NewTaskView;

namespace {
constexpr const char* TASK = "RightActionUI.newBtn_btnHunt";   // the guide's name of the button
constexpr float FLYING_EDGE = 20;                              // a flying icon is so much larger, on each side
}   // namespace

// The header declares the injected models before eTaskState, so everyDayTasks is ready when it is
// read here. The other tasks start at NOTHING until an event tells more.
RightActionMediator::RightActionMediator() : eTaskState(everyDayTasks->state()) {
    listen(ui->newBtn_btnTask, GpuReelButton::MOUSE_CLICK, &RightActionMediator::onTask);
    listen(ui->newBtn_btnActive, GpuReelButton::MOUSE_CLICK, &RightActionMediator::onActive);
    listen(ui->newBtn_btnFuben, GpuReelButton::MOUSE_CLICK, &RightActionMediator::onDungeons);
    listen(ui->newBtn_btnJingjichang, GpuReelButton::MOUSE_CLICK, &RightActionMediator::onArena);

    listen(everywhere, TaskDataEvent::SHOW_TASK_FINISH_ICON, &RightActionMediator::onClaimable);
    listen(everywhere, TaskDataEvent::SHOW_TASK_NO_FINISH_ICON, &RightActionMediator::onOpen);
    listen(everywhere, TaskDataEvent::HIDE_TASK_ALERT_ICON, &RightActionMediator::onNothing);
    listen(everywhere, FirstGuiderEvent::FIND_FUNCTION_BUTTON_POS, &RightActionMediator::tellPlace);
    listen(everywhere, GuiderEvent::ADD_TIP_CLICK, &RightActionMediator::pointAtButton);

    // Must follow the listen calls, or an event raised from it would find nobody here.
    taskModel->completeTaskList();   // the tasks may have come while the town was on its way
    gameClock()->after(0.09, bind(&RightActionMediator::checkGuider));
}

// What can be claimed counts more than what is left to do.
void RightActionMediator::setState(TaskDataEvent::Tasks tasks, int state) {
    (tasks == TaskDataEvent::DAILY ? eTaskState : taskState) = state;
    // The sign goes only when both kinds have nothing. If the daily tasks are done with but others
    // are still open, it stays.
    if (taskState == NOTHING && eTaskState == NOTHING) return ui->newBtn_btnTask->hideTip();
    const bool claimable = taskState == CLAIMABLE || eTaskState == CLAIMABLE;
    // Translated by name, because the numbers differ: CLAIMABLE is 1 as a TaskState but 2 as a
    // Tip, and OPEN the other way round.
    ui->newBtn_btnTask->showTip(claimable ? OneKeyTaskButton::CLAIMABLE : OneKeyTaskButton::OPEN);
}

// Buttons. While the guide points at something in the town, the first two wait.

void RightActionMediator::onTask() {
    if (GuiderModel::MainGoundGuidering) return;
    // If the guide was waiting for this very click, it moves on a step and its mark is taken away
    // before the window opens.
    if (guiderModel->checkCurrentGuiderCode(TASK)) {
        GuiderModel::nextFlag();
        view->removeGuiderMC();
    }
    FeatureWindows::getInstance()->open<NewTaskView>();
}

void RightActionMediator::onActive() {
    if (!GuiderModel::MainGoundGuidering) FeatureWindows::getInstance()->open<ActiveCenterView>();
}

void RightActionMediator::onDungeons() { FeatureWindows::getInstance()->open<FubenView>(); }

void RightActionMediator::onArena() {
    const std::string id = std::to_string(FunctionType::JING_JI_CHANG);
    // A closed arena tells the player the condition for opening it, and no window comes.
    if (!checkModel->checkFunctionOpen(id)) return tell(checkModel->getOpenConditionDes(id));
    FeatureWindows::getInstance()->open<ArenaView>();
}

// The guide

void RightActionMediator::tellPlace(int id) {
    const std::pair<int, const Display*> buttons[] = {{FunctionType::REN_WU, ui->newBtn_btnTask},
                                                      {FunctionType::HUO_DONG, ui->newBtn_btnActive},
                                                      {FunctionType::FU_BEN, ui->newBtn_btnFuben},
                                                      {FunctionType::JING_JI_CHANG, ui->newBtn_btnJingjichang}};
    // An id that is not in the table gets no answer. With the view at 800, 100 and a button at 0,
    // 90 the answer is 780, 170. The offset of ui within the view is left out, so folding does not
    // change the answer.
    for (const auto& [feature, button] : buttons)
        if (feature == id)
            everywhere->raise(FirstGuiderEvent::RETURN_FUNCTION_BUTTON_POS,
                              {view->x() + button->x() - FLYING_EDGE, view->y() + button->y() - FLYING_EDGE});
}

void RightActionMediator::checkGuider() { guiderModel->checkGuiderPoint(); }

void RightActionMediator::pointAtButton() {
    if (guiderModel->checkCurrentGuiderCode(TASK)) view->addGuiderMc(ui->newBtn_btnTask);
}

}   // namespace zenka
