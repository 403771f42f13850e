#include "game/player/backpackmodel.h"

#include "game/common/totemdataevent.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

namespace {

BackpackModel* theBag = nullptr;

constexpr int WINGS = 6;
constexpr int WORN = 1;

// Which types each tab shows, in this order.
constexpr int ALL_TYPES[] = {1, 2, 3, 4, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16};   // those that take a cell
constexpr int EQUIPMENT_TYPES[] = {1, 10, 11, 12, 15}, MATERIAL_TYPES[] = {3, 4, 7, 8, 9, 13, 14, 16};
constexpr int GEM_TYPES[] = {2}, BOOK_TYPES[] = {10}, POTION_TYPES[] = {19};
const std::pair<int, std::span<const int>> TABS[] = {{BackpackModel::ALL, ALL_TYPES},
                                                     {BackpackModel::EQUIPMENT_AND_MORE, EQUIPMENT_TYPES},
                                                     {BackpackModel::MATERIALS, MATERIAL_TYPES},
                                                     {BackpackModel::GEMS, GEM_TYPES},
                                                     {BackpackModel::SKILL_BOOKS, BOOK_TYPES},
                                                     {BackpackModel::HERO_POTIONS, POTION_TYPES}};

// By equipment type: weapons come first, then clothes, hats, shoes, necklaces and wings.
constexpr int SHOWN_ORDER[] = {0, 1, 3, 2, 4, 5, 6};

int typeOf(const EquipmentVo& piece) {
    const EquipmentStaticInfo* const info = piece.itemInfo();
    return info ? info->equipment_type : 0;
}

bool hasList(const BaseItemVo& item) { return item.type != ItemType::SEED && item.type != ItemType::NOT_KEPT; }

const std::string& keyOf(const BaseItemVo& item) {
    return item.type == ItemType::EQUIPMENT ? item.itemSoleId : item.itemStaticId();
}

// The first pieces by these keys, then the others.
template <class Key> void sortBy(std::vector<EquipmentVo*>& pieces, Key key) {
    std::ranges::stable_sort(pieces, {}, [&](const EquipmentVo* piece) { return key(*piece); });
}

}   // namespace

BackpackModel::BackpackModel() {
    if (theBag) throw std::runtime_error("ERROR");
    theBag = this;
    StaticInfoManager::getInstance()->bagItemCount = &BackpackModel::getBagItemCount;
}

BackpackModel::~BackpackModel() { theBag = nullptr; }
BackpackModel* BackpackModel::instance() { return theBag; }

// What the server sends

void BackpackModel::updateDataToVo(const Value& rows) {
    for (const Value& row : rows.list()) {
        if (row["itemType"].asInt() == ItemType::EQUIPMENT) store(parseEquipData(row));
        else store(makeReward(row));
    }
    everywhere->raise(BackpackDataEvent::BACKPACKUPDATA);
}

Ref<EquipmentVo> BackpackModel::parseEquipData(const Value& row, bool skipHero) {
    const auto piece = make<EquipmentVo>();
    piece->itemSoleId = row["userPackageId"].asText();
    piece->setItemStaticId(row["itemId"].asText());
    if (row["userHeroId"].has() && row["userHeroId"].asInt() != -1) {
        piece->equipmentStatus = WORN;
        piece->userHeroId = row["userHeroId"].asInt();
        if (!skipHero) heroModel->updateHeroEquip(piece->userHeroId, piece->itemSoleId, typeOf(*piece));
    }
    initHoleInfo(*piece, row["ps"]);
    return piece;
}

void BackpackModel::initHoleInfo(EquipmentVo& piece, const Value& ps) {
    constexpr const char *GEMS_SET = "1002", *GILD_LEVEL = "1003";   // "1,1140001;2,1140002"

    for (const std::string& entry : splitList(ps[GEMS_SET].asText(), ';')) {
        const auto parts = splitList(entry);
        if (parts.size() >= 2) piece.equipHoleObj[parts[0]] = parts[1];
    }
    if (const Value* level = ps.find(GILD_LEVEL)) piece.starlevel = level->asInt();
}

Ref<BaseItemVo> BackpackModel::makeReward(const Value& row) {
    Ref<BaseItemVo> item;
    if (row["itemType"].asInt() == ItemType::EQUIPMENT) {
        item = make<EquipmentVo>();
    } else {
        const auto stack = make<BagItemVo>();
        stack->type = row["itemType"].asInt();
        stack->setItemCount(row["itemCount"].asInt());
        item = stack;
    }
    item->itemSoleId = row["userPackageId"].asText();
    item->setItemStaticId(row["itemId"].asText());
    return item;
}

