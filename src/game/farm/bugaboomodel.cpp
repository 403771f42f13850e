#include "game/farm/bugaboomodel.h"

#include "game/common/activityevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/timemanager.h"
#include "game/farm/bugabooevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/staticinfomanager.h"

#include <random>

namespace zenka {

namespace {

constexpr int DRIVES = 40;   // among the day's activities

}   // namespace

BugabooModel::BugabooModel() { paidReplies->answer(ItemConsumeType::driveBugaboo, bind(&BugabooModel::driveComplete)); }

void BugabooModel::updateCommonProps(const Value& record) {
    vo_->vipTimes = record["leftTimes"].asInt();
    vo_->freeTimes = record["leftFreeTimes"].asInt();
    vo_->level = record["devilLevel"].asInt();
    vo_->curExp = record["devilExp"].asInt();
    vo_->maxExp = record["upNeedExp"].asInt();
    vo_->costExp = record["costExp"].asInt();
}

void BugabooModel::requestDriveBugaboo(int driveType) {
    if (driveType != DRIVE_METHOD_FREE && driveType != DRIVE_METHOD_INGOT) return;

    driveType_ = driveType;
    const Value request{{"userId", userModel->userVo()->userId}, {"driveType", driveType}};
    if (driveType == DRIVE_METHOD_FREE) requestTackOffYuanbaoComplete(request);
    else
        useIngot(BUGABOO_ITEM_ID, ItemConsumeType::driveBugaboo, request,
                 bind(&BugabooModel::requestTackOffYuanbaoComplete));
}

void BugabooModel::requestTackOffYuanbaoComplete(const Value& request) {
    request.set("driveType", driveType_);
    remote->load(RemoteList::DRIVE_BUGABOO, request, bindToTheEnd(&BugabooModel::driveComplete));
}

void BugabooModel::driveComplete(const Value& reply) {
    if (const Value* const code = refusal(reply)) return everywhere->raise(BugabooEvent::DRIVE_BUGABOO_ERROR, *code);

    takePayment(reply);
    isFirstOpen = false;
    updateCommonProps(reply);
    vo_->seedList.clear();
    for (const Value& itemId : reply["seedList"].list())
        // The icon of an item that the tables lack does not fly; the item comes all the same.
        if (const BaseItemInfo* const row = StaticInfoManager::getInstance()->findBaseItemInfo(itemId.asText()))
            vo_->seedList.push_back(row);
    vo_->description = reply["description"].asText();
    vo_->isLvUp = reply["isLvUp"] == 1;
    keep(reply["itembonus"]);
    keep(reply["seedbonus"]);
    everywhere->raise(BugabooEvent::BUGABOO_UPDATE);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, DRIVES, 1);
}

void BugabooModel::keep(const Value& bonuses) {
    for (const Value& row : bonuses.list()) {
        const auto item = make<BagItemVo>();
        item->itemSoleId = row["userPackageId"].asText();
        item->setItemStaticId(row["itemId"].asText());
        item->type = row["itemType"].asInt();
        item->setItemCount(row["itemCount"].asInt());
        backpackModel->insetItemIntoBag(item);
    }
}

void BugabooModel::reset() {
    isFirstOpen = true;
    vo_->seedList.clear();
    vo_->isLvUp = false;
    vo_->description.clear();
}

void BugabooModel::startSecHandler() {
    resetCount();
    timeManager->addSecFun(bind(&BugabooModel::tick));
}

void BugabooModel::stopSecHandler() { timeManager->deleteSecFun(bind(&BugabooModel::tick)); }

void BugabooModel::resetCount() {
    static std::minstd_rand chance(std::random_device{}());
    constexpr int LONGEST = 20, INSTEAD_OF_NONE = 5;
    countdown_ = std::uniform_int_distribution(0, LONGEST - 1)(chance);
    if (countdown_ == 0) countdown_ = INSTEAD_OF_NONE;
}

void BugabooModel::tick() {
    if (countdown_ > 0 && --countdown_ == 0) everywhere->raise(BugabooEvent::BUGABOO_GOTO_JUMP);
}

}   // namespace zenka
