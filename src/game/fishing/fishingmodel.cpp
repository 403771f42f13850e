#include "game/fishing/fishingmodel.h"

#include "game/common/activityevent.h"
#include "game/common/initevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/timemanager.h"
#include "game/common/usermevent.h"
#include "game/player/checkmodel.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"

#include <random>

namespace zenka {

namespace {

constexpr int CASTS = 25;   // a VIP benefit
constexpr int CASTS_OF_EVERYBODY = 20;
constexpr int FISHING = 5;   // among the day's activities

// What fish bring, by the numbers of their rows, and under which names it is given to the player.
constexpr std::pair<const char*, const char*> REWARDS[] = {
    {"1", "money"}, {"2", "cprice"}, {"5", "reputation"}, {"10", "physicalVal"}, {"11", "zkMoney"}};

std::minstd_rand& chance() {
    static std::minstd_rand chance(std::random_device{}());
    return chance;
}

}   // namespace

FishingModel::FishingModel() {
    for (int id = 1; id <= FishingConfig::FISHTYPECOUNT; ++id) fishVect_.push_back(make<FishVo>(id));
    listen(vo_, FishDataEvent::FISHINGLEFTCOUNT, &FishingModel::onCountChange);
    listen(everywhere, InitEvent::INIT_UPDATASERVER_TIMER, &FishingModel::askAnew);
    listen(everywhere, UserMEvent::UPDATE_USER_VIP, &FishingModel::askAnew);   // more casts, also today
    paidReplies->answer(ItemConsumeType::goldFishing, bind(&FishingModel::onAllCast));
}

FishVo* FishingModel::getFishVoBy(int fishId) const {
    return fishId >= 1 && fishId <= std::ssize(fishVect_) ? fishVect_[static_cast<std::size_t>(fishId - 1)].get()
                                                          : nullptr;
}

// The player's grade and level may have risen since.
FishingVo* FishingModel::vo() const {
    const UserVo& user = *userModel->userVo();
    const int level = VipHelp::levelRequirements(ALL_AT_ONCE);
    vo_->canOneKeyFishing = user.vip >= VipHelp::needVipGrade(ALL_AT_ONCE) || (level > 0 && user.userLv >= level);
    return vo_;
}

void FishingModel::addFish(int fishId, int count, bool set) {
    FishVo* const fish = getFishVoBy(fishId);
    if (!fish) throw std::runtime_error("鱼的id 不存在");
    fish->updateVo(set ? count : fish->count() + count);
}

void FishingModel::addRecord(const std::string& line) {
    constexpr std::size_t MOST = 9;
    if (recordArray_.size() >= MOST) recordArray_.erase(recordArray_.begin());
    recordArray_.push_back(line);
}

bool FishingModel::refused(const Value& reply) {
    const Value* const code = refusal(reply);
    if (code) everywhere->raise(FishDataEvent::SEVERERRO, *code);
    return code;
}

// ---- The day

void FishingModel::getDataFromSever() { netCall(RemoteList::FISHING_SHOWUI, bind(&FishingModel::onData)); }

void FishingModel::askAnew() {
    if (vo_->countMax > 0) getDataFromSever();
}

void FishingModel::onData(const Value& reply) {
    if (refused(reply)) return;

    vo_->countMax = VipHelp::getCurVipGradeValue(CASTS, userModel->userVo()->vip) + CASTS_OF_EVERYBODY;
    vo_->updateData(reply);
    for (const auto& [id, count] : reply["allFish"].map())
        if (FishVo* const fish = getFishVoBy(std::atoi(id.c_str()))) fish->updateVo(count.asInt());
    joinToTimeMgr();
    everywhere->raise(FishDataEvent::UPDATEALLDATA);
}

// ---- A cast

void FishingModel::setStyleTo1() {
    vo_->time1 = 0;
    vo_->setStyle(FishingVo::READY);
    vo_->setTime2(0);
}

void FishingModel::setStyleTo2() {
    constexpr double LONGER = (FishingConfig::TIMETOTEL - FishingConfig::TIMERISE) / (1 - FishingConfig::MISSPERCENT);
    vo_->time1 = FishingConfig::TIMERISE + std::uniform_real_distribution(0.0, LONGER)(chance());
    vo_->setStyle(FishingVo::WAITS);
    everywhere->raise(FishDataEvent::FISHINGTIME1CHANGE);
}

void FishingModel::setStyleTo4() {
    vo_->setTime3(vo_->count() * FishingConfig::ONEKEYFISHINGTIME);
    vo_->setStyle(FishingVo::BY_ITSELF);
}

void FishingModel::joinToTimeMgr() { timeManager->addSecFun(bind(&FishingModel::tick)); }

// One after the other in the same second: a bite begins with a second less.
void FishingModel::tick() {
    if (vo_->style() == FishingVo::WAITS && --vo_->time1 <= 0) {
        vo_->setStyle(FishingVo::BITES);
        vo_->setTime2(FishingConfig::BITE);
    }
    if (vo_->style() == FishingVo::BITES && vo_->time2() > 0) {
        vo_->setTime2(vo_->time2() - 1);
        if (vo_->time2() <= 0 && vo_->style() == FishingVo::BITES) setStyleTo1();
    }
    if (vo_->style() == FishingVo::BY_ITSELF && vo_->time3() > 0) {
        vo_->setTime3(vo_->time3() - 1);
        if (vo_->time3() % FishingConfig::ONEKEYFISHINGTIME == 0)
            sendGetFish(std::uniform_int_distribution(2, 3)(chance()));
        if (vo_->time3() == 0) setStyleTo0();
    }
}

void FishingModel::sendGetFish(int grade) {
    netCall(RemoteList::FISHING_GETFISH, bindToTheEnd(&FishingModel::onCaught), {{"grade", grade}});
}

void FishingModel::onCaught(const Value& reply) {
    if (refused(reply)) return;

    vo_->setCount(reply["count"].asInt());
    if (vo_->style() == FishingVo::BITES || vo_->style() == FishingVo::READY) setStyleTo1();
    if (getFishVoBy(reply["fishId"].asInt())) addFish(reply["fishId"].asInt(), 1);
    everywhere->raise(FishDataEvent::FISHINGSUCCED, reply);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, FISHING, 1);
}

