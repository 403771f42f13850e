/*
 * Holds the build queues and counts their times down once a second. Rows from the login, from
 * upgrades and from paid actions all go through useQueue(), which finds a queue by its id or adds
 * it. A queue has two clocks: time() until it has cooled down, and openTime() until a paid one
 * lapses. Changes are announced by BuildQueueDataEvent::updateData, on which views draw the queues
 * again.
 */
#include "game/town/buildqueuemodel.h"

#include "game/common/activityevent.h"
#include "game/common/initevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/timemanager.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"

namespace zenka {

namespace {

constexpr int COOL_HOURS = 27, QUEUES = 28, SPEED_UPS = 41;   // VIP benefits
constexpr int HOUR = 3600;
constexpr int SPEED_UP_ACTIVITY = 19;

}   // namespace

BuildQueueModel::BuildQueueModel() {
    listen(everywhere, InitEvent::NEW_DAY, &BuildQueueModel::onNewDay);
    // Replies to paid actions can arrive here or straight from the remote call, and each kind has
    // one handler for both ways.
    paidReplies->answer(ItemConsumeType::newQueue, bind(&BuildQueueModel::sendOpenQueueOver));
    paidReplies->answer(ItemConsumeType::quickQueue, bind(&BuildQueueModel::sendClearTimeOver));
}

OneQueueVo* BuildQueueModel::getQueueById(int id) const {
    const auto found = std::ranges::find(queueVec_, id, [](const Ref<OneQueueVo>& queue) { return queue->id; });
    return found == queueVec_.end() ? nullptr : found->get();
}

bool BuildQueueModel::checkHasFreeQueue() const {
    return std::ranges::any_of(queueVec_, [](const Ref<OneQueueVo>& queue) {
        return queue->isFreeQueue() ? !queue->isLock() : queue->openTime() > 0;
    });
}

bool BuildQueueModel::checkFreeQueue() const {
    return std::ranges::any_of(queueVec_, [](const Ref<OneQueueVo>& queue) { return !queue->isLock(); });
}

void BuildQueueModel::updateData(const Value& queueObject) {
    const int grade = userModel->userVo()->vip;
    // The benefit is in hours and the queues count in seconds, so 2 hours become 7200. These
    // limits are set before the list is looked at, so they hold even when the reply has none.
    vo_->queueCoolTime = VipHelp::getCurVipGradeValue(COOL_HOURS, grade) * HOUR;
    vo_->queueCountMax = VipHelp::getCurVipGradeValue(QUEUES, grade);
    vo_->clearCountMax = VipHelp::getCurVipGradeValue(SPEED_UPS, grade);
    vo_->clearCount = queueObject["clearCount"].asInt();
    if (!queueObject["queueList"].has()) return;

    for (const Value& row : queueObject["queueList"].list()) useQueue(row);
    joinToTimeMgr();
    everywhere->raise(BuildQueueDataEvent::updateData);
}

void BuildQueueModel::useQueue(const Value& row) {
    const int id = row["queueId"].asInt();
    Ref<OneQueueVo> queue = getQueueById(id);
    if (!queue) {
        queue = queueVec_.emplace_back(make<OneQueueVo>());
        queue->id = id;
    }
    // A row without this field leaves the paid time as it was, while the cool-down and the lock
    // are always taken from the row.
    if (row["queuevalidTime"].has()) queue->setOpenTime(row["queuevalidTime"].asInt());
    queue->setTime(row["queueCdTime"].asInt());
    queue->setIsLock(row["queueStat"].asInt() != 0);
    everywhere->raise(BuildQueueDataEvent::updateData);
}

// Time

void BuildQueueModel::joinToTimeMgr() { timeManager->addSecFun(bind(&BuildQueueModel::tick)); }

// Works on a copy, because pass() raises events and a listener that adds a queue would invalidate
// the loop. The copied Refs still point to the same queues.
void BuildQueueModel::tick() {
    for (const Ref<OneQueueVo>& queue : std::vector(queueVec_)) pass(*queue);
}

// The cool-down is counted before the paid time. A paid queue with time 1 and openTime 5 is
// unlocked and goes on with 4; with openTime 1 it is unlocked and locked again in the same second.
// With openTime 0 it is locked for good until opened anew.
void BuildQueueModel::pass(OneQueueVo& queue) {
    if (queue.time() > 0) {
        queue.setTime(queue.time() - 1);
        if (queue.time() <= 0) {
            const bool over = !queue.isFreeQueue() && queue.openTime() <= 0;
            queue.setIsLock(over);
            if (over || queue.isFreeQueue()) everywhere->raise(BuildQueueDataEvent::updateData);
            if (over) return;
        }
    }
    if (queue.openTime() > 0) {
        queue.setOpenTime(queue.openTime() - 1);
        if (queue.openTime() <= 0) {
            // The paid time can end while the queue still cools down. The lock is set now, and the
            // cool-down runs on.
            queue.setIsLock(true);
            everywhere->raise(BuildQueueDataEvent::updateData);
        }
    }
}

// Paid actions. Refusals change nothing and say nothing.

void BuildQueueModel::sendOpenQueue(const Value& request) {
    request.set("userId", userModel->userVo()->userId);
    // The whole request is passed on, so further fields the caller put in reach the server along
    // with the user's id.
    useIngot(request["itemId"].asText(), ItemConsumeType::newQueue, request, bind(&BuildQueueModel::sendOpen),
             request["itemCount"].asInt());
}

void BuildQueueModel::sendOpen(const Value& params) {
    remote->load(RemoteList::BUILDQUEUE_NEW, params, bindToTheEnd(&BuildQueueModel::sendOpenQueueOver));
}

void BuildQueueModel::sendOpenQueueOver(const Value& reply) {
    if (refusal(reply)) return;

    useQueue(reply);
    takePayment(reply);
    everywhere->raise(BuildQueueDataEvent::updateData);
}

void BuildQueueModel::sendClearTime(const Value& request) {
    const int count = request["itemCount"].asInt();
    ++vo_->clearCount;
    useIngot(request["itemID"].asText(), ItemConsumeType::quickQueue,
             {{"userId", userModel->userVo()->userId}, {"queueId", request["queueId"]}, {"itemCount", count}},
             bind(&BuildQueueModel::sendClear), count);
}

void BuildQueueModel::sendClear(const Value& params) {
    remote->load(RemoteList::BUILDQUEUE_SPEEDUP, params, bindToTheEnd(&BuildQueueModel::sendClearTimeOver));
}

// useQueue() already raises updateData, so only the payment and the day's activity are left to do.
void BuildQueueModel::sendClearTimeOver(const Value& reply) {
    if (refusal(reply)) return;

    useQueue(reply);
    takePayment(reply);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, SPEED_UP_ACTIVITY, 1);
}

}   // namespace zenka
