#include "game/events/happybreakjarmodel.h"

#include "game/common/activityevent.h"
#include "game/common/itemconsumetype.h"
#include "game/events/happybreakjarevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/progress.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

namespace {
constexpr int JAR_ACTIVITY = 27;
}

HappyBreakJarModel::HappyBreakJarModel() {
    paidReplies->answer(ItemConsumeType::happyBreakJar, bind(&HappyBreakJarModel::start_break_jar_back));
}

void HappyBreakJarModel::start_break_jar() {
    useIngot(JAR_ITEM_ID, ItemConsumeType::happyBreakJar, {{"userId", userModel->userVo()->userId}},
             bind(&HappyBreakJarModel::send));
}
void HappyBreakJarModel::send(const Value& params) {
    netCall(RemoteList::START_BREAK_JAR, bindToTheEnd(&HappyBreakJarModel::start_break_jar_back), params);
}

void HappyBreakJarModel::start_break_jar_back(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    everywhere->raise(HappyBreakJarEvent::START_BREAK_JAR);
    takePayment(reply);
    breakJarTimes = reply["shakeJarCount"].asInt();

    // There is one prize in a reply. If there were more, the last one would be shown.
    awardItemData = nullptr;
    const Value& items = reply["itembonus"];
    bagModel->autoInsert(items);
    for (const Value& item : items.list()) {
        const bool isEquipment = item["itemType"] == ItemType::EQUIPMENT;   // which comes piece by piece
        setPrize(item["itemId"].asText(), "0",
                 isEquipment ? static_cast<double>(items.list().size()) : item["itemCount"].asInt());
    }
    if (const Value& gold = reply["money"]; gold.has()) {
        setPrize("0", "1", gold.asInt());
        userModel->updateMenoy(gold.asInt());
    }
    if (const Value& chips = reply["chip"]; chips.has()) {
        setPrize("0", "3", chips.asInt());
        if (IFairyChips* fairies = IFairyChips::get()) fairies->addChips(chips.asInt());
    }
    if (const Value& souls = reply["purplesoul"]; souls.has()) {
        setPrize("0", "7", souls.asInt());
        if (souls.asInt() > 0) userModel->updateStarSoul(0, souls.asInt(), 0);
    }
    if (const Value& souls = reply["goldSoul"]; souls.has()) {
        setPrize("0", "8", souls.asInt());
        if (souls.asInt() > 0) userModel->updateStarSoul(0, 0, souls.asInt());
    }
    everywhere->raise(HappyBreakJarEvent::START_BREAK_JAR_DATA_BACK);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, JAR_ACTIVITY, 1);
}

// An item or another kind of reward, with the name and colour that the list of prizes gives it.
void HappyBreakJarModel::setPrize(const std::string& item, const std::string& other, double count) {
    awardItemData = make<BreakJarAwardVO>();
    awardItemData->itemid = item;
    awardItemData->other = other;
    (item == "0" ? awardItemData->othernum : awardItemData->itemnum) = count;
    for (const auto& row : StaticInfoManager::getInstance()->breakJarAwardItems) {
        if (item == "0" ? row->other != other : row->itemid != item) continue;
        awardItemData->name = row->name;
        awardItemData->color = row->color;
        return;
    }
}

}   // namespace zenka
