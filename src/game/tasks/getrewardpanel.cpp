#include "game/tasks/getrewardpanel.h"

#include "game/common/mallevent.h"
#include "game/common/taskevents.h"
#include "game/common/zenkaconfig.h"
#include "game/player/backpackmodel.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/resources/stringutil.h"
#include "game/resources/systemmanager.h"
#include "game/tables/staticinfomanager.h"
#include "game/tasks/taskmodel.h"
#include "game/ui/itemicon.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/popupmanager.h"
#include "runtime/base/errors.h"
#include "runtime/files/json.h"

namespace zenka {

using namespace layout;

namespace {

constexpr int PROMOTION = 22, FAST_FINISH = 23;   // VIP benefits
constexpr int MOST_A_DAY = 20;
constexpr float CELL = 100;
const TextStyle TITLE{.size = 24, .align = Align::CENTER}, VALUE{.size = 22}, CAPTION{.size = 22, .colour = 0xffd783},
    ON_BUTTON{.size = 20, .align = Align::CENTER, .outline = 1};

// Things for the next promotion; the table has a row for each.
int priceOf(const TaskVo& task) {
    const UpdateTaskRewardVo* const row =
        StaticInfoManager::getInstance()->updateTaskRewardStaticInfoDic[task.updateRewardCount + 1];
    return row ? row->item_num : 0;
}

std::string missing(const TaskVo& task, const char* sign) {
    const std::string name =
        StaticInfoManager::getInstance()->getBaseItemInfo(TaskStaticInfo::UPDATEREWARD_ITEMID)->item_name;
    return _lang("updateItemLack") + name + sign + std::to_string(priceOf(task));
}

}   // namespace

// ---- the reward

// clang-format off
const Layout GetRewardPanel::LAYOUT{"base_ui3_gpu", {
    image("alertBg", {}),
    group({52, 40}, {}).as(&GetRewardPanel::items_),
    text("经验", {52, 152}, CAPTION),
    label({106, 152, 140}, VALUE).as(&GetRewardPanel::rewardExpTxt),
    text("金币", {262, 152}, CAPTION),
    label({316, 152, 140}, VALUE).as(&GetRewardPanel::rewardMoneyTxt),
    label({52, 192, 390}, VALUE).as(&GetRewardPanel::promoteRewardNumTxt),
    button("buttonSkin", {80, 250}).from("classic").named("btnFastComplete").click(&GetRewardPanel::onFast),
    button("buttonSkin", {290, 250}).from("classic").named("btnPromoteReward").click(&GetRewardPanel::onPromote),
    label({80, 262, 120}, ON_BUTTON).untouchable().as(&GetRewardPanel::fastLabel_),
    lang("btnPromoteRewardLabel", {290, 262, 120}, ON_BUTTON).untouchable(),
    button("closeButtonNew", {440, -14}).named("btnClose").click(&GetRewardPanel::onClose),
}};
// clang-format on

GetRewardPanel::GetRewardPanel() { LAYOUT.build(this); }

void GetRewardPanel::showTaskReward(const TaskVo& task) {
    const double factor = std::exp2(task.updateRewardCount);
    items_->removeChildren();
    for (const std::string& list : {task.box_ps, task.eq_ps, task.item_ps}) {
        const Value things = list.empty() ? Value(Value::Map()) : readJson(list);
        if (things.map().empty()) continue;
        const auto& [id, count] = things.map().front();
        const BaseItemInfo* const item = StaticInfoManager::getInstance()->getBaseItemInfo(id);
        ItemIcon* const cell = items_->addChild(make<ItemIcon>());
        cell->setX(CELL * static_cast<float>(items_->children().size() - 1));
        cell->setBase(item);
        cell->loadPic(imageUrl(item->item_pic));
        cell->setItemNum("X" + numberText(count.asNumber() * factor));
    }
    rewardExpTxt->setText(numberText(task.exp * factor));
    rewardMoneyTxt->setText(numberText(task.money * factor));
    promoteRewardNumTxt->setText(_lang("promotePrize") + std::to_string(task.updateRewardCount) + "/" +
                                 std::to_string(TaskVo::updateRewardtoplimit));
    fastLabel_->setText(_lang(task.ifCanComplete ? "btnCompleteLabel" : "btnFastCompleteLabel"));
}

GetRewardMediator::GetRewardMediator() {
    taskVo = taskModel->getTaskVo(view->taskId());
    if (!taskVo) {
        view->showOut();
        return;
    }
    listen(view, GetRewardPanel::FAST_COMPLETE, &GetRewardMediator::onFastComplete);
    listen(view, GetRewardPanel::PROMOTE, &GetRewardMediator::onPromote);
    listen(everywhere, TaskServiceEvent::UPDATETASKREWARD_BACK, &GetRewardMediator::onPromoted);
    view->showTaskReward(*taskVo);
}

bool GetRewardMediator::hasGrade(int benefit, const char* text) const {
    const int grade = VipHelp::needVipGrade(benefit);
    if (userModel->userVo()->vip >= grade) return true;
    tell(StringUtil::replace(_lang(text), "&level", std::to_string(grade)));
    return false;
}

void GetRewardMediator::onFastComplete() {
    if (!hasGrade(FAST_FINISH, "vipDesc1")) return;
    if (SystemManager::getInstance()->notOpenTaskPanel) return actions->finish(*taskVo);
    PopupManager::getInstance()->showPanel<PopUpPanel>()->ask(
        _lang("fastCompleteTipTitle"), _lang("fastCompleteConcent"), PopUpPanel::FAST_FINISH, taskVo);
}

void GetRewardMediator::onPromote() {
    if (!hasGrade(PROMOTION, "vipDesc2")) return;
    if (SystemManager::getInstance()->notOpenTaskRewardPanel) return actions->promote(*taskVo, true);
    PopupManager::getInstance()->showPanel<PopUpPanel>()->ask(
        _lang("userItemTipTitle"),
        StringUtil::replace(_lang("userItemTipConcent"), "&num", std::to_string(priceOf(*taskVo))),
        PopUpPanel::PROMOTION, taskVo);
}

void GetRewardMediator::onPromoted(const Value& reply, TaskVo& task) {
    if (const Value* const code = refusal(reply)) {
        switch (code->asInt()) {
        case Refusal::TOO_FEW_ITEMS: return tell(missing(task, "+"));
        case Refusal::DAY_LIMIT: return tell(_lang("promoteDesc1"));
        case Refusal::IMPOSSIBLE: return tell(_lang("promoteDesc2"));
        }
        const std::string id = "SYS_ERROR_" + code->asText(), text = _lang(id);
        return tell(text.empty() ? id : text);
    }
    ++task.updateRewardCount;
    ++TaskModel::refreshCount;
    view->showTaskReward(*taskVo);
    tell(_lang("promoteDesc3"));
    backpackModel->updateItemCountById(reply["itemId"].asText(), -reply["itemNum"].asInt());
}

// ---- the question

// clang-format off
const Layout PopUpPanel::LAYOUT{"base_ui3_gpu", {
    image("alertBg", {}),
    label({45, 40, 400}, TITLE).as(&PopUpPanel::titleTxt),
    label({45, 92, 400}, TITLE).as(&PopUpPanel::contentTxt),
    control<ZenkaCheckBox>({150, 186}).named("btnChoose").as(&PopUpPanel::btnChoose)
        .on(ZenkaBaseCheckBox::SELECT, &PopUpPanel::onChoose),
    text("不再提示", {196, 192, 200}, VALUE).untouchable(),
    button("btnOk", {170, 246}).named("btnSure").click(&PopUpPanel::onSure),
    button("closeButtonNew", {440, -14}).named("btnClose").click(&PopUpPanel::onClose),
}};
// clang-format on

PopUpPanel::PopUpPanel() { LAYOUT.build(this); }

void PopUpPanel::ask(const std::string& title, const std::string& text, Type type, TaskVo* task) {
    titleTxt->setText(title);
    contentTxt->setText(text);
    type_ = type, task_ = task;
}

void PopUpPanel::onChoose() {
    SystemManager* const settings = SystemManager::getInstance();
    const bool again = !btnChoose->checked();
    if (type_ == FAST_FINISH) again ? settings->popTaskPanel() : settings->notPopTaskPanel();
    else again ? settings->popTaskRewardPanel() : settings->notPopTaskRewardPanel();
}

void PopUpPanel::onSure() {
    raise(SURE);
    showOut();
}

void PopUpPanelMediator::onSure() {
    if (view->type() == PopUpPanel::FAST_FINISH) actions->finish(*view->task());
    else actions->promote(*view->task(), false);
}

// ---- both

void TaskRewardActions::finish(TaskVo& task) {
    if (!backpackModel->getBagItemVoByItemId(TaskStaticInfo::FINISHTASK_ITEMID))
        return here->raise(MallEvent::MALL_START_ORDER, TaskStaticInfo::FINISHTASK_ITEMID);
    here->raise(TaskEvent::FINISH_TASK, task, TaskStaticInfo::FINISHTASK_ITEMID);
}

void TaskRewardActions::promote(TaskVo& task, bool mayBuy) {
    if (task.updateRewardCount >= TaskVo::updateRewardtoplimit) return tell(_lang("promoteDesc1"));
    if (TaskModel::refreshCount >= MOST_A_DAY) return tell(_lang("promoteDesc4"));
    const int own = static_cast<int>(BackpackModel::getBagItemCount(TaskStaticInfo::UPDATEREWARD_ITEMID));
    const auto buy = [this] { here->raise(MallEvent::MALL_START_ORDER, TaskStaticInfo::UPDATEREWARD_ITEMID); };
    if (own == 0) return buy();
    if (own < priceOf(task)) {
        tell(missing(task, mayBuy ? "+" : "x") + (mayBuy ? "" : "！"));
        if (mayBuy) buy();
        return;
    }
    here->raise(TaskEvent::UPDATE_TASK_REWATD, task);
}

}   // namespace zenka
