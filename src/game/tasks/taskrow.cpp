/*
 * Builds a task row from the layout table and fills it once, in the constructor of one of the two
 * kinds of row. The base constructor runs first and builds the layout that sets the widget
 * pointers, so the derived constructors can write to them straight away. Each then sets the texts
 * and the link, picks a Look, and adds the rewards from left to right. Afterwards the row only
 * reacts to its buttons: claiming raises CLAIM for whoever listens, and the other button jumps
 * along link_.
 */
#include "game/tasks/taskrow.h"

#include "game/campaign/jumpconnection.h"
#include "game/common/zenkaconfig.h"
#include "game/resources/htmltext.h"
#include "game/resources/paster.h"
#include "game/tables/guide.h"
#include "game/tables/staticinfomanager.h"
#include "game/tasks/everydaytaskvo.h"
#include "runtime/base/errors.h"
#include "runtime/files/json.h"

namespace zenka {

using namespace layout;

namespace {

constexpr int MAIN_TASK = 1, BRANCH_TASK = 2;
constexpr float REWARD_PITCH = 92;
const TextStyle NAME{.size = 22}, HEADING{.size = 20, .colour = 0xffd783}, WANTED{.size = 20};

}   // namespace

// clang-format off
const Layout TaskRow::LAYOUT{"new_task_gpu_ui", {
    image("SingleTaskBg", {8, 0}),
    clip("newTaskTip", {20, -4}).as(&TaskRow::toDo_),
    clip("newTaskFinishTip", {20, -4}).as(&TaskRow::done_),
    label({68, 8, 780}, NAME).as(&TaskRow::name_),
    text("任务要求：", {30, 54, 110}, HEADING),
    label({132, 54, 730}, WANTED).as(&TaskRow::wanted_),
    text("任务奖励：", {30, 122, 110}, HEADING),
    group({132, 92}, {}).as(&TaskRow::rewards_),
    label({706, 54, 156}, {.size = 20, .align = Align::CENTER}).named("count").as(&TaskRow::count_),
    button("JumpButton", {706, 86}).as(&TaskRow::go_).click(&TaskRow::onGo),
    button("TaskAwardBtn", {706, 86}).as(&TaskRow::claim_).click(&TaskRow::onClaim),
    image("GettedAward", {710, 74}).as(&TaskRow::claimed_),
}};
// clang-format on

TaskRow::TaskRow() { LAYOUT.build(this); }

// Set link_ before calling this, because the go button stays hidden while the link is empty.
// TOO_EARLY keeps the to-do mark and shows the claim button disabled, so the player sees that only
// his level is lacking.
void TaskRow::show(Look look) {
    toDo_->setVisible(look == TO_DO || look == TOO_EARLY);
    done_->setVisible(look == CLAIMABLE);
    claimed_->setVisible(look == CLAIMED);
    claim_->setVisible(look == CLAIMABLE || look == TOO_EARLY);
    claim_->setEnabled(look == CLAIMABLE);
    go_->setVisible(look == TO_DO && !link_.empty());
}

// With 3 of 10 done the label reads "3/10". A target of one, or one already reached, leaves the
// label as it was, so this does not wipe an earlier text.
void TaskRow::showCount(int done, int wanted) {
    if (wanted > 1 && done < wanted) count_->setText(std::to_string(done) + "/" + std::to_string(wanted));
}

ItemIcon* TaskRow::addReward(const std::string& file, const std::string& count) {
    // Counted before the new cell joins the group, so the first reward lands at x 0, the second at
    // 92 and the third at 184.
    const auto cells = static_cast<float>(rewards_->children().size());
    ItemIcon* const cell = rewards_->addChild(make<ItemIcon>());
    cell->setX(REWARD_PITCH * cells);
    cell->itemNumLabel48Pixel();
    if (!file.empty()) cell->loadPic(imageUrl(file));
    cell->setItemNum(count);
    return cell;
}

void TaskRow::onGo() { JumpConnection::jump(link_, JumpConnection::FROM_TASK); }

// A task

SingleTaskItem::SingleTaskItem(TaskVo* task, int playerLevel) : task_(task) {
    const bool hasLevel = playerLevel >= task->open_lv;
    const auto part = [](const std::string& text, unsigned colour) {
        return HtmlText::format(text, colour, NAME.size);
    };
    const std::string kind = task->task_type == MAIN_TASK ? "(主)" : task->task_type == BRANCH_TASK ? "(支)" : "";
    name_->setMarkup(kind + task->task_name + "   " + part("(等级要求", 0xFFFF99) +
                     part(std::to_string(task->open_lv), hasLevel ? 0xFFFF00 : 0xFF0000) + part("级)", 0xFFFF99));
    wanted_->setMarkup(task->target_desc);
    link_ = task->jump_guide;
    // The target is checked before the level. A task with 5 of 5 done that opens at level 12 is
    // TOO_EARLY for a player of level 10; with 4 of 5 done it is TO_DO for everybody.
    show(task->finishTargetNum < task->target_num ? TO_DO : hasLevel ? CLAIMABLE : TOO_EARLY);
    showCount(task->finishTargetNum, task->target_num);

    // Each improvement doubles the reward: at a count of 2 the factor is 4, so 150 experience is
    // shown as 600. At 0 the factor is 1. The item counts are multiplied by it as well.
    const double factor = std::exp2(task->updateRewardCount);
    addReward("money_exp.png", Paster::parseBigNumber(task->exp * factor));
    addReward("money_gold.png", Paster::parseBigNumber(task->money * factor));
    try {
        showItems(factor);
    } catch (const std::runtime_error& fault) {   // the row is of use without them
        writeTrace("task " + task->task_id + " shows no items: " + fault.what());
    }
}

// The first of the three lists that there is, and of it as much as has room.
void SingleTaskItem::showItems(double factor) {
    constexpr std::size_t ROOM = 3;
    const std::string& list = !task_->box_ps.empty()  ? task_->box_ps
                              : !task_->eq_ps.empty() ? task_->eq_ps
                                                      : task_->item_ps;
    if (list.empty()) return;
    const Value items = readJson(list);
    // The minimum keeps first() inside the list: two entries give two, five give three. An id
    // without a known item adds no cell but still uses up one of the three places.
    for (const auto& [id, count] : std::span(items.map()).first(std::min(items.map().size(), ROOM))) {
        if (const BaseItemInfo* const item = StaticInfoManager::getInstance()->findBaseItemInfo(id))
            addReward(item->item_pic, numberText(count.asNumber() * factor))->setBase(item);
    }
}

// A task of the day

EveryDayTaskItemView::EveryDayTaskItemView(EveryDayTaskVO* task) : id_(task->task_id()) {
    name_->setMarkup(task->task_name());
    wanted_->setMarkup(task->task_desc());
    link_ = task->jump_guide();
    // Whether it was claimed is asked first, so a task with both flags set shows as CLAIMED and
    // offers no button.
    show(task->completed ? CLAIMED : task->isComplete ? CLAIMABLE : TO_DO);
    showCount(task->progress(), task->operate_num());
    addReward("money_exp.png", Paster::parseBigNumber(task->reward_user_exp()));
}

}   // namespace zenka
