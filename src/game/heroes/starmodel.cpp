#include "game/heroes/starmodel.h"

#include "game/common/itemconsumetype.h"
#include "game/common/timemanager.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/tables.h"
#include "game/tables/town.h"
#include "game/town/buildmodel.h"
#include "runtime/files/json.h"

namespace zenka {

namespace {
constexpr int HOUR = 3600;
}   // namespace

void TrainVo::setTimeLeft(double seconds) {
    timeLeft_ = seconds;
    raise(StarDataEvent::STARTRAIN_TIMECHANGE);
}

void TrainVo::setExpGet(unsigned exp) {
    expGet_ = exp;
    raise(StarDataEvent::STARTRAIN_EXPCHANGE);
}

StarModel::StarModel() : cellTotalCount_(CELLBASE + static_cast<int>(tables().trainHeroDic.size())) {
    paidReplies->answer(ItemConsumeType::clearHeroTrainTime, bind(&StarModel::ClearTimeCommandOver));
    paidReplies->answer(ItemConsumeType::openHeroTrainCell, bind(&StarModel::sendOpenCellOver));
}

// ---- the list

void StarModel::getDataFromServer(bool respectsCoolDown) {
    expBase = getExpBase();
    if (respectsCoolDown && sendMsgCoolDown > 0) return everywhere->raise(StarDataEvent::STARDATAISUPDATE);
    const BuildVo* const academy = buildingModel->getBuildVo(BuildVo::STAR_ACADEMY);
    if (!academy) return;
    netCall(RemoteList::SYS_TRAIN_DATA, bindToTheEnd(&StarModel::updateTrainData),
            {{"userBuildingId", academy->userBuildingId}});
    sendMsgCoolDown = SENDMSGCOOLDOWN;
}

void StarModel::updateTrainData(const Value& reply) {
    if (refusal(reply)) return;
    cellCount_ = reply["cellCount"].asInt();
    for (const Value& entry : reply["trainList"].list()) {
        const auto training = make<TrainVo>();
        training->id = entry["heroId"].asInt();
        training->trainType = entry["type"].asInt();
        training->timeSelect = entry["hours"].asInt();
        training->setTimeLeft(entry["leftTime"].asNumber());
        training->setExpGet(expOf(*training));
        trainObj[training->id] = training;
    }
    everywhere->raise(StarDataEvent::STARDATAISUPDATE);
}

TrainVo* StarModel::getHeroCurExp(int heroId) const {
    const auto found = trainObj.find(heroId);
    return found == trainObj.end() ? nullptr : found->second.get();
}

// ---- time

void StarModel::joinToTimeMgr() { timeMgr->addSecFun(bind(&StarModel::tick)); }

void StarModel::tick() {
    if (sendMsgCoolDown > 0) --sendMsgCoolDown;
    for (const auto& [heroId, training] : std::map(trainObj)) {
        if (training->timeLeft() <= 0) continue;
        training->setTimeLeft(std::max(0.0, training->timeLeft() - 1));
        if (training->timeLeft() == 0) StopTrain(heroId);
    }
    if (--getExpCollDown > 0) return;
    for (const auto& [heroId, training] : trainObj) training->setExpGet(expOf(*training));
    getExpCollDown = GETEXPCOLLDOWN;
}

double StarModel::getExpBase() const {
    constexpr const char* EXPERIENCE = "9";   // of what the building is good for
    const BuildVo* const academy = buildingModel->getBuildVo(BuildVo::STAR_ACADEMY);
    const Value good = academy ? readJson(academy->buildInfoVo()->ps) : Value();
    return good[EXPERIENCE].has() ? good[EXPERIENCE].asNumber() : 0;
}

// Longer trainings are worth less an hour.
unsigned StarModel::expOf(const TrainVo& training) const {
    const int hours = training.timeSelect;
    const double worth = hours == 2 ? 1 : hours == 4 ? 0.85 : hours == 8 ? 0.7 : 0;
    const double perPeriod = expBase * (600.0 / HOUR) * (training.trainType != 0 ? 1.2 : 1) * worth;
    return toUnsigned(perPeriod * std::max(0.0, hours * HOUR - training.timeLeft()) / 600);   // the clock may go back
}

// ---- commands: each reply is applied to the hero that it was asked for

Value StarModel::params(int heroId) const {
    const HeroVo* const hero = heroModel->getHeroById(heroId);
    const BuildVo* const academy = buildingModel->getBuildVo(BuildVo::STAR_ACADEMY);
    if (!hero || !academy) return {};
    return {{"heroId", heroId}, {"userHeroId", hero->userHeroId}, {"userBuildingId", academy->userBuildingId}};
}

void StarModel::StartTrain(int heroId, int moneyType, int hours, int cost) {
    const Value asked = params(heroId);
    if (!asked.has()) return;
    asked.set("trainHour", hours);
    asked.set("moneyType", moneyType);
    netCall(RemoteList::SYS_STAR_TRAINHERO, bindToTheEnd(&StarModel::onStarted, heroId, moneyType, hours, cost), asked);
}

void StarModel::onStarted(int heroId, int moneyType, int hours, int cost, const Value& reply) {
    if (refusal(reply)) return;
    const auto training = make<TrainVo>();
    training->id = heroId;
    training->trainType = moneyType;
    training->timeSelect = hours;
    training->setTimeLeft(hours * HOUR);
    trainObj[heroId] = training;
    if (moneyType == 0) updateAsset(-cost);
    else bagModel->updateItemCountById(ITME1, -cost);
    everywhere->raise(StarDataEvent::TRAINSUCCED, heroId);
}

void StarModel::StopTrain(int heroId) {
    if (const Value asked = params(heroId); asked.has())
        netCall(RemoteList::SYS_STAR_STOPTRAIN, bindToTheEnd(&StarModel::onStopped, heroId), asked);
}

void StarModel::onStopped(int heroId, const Value& reply) {
    if (refusal(reply)) return;
    trainObj.erase(heroId);
    heroModel->heroGetExp(heroId, reply["exp"].asUnsigned(), reply["level"].asUnsigned());
    everywhere->raise(StarDataEvent::TRAINSUCCED, heroId);
}

void StarModel::ClearTime(int heroId) {
    const Value asked = params(heroId);
    if (!asked.has()) return;
    clearing_ = heroId;
    useIngot(ITME2, ItemConsumeType::clearHeroTrainTime, asked, bind(&StarModel::sendClearTime, heroId));
}

void StarModel::sendClearTime(int heroId, const Value& params) {
    netCall(RemoteList::SYS_STAR_CLEARTIME, bindToTheEnd(&StarModel::onCleared, heroId), params);
}

void StarModel::onCleared(int heroId, const Value& reply) {
    if (refusal(reply)) return;
    takePayment(reply);
    onStopped(heroId, reply);
}

void StarModel::sendOpenCell() {
    if (const BuildVo* const academy = buildingModel->getBuildVo(BuildVo::STAR_ACADEMY))
        useIngot(OpenCellItemID, ItemConsumeType::openHeroTrainCell, {{"userBuildingId", academy->userBuildingId}},
                 bind(&StarModel::sendCell));
}

void StarModel::sendCell(const Value& params) {
    netCall(RemoteList::STAR_TRAIN_OPENCELL, bindToTheEnd(&StarModel::sendOpenCellOver), params);
}

void StarModel::sendOpenCellOver(const Value& reply) {
    if (refusal(reply)) return everywhere->raise(StarDataEvent::SEVER, "后台说开启失败");
    if (const TrainHeroInfo* const cell = tables().trainHeroDic[cellCount_]) updateAsset(-cell->gold);
    ++cellCount_;
    takePayment(reply);
    everywhere->raise(StarDataEvent::TRAINCELLOPNESUCCED);
}

void StarModel::sendRouse(const std::string& itemId, int count) {
    netCall(RemoteList::STAR_CALLUPHERO, bindToTheEnd(&StarModel::onRoused, itemId, count), {{"itemId", itemId}});
}

void StarModel::onRoused(const std::string& itemId, int count, const Value& reply) {
    const HeroInfo* const hero = refusal(reply) ? nullptr : tables().getHeroInfoByHeroId(reply["heroId"].asText());
    if (!hero) return;
    heroModel->addNewStar(hero, reply["userHeroId"].asInt());
    bagModel->updateItemCountById(itemId, -count);
    everywhere->raise(StarDataEvent::ROUSESUCCED, *hero);
}

void StarModel::sendStarUp(int heroId) {
    const HeroVo* const hero = heroModel->getHeroById(heroId);
    const HeroRemanieInfo* const stage = tables().getHeroRemanieInfoByHeroId(heroId);
    if (hero && stage)
        netCall(RemoteList::SYS_STAR_UP, bindToTheEnd(&StarModel::onStarUp, heroId, stage->next_id),
                {{"heroId", heroId}, {"userHeroId", hero->userHeroId}});
}

void StarModel::onStarUp(int heroId, int nextId, const Value& reply) {
    if (refusal(reply)) return everywhere->raise(StarDataEvent::SEVER, "后台说升阶失败");
    if (const auto training = trainObj.extract(heroId)) {
        training.mapped()->id = nextId;
        trainObj[nextId] = training.mapped();
    }
    if (HeroVo* const hero = heroModel->getHeroById(heroId)) hero->setHeroId(nextId);
    everywhere->raise(StarDataEvent::TRAINSUCCED, heroId);
}

}   // namespace zenka
