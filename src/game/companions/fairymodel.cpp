#include "game/companions/fairymodel.h"

#include "game/common/activityevent.h"
#include "game/common/feedevent.h"
#include "game/common/initevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/stagemessageevent.h"
#include "game/common/usermevent.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/base/errors.h"

namespace zenka {

namespace {

constexpr int BELL_CALL = 21, CALL = 22;   // of the day's activity
constexpr int BELLS_A_DAY = 39;            // a VIP benefit
constexpr int RARE = 5;                    // quality

// An unknown one leaves its cell empty, until the tables know it.
template <class Cells> void place(Cells& cells, const Value& record) {
    const auto cell = static_cast<std::size_t>(record["id"].asInt()) - 1;
    if (cell >= cells.size()) return;
    const FairyInfo* const row = StaticInfoManager::getInstance()->findFairyInfo(record["fairyId"].asText());
    if (!row) writeTrace("the tables lack fairy " + record["fairyId"].asText());
    cells[cell] = row ? make<FairyInfoVo>() : nullptr;
    if (!row) return;
    cells[cell]->fairyInfo = row;
    cells[cell]->setCurExp(record["fairyExp"].asInt());
}

FairyModel::Cells filled(std::size_t size, const Value& records) {
    FairyModel::Cells cells(size);
    for (const Value& record : records.list()) place(cells, record);
    return cells;
}

template <class Cells> void empty(Cells& cells, int id) {
    if (id >= 1 && id <= std::ssize(cells)) cells[static_cast<std::size_t>(id) - 1] = nullptr;
}

}   // namespace

FairyModel::FairyModel() {
    paidReplies->answer(ItemConsumeType::fairyCall, bind(&FairyModel::callFairyResult));
    listen(everywhere, InitEvent::NEW_DAY, &FairyModel::resetCallTimes);
    listen(everywhere, UserMEvent::UPDATE_USER_VIP, &FairyModel::onVip);
}

void FairyModel::resetCallTimes() {
    if (!callData_) return;
    callData_->leftFreeTimes = 1;
    callData_->leftPropsTimes = VipHelp::getCurVipGradeValue(BELLS_A_DAY, userModel->userVo()->vip);
}

// Who has become a better customer today has more of the best calls today.
void FairyModel::onVip() {
    if (callData_) viewFairy({});
}

void FairyModel::viewFairy(const Callback<>& ready) {
    netCall(RemoteList::VIEW_FAIRY, bind(&FairyModel::onView, ready));
}

void FairyModel::onView(const Callback<>& ready, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    callData_ = {.callLv = reply["callLv"].asInt(),
                 .leftFreeTimes = reply["leftFreeTimes"].asInt(),
                 .leftPropsTimes = reply["leftPropsTimes"].asInt(),
                 .chips = reply["fairyChip"].asInt()};
    tmpBagData_ = filled(TEMPORARY_CELLS, reply["tempDepot"]);
    pmtBagData_ = filled(PERMANENT_CELLS, reply["saveDepot"]);
    ready();
}

// ---- Calling

void FairyModel::callFairy(int callId, Payment payment) {
    const Value params{{"userId", userModel->userVo()->userId}, {"callId", callId}, {"isProps", payment == BELL}};
    if (payment == GOLD) sendCall(params);
    else useIngot(CALL_ITEM, ItemConsumeType::fairyCall, params, bind(&FairyModel::sendCall));
}

void FairyModel::sendCall(const Value& params) {
    netCall(RemoteList::CALL_FAIRY, bindToTheEnd(&FairyModel::callFairyResult), params);
}

void FairyModel::callFairyResult(const Value& reply) {
    if (!judgeNetCallSuccess(reply) || !callData_) return;
    if (const int gold = reply["needGold"].asInt()) userModel->updateMenoy(-gold);
    takePayment(reply);
    callData_->callLv = reply["nextCallId"].asInt();
    callData_->leftFreeTimes = reply["leftFreeTimes"].asInt();
    if (const Value* const left = reply.find("leftPropsTimes")) {
        callData_->leftPropsTimes = left->asInt();
        everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, BELL_CALL, 1);
    }
    const Value fairy = reply["fairyInfo"];
    const int chips = reply["getFairyChip"].asInt();
    if (fairy.has()) place(tmpBagData_, fairy);
    callData_->chips += chips;
    if (fairy.has() || chips)
        everywhere->raise(FairyEvent::CALL_FAIRY_SUCCESS, {.index = fairy["id"].asInt(), .chip = chips});
    if (chips) everywhere->raise(FeedEvent::FEED_SEND, "28");
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, CALL, 1);
}