// ---- All casts at once

void FishingModel::sendOneKeyFishing() {
    netCall(RemoteList::ONEKEY_FISHING_GETFISH, bindToTheEnd(&FishingModel::onAllCast));
}

void FishingModel::goldFishing() {
    useIngot(GOLD_FISH, ItemConsumeType::goldFishing, {{"userId", userModel->userVo()->userId}},
             bind(&FishingModel::sendGold), vo_->count());
}

void FishingModel::sendGold(const Value& params) {
    remote->load(RemoteList::FISHING_GOLDFISH, params, bindToTheEnd(&FishingModel::onAllCast));
}

void FishingModel::onAllCast(const Value& reply) {
    if (refused(reply)) return;

    takePayment(reply);
    for (const Value& id : reply["fishIds"].list())
        if (getFishVoBy(id.asInt())) addFish(id.asInt(), 1);
    const int used = vo_->count();
    reply.set("countUsed", used);
    vo_->setCount(reply["count"].asInt());
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, FISHING, used);
    everywhere->raise(FishDataEvent::ONEKEYFISHINGSUCCED, reply);
}

// ---- What the fish bring

Value FishingModel::credited(const Value& rewards) {
    const Value given = Value::Map();
    for (const auto& [number, name] : REWARDS)
        if (const Value* const amount = rewards.find(number)) given.set(name, *amount);
    return given;
}

void FishingModel::sendUseFish(int fishId) {
    netCall(RemoteList::FISHING_USEONEFISH, bindToTheEnd(&FishingModel::onUsed, fishId), {{"fishId", fishId}});
}

void FishingModel::onUsed(int fishId, const Value& reply) {
    if (refused(reply)) return;

    addFish(fishId, reply["fishCount"].asInt(), true);
    checkModel->insertItemToBag(credited({{reply["type"].asText(), reply["rewardCount"]}}));
    everywhere->raise(FishDataEvent::USEFISHSUCCED, reply);
}

void FishingModel::sendOneKeyGain() { netCall(RemoteList::FISHING_USEFISH, bindToTheEnd(&FishingModel::onAllUsed)); }

// Some may stay, such as those that bring stamina while there is enough of it.
void FishingModel::onAllUsed(const Value& reply) {
    if (refused(reply)) return;

    checkModel->insertItemToBag(credited(reply["reward"]));
    for (const auto& fish : fishVect_) fish->updateVo(reply["allFish"][std::to_string(fish->id)].asInt());
    reply.set("flag", 1);
    everywhere->raise(FishDataEvent::USEALLFISHSUCCED, reply);
}

}   // namespace zenka
