#include "game/arena/arenamodel.h"

#include "game/common/activityevent.h"
#include "game/common/giftcenterevent.h"
#include "game/common/initevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/timemanager.h"
#include "game/common/usermevent.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "runtime/device/program.h"

namespace zenka {

namespace {
constexpr int EXTRA_CHALLENGES = 6;   // a VIP benefit
constexpr int MOST_AT_ONCE = 4;       // each extra one of a day costs one more, up to so many
constexpr int A_WON_FIGHT = 26;       // for the day's activity
}   // namespace

ArenaModel::ArenaModel() {
    paidReplies->answer(ItemConsumeType::addPVPNum, bind(&ArenaModel::addTimeDataBack));
    paidReplies->answer(ItemConsumeType::clearPVPCD, bind(&ArenaModel::clearCDBack));
    listen(everywhere, InitEvent::NEW_DAY, &ArenaModel::onMidnight);
    listen(everywhere, InitEvent::INIT_UPDATASERVER_TIMER, &ArenaModel::onNewDay);
}

// Here a code of 0 is no error.
bool ArenaModel::refused(const Value& reply) {
    const Value* const code = refusal(reply);
    if (!code || *code == 0) return false;
    everywhere->raise(UserMEvent::ERROR_SERVER, *code);
    return true;
}

bool ArenaModel::canAddCount() const {
    return VipHelp::getCurVipGradeValue(EXTRA_CHALLENGES, userModel->userVo()->vip) > arenaExtraCount_;
}

void ArenaModel::enterArena(const Callback<const Value&>& callback) {
    enterBack_ = callback;
    isFirst = nightPassed_ = false;   // the server has counted whatever was not watched to its end
    netCall(RemoteList::ENTER_ARENA, bind(&ArenaModel::onEntered));
}

void ArenaModel::onEntered(const Value& reply) {
    if (refused(reply)) return;
    const Value& counts = reply["userArenaInfo"];
    leftChanageTime =
        counts["arenaCommonCount"].asInt() + counts["arenaExtraCount"].asInt() - counts["arenaExtraUsed"].asInt();
    arenaExtraCount_ = counts["arenaExtraCount"].asInt();
    wasThere_ = true;
    if (isFirst) count(), nightPassed_ = true;   // its answer was lost until the new day, whose tasks come next
    enterBack_(reply);
    rest(reply["leftTime"].asInt());
}

void ArenaModel::ranking(const Callback<const Value&>& callback) {
    netCall(RemoteList::ARENA_RANKING, bind(&ArenaModel::onRanking, callback));
}

void ArenaModel::onRanking(const Callback<const Value&>& callback, const Value& reply) {
    if (!refused(reply)) callback(reply);
}

// ---- a fight

void ArenaModel::startArena(const Value& enemyId, int playSystemId) {
    netCall(RemoteList::GET_PVPDATA, bindToTheEnd(&ArenaModel::onFight),
            {{"enemyId", enemyId.asText()}, {"playSystemId", playSystemId}});
}

void ArenaModel::onFight(const Value& reply) {
    if (refused(reply)) return;
    pvpData = reply;
    isFirst = counts_ = true;
    foughtAt_ = program()->loop->times->steady();
    const Value& won = reply["pvpreward"];
    if (const int fame = won["reputation"].asInt(); fame > 0) userModel->updateUserFame(fame);
    if (const int gold = won["money"].asInt(); gold > 0) userModel->updateMenoy(gold);
    here->raise(ArenaEvent::ARENA_GET_DATA_OVER, reply);
}

void ArenaModel::onFightOver() {
    isFirst = false;
    count();
    if (nightPassed_) return enterArena(enterBack_);
    --leftChanageTime;
    const double watched = program()->loop->times->steady() - foughtAt_;   // he has rested meanwhile
    rest(std::max(0, pvpData["leftTime"].asInt() - toInt(watched)));
}

void ArenaModel::count() {
    if (!std::exchange(counts_, false)) return;
    if (!(pvpData["win"] == 1)) return everywhere->raise(ArenaEvent::ARENA_LOASET);
    everywhere->raise(ArenaEvent::ARENA_WIN);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, A_WON_FIGHT, 1);
}

// ---- the rest before the next one

void ArenaModel::rest(int seconds) {
    _tiaozhanLeftTime = seconds;
    here->raise(ArenaEvent::ARENA_STATE_CHANGE);
    timeMgr->addSecFun(bind(&ArenaModel::tick));
}

void ArenaModel::tick() {
    if (_tiaozhanLeftTime <= 0) return timeMgr->deleteSecFun(bind(&ArenaModel::tick));
    --_tiaozhanLeftTime;
    here->raise(ArenaEvent::ARENA_STATE_CHANGE);
}

// A fight that is still being watched ends first. It counts before the new day's tasks come, in which the server has it.
void ArenaModel::onNewDay() {
    count();
    arenaExtraCount_ = 0;
    nightPassed_ = isFirst;
    if (wasThere_ && !isFirst) enterArena(enterBack_);
}

// ---- what is paid for

void ArenaModel::addChanageTime(const Callback<const Value&>& callback) {
    countBack_ = callback;
    useIngot(ADDCOUNT_ITEM, ItemConsumeType::addPVPNum,
             {{"userId", userModel->userVo()->userId}, {"itemId", ADDCOUNT_ITEM}}, bind(&ArenaModel::sendAddCount),
             std::min(arenaExtraCount_ + 1, MOST_AT_ONCE));
}
void ArenaModel::sendAddCount(const Value& params) {
    netCall(RemoteList::ARENA_TIMEMORE, bindToTheEnd(&ArenaModel::addTimeDataBack), params);
}

void ArenaModel::addTimeDataBack(const Value& reply) {
    if (refused(reply)) return;
    takePayment(reply);
    ++leftChanageTime;
    ++arenaExtraCount_;
    std::exchange(countBack_, {})(reply);
    here->raise(ArenaEvent::ARENA_STATE_CHANGE);
}

void ArenaModel::clearCD(const Callback<const Value&>& callback) {
    cdBack_ = callback;
    useIngot(CLEARCD_ITEM, ItemConsumeType::clearPVPCD, {{"userId", userModel->userVo()->userId}},
             bind(&ArenaModel::sendClearCD));
}
void ArenaModel::sendClearCD(const Value& params) {
    netCall(RemoteList::ARENA_CLEAR, bindToTheEnd(&ArenaModel::clearCDBack), params);
}

void ArenaModel::clearCDBack(const Value& reply) {
    if (refused(reply)) return;
    takePayment(reply);
    _tiaozhanLeftTime = 0;
    std::exchange(cdBack_, {})(reply);
    here->raise(ArenaEvent::ARENA_STATE_CHANGE);
}

// ---- the reward

void ArenaModel::getReward() { netCall(RemoteList::ARENA_REWARD, bindToTheEnd(&ArenaModel::onReward)); }

void ArenaModel::onReward(const Value& reply) {
    if (refused(reply)) return;
    if (const int gold = reply["money"].asInt(); gold > 0) userModel->updateMenoy(gold);
    if (const int fame = reply["reputation"].asInt(); fame > 0) userModel->updateUserFame(fame);
    everywhere->raise(GiftCenterEvent::GET_GIFT_SUCCESS, {.arenaData = reply});
}

}   // namespace zenka
