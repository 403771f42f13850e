/*
 * Keeps the record of each mine and moves it on between the server's answers. A reply to
 * getDataFromServer rebuilds the list; from then on tick counts the work up and the open time down
 * each second, and changes the style when a limit is reached. Opening, starting work and emptying
 * each send a request, and change the record only once the reply has been judged a success. The
 * records raise events about their own changes, the model raises those about the whole everywhere.
 * Without the mine building no request is sent.
 */
#include "game/town/minemodel.h"

#include "game/common/activityevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/timemanager.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/town.h"
#include "game/town/buildmodel.h"
#include "runtime/files/json.h"

namespace zenka {

namespace {

constexpr int EMPTIED = 15;          // among the day's activities
constexpr const char* YIELD = "5";   // in the building's row

struct Kind {
    double addPercent;
    int openItemCount;
};
constexpr Kind KINDS[] = {{0, 0}, {0.5, 1}, {1, 3}};   // of the mines 1 to 3

}   // namespace

// ---- A mine

OneMineVo::OneMineVo(int id, BuildModel* buildings) : id(id), buildModel_(buildings) {
    // Ids count from 1 and the table from 0, so mine 2 gets 0.5 and 1. An id beyond the table
    // keeps the zeros of the header.
    if (id >= 1 && id <= std::ssize(KINDS))
        addPercent = KINDS[id - 1].addPercent, openItemCount = KINDS[id - 1].openItemCount;
}

unsigned OneMineVo::powerBase() const {
    const BuildVo* const building = buildModel_->getBuildVo(BuildVo::DWARF_MINE);
    const BuildingInfo* const row = building ? building->buildInfoVo() : nullptr;
    // A yield of 100 in the building's row makes 100 for mine 1, 150 for mine 2 and 200 for mine
    // 3. With no building or no row it is 0.
    return row ? toUnsigned(readJson(row->ps)[YIELD].asInt() * (1 + addPercent)) : 0;
}

void OneMineVo::setStyle(Style style) {
    // The new value is stored before the event goes out, so listeners read it, and setting the
    // same value again raises nothing.
    if (std::exchange(style_, style) != style) raise(MineEvent::ONE_MINE_STYLE_CHANGE);
}

void OneMineVo::setTimeWork(int seconds) {
    if (std::exchange(timeWork_, seconds) != seconds) raise(MineEvent::ONE_MINE_TIMEWORK_CHANGE);
}

void OneMineVo::setTimeLeft(int seconds) {
    if (std::exchange(timeLeft_, seconds) != seconds) raise(MineEvent::ONE_MINE_TIMELEFT_CHANGE);
}

// ---- All of them

MineModel::MineModel() { paidReplies->answer(ItemConsumeType::openMine, bind(&MineModel::sendOpenMineOver)); }

OneMineVo* MineModel::getMineVo(int id) const {
    const auto found = std::ranges::find(mineVec, id, [](const Ref<OneMineVo>& mine) { return mine->id; });
    return found == mineVec.end() ? nullptr : found->get();
}

// Relies on the order of Style: BEGINS and DIGS come after LOCKED and STOPPED. tick compares in
// the same way.
int MineModel::getWorkNum() const {
    return static_cast<int>(
        std::ranges::count_if(mineVec, [](const Ref<OneMineVo>& mine) { return mine->style() >= OneMineVo::BEGINS; }));
}

Value MineModel::about(int id) const {
    const BuildVo* const building = buildModel->getBuildVo(BuildVo::DWARF_MINE);
    return {{"userId", userModel->userVo()->userId},
            {"userBuildingId", building ? Value(building->userBuildingId) : Value()},
            {"mineId", id}};
}

void MineModel::getDataFromServer() {
    if (const BuildVo* const building = buildModel->getBuildVo(BuildVo::DWARF_MINE))
        netCall(RemoteList::SYS_HOLE_DADA, bind(&MineModel::onMines), {{"userBuildingId", building->userBuildingId}});
}

void MineModel::onMines(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    // The old records are replaced, not updated. Whoever holds or listens to one has to fetch the
    // new one on MINE_DATA_UPDATE.
    mineVec.clear();
    timeWorkMax = reply["maxTime"].asInt();
    for (const Value& row : reply["mineList"].list()) {
        const auto mine =
            mineVec.emplace_back(make<OneMineVo>(row["mineId"].asInt(), static_cast<BuildModel*>(buildModel)));
        mine->setTimeWork(row["digTime"].asInt());
        // A mine that is not open stays LOCKED, with no time left.
        if (!row["isOpen"].asFlag()) continue;
        // The longest time is tested first. With a maxTime of 28800, 28800 seconds give STOPPED,
        // 600 give DIGS and 599 give BEGINS.
        mine->setStyle(mine->timeWork() >= timeWorkMax ? OneMineVo::STOPPED
                       : mine->timeWork() >= TIMEBASE  ? OneMineVo::DIGS
                                                       : OneMineVo::BEGINS);
        if (row["mineEndTime"].has()) mine->setTimeLeft(row["mineEndTime"].asInt());
    }
    timeManager->addSecFun(bind(&MineModel::tick));
    everywhere->raise(MineEvent::MINE_DATA_UPDATE);
}

void MineModel::tick() {
    // Runs over a copy whose references keep the records alive, so the loop holds even if a
    // listener or a reply changes mineVec meanwhile.
    for (const Ref<OneMineVo>& mine : std::vector(mineVec)) {
        if (mine->timeLeft() > 0) {
            mine->setTimeLeft(mine->timeLeft() - 1);
            // A stopped mine whose open time has just run out is asked about at once. One still at
            // work goes on; onItem asks about it after it has been emptied.
            if (mine->timeLeft() == 0 && mine->style() == OneMineVo::STOPPED) getDataFromServer();
        }
        if (mine->style() < OneMineVo::BEGINS) continue;
        mine->setTimeWork(mine->timeWork() + 1);
        // At most one change of style in a tick: the step from 599 to 600 makes it DIGS, and
        // STOPPED can follow in a later one.
        if (mine->style() == OneMineVo::BEGINS && mine->timeWork() >= TIMEBASE) mine->setStyle(OneMineVo::DIGS);
        else if (mine->style() == OneMineVo::DIGS && mine->timeWork() >= timeWorkMax)
            mine->setStyle(OneMineVo::STOPPED);
    }
    if (getWorkNum() > 0) everywhere->raise(MineEvent::MINETIMEUPDATED);
}

// ---- Work

void MineModel::sendOpenMine(int id, int itemCount) {
    if (!buildModel->getBuildVo(BuildVo::DWARF_MINE)) return;
    opening_ = id;
    // The reply may come from sendOpen or through paidReplies, where the constructor registered
    // it; both end in sendOpenMineOver.
    useIngot(ITEMOPNEMINE, ItemConsumeType::openMine, about(id), bind(&MineModel::sendOpen), itemCount);
}

void MineModel::sendOpen(const Value& params) {
    remote->load(RemoteList::SYS_OPENHOLE_MSG, params, bindToTheEnd(&MineModel::sendOpenMineOver));
}

void MineModel::sendOpenMineOver(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    // The mine may be gone from the list by now. The payment is still booked and the update still
    // raised.
    if (OneMineVo* const mine = getMineVo(opening_)) {
        mine->setStyle(OneMineVo::BEGINS);
        mine->setTimeLeft(reply["mineLeftTime"].asInt());
    }
    takePayment(reply);
    everywhere->raise(MineEvent::MINE_DATA_UPDATE);
}

void MineModel::sendStartWork(const Value& request) {
    if (!buildModel->getBuildVo(BuildVo::DWARF_MINE)) return;
    const int id = request["mineId"].asInt();
    const Value params = about(id);
    params.set("workHours", request["selectHours"]);
    // The id travels with the callback, so the reply reaches the mine it was sent for even if
    // another request follows.
    remote->load(RemoteList::SYS_DIGMINE_MSG, params, bindToTheEnd(&MineModel::onWork, id));
}

void MineModel::onWork(int id, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    if (OneMineVo* const mine = getMineVo(id)) {
        mine->setTimeWork(reply["digLeftTime"].asInt());
        mine->setStyle(OneMineVo::BEGINS);
    }
    everywhere->raise(MineEvent::HOLEMINE_SUCCESS);
}

void MineModel::sendGetItem(int id) {
    if (!buildModel->getBuildVo(BuildVo::DWARF_MINE)) return;
    remote->load(RemoteList::SYS_GETPRIZE_MSG, about(id), bindToTheEnd(&MineModel::onItem, id));
}

void MineModel::onItem(int id, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    // The reply itself is the item, so it is wrapped into a list of one for the bag.
    backpackModel->autoInsert(Value::List{reply});
    OneMineVo* const mine = getMineVo(id);
    if (mine) {
        // Emptying starts the work again from 0, and tick counts on from there.
        mine->setTimeWork(0);
        mine->setStyle(OneMineVo::BEGINS);
    }
    everywhere->raise(MineEvent::GETITEMSUCCED, reply);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, EMPTIED, 1);
    // Mine 1 is left out. For the others no time left means that the opening may be over, which
    // the server has to say.
    if (mine && id > 1 && mine->timeLeft() == 0) getDataFromServer();
}

}   // namespace zenka