void BackpackModel::store(const Ref<BaseItemVo>& item) {
    if (item->type == ItemType::SEED) {
        seedDataList_[item->itemStaticId()] = static_cast<BagItemVo*>(item.get());
        return;
    }
    itemDataList_[keyOf(*item)] = item;
    if (hasList(*item)) itemTypeList_[item->type].push_back(item);
}

// Changes

void BackpackModel::autoInsert(const Value& rows) {
    for (const Value& row : rows.list()) insetItemIntoBag(makeReward(row));
}

void BackpackModel::insetItemIntoBag(const Ref<BaseItemVo>& item) {
    const std::string& id = item->itemStaticId();
    if (item->type != ItemType::NOT_KEPT) {
        const auto* const stack = dynamic_cast<const BagItemVo*>(item.get());
        if (stack && getBagItemVoByItemId(id)) {
            updateItemCountById(id, stack->itemCount());
        } else {
            store(item);
            if (hasList(*item)) everywhere->raise(BackpackDataEvent::ADD_ITEM_TO_BAG_VIEW, *item);
        }
        if (hasList(*item)) everywhere->raise(BackpackDataEvent::BACKPACKUPDATA);
    }
    if (id == TotemConfig::itemId) everywhere->raise(TotemDataEvent::checkTotemCanClick);
    everywhere->raise(BackpackDataEvent::INSERT_SUCCESS, *item);
}

void BackpackModel::updateItemCountById(const std::string& id, int delta) {
    const Ref<BaseItemVo> item = getBagItemVoByItemId(id);
    if (!item || item->type == ItemType::NOT_KEPT) return;

    if (item->type == ItemType::SEED) return changeSeeds(static_cast<BagItemVo&>(*item), delta);
    if (item->type == ItemType::EQUIPMENT) {
        if (delta > 0) return;
        std::erase(itemTypeList_[ItemType::EQUIPMENT], item);
        itemDataList_.erase(id);
        everywhere->raise(BackpackDataEvent::DELETE_EQUIP_ON_BAG, id);
    } else {
        changeStack(static_cast<BagItemVo&>(*item), delta);
    }
    everywhere->raise(BackpackDataEvent::BACKPACKUPDATA);
    everywhere->raise(BackpackDataEvent::INSERT_SUCCESS, *item);
    everywhere->raise(BackpackDataEvent::REDUCEITEM_SUCCESS, *item);
    if (id == TotemConfig::itemId) everywhere->raise(TotemDataEvent::checkTotemCanClick);
}

void BackpackModel::changeStack(BagItemVo& stack, int delta) {
    const bool comesBack = stack.itemCount() <= 0 && delta > 0;
    stack.setItemCount(std::max(0, toInt(static_cast<double>(stack.itemCount()) + delta)));
    if (comesBack) everywhere->raise(BackpackDataEvent::ADD_ITEM_TO_BAG_VIEW, stack);
}

void BackpackModel::changeSeeds(BagItemVo& seeds, int delta) {
    seeds.setItemCount(std::max(0, toInt(static_cast<double>(seeds.itemCount()) + delta)));
    if (seeds.itemCount() == 0) seedDataList_.erase(std::string(seeds.itemStaticId()));
}

// Questions

BaseItemVo* BackpackModel::getBagItemVo(const std::string& id) {
    if (!theBag) return nullptr;
    const auto found = theBag->itemDataList_.find(id);
    return found == theBag->itemDataList_.end() ? nullptr : found->second.get();
}

BaseItemVo* BackpackModel::getBagItemVoByItemId(const std::string& id) const {
    if (const auto item = itemDataList_.find(id); item != itemDataList_.end()) return item->second;
    const auto seeds = seedDataList_.find(id);
    return seeds == seedDataList_.end() ? nullptr : seeds->second.get();
}

unsigned BackpackModel::getBagItemCountByItemId(const std::string& itemId) const {
    const auto* const stack = dynamic_cast<const BagItemVo*>(getBagItemVoByItemId(itemId));
    return stack ? static_cast<unsigned>(stack->itemCount()) : 0;
}

unsigned BackpackModel::getBagItemCount(const std::string& itemId) {
    return theBag ? theBag->getBagItemCountByItemId(itemId) : 0;
}

