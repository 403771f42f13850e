#include "game/player/checkmodel.h"

#include "game/common/totemdataevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/herobonus.h"
#include "game/player/heromodel.h"
#include "game/player/openmanager.h"
#include "game/player/progress.h"
#include "game/player/usermodel.h"
#include "game/tables/guide.h"
#include "game/tables/tables.h"

namespace zenka {

// Checks

bool CheckModel::checkItemEnough(const std::string& id, double count) const {
    const UserVo& user = *userModel->userVo();
    if (id == "-1") return user.userMenoy >= count;
    if (id == "-2") return user.userZMenoy >= count;
    if (id == "-3") return user.userScore >= count;
    return bagModel->getBagItemCountByItemId(id) >= count;
}

bool CheckModel::checkBuildLvEnough(int buildingType, int level) const {
    const IBuildings* const buildings = IBuildings::get();
    return buildings && buildings->buildLevel(buildingType) >= level;
}

bool CheckModel::checkBackPackEnough(const std::vector<std::string>& itemIds) const {
    constexpr std::size_t LONGEST_CURRENCY = 2;
    int newCells = 0;
    for (const std::string& id : itemIds) {
        if (id.size() <= LONGEST_CURRENCY) continue;

        const BaseItemInfo* const item = tables().findBaseItemInfo(id);
        const int type = item ? item->item_type : 0;
        const bool needsCell =
            bagModel->getBagItemCountByItemId(id) == 0 && type != ItemType::WITHOUT_CELL && type != ItemType::SEED;
        if (bagModel->isFull() && (needsCell || type == ItemType::EQUIPMENT)) return false;
        newCells += needsCell;
        if (bagModel->isKongNum() < newCells) return false;
    }
    return true;
}

bool CheckModel::checkItemCanSell(const BaseItemVo& item) const {
    if (item.type == ItemType::EQUIPMENT) {
        const ITutorial* const tutorial = ITutorial::get();
        return tutorial && tutorial->checkTakeEquip();
    }
    return item.type != ItemType::GEM && item.type != ItemType::CHEST;
}

bool CheckModel::checkFunctionOpen(const std::string& id) const {
    const ICampaign* const campaign = ICampaign::get();
    return checkFunctionOpen(id, userModel->userVo()->taskList, campaign ? campaign->userWave() : 0);
}

bool CheckModel::checkFunctionOpen(const std::string& id, const std::vector<std::string>& friendTasks,
                                   int friendWave) const {
    return OpenManager::checkOpen(id, &friendTasks, friendWave);
}

std::string CheckModel::getOpenConditionDes(const std::string& id) const {
    const OpenListInfo* const row = tables().openListInfoDic[id];
    if (!row) return "无";

    if (row->levelId > 0) {
        const ICampaign* const campaign = ICampaign::get();
        const auto stage = campaign ? campaign->levelMapName(row->levelId) : std::nullopt;
        return stage ? "通关" + *stage + "后开启" : "功能未开放";
    }
    if (!row->taskId.empty()) {
        const TaskVo* const task = tables().getTaskVo(row->taskId);
        return task ? "完成" + task->task_name + "任务后开启" : "功能未开放";
    }
    return "暂未开放";
}

bool CheckModel::checkEquipCanXianQian(const EquipmentVo& piece) const {
    const EquipmentStaticInfo* const info = piece.itemInfo();
    constexpr int WINGS = 6;   // have no holes
    return info && info->equipment_type != WINGS && info->gem_hole_num() > std::ssize(piece.equipHoleObj);
}

bool CheckModel::checkHeroCanXiangQian(const HeroVo& hero) const {
    return std::ranges::any_of(hero.heroEquip, [this](const std::string& soleId) {
        const auto* const piece = dynamic_cast<const EquipmentVo*>(BackpackModel::getBagItemVo(soleId));
        return piece && checkEquipCanXianQian(*piece);
    });
}

CheckModel::TotemState CheckModel::checkTotemCanClick(int totemId) const {
    const TotemInfo* const now = tables().totemInfoDic[totemId];
    const TotemInfo* const next = now ? tables().totemInfoDic[totemId + 1].get() : nullptr;
    if (!next || next->star_number != now->star_number) return NOT_YET;
    if (!checkItemEnough(TotemConfig::itemId, next->star_stone)) return NOT_YET;

    if (next->relate_star_level != 0) {
        const ITotemBonus* const totems = ITotemBonus::get();
        const TotemInfo* const other = tables().totemInfoDic[totems ? totems->reached(next->relate_star_number) : 0];
        if (!other || std::pair(other->star_level, other->upgrade_value) <
                          std::pair(next->relate_star_level, next->relate_upgrade_value))
            return NOT_YET;
    }
    return now->is_level == 1 ? GRADE : POINT;
}

// Rewards, in the order in which they are given and announced

const CheckModel::Reward CheckModel::REWARDS[] = {{"contribution", &CheckModel::contribution},
                                                  {"money", &CheckModel::money},
                                                  {"reputation", &CheckModel::reputation},
                                                  {"userExp", &CheckModel::userExp},
                                                  {"chip", &CheckModel::chip},
                                                  {"addHero", &CheckModel::addHero},
                                                  {"soulItemList", &CheckModel::souls},
                                                  {"physicalVal", &CheckModel::physical},
                                                  {"zkMoney", &CheckModel::zMoney},
                                                  {"cprice", &CheckModel::coupons},
                                                  {"userPet", &CheckModel::pets},
                                                  {"itembonus", &CheckModel::items}};

const CheckModel::Reward CheckModel::OTHER_REWARDS[] = {
    {"money", &CheckModel::money},          {"reputation", &CheckModel::reputation},
    {"userExp", &CheckModel::userExp},      {"chip", &CheckModel::chip},
    {"addHero", &CheckModel::addHero},      {"soulItemList", &CheckModel::souls},
    {"physicalVal", &CheckModel::physical}, {"omoney", &CheckModel::zMoney},
    {"userPet", &CheckModel::pets}};

void CheckModel::insertItemToBag(const Value& reply) {
    Got got;
    give(REWARDS, reply, got);
    everywhere->raise(UserMEvent::GET_ITEM, got);
}

void CheckModel::insertItemToBag1(const Value& reply) {
    Got got;
    give(OTHER_REWARDS, reply, got);
    const Value list = reply["items"];
    items(list.list().empty() ? reply["item"] : list, got);
    everywhere->raise(UserMEvent::GET_ITEM, got);
}

void CheckModel::give(std::span<const Reward> rewards, const Value& reply, Got& got) {
    for (const Reward& reward : rewards) {
        const Value value = reply[reward.field];
        const bool there = value.kind() == Value::LIST || value.kind() == Value::MAP ? true : value.asNumber() > 0;
        if (there) (this->*reward.apply)(value, got);
    }
}

void CheckModel::contribution(const Value& amount, Got& got) {
    userModel->updateFactionContribution(amount.asInt());
    got.push_back({"公会贡献", amount});
}

void CheckModel::money(const Value& amount, Got& got) {
    userModel->updateMenoy(amount.asInt());
    got.push_back({"金币", amount});
}

void CheckModel::reputation(const Value& amount, Got& got) {
    userModel->updateUserFame(amount.asInt());
    got.push_back({"声望", amount});
}

void CheckModel::userExp(const Value& amount, Got& got) {
    userModel->updateExp(amount.asInt());   // the new total, not a gain
    got.push_back({"经验值", amount});
}

void CheckModel::chip(const Value& amount, Got& got) {
    if (IFairyChips* fairies = IFairyChips::get()) fairies->addChips(amount.asInt());
    got.push_back({"精灵碎片", amount});
}

void CheckModel::addHero(const Value& hero, Got& got) {
    const HeroInfo* const info = tables().heroInfoDic[hero["heroId"].asText()];
    if (!info) return;
    heroModel->addNewStar(info, hero["userHeroId"].asInt(), hero["starLevel"].asNumber());
    got.push_back({info->hero_name, 1});
}

void CheckModel::souls(const Value& rows, Got& got) {
    for (const Value& row : rows.list()) {
        const std::string id = row["itemId"].asText();
        const bool ofStack = row["userPackageId"] == Value(0);
        if (ofStack && bagModel->getBagItemVoByItemId(id)) {
            bagModel->updateItemCountById(id, row["itemCount"].asInt());
        } else {
            const Ref<BaseItemVo> item = BackpackModel::makeReward(row);
            const BaseItemInfo* const row = tables().findBaseItemInfo(id);
            if (item->type == 0 && row) item->type = row->item_type;   // such rows may lack it
            bagModel->insetItemIntoBag(item);
        }
        got.push_back({tables().itemName(id), row["itemCount"]});
    }
}

void CheckModel::physical(const Value& amount, Got& got) {
    userModel->updatePhysical(amount.asInt());
    got.push_back({"体力", amount});
}

void CheckModel::zMoney(const Value& amount, Got& got) {
    userModel->updateZMenoy(amount.asInt());
    got.push_back({"元宝", amount});
}

void CheckModel::coupons(const Value& amount, Got& got) {
    userModel->updateScore(amount.asInt());
    got.push_back({"银锭", amount});
}

void CheckModel::pets(const Value& pets, Got& got) {
    for (const Value& pet : pets.list()) {
        if (IHeroPets* model = IHeroPets::get()) model->addUserPet(Value::List{pet}, true);
        got.push_back({pet["name"].asText(), 1});
    }
}

void CheckModel::items(const Value& rows, Got& got) {
    for (const Value& row : rows.list()) {
        const Ref<BaseItemVo> item = BackpackModel::makeReward(row);
        bagModel->insetItemIntoBag(item);
        const auto* const stack = dynamic_cast<const BagItemVo*>(item.get());
        got.push_back({tables().itemName(item->itemStaticId()), stack ? stack->itemCount() : 1});
    }
}

}   // namespace zenka
