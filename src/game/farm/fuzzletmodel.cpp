#include "game/farm/fuzzletmodel.h"

#include "game/common/activityevent.h"
#include "game/common/iremote.h"
#include "game/common/timemanager.h"
#include "game/farm/farmreward.h"
#include "game/player/checkmodel.h"
#include "game/player/usermodel.h"
#include "game/remote/remotelist.h"
#include "game/tables/town.h"

namespace zenka {

namespace {

constexpr int FEEDING = 41;   // as an activity of the day

}   // namespace

// ---- Her record

void FuzzletVo::setCurLevel(int level) {
    if (std::exchange(curLevel_, level) != level) raise(FzlDataEvent::FUZZ_LEVEL_CHANGGE);
}

void FuzzletVo::setLeftSleepTime(int seconds) {
    leftSleepTime_ = seconds;
    raise(FzlDataEvent::FUZZ_SLEEPTIME_CHANGGE);
}

void FuzzletVo::setStyle(Style style) {
    style_ = style;
    raise(FzlDataEvent::FUZZ_STYLE_CHANGGE);
}

void FuzzletVo::update(const Value& reply) {
    if (const Value* value = reply.find("feedCount")) feedCount = value->asInt();
    if (const Value* value = reply.find("curExp")) curExp = value->asInt();
    if (const Value* value = reply.find("curLevel")) setCurLevel(value->asInt());
    if (const Value* value = reply.find("isFeed")) isFeed = value->asFlag();
    if (const Value* value = reply.find("leftSleepTime")) setLeftSleepTime(value->asInt());
    setStyle(leftSleepTime_ > 0 ? ASLEEP : feedCount >= FuzzletConfig::feedMaxCount ? FULL : HUNGRY);
}

const FuzzletInfo* FuzzletVo::info() const { return FuzzletInfo::getPetTrainVoByCount(curLevel_); }

// ---- What she and the player do

void FuzzletModel::initPetData(int friendId) {
    remote->load(RemoteList::SYS_INIT_PETDATA, {{"userId", userModel->userVo()->userId}, {"friendId", friendId}},
                 bind(&FuzzletModel::onData));
}

bool FuzzletModel::refused(const Value& reply) {
    if (!refusal(reply)) return false;
    everywhere->raise(FzlDataEvent::SEVER_ERROR, reply);
    return true;
}

void FuzzletModel::onData(const Value& reply) {
    if (refused(reply)) return;
    if (const Value* left = reply.find("leftRewardCount")) leftRewardCount = left->asInt();
    if (!cachedData_) cachedData_ = make<FuzzletVo>();
    cachedData_->update(reply);
    sleep();
    everywhere->raise(FzlDataEvent::INIT_PETDATA, reply);
}

void FuzzletModel::feedPet() {
    if (!cachedData_) return initPetData();
    const auto& id = userModel->userVo()->userId;
    remote->load(RemoteList::SYS_FEED_PET, {{"userId", id}, {"friendId", id}}, bindToTheEnd(&FuzzletModel::onFed));
}

void FuzzletModel::onFed(const Value& reply) {
    if (refused(reply)) {
        if (refusedFor(reply, Refusal::CAT_FED)) initPetData(Value(userModel->userVo()->userId).asInt());
        return;
    }
    const Value reward = Value::Map();
    if (reply["reputation"].asNumber() > 0) reward.set("reputation", reply["reputation"]);
    if (reply["reward"].asNumber() > 0) {
        reward.set("money", reply["reward"]);
        leftRewardCount = reply["leftRewardCount"].asInt();
    }
    checkModel->insertItemToBag(reward);

    cachedData_->isFeed = false;
    cachedData_->feedCount = reply["feedCount"].asInt();
    cachedData_->setLeftSleepTime(reply["endSleepTime"].asInt());
    if (cachedData_->leftSleepTime() > 0) cachedData_->setStyle(FuzzletVo::ASLEEP);
    sleep();
    everywhere->raise(FzlDataEvent::FEED_PET, reply);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, FEEDING, 1);
    if (cachedData_->leftSleepTime() <= 0) initPetData();   // she may want more
}

void FuzzletModel::getPetExp() {
    if (!cachedData_) return initPetData();
    remote->load(RemoteList::SYS_GET_PET_EXP, {{"userId", userModel->userVo()->userId}},
                 bindToTheEnd(&FuzzletModel::onCollected));
}

void FuzzletModel::onCollected(const Value& reply) {
    if (refused(reply)) return;
    FarmReward::book(*userModel, reply["type"].asInt(), reply["count"].asInt());
    cachedData_->feedCount = 0;
    cachedData_->isFeed = true;
    cachedData_->update(reply);
    everywhere->raise(FzlDataEvent::GET_PETEXP, reply);
}

void FuzzletModel::sleep() {
    if (cachedData_->leftSleepTime() > 0) timeManager->addSecFun(bind(&FuzzletModel::tick));
}

void FuzzletModel::tick() {
    if (cachedData_->leftSleepTime() <= 0) return;
    cachedData_->setLeftSleepTime(cachedData_->leftSleepTime() - 1);
    if (cachedData_->leftSleepTime() == 0) cachedData_->setStyle(FuzzletVo::FULL);
}

}   // namespace zenka
