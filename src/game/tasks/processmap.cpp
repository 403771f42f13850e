#include "game/tasks/processmap.h"

#include "game/campaign/huntinggroundmodel.h"
#include "game/common/backpackevents.h"
#include "game/common/deeds.h"
#include "game/common/huntinggroundevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/tables/staticinfomanager.h"
#include "game/tasks/taskmodel.h"
#include "game/tasks/tasktype.h"

namespace zenka {

namespace {

constexpr int AS_ASKED = INT_MAX;   // progress stops at what the task asks for
constexpr int UNKNOWN = -1;         // stays as the server has told it

int number(const std::string& target) { return toInt(readNumber(target)); }

// What calls for a look at how things stand, by the text of its event: the features that raise them stand above the
// tasks. Of those with one event, the upper one is looked at first.
struct Trigger {
    EventName<> event;
    int type;
};
constexpr Trigger TRIGGERS[] = {
    // The bag, and what is worn
    {EventName<>{"insert_success"}, TaskType::COLLECT_TASK},
    {EventName<>{"insert_success"}, TaskType::SUBMIT_ITEM_TASK},
    {EventName<>{"SELL_ITEM_SUCCESS"}, TaskType::SUBMIT_ITEM_TASK},
    {EventName<>{"insert_success"}, TaskType::GET_ITEM_TASK},
    {EventName<>{"SELL_ITEM_SUCCESS"}, TaskType::GET_ITEM_TASK},
    {EventName<>{"insert_success"}, TaskType::STRENGTHEN_AGAIN_TASK},
    {EventName<>{"SELL_ITEM_SUCCESS"}, TaskType::STRENGTHEN_AGAIN_TASK},
    {EventName<>{"qianghuaSucced"}, TaskType::STRENGTHEN_AGAIN_TASK},
    {EventName<>{"shengjieSucced"}, TaskType::STRENGTHEN_AGAIN_TASK},
    {EventName<>{"SELL_ITEM_SUCCESS"}, TaskType::INLAY_JEWEL_TASK},
    {EventName<>{"xiangqianSucced"}, TaskType::INLAY_JEWEL_TASK},
    {EventName<>{"xiechuSucced"}, TaskType::INLAY_JEWEL_TASK},
    {EventName<>{"jjgemShengjiSucced"}, TaskType::INLAY_JEWEL_TASK},
    {EventName<>{"one_key_exchange_gem_back"}, TaskType::INLAY_JEWEL_TASK},
    {EventName<>{"take_on_success"}, TaskType::WEAR_EQUIP_TASK},
    {EventName<>{"heroTakeOnEquip"}, TaskType::WEAR_EQUIP_TASK},
    {EventName<>{"take_off_success"}, TaskType::WEAR_EQUIP_TASK},
    {EventName<>{"UPDATE_USER_MENOY"}, TaskType::OWN_MONEY_TASK},

    // Heroes, friends, pets
    {EventName<>{"heroLevelUp"}, TaskType::HERO_LEVEL_TASK},
    {EventName<>{"deleteHero"}, TaskType::HERO_LEVEL_TASK},
    {EventName<>{"add_hero_event"}, TaskType::GET_GOODHERO_TASK},
    {EventName<>{"pub_hero_recruit_success"}, TaskType::GET_GOODHERO_TASK},
    {EventName<>{"add_hero_event"}, TaskType::HAVE_TWO_HERO},
    {EventName<>{"pub_hero_recruit_success"}, TaskType::HAVE_TWO_HERO},
    {EventName<>{"heroLevelUp"}, TaskType::HAVE_TWO_HERO},
    {EventName<>{"deleteHero"}, TaskType::HAVE_TWO_HERO},
    {EventName<>{"UPDATE_FRIENDINFO"}, TaskType::OWN_FRIEND_TASK},
    {EventName<>{"delete_friend_success"}, TaskType::OWN_FRIEND_TASK},
    {EventName<>{"UPDATE_MONSTERVO"}, TaskType::HAVE_ONE_MONSTER},

    // The campaign and the town
    {EventName<>{"hunting_cross_point"}, TaskType::PASS_SCREEING_TASK},
    {EventName<>{"crossWave"}, TaskType::PassHuntPoint_TASK},
    {EventName<>{"buildLevelUUp"}, TaskType::BUILD_LEVEL_TASK},
    {EventName<>{"buildLevelUUp"}, TaskType::ONE_BUILDLV_TASK}};

// Their progress is added up here.
constexpr int ADDED[] = {TaskType::STRENGTHEN_TASK,
                         TaskType::LEVY_TASK,
                         TaskType::HUNT_LEVY_TASK,
                         TaskType::JEWEL_COMBINATION_TASK,
                         TaskType::SEED_COMBINATION_TASK,
                         TaskType::ARENA_TASK,
                         TaskType::USE_ITEM_TASK,
                         TaskType::MONSTER_TRAIN_TASK,
                         TaskType::SEE_FRIEND_TASK,
                         TaskType::TOTAL_LEVY_TASK,
                         TaskType::TOTAL_HUNTLEVY_TASK,
                         TaskType::TOTAL_PLANT_TASK,
                         TaskType::HERO_PRACTICE_TASK,
                         TaskType::PLANTGAINS_TASK,
                         TaskType::FISH_TASK};

}   // namespace

const ProcessMap::Process ProcessMap::RECOUNTED[] = {{TaskType::HERO_LEVEL_TASK, &ProcessMap::heroesOfLevel},
                                                     {TaskType::HAVE_TWO_HERO, &ProcessMap::heroesOfLevel},
                                                     {TaskType::GET_GOODHERO_TASK, &ProcessMap::heroesOfType},
                                                     {TaskType::BUILD_LEVEL_TASK, &ProcessMap::buildingLevel},
                                                     {TaskType::ONE_BUILDLV_TASK, &ProcessMap::isLifeTreeOfLevel},
                                                     {TaskType::COLLECT_TASK, &ProcessMap::ofItem},
                                                     {TaskType::SUBMIT_ITEM_TASK, &ProcessMap::ofItem},
                                                     {TaskType::GET_ITEM_TASK, &ProcessMap::itemsOfQuality},
                                                     {TaskType::INLAY_JEWEL_TASK, &ProcessMap::gemsOfLevel},
                                                     {TaskType::STRENGTHEN_AGAIN_TASK, &ProcessMap::equipmentOfLevel},
                                                     {TaskType::WEAR_EQUIP_TASK, &ProcessMap::wornEquipment},
                                                     {TaskType::OWN_MONEY_TASK, &ProcessMap::gold},
                                                     {TaskType::OWN_FRIEND_TASK, &ProcessMap::friends},
                                                     {TaskType::HAVE_ONE_MONSTER, &ProcessMap::monsters},
                                                     {TaskType::PASS_SCREEING_TASK, &ProcessMap::isStagePassed},
                                                     {TaskType::COPY_PASS_TASK, &ProcessMap::isStagePassed},
                                                     {TaskType::PassHuntPoint_TASK, &ProcessMap::wavesBehind}};

ProcessMap::ProcessMap() {
    for (const auto& [event, type] : TRIGGERS)
        listenWith(everywhere, event, boundFor<>(bind(&ProcessMap::onEvent, type, 0)), false, {});
    for (const Deed& deed : DEEDS) {
        if (deed.goal != Deed::TASK || !isFirstOfItsEvent(deed)) continue;
        if (deed.count.empty())
            listenWith(everywhere, EventName<>{deed.event}, boundFor<>(bind(&ProcessMap::onEvent, deed.number, 1)),
                       false, {});
        else   // these bring the server's reply
            listenWith(everywhere, EventName<Value>{deed.event},
                       boundFor<const Value&>(bind(&ProcessMap::onReply, deed.number, std::string(deed.count))), true,
                       {});
    }
    listen(everywhere, BackpackDataEvent::REDUCEITEM_SUCCESS, &ProcessMap::onItemUsed);
}

void ProcessMap::onItemUsed(const BaseItemVo& item) { check(TaskType::USE_ITEM_TASK, item.itemStaticId(), 1); }

void ProcessMap::onReply(int type, const std::string& field, const Value& reply) {
    check(type, "0", std::max(1, reply[field].asInt()));
}

void ProcessMap::check(int type, const std::string& relateId, int amount) {
    const auto tasks = taskModel->getAllTaskList();
    for (const auto& task : tasks)
        if (task->target_type == type) checkTask(*task, relateId, amount);
}

void ProcessMap::checkAll() {
    const auto tasks = taskModel->getAllTaskList();
    for (const auto& task : tasks) checkTask(*task, "0", 0);
    taskModel->completeTaskList();
}

void ProcessMap::checkTask(TaskVo& task, const std::string& relateId, int amount) {
    const std::optional<int> now = progress(task, relateId, amount);
    if (!now) return;
    taskModel->setTaskVoStatus(task, *now);
    if (task.finishTargetNum >= task.target_num)
        taskModel->setTaskCanComplete(task.task_id, true, userModel->userVo()->userLv);
}

std::optional<int> ProcessMap::progress(const TaskVo& task, const std::string& relateId, int amount) const {
    const auto process = std::ranges::find(RECOUNTED, task.target_type, &Process::type);
    if (process != std::end(RECOUNTED)) {
        const int now = (this->*process->count)(task.target);
        return now == UNKNOWN ? task.finishTargetNum : now;
    }
    if (!std::ranges::count(ADDED, task.target_type)) return {};   // only the server knows

    constexpr int GEMS = 2, SEEDS = 5;
    const int kind = number(relateId);
    if (task.target_type == TaskType::JEWEL_COMBINATION_TASK && kind != GEMS && kind != 0) return {};
    if (task.target_type == TaskType::SEED_COMBINATION_TASK && kind != SEEDS && kind != 0) return {};
    if (task.target_type == TaskType::USE_ITEM_TASK && task.target != relateId) amount = 0;
    return std::min(task.finishTargetNum, task.target_num) + std::min(amount, task.target_num);
}

// How things stand

int ProcessMap::heroesOfLevel(const std::string& target) const {
    return static_cast<int>(std::ranges::count_if(
        heroModel->starArr(), [&](const auto& hero) { return static_cast<int>(hero->level) >= number(target); }));
}

int ProcessMap::heroesOfType(const std::string& target) const {
    return static_cast<int>(std::ranges::count_if(heroModel->starArr(), [&](const auto& hero) {
        return hero->heroInfo() && hero->heroInfo()->type == number(target);
    }));
}

int ProcessMap::buildingLevel(const std::string& target) const {
    const IBuildings* const buildings = IBuildings::get();
    return buildings ? buildings->buildLevel(number(target)) : 0;
}

int ProcessMap::isLifeTreeOfLevel(const std::string& target) const {
    return buildingLevel("1") >= std::max(number(target), 1);
}

int ProcessMap::ofItem(const std::string& target) const {
    return static_cast<int>(backpackModel->getBagItemCountByItemId(target));
}

int ProcessMap::itemsOfQuality(const std::string& target) const {
    return static_cast<int>(
        std::ranges::count_if(backpackModel->getBagItemsByType(BackpackModel::ALL), [&](BaseItemVo* item) {
            const auto* const stack = dynamic_cast<BagItemVo*>(item);
            const auto* const piece = dynamic_cast<EquipmentVo*>(item);
            const BaseItemInfo* const info = stack ? stack->baseItemInfo() : piece ? piece->itemInfo() : nullptr;
            return info && info->quality_colour == number(target);
        }));
}

int ProcessMap::gemsOfLevel(const std::string& target) const {
    int gems = 0;
    for (BaseItemVo* item : backpackModel->getBagItemsByType(BackpackModel::EQUIPMENT_AND_MORE, true)) {
        const auto* const piece = dynamic_cast<EquipmentVo*>(item);
        if (!piece) continue;
        for (const auto& [hole, id] : piece->equipHoleObj) {
            const GemStaticInfo* const gem = StaticInfoManager::getInstance()->gemStaticInfoDic[id];
            gems += gem && gem->item_level == number(target);
        }
    }
    return gems;
}

int ProcessMap::equipmentOfLevel(const std::string& target) const {
    constexpr int LEVELS_OF_A_RANK = 10;
    return static_cast<int>(std::ranges::count_if(
        backpackModel->getBagItemsByType(BackpackModel::EQUIPMENT_AND_MORE, true), [&](BaseItemVo* item) {
            const auto* const piece = dynamic_cast<EquipmentVo*>(item);
            const EquipmentStaticInfo* const info = piece ? piece->itemInfo() : nullptr;
            return info && info->stage_count * LEVELS_OF_A_RANK + info->equipment_level >= number(target);
        }));
}

int ProcessMap::wornEquipment(const std::string&) const {
    return static_cast<int>(backpackModel->getHeroEquipMent().size());
}
int ProcessMap::gold(const std::string&) const {
    return toInt(std::min<double>(userModel->userVo()->userMenoy, INT_MAX));
}

int ProcessMap::friends(const std::string&) const {
    const IFriends* const friends = IFriends::get();
    return friends ? friends->friendCount() : UNKNOWN;
}

int ProcessMap::monsters(const std::string&) const {
    const IMonsterPets* const pets = IMonsterPets::get();
    return pets ? pets->monsterCount() : 0;
}

int ProcessMap::isStagePassed(const std::string& target) const {
    return huntingGroundModel->userWave() >= number(target) ? AS_ASKED : 0;
}

// Waves won on the stage after the target.
int ProcessMap::wavesBehind(const std::string& target) const {
    const int passed = huntingGroundModel->userWave(), stage = number(target);
    return passed > stage ? AS_ASKED : passed == stage ? huntingGroundModel->curWaveId() : 0;
}

}   // namespace zenka
