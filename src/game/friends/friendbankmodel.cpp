/*
 * Lets the player work in a friend's money house and collect the pay. One FriendBankVo holds the
 * house looked at last, and later requests take the friend's id from it. A view fills it and sets
 * the work clock, which workTimerHandler counts down until the reward is ready. What changes for
 * the friend is written into his record in FriendModel, and the friend and home models tell of it.
 */
#include "game/friends/friendbankmodel.h"

#include "game/common/timemanager.h"
#include "game/friends/friendhomemodel.h"
#include "game/player/usermodel.h"

namespace zenka {

void FriendBankVo::update(const Value& reply) {
    cdTime = reply["cdTime"].asInt();
    friendBuildingId = reply["bossBuildId"].asInt();
    workList = workersOf(reply["freindList"]);
}

bool FriendBankVo::isMyBoss(double userId) const {
    // Worker ids are text, so the number is turned into text by way of Value, just as onView does
    // it; the two must agree.
    return std::ranges::count(workList, Value(userId).asText(), &WorkFriendVo::friendId) > 0;
}

// Null if he is not, or no longer, in the friend list; the callers test for it.
FriendVo* FriendBankModel::owner() const { return friendModel->getFriendVo(std::to_string(bank_->friendId)); }

void FriendBankModel::tellWorking(bool works) {
    FriendVo* const boss = owner();
    if (!boss) return;
    boss->working = works;
    friendhomeModel->viewFriendHomeFromLocal(boss);
}

void FriendBankModel::getFriendBankData(int bossId) {
    // NONE keeps the id of the last visit, which is what refreshFriendBankData relies on.
    if (bossId != NONE) bank_->friendId = bossId;
    remote->load(RemoteList::SYS_BANK_VIEW_FRIEND,
                 {{"userBuildingId", bankModel->buildingID()}, {"bossId", bank_->friendId}},
                 bind(&FriendBankModel::onView));
}

void FriendBankModel::onView(const Value& reply) {
    if (refusal(reply)) return;
    timeManager->addSecFun(bind(&FriendBankModel::workTimerHandler));
    bank_->update(reply);
    const double me = userModel->userVo()->userId;
    // Only the end of work is noted here; its start is noted by onWork.
    if (!bank_->isMyBoss(me)) tellWorking(false);
    for (const WorkFriendVo& worker : bank_->workList)
        if (worker.friendId == Value(me).asText()) workCDTime_ = toInt(worker.workTime);
    bankModel->userBankVo()->workTime = reply["leftWorkTimes"].asInt();
    everywhere->raise(FriendBankEvent::FRIEND_BANK_DATA_UPDATE, *bank_);
}

void FriendBankModel::workForFriend() {
    remote->load(RemoteList::SYS_BANK_WORK,
                 {{"userBuildingId", bankModel->buildingID()},
                  {"bossId", bank_->friendId},
                  {"bossBuildingId", bank_->friendBuildingId}},
                 bind(&FriendBankModel::onWork));
}

void FriendBankModel::onWork(const Value& reply) {
    if (const Value* const code = refusal(reply))
        return everywhere->raise(BankDataEvent::FRIEND_BANK_WORK_FAIL, {{"f", *code}});
    // The new work time comes later, with the reply to this request.
    refreshFriendBankData();
    tellWorking(true);
    // Kept apart from bank_, since the player may look at another house before the work is done,
    // and the bag to fill is still this one's.
    boss_ = owner();
}

// The money bag of whoever he works for fills once.
void FriendBankModel::workTimerHandler() {
    // From 1 the clock falls to 0, the bag is filled and the clock becomes NONE. At -1 it neither
    // counts nor passes the test, so the bag is not filled again each second.
    if (workCDTime_ > 0) --workCDTime_;
    if (workCDTime_ != 0) return;
    workCDTime_ = NONE;
    if (boss_) boss_->qiandai = true;
    friendModel->getStatusFromLocal();
}

void FriendBankModel::getReward(const std::string& bossBuildingId, const std::string& userBuildingId) {
    remote->load(RemoteList::SYS_BANK_REWARD,
                 {{"bossBuildingId", bossBuildingId}, {"userBuildingId", userBuildingId}, {"bossId", bank_->friendId}},
                 bindToTheEnd(&FriendBankModel::onReward));
}

void FriendBankModel::onReward(const Value& reply) {
    if (refusal(reply)) return;
    const int gold = reply["reward"].asInt();
    userModel->updateMenoy(gold);
    if (FriendVo* const boss = owner()) boss->qiandai = false;
    friendModel->getStatusFromLocal();
    everywhere->raise(BankDataEvent::GET_REWARD, gold);
}

}   // namespace zenka
