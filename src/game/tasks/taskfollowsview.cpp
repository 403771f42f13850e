#include "game/tasks/taskfollowsview.h"

#include "game/common/taskevents.h"
#include "game/common/usermevent.h"
#include "game/player/usermodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/ui/featurewindows.h"
#include "game/ui/selectbutton.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

class GetRewardPanel;

using namespace layout;

namespace {

enum TaskKind { MAIN = 1, BRANCH = 2, DAILY = 3 };
constexpr float WIDTH = 152, HEIGHT = 182, GAP = 10;
constexpr unsigned DONE = 0x00FF00, TOUCHED = 0xFFCC00, WAITS = 0xFF0000;
const TextStyle LINE{.size = 15}, TAB{.size = 16, .align = Align::CENTER};

const char* titleOf(int kind) {
    return kind == MAIN ? "mainTaskTitle" : kind == BRANCH ? "branchTaskTitle" : "dayTaskTitle";
}

}   // namespace

// A task

// clang-format off
const Layout ItemTaskFollowsView::LAYOUT{"classic", {
    quad(0, {0, 0, WIDTH, 20}).alpha(0),   // takes the finger between the words
    label({0, 0, 26}, LINE).as(&ItemTaskFollowsView::title_),
    label({26, 0, 126}, LINE).as(&ItemTaskFollowsView::name_),
    label({0, 20, WIDTH}, LINE).as(&ItemTaskFollowsView::wanted_),
    button("btnFastComplete", {0, 0}).as(&ItemTaskFollowsView::fast_).click(&ItemTaskFollowsView::onFastComplete),
}};
// clang-format on

ItemTaskFollowsView::ItemTaskFollowsView(TaskVo* task, int playerLevel) : task_(task) {
    LAYOUT.build(this);
    title_->setText(_lang(titleOf(task->task_type)));
    fast_->setScale(0.5f);
    updateTaskData(playerLevel);
    listen(this, Touch::EVENT, &ItemTaskFollowsView::onTouch);
}

void ItemTaskFollowsView::updateTaskData(int playerLevel) {
    const bool waits = task_->open_lv > playerLevel, done = !waits && task_->ifCanComplete;
    name_->setMarkup(task_->task_name + (done ? _lang("completeLabel") : ""));
    fast_->setVisible(task_->task_type == DAILY && !done);
    fast_->setX(name_->x() + name_->textWidth() + GAP);
    wanted_->setVisible(!done);
    wanted_->setMarkup("    " +
                       (waits ? HtmlText::format(_lang("task_lv_open", {{"lv", task_->open_lv}}), WAITS, LINE.size) +
                                    _lang("task_lv_opents")
                              : task_->target_desc + "(" + std::to_string(task_->finishTargetNum) + "/" +
                                    std::to_string(task_->target_num) + ")"));
    colour(colour_ = done ? DONE : WHITE);
}

void ItemTaskFollowsView::colour(unsigned colour) {
    title_->setColour(colour);
    name_->setColour(colour);
}

void ItemTaskFollowsView::onTouch(const Touch& touch) {
    const bool over = touch.phase != Touch::Phase::AWAY && touch.phase != Touch::Phase::ENDED;
    colour(over ? TOUCHED : colour_);
    if (tap_.follow(touch)) raiseUp(CLICK, *task_);
}

// The panel

// clang-format off
const Layout TaskFollowsView::LAYOUT{"classic", {
    image("taskBg", {0, 30}).as(&TaskFollowsView::ground_),
    control<SelectButton>({0, 0}, "classic", "taskBtn").as(&TaskFollowsView::tasks_),
    lang("nowTaskLabel", {0, 8, 92}, TAB).untouchable(),
    control<SelectButton>({152, -4}, "classic", "scaleBtn").as(&TaskFollowsView::fold_)
        .on(SelectButton::MOUSE_CLICK, &TaskFollowsView::onFold),
    control<ZenkaScroller>({20, 52}, WIDTH, HEIGHT).as(&TaskFollowsView::scroller_),
}};
// clang-format on

TaskFollowsView::TaskFollowsView() {
    LAYOUT.build(this);
    tasks_->setSeleted(true);
}

void TaskFollowsView::showTaskView(const TaskModel::Tasks& tasks, int playerLevel) {
    const auto list = make<BaseScrollPanel>();
    rows_.clear();
    float y = 0;
    for (const auto& task : tasks) {
        rows_.push_back(make<ItemTaskFollowsView>(task.get(), playerLevel));
        list->addChild(rows_.back())->setY(y);
        y += rows_.back()->height() + GAP;
    }
    scroller_->setSrc(list);
}

void TaskFollowsView::oneChangeItem(const TaskVo& task, int playerLevel) {
    for (const auto& row : rows_)
        if (row->taskVo() == &task) row->updateTaskData(playerLevel);
}

void TaskFollowsView::controlPanelVisible(bool visible) {
    ground_->setVisible(visible);
    scroller_->setVisible(visible);
    fold_->setSeleted(false);   // it answers the next tap, too
}

// What it follows

TaskFollowsMediator::TaskFollowsMediator() {
    listen(here, TaskEvent::CHECK_ALL_TASK, &TaskFollowsMediator::show);
    listen(here, TaskEvent::FINISH_TASK_SUCCESS, &TaskFollowsMediator::show);
    listen(everywhere, TaskDataEvent::TASK_STATE_COMPLETE_CHANGE, &TaskFollowsMediator::show);
    listen(everywhere, UserMEvent::USER_LV_UP, &TaskFollowsMediator::show);
    listen(everywhere, TaskDataEvent::TASK_STATE_COMPLETE_CHANGE_ONE, &TaskFollowsMediator::showOne);
    listen(view, ItemTaskFollowsView::CLICK, &TaskFollowsMediator::onClick);
    listen(view, ItemTaskFollowsView::FAST_COMPLETE, &TaskFollowsMediator::onFastComplete);
    show();
}

int TaskFollowsMediator::level() const { return userModel->userVo()->userLv; }

// What can be claimed, then the main road, the last task first, then its branches.
TaskModel::Tasks TaskFollowsMediator::followed() const {
    TaskModel::Tasks claimable, others;
    for (const auto& task : taskModel->getAllTaskList()) {
        if (task->task_type == DAILY) continue;
        if (task->ifCanComplete) claimable.push_back(task);
        else others.insert(task->task_type == MAIN ? others.begin() : others.end(), task);
    }
    claimable.insert(claimable.end(), others.begin(), others.end());
    return claimable;
}

void TaskFollowsMediator::onClick(TaskVo& task) { here->raise(TaskEvent::POPUP_TASK_PANEL, task); }
void TaskFollowsMediator::onFastComplete(TaskVo& task) {
    FeatureWindows::getInstance()->open<GetRewardPanel>({task.task_id});
}

}   // namespace zenka
