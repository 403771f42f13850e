#include "game/campaign/huntingpointmodel.h"

#include "game/tables/places.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

// A stage

void HuntingPointVo::setHuntingPhase(Phase phase) {
    if (phase == huntingPhase_) return;
    huntingPhase_ = phase;
    raise(VoAttributeChangedEvent::ATTRIBUTECHANGED, "huntingPhase");
}

std::string HuntingPointVo::fullMapName() const {
    return map_name + "-" + std::to_string(map_level - map_start_level + 1);
}

std::string HuntingPointVo::levelMapName() const {
    constexpr int BEFORE_GROUPS = 6, GROUP = 4;
    if (map_level <= BEFORE_GROUPS) return fullMapName();
    const int place = map_level - BEFORE_GROUPS, within = place % GROUP;
    const std::string group = map_name + std::to_string(place / GROUP + (within != 0));
    return within == 0 ? group : group + "-" + std::to_string(within);
}

// All of them

void HuntingPointModel::updateHuntingPointsMsg(int next) {
    const StaticInfoManager& store = *StaticInfoManager::getInstance();
    passNum = next;
    points_.clear();
    for (int number = 1; number <= MAXLEVEL; ++number) {
        const auto point = make<HuntingPointVo>();
        point->id = point->map_id = point->map_level = number;
        if (const FroceGainInfo* stage = store.FroceGainInfoDic[number]) {
            point->map_id = stage->map_id;
            point->point_type = stage->point_type;
            point->need_level = stage->need_level;
            point->exp = stage->exp_count;
            point->money = stage->money_count;
            point->items = stage->item_count;
        }
        if (const HuntingMapDataInfo* region = store.getHuntingMapDataInfoByLevel(number)) {
            point->map_name = region->map_name;
            point->map_start_level = region->start_num;
            point->count = static_cast<unsigned>(region->smap_num);
        }
        point->setHuntingPhase(number < next    ? HuntingPointVo::PASSED
                               : number == next ? HuntingPointVo::CURRENT
                                                : HuntingPointVo::LOCKED);
        points_.push_back(point);
    }
}

HuntingPointVo* HuntingPointModel::getHuntingPointVoById(int id) const {
    const auto found = std::ranges::find(points_, id, &HuntingPointVo::id);
    return found == points_.end() ? nullptr : found->get();
}

HuntingPointModel::Points HuntingPointModel::getHuntingPointsVectorBySceneIndexAndLevelNum(int first, int count) const {
    const int end = static_cast<int>(points_.size()), from = std::clamp(first, 0, end);
    return {points_.begin() + from, points_.begin() + std::clamp(first + count, from, end)};
}

std::vector<HuntingPointModel::Points> HuntingPointModel::getHuntingListVectorBySceneIndexAndLevelNum(int first,
                                                                                                      int count) const {
    constexpr int SINGLE_STAGES = 6;
    std::vector<Points> groups;
    for (const auto& point : getHuntingPointsVectorBySceneIndexAndLevelNum(first, count)) {
        if (groups.empty() || first < SINGLE_STAGES || groups.back().back()->point_type == 1) groups.emplace_back();
        groups.back().push_back(point);
    }
    return groups;
}

}   // namespace zenka