void FairyModel::callFairyAll() { netCall(RemoteList::CALL_FAIRY_ALL, bindToTheEnd(&FairyModel::onCalledAll)); }

void FairyModel::onCalledAll(const Value& reply) {
    if (!judgeNetCallSuccess(reply) || !callData_) return;
    const Value levels = reply["callList"];
    if (const int gold = reply["needGold"].asInt()) {
        userModel->updateMenoy(-gold);
        everywhere->raise(StageMessageEvent::SEND_MESSAGE,
                          _lang("spirits_called", {{"count", std::ssize(levels.list())}, {"gold", gold}}));
    }
    if (!levels.list().empty()) callData_->callLv = levels.list().back().asInt();
    callData_->leftFreeTimes = reply["leftFreeTimes"].asInt();
    if (const Value* const left = reply.find("leftPropsTimes")) callData_->leftPropsTimes = left->asInt();
    if (const Value fairies = reply["fairyInfo"]; fairies.has()) tmpBagData_ = filled(TEMPORARY_CELLS, fairies);
    const int chips = reply["getFairyChip"].asInt();
    callData_->chips += chips;
    everywhere->raise(FairyEvent::CALL_FAIRY_ALL_SUCCESS, {.chip = chips});
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, CALL, 1);
}

void FairyModel::devourFairyAll() { netCall(RemoteList::DEVOUR_FAIRY_ALL, bindToTheEnd(&FairyModel::onDevoured)); }

void FairyModel::onDevoured(const Value& reply) {
    if (!judgeNetCallSuccess(reply) || !reply["fairyInfo"].has()) return;
    tmpBagData_ = filled(TEMPORARY_CELLS, reply["fairyInfo"]);
    everywhere->raise(FairyEvent::DEVOUR_FAIRY_ALL_SUCCESS);
}

void FairyModel::exchangeFairy(const std::string& fairyId) {
    netCall(RemoteList::EXCHANGE_FAIRY, bindToTheEnd(&FairyModel::onExchanged), {{"fairyId", fairyId}});
}

void FairyModel::onExchanged(const Value& reply) {
    if (!judgeNetCallSuccess(reply) || !callData_) return;
    callData_->chips -= reply["needChipCount"].asInt();
    const Value fairy = reply["fairyInfo"];
    if (fairy.has()) place(tmpBagData_, fairy);
    const FairyInfo* const row = StaticInfoManager::getInstance()->findFairyInfo(fairy["fairyId"].asText());
    if (row && row->fairy_quality >= RARE) everywhere->raise(FeedEvent::FEED_SEND, "29");
    everywhere->raise(FairyEvent::EXCHANGE_FAIRY_SUCCESS, {.index = fairy["id"].asInt()});
}

void FairyModel::addChips(int count) {
    if (callData_) callData_->chips += count;   // before the first view, the server counts them
}

// ---- Moving. The player may go on while the server answers, even with another hero.

void FairyModel::move(std::string_view command, int type, int currentId, const Cell& target, HeroVo* hero,
                      Moved moved) {
    const Cell from{type, currentId, type == HERO && hero ? hero->userHeroId : 0};
    if (awaiting_.contains(from) || !awaiting_.insert(target).second) return;
    awaiting_.insert(from);
    const Value params{{"type", type}, {"currentId", currentId}, {"targetId", std::get<1>(target)}};
    if (hero) params.set("userHeroId", hero->userHeroId);
    netCall(command, bindToTheEnd(&FairyModel::onAnswer, from, target, moved, Ref<HeroVo>(hero)), params,
            {.ifModal = false});
}

