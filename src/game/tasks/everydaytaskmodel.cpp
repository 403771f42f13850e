#include "game/tasks/everydaytaskmodel.h"

#include "game/campaign/heroicdungeonsevent.h"
#include "game/common/deeds.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/initevent.h"
#include "game/common/stagemessageevent.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"
#include "game/tasks/everydaytaskserver.h"

namespace zenka {

namespace {

constexpr int BATTLES = 69, ELITE_STAGES = 70, HERO_DUNGEONS = 76;   // types of which many are done at once in a sweep

}   // namespace

EveryDayTaskModel::EveryDayTaskModel() {
    for (const Deed& deed : DEEDS)
        if (deed.goal == Deed::DAILY && deed.count.empty() && isFirstOfItsEvent(deed))
            listenWith(everywhere, EventName<>{deed.event}, boundFor<>(bind(&EveryDayTaskModel::onEvent, deed.number)),
                       false, {});
    const auto sweep = [&](const EventName<int>& event, int type) {
        listenWith(everywhere, event, boundFor<const int&>(bind(&EveryDayTaskModel::onSweep, type)), true, {});
    };
    sweep(HuntingGroundEvent::LIE_CHANG_SAO_DANG, BATTLES);
    sweep(HuntingGroundEvent::JING_YING_FU_BEN_SAO_DANG, ELITE_STAGES);
    listenWith(everywhere, HeroicDungeonsEvent::HERO_SAODANG_DATA,
               boundFor<const Value&>(bind(&EveryDayTaskModel::onDungeonSweep, HERO_DUNGEONS)), true, {});
    listen(everywhere, InitEvent::NEW_DAY, &EveryDayTaskModel::onNewDay);
}

const std::vector<Ref<EveryDayTaskVO>>& EveryDayTaskModel::tasks() const {
    if (tasks_.empty())
        for (const auto& [id, row] : StaticInfoManager::getInstance()->everydayTaskInfo)
            tasks_.push_back(make<EveryDayTaskVO>(row));
    return tasks_;
}

EveryDayTaskVO* EveryDayTaskModel::getTaskVO(int id) const {
    const auto found = std::ranges::find(tasks(), id, &EveryDayTaskVO::task_id);
    return found == tasks().end() ? nullptr : found->get();
}

std::vector<Ref<EveryDayTaskVO>> EveryDayTaskModel::getTaskList() const {
    auto list = tasks();
    std::ranges::stable_sort(list, {}, [](const Ref<EveryDayTaskVO>& task) {
        return std::pair(task->completed, task->progress() < task->operate_num());
    });
    return list;
}

void EveryDayTaskModel::update(const Value& states) {
    for (const auto& [id, state] : states.map()) {
        EveryDayTaskVO* const task = getTaskVO(toInt(readNumber(id)));
        if (!task) continue;
        const auto parts = splitList(state.asText());
        task->setProgress(parts.empty() ? 0 : toInt(readNumber(parts[0])));
        task->completed = parts.size() < 2 || readNumber(parts[1]) != 0;
    }
    changed();
}

void EveryDayTaskModel::onNewDay() {
    for (const auto& task : tasks()) {
        task->setProgress(0);
        task->isComplete = task->completed = false;
    }
    changed();
}

// Counting

void EveryDayTaskModel::updateByEventType(int type) {
    for (const auto& task : tasks())
        if (task->event_type() == type) task->setProgress(task->progress() + 1);
}

void EveryDayTaskModel::onSweep(int type, int count) {
    while (count-- > 0) updateByEventType(type);
    changed();
}

void EveryDayTaskModel::changed() {
    raise(CHANGE);
    checkState();
}

void EveryDayTaskModel::checkState() {
    const auto claimable = [](const auto& task) { return task->isComplete && !task->completed; };
    const auto left = [](const auto& task) { return !task->completed; };
    server->setState(std::ranges::any_of(tasks(), claimable) ? EveryDayTaskServer::CLAIMABLE
                     : std::ranges::any_of(tasks(), left)    ? EveryDayTaskServer::LEFT
                                                             : EveryDayTaskServer::NOTHING);
}

// Claiming

void EveryDayTaskModel::submitTask(int id) {
    server->submitTask(id, bindToTheEnd(&EveryDayTaskModel::onSubmitted, id));
}

void EveryDayTaskModel::onSubmitted(int id, const Value& reply) {
    EveryDayTaskVO* const task = getTaskVO(id);
    if (refusal(reply) || !task) return everywhere->raise(StageMessageEvent::SEND_MESSAGE, "提交日常任务出错！");

    const int level = reply["level"].asInt();
    userModel->updateExp(reply["exp"].asNumber(), level, level == userModel->userVo()->userLv ? Value() : reply);
    everywhere->raise(StageMessageEvent::SEND_MESSAGE, _lang("BAG_LAN_113") + "+" + reply["addExp"].asText());
    task->setProgress(task->operate_num());
    task->completed = true;
    changed();
}

}   // namespace zenka
