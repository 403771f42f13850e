#include "game/companions/beastmodel.h"

#include "game/common/activityevent.h"
#include "game/common/initevent.h"
#include "game/common/itemconsumetype.h"
#include "game/companions/beastevent.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/tables.h"
#include "game/tables/town.h"
#include "game/town/buildmodel.h"
#include "runtime/files/json.h"

namespace zenka {

namespace {

constexpr int TRAINING_GOLD = 10000;
constexpr int GOLD_ACTIVITY = 8, EXTREME_ACTIVITY = 10;
constexpr int ADVANCED_TIMES = 33, EXTREME_TIMES = 34;   // VIP benefits
constexpr const char* GOLD_TIMES = "7";                  // of what the hall is good for

}   // namespace

const BeastSkinInfo* BeastSkinVo::skinInfo() const { return tables().getPetSkinInfoByID(skinID); }

BeastModel::BeastModel() {
    listen(everywhere, InitEvent::NEW_DAY, &BeastModel::resetTrainTimes);
    paidReplies->answer(ItemConsumeType::trainExp, bind(&BeastModel::trainResult));
    paidReplies->answer(ItemConsumeType::bastTrainExp, bind(&BeastModel::trainResult));
}

// What it gives the line-up

const BeastInfo* BeastModel::getPetInfo() const { return tables().getPetInfoByID(petID); }

int BeastModel::getPetSecondAttribute(int type) const {
    int sum = 0;
    for (const BeastPropInfo* gained : tables().getPropById(petID))
        if (gained->type == type) sum += gained->value;
    return sum;
}

// Its state

BuildVo* BeastModel::hall() const { return buildModel->getBuildVo(BuildVo::BEAST_HALL); }

void BeastModel::getInitData() {
    if (const BuildVo* own = hall())
        netCall(RemoteList::INIT_PET, bind(&BeastModel::onView), {{"userBuildingId", own->userBuildingId}});
}

void BeastModel::onView(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    if (!isKnown_) {
        isKnown_ = true;
        petID = reply["beastId"].asInt();
        state_ = {.beastId = petID,
                  .skinId = reply["skinId"].asInt(),
                  .skinList = reply["skinList"],
                  .moneyTrainTimes = reply["trainGTimes"].asInt(),
                  .zenkaTrainTimes = reply["trainMTimes"].asInt(),
                  .extremeTrainTimes = reply["trainHTimes"].asInt(),
                  .curExp = reply["curExp"].asNumber()};
        everywhere->raise(BeastEvent::INIT_DATA_OK);
    }
    updateSkinState();
}

void BeastModel::getCachedInitData() { everywhere->raise(BeastEvent::INIT_DATA_OK); }

void BeastModel::resetTrainTimes() { state_.moneyTrainTimes = state_.zenkaTrainTimes = state_.extremeTrainTimes = 0; }

int BeastModel::getMaxTrainByType(int kind) const {
    const int vip = userModel->userVo()->vip;
    switch (kind) {
    case 1: {
        const BuildVo* const own = hall();
        return own ? readJson(own->buildInfoVo()->ps)[GOLD_TIMES].asInt() : 0;
    }
    case 2: return VipHelp::getCurVipGradeValue(ADVANCED_TIMES, vip);
    case 3: return VipHelp::getCurVipGradeValue(EXTREME_TIMES, vip);
    }
    return -1;
}

bool BeastModel::isEnoughMoney() const {
    const BeastInfo* const now = tables().getPetInfoByID(state_.beastId);
    if (!now) return false;
    const double gold = userModel->userVo()->userMenoy;
    return state_.curExp < now->satr_need_exp ? gold >= TRAINING_GOLD : gold > now->stage_need_money;
}

// Training

void BeastModel::sendTrain(int training) {
    const BuildVo* const own = hall();
    if (!own) return;
    curTrainType_ = training;
    const Value params{
        {"userId", userModel->userVo()->userId}, {"trainType", training}, {"userBuildingId", own->userBuildingId}};
    if (training == GOLD) return sendFun(params);
    const bool isExtreme = training == EXTREME;
    useIngot(isExtreme ? EXTREME_ITEM : ADVANCE_ITEM,
             isExtreme ? ItemConsumeType::bastTrainExp : ItemConsumeType::trainExp, params, bind(&BeastModel::sendFun));
}

void BeastModel::sendFun(const Value& params) {
    netCall(RemoteList::PET_TRAIN, bindToTheEnd(&BeastModel::trainResult), params);
}

void BeastModel::trainResult(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    petID = state_.beastId = reply["beastId"].asInt();
    state_.trainExp = reply["trainExp"].asInt();
    state_.curExp = reply["leftExp"].asNumber();
    state_.upstar = reply["upstar"].asInt();
    state_.turnTimes = reply["turnTimes"].asInt();
    state_.isBaoji = reply["isCrit"] == 1;

    const int times = reply["trainTimes"].asInt();
    switch (curTrainType_) {
    case GOLD:
        userModel->updateMenoy(-TRAINING_GOLD);
        state_.moneyTrainTimes = times;
        everywhere->raise(BeastEvent::GOLD_TRAIN_SUCCESS);
        everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, GOLD_ACTIVITY, 1);
        break;
    case ADVANCED:
        takePayment(reply);
        state_.zenkaTrainTimes = times;
        everywhere->raise(BeastEvent::ADVANCE_TRAIN_SUCEESS);
        break;
    case EXTREME:
        takePayment(reply);
        state_.extremeTrainTimes = times;
        everywhere->raise(BeastEvent::EXTREME_TRAIN_SUCCESS);
        everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, EXTREME_ACTIVITY, 1);
        break;
    }
}

// The next stage costs what the state before it says.
void BeastModel::sendUpgrade() {
    if (const BuildVo* own = hall())
        netCall(RemoteList::UPGRADE, bindToTheEnd(&BeastModel::onUpgraded), {{"userBuildingId", own->userBuildingId}});
}

void BeastModel::onUpgraded(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    const BeastInfo* const before = tables().getPetInfoByID(state_.beastId ? state_.beastId : petID);
    petID = state_.beastId = reply["beastId"].asInt();
    state_.skinId = reply["skinId"].asInt();
    state_.skinList = reply["skinList"];
    state_.curExp = reply["leftExp"].asNumber();
    if (before) userModel->updateMenoy(-before->stage_need_money);
    everywhere->raise(BeastEvent::UPGRADE_OK);
}

// Skins

void BeastModel::updatePetSkin(int skinId) {
    if (const BuildVo* own = hall())
        netCall(RemoteList::UPDATESKIN, bind(&BeastModel::onSkin),
                {{"userBuildingId", own->userBuildingId}, {"skinId", skinId}});
}

void BeastModel::onSkin(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    state_.skinId = reply["skinId"].asInt();
    updateSkinState();
    everywhere->raise(BeastEvent::CHANGE_SKIN_SUCCESS, state_.skinId);
}

void BeastModel::updateSkinState() {
    skins_.clear();
    for (const auto& [id, row] : tables().petSkinInfoDic) {
        const auto skin = make<BeastSkinVo>();
        skin->skinID = row->id;
        skin->name = row->beast_name;
        skin->pic = row->skin_pic;
        skin->isLock = std::ranges::count(state_.skinList.list(), Value(row->id)) == 0;
        skin->isUsing = row->id == state_.skinId;
        skins_.push_back(skin);
    }
}

}   // namespace zenka