void FairyModel::onAnswer(const Cell& from, const Cell& target, Moved moved, const Ref<HeroVo>& hero,
                          const Value& reply) {
    awaiting_.erase(from), awaiting_.erase(target);
    if (judgeNetCallSuccess(reply)) (this->*moved)(hero, reply);
}

void FairyModel::fairyForTmp(int type, int currentId, int targetId) {
    move(RemoteList::FAIRY_FOR_TMP, type, currentId, {TEMPORARY, targetId, 0}, nullptr, &FairyModel::onTmp);
}
void FairyModel::fairyForPmt(int type, int currentId, int targetId, HeroVo* hero) {
    move(RemoteList::FAIRY_FOR_PMT, type, currentId, {PERMANENT, targetId, 0}, hero, &FairyModel::onPmt);
}
void FairyModel::fairyForSlot(int type, int currentId, int targetId, HeroVo* hero) {
    move(RemoteList::FAIRY_FOR_SLOT, type, currentId, {HERO, targetId, hero->userHeroId}, hero, &FairyModel::onSlot);
}

// It leaves its cell before it comes to the next, which may be the same.
FairyMove FairyModel::moveAway(int store, const Ref<HeroVo>& hero, const Value& reply) {
    const FairyMove move{.type = reply["type"].asInt(),
                         .currentId = reply["removeId"].asInt(),
                         .store = store,
                         .targetId = reply["fairyInfo"]["id"].asInt(),
                         .heroVo = hero};
    if (move.type == TEMPORARY) empty(tmpBagData_, move.currentId);
    if (move.type == PERMANENT) empty(pmtBagData_, move.currentId);
    if (move.type == HERO && hero) empty(hero->heroFairyInfo, move.currentId);
    return move;
}

void FairyModel::onTmp(const Ref<HeroVo>& hero, const Value& reply) {
    const FairyMove move = moveAway(TEMPORARY, hero, reply);
    if (move.targetId) place(tmpBagData_, reply["fairyInfo"]);
    everywhere->raise(FairyEvent::FAIRY_TMP_SUCCESS, move);
}

void FairyModel::onPmt(const Ref<HeroVo>& hero, const Value& reply) {
    const FairyMove move = moveAway(PERMANENT, hero, reply);
    if (move.targetId) place(pmtBagData_, reply["fairyInfo"]);
    everywhere->raise(FairyEvent::FAIRY_PMT_SUCCESS, move);
}

void FairyModel::onSlot(const Ref<HeroVo>& hero, const Value& reply) {
    const FairyMove move = moveAway(HERO, hero, reply);
    if (!move.targetId) return;
    place(hero->heroFairyInfo, reply["fairyInfo"]);
    everywhere->raise(FairyEvent::FAIRY_SLOT_SECCESS, move);
}

// ---- Questions

int FairyModel::getTmpBagCount() const {
    return static_cast<int>(std::ranges::count_if(tmpBagData_, [](const auto& fairy) { return bool(fairy); }));
}

int FairyModel::findEmptyIndexForPmt() const {
    for (int cell = 1; cell <= std::ssize(pmtBagData_); ++cell)
        if (!pmtBagData_[static_cast<std::size_t>(cell) - 1] && !awaiting_.contains({PERMANENT, cell, 0})) return cell;
    return 0;
}

bool FairyModel::checkFairyIsMax(const FairyInfoVo& fairy) {
    return fairy.fairyInfo->fairy_next_id == "0" && fairy.curExp() >= fairy.maxExp();
}

bool FairyModel::devours(const FairyInfoVo& one, const FairyInfoVo& other) {
    const auto strength = [](const FairyInfoVo& fairy) {
        return std::tuple(fairy.fairyInfo->fairy_quality, fairy.fairyInfo->fairy_level, fairy.curExp());
    };
    return strength(one) >= strength(other);
}

}   // namespace zenka
