#include "game/events/activitymodel.h"

#include "game/common/activityevent.h"
#include "game/common/initevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/tables/tables.h"

namespace zenka {

ActivityModel::ActivityModel() { listen(everywhere, InitEvent::NEW_DAY, &ActivityModel::resetUserActivityData); }

void ActivityModel::startAnew() { activities_ = copyOf(tables().activityInfoArr); }

void ActivityModel::moveToTheEnd(std::size_t place) {
    std::rotate(activities_.begin() + static_cast<std::ptrdiff_t>(place),
                activities_.begin() + static_cast<std::ptrdiff_t>(place) + 1, activities_.end());
}

// Both walks go backwards, so that what moves to the end is not met again.
void ActivityModel::initUserActivityInfo(const Value& info) {
    startAnew();
    for (std::size_t i = activities_.size(); i-- > 0;) {
        ActivityVo& activity = *activities_[i];
        const Value done = info["allActivityIdCount"][std::to_string(activity.activity_id)];
        if (!done.has()) continue;
        activity.progress = done.asInt();
        if (activity.isComplete()) moveToTheEnd(i);
    }
    userPoint_ = info["userActivityValue"].asInt();
    gotBox_ = info["hasRewardId"].asInt();
    countBoxes();
}

void ActivityModel::addUserActivityById(int activityId, int times) {
    for (std::size_t i = activities_.size(); i-- > 0;) {
        ActivityVo& activity = *activities_[i];
        if (activity.activity_id != activityId || activity.isComplete()) continue;
        const int counted = std::min(times, activity.activity_num - activity.progress);
        activity.progress += counted;
        userPoint_ += counted * activity.activity_value;
        if (activity.isComplete()) moveToTheEnd(i);
    }
    countBoxes();
}

void ActivityModel::countBoxes() {
    count_ = static_cast<int>(
        std::ranges::count_if(StaticInfoManager::getInstance()->activityRewardInfoArr, [this](const auto& box) {
            return box->need_activity_value <= userPoint_ && box->reward_id > gotBox_;
        }));
    everywhere->raise(ActivityEvent::CAN_GET_REWARD, count_);
}

void ActivityModel::getReward() { netCall(RemoteList::ACTIVITY_GET_REWARD, bindToTheEnd(&ActivityModel::onReward)); }

void ActivityModel::onReward(const Value& reply) {
    if (const Value* const code = refusal(reply)) return everywhere->raise(ActivityEvent::ERROR_SERVER, *code);

    if (reply["money"].asNumber() > 0) userModel->updateMenoy(reply["money"].asNumber());
    if (reply["zkMoney"].asInt() > 0) userModel->updateZMenoy(reply["zkMoney"].asInt());
    if (reply["coupons"].asInt() > 0) userModel->updateScore(reply["coupons"].asInt());
    bagModel->autoInsert(reply["itembonus"]);
    gotBox_ = reply["hasRewardId"].asInt();
    everywhere->raise(ActivityEvent::GET_REWARD_SUCCESS);
    countBoxes();
}

void ActivityModel::resetUserActivityData() {
    startAnew();
    userPoint_ = gotBox_ = 0;
    everywhere->raise(ActivityEvent::RESET_ACTIVITY);
}

}   // namespace zenka
