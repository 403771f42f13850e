#include "game/farm/plantmodel.h"

#include "game/common/activityevent.h"
#include "game/common/feedevent.h"
#include "game/common/initevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/timemanager.h"
#include "game/farm/bugaboomodel.h"
#include "game/farm/farmreward.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/town.h"

namespace zenka {

namespace {

constexpr int PLANTINGS = 7;   // among the day's activities
constexpr int FEED_ITEM = 2;   // an item type that is worth telling friends about

}   // namespace

PlantModel::PlantModel() {
    paidReplies->answer(ItemConsumeType::openEarth, bind(&PlantModel::openFieldOver));
    listen(everywhere, InitEvent::INIT_UPDATASERVER_TIMER, &PlantModel::requestPlantData);   // the pest's drives
}

PlantModel::Fields PlantModel::lockedFields() {
    Fields fields;
    for (unsigned index = 1; index <= FIELDCOUNT; ++index) fields.push_back(make<FieldVo>(static_cast<int>(index)));
    return fields;
}

FieldVo* PlantModel::getOneFieldByIndex(int index) const {
    const auto found = std::ranges::find(fieldVector_, index, [](const Ref<FieldVo>& field) { return field->index; });
    return found == fieldVector_.end() ? nullptr : found->get();
}

bool PlantModel::isAnyPlantMature() const {
    return std::ranges::any_of(fieldVector_, [](const Ref<FieldVo>& field) {
        return field->timeMature() == 0 && field->style() != FieldVo::EMPTY;
    });
}

int PlantModel::count(int style) const {
    return static_cast<int>(
        std::ranges::count(fieldVector_, style, [](const Ref<FieldVo>& field) { return field->style(); }));
}

// What the server knows

void PlantModel::getDataFromSever() {
    if (!hasData_) return requestPlantData();

    everywhere->raise(PlantDataEvent::UPDATEFIELD);
    everywhere->raise(PlantDataEvent::PLANTDATABACK);
}

void PlantModel::requestPlantData() {
    if (userModel->userVo()->userId != 0) netCall(RemoteList::SYS_POOL_OPENPLANT, bind(&PlantModel::getDataOver));
}

void PlantModel::getDataOver(const Value& record) {
    hasData_ = true;
    if (record.has()) {
        if (!refusal(record)) {
            bugabooModel->isFirstOpen = true;
            bugabooModel->updateCommonProps(record);
        }
        fill(fieldVector_, record["plant"]);
        tellSenceUpdate();
    }
    everywhere->raise(PlantDataEvent::PLANTDATABACK);
}

void PlantModel::fill(const Fields& fields, const Value& plants) {
    for (const Value& row : plants.list()) {
        const int index = row["earthId"].asInt();
        const auto found = std::ranges::find(fields, index, [](const Ref<FieldVo>& field) { return field->index; });
        if (found == fields.end()) continue;

        FieldVo& field = **found;
        field.setFertilizeId(row["starlightId"].asInt());
        field.plantId = row["plantId"].asInt();
        if (row["plantStatus"] == 0) {
            field.setStyle(FieldVo::EMPTY);
        } else if (row["plantStatus"] == 1) {
            field.setTimeMature(row["plantEndTime"].asInt());
            field.seedId = row["seedId"].asInt();
            field.setStyle(field.timeMature() > 0 ? FieldVo::GROWING : FieldVo::RIPE);
        }
    }
    joinToTimeMgr();
}

void PlantModel::onFriend(const Value& reply) {
    friendfieldVector_ = lockedFields();
    fill(friendfieldVector_, reply["plant"]);
}

void PlantModel::sendEnterFriendPlant(int id) {
    isFriendHome = true;
    friendId = id;
    netCall(RemoteList::SYS_POOL_OPENPLANT, bind(&PlantModel::onFriend), {{"friendId", id}});
}

// Growing

void PlantModel::joinToTimeMgr() { timeManager->addSecFun(bind(&PlantModel::tick)); }

void PlantModel::tick() {
    for (const Ref<FieldVo>& field : Fields(fieldVector_)) {
        if (field->style() != FieldVo::GROWING) continue;

        if (field->timeMature() > 0) {
            field->setTimeMature(field->timeMature() - 1);
            if (field->timeMature() <= 0) {
                field->setStyle(FieldVo::RIPE);
                tellSenceUpdate();
            }
        }
        everywhere->raise(PlantDataEvent::MATURE_STATE_CHANGE_1);
    }
}

// Work

void PlantModel::sendAbout(std::string_view key, int index, Value params, const Callback<const Value&>& over) {
    const FieldVo* const field = getOneFieldByIndex(index);
    if (!field) return;

    params.set("plantId", field->plantId);
    netCall(key, over, params);
}

void PlantModel::sendPlant(int index, int seedId) {
    sendAbout(RemoteList::SYS_POOL_PLANT, index, {{"seedId", seedId}},
              bindToTheEnd(&PlantModel::onPlanted, index, seedId));
}

void PlantModel::onPlanted(int index, int seedId, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    FieldVo& field = *getOneFieldByIndex(index);
    field.seedId = seedId;
    field.setTimeMature(reply["lastTime"].asInt());
    field.setStyle(field.timeMature() > 0 ? FieldVo::GROWING : FieldVo::RIPE);
    backpackModel->updateItemCountById(std::to_string(seedId), -1);
    everywhere->raise(PlantDataEvent::PLANTSUCCED, index);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, PLANTINGS, 1);
    if (field.style() == FieldVo::RIPE) tellSenceUpdate();
}