BackpackModel::Items BackpackModel::getBagItemsByType(int tab, bool withWorn) const {
    if (tab == SEEDS) return getSeedData();
    const auto shown = std::ranges::find(TABS, tab, [](const auto& entry) { return entry.first; });
    if (shown == std::end(TABS)) return {};
    return getItemVoByTypes(shown->second, withWorn && (tab == ALL || tab == EQUIPMENT_AND_MORE));
}

BackpackModel::Items BackpackModel::getItemVoByTypes(std::span<const int> types, bool withWorn) const {
    Items items;
    for (const int type : types) {
        const auto list = itemTypeList_.find(type);
        if (list == itemTypeList_.end()) continue;
        for (const auto& item : list->second) {
            const bool there = type == ItemType::EQUIPMENT
                                   ? withWorn || static_cast<const EquipmentVo&>(*item).equipmentStatus != WORN
                                   : static_cast<const BagItemVo&>(*item).itemCount() > 0;
            if (there) items.push_back(item);
        }
    }
    return items;
}

BackpackModel::Items BackpackModel::getSeedData() const {
    Items seeds;
    for (const auto& [id, stack] : seedDataList_)
        if (stack->itemCount() > 0) seeds.push_back(stack);
    std::ranges::sort(seeds, {}, [](const BaseItemVo* item) {
        const SeedInfo* const info = StaticInfoManager::getInstance()->seedInfoDic[item->itemStaticId()];
        return info ? info->seed_type + toInt(readNumber(info->seed_level)) + info->life_time : 0;
    });
    return seeds;
}

int BackpackModel::isKongNum() const {
    return userModel->userVo()->bagGridCount - static_cast<int>(getBagItemsByType(ALL).size());
}

// Equipment

std::vector<EquipmentVo*> BackpackModel::equipment(auto test) const {
    std::vector<EquipmentVo*> pieces;
    if (const auto list = itemTypeList_.find(ItemType::EQUIPMENT); list != itemTypeList_.end())
        for (const auto& item : list->second)
            if (auto* piece = static_cast<EquipmentVo*>(item.get()); test(*piece)) pieces.push_back(piece);
    return pieces;
}

std::vector<EquipmentVo*> BackpackModel::getEquipByType(int type) const {
    return equipment([=](const EquipmentVo& piece) {
        return piece.equipmentStatus != WORN && (type == 0 || typeOf(piece) == type);
    });
}

std::vector<EquipmentVo*> BackpackModel::getHeroEquipMent() const {
    return equipment([](const EquipmentVo& piece) { return piece.equipmentStatus == WORN; });
}

std::vector<EquipmentVo*> BackpackModel::getAllEquipmentData() const {
    enum { LINE_UP, OTHER_HEROES, NOBODY_KNOWN, NOT_WORN };

    auto pieces = equipment([](const EquipmentVo& piece) { return typeOf(piece) >= 1 && typeOf(piece) < WINGS; });
    sortBy(pieces, [this](const EquipmentVo& piece) {
        const int type = SHOWN_ORDER[typeOf(piece)];
        if (piece.equipmentStatus != WORN) return std::tuple<int, int, int>(NOT_WORN, 0, type);
        const HeroVo* const hero = heroModel->getHeroByUserHeroId(piece.userHeroId);
        if (!hero) return std::tuple<int, int, int>(NOBODY_KNOWN, 0, type);
        if (hero->fieldNum != 0) return std::tuple<int, int, int>(LINE_UP, hero->fieldNum, type);
        return std::tuple<int, int, int>(OTHER_HEROES, -hero->hero_id(), type);
    });
    return pieces;
}

std::vector<EquipmentVo*> BackpackModel::getAllEquipmentData2() const {
    auto pieces = equipment([](const EquipmentVo& piece) { return typeOf(piece) >= 1 && typeOf(piece) < WINGS; });
    sortBy(pieces, [this](const EquipmentVo& piece) {
        const EquipmentStaticInfo& info = *piece.itemInfo();
        const HeroVo* const hero = piece.userHeroId > 0 ? heroModel->getHeroByUserHeroId(piece.userHeroId) : nullptr;
        const int place = hero && hero->fieldNum ? hero->fieldNum : INT_MAX;
        return std::tuple(info.equipment_type, piece.userHeroId <= 0, place, -info.quality_colour,
                          -(info.stage_count * 10 + info.equipment_level));
    });
    return pieces;
}

}   // namespace zenka