void PlantModel::sendFertilize(int index, int itemId) {
    sendAbout(RemoteList::SYS_POOL_FERTILIZE, index, {{"propsId", itemId}},
              bindToTheEnd(&PlantModel::onFertilized, index, itemId));
}

// Some let the field ripen sooner, others raise what it yields.
void PlantModel::onFertilized(int index, int itemId, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    FieldVo& field = *getOneFieldByIndex(index);
    if (reply["lastTime"].has()) {
        field.setTimeMature(reply["lastTime"].asInt());
        if (field.timeMature() == 0) field.setStyle(FieldVo::RIPE);
    } else {
        field.setFertilizeId(itemId);
    }
    backpackModel->updateItemCountById(std::to_string(itemId), -1);
    everywhere->raise(PlantDataEvent::FERTILIZESUCCED, index);
    if (field.style() == FieldVo::RIPE) tellSenceUpdate();
}

void PlantModel::sendGain(int index) {
    sendAbout(RemoteList::SYS_POOL_GAIN, index, Value::Map(), bindToTheEnd(&PlantModel::onGained, index));
}

void PlantModel::onGained(int index, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    FieldVo& field = *getOneFieldByIndex(index);
    field.setStyle(FieldVo::EMPTY);
    field.setFertilizeId(0);
    field.seedId = 0;
    harvest(reply);
    everywhere->raise(PlantDataEvent::GAINSUCCED, index, reply);
    tellSenceUpdate();
}

void PlantModel::harvest(const Value& reply) {
    const int count = reply["itemCount"].asInt();
    if (FarmReward::book(*userModel, reply["rewardId"].asInt(), count)) return;
    const auto item = make<BagItemVo>();
    item->type = reply["itemType"].asInt();
    item->setItemStaticId(reply["rewardId"].asText());
    item->setItemCount(count);
    item->itemSoleId = reply["userPackageId"].asText();
    backpackModel->insetItemIntoBag(item);
    if (item->type == FEED_ITEM) everywhere->raise(FeedEvent::FEED_SEND, "31");
}

// New fields

void PlantModel::sendOpenField(const FieldVo& field) {
    opening_ = field.index;
    const Value params{{"userId", userModel->userVo()->userId}, {"earthId", field.index}};
    if (field.index > PAID_FIELDS) return sendOpen(params);

    if (const FieldInfo* const row = field.fieldInfo())
        useIngot(std::to_string(row->props_id), ItemConsumeType::openEarth, params, bind(&PlantModel::sendOpen),
                 row->need_props_count, ALWAYS_ASK);
}

void PlantModel::sendOpen(const Value& params) {
    remote->load(RemoteList::SYS_POOL_OPENFIELD, params, bindToTheEnd(&PlantModel::openFieldOver));
}

void PlantModel::openFieldOver(const Value& reply) {
    FieldVo* const field = getOneFieldByIndex(opening_);
    if (!judgeNetCallSuccess(reply) || !field) return;

    field->plantId = reply["plantId"].asInt();
    field->setStyle(FieldVo::EMPTY);
    takePayment(reply);
    everywhere->raise(PlantDataEvent::OPENFIELDSUCCED, field->index);
}

}   // namespace zenka
