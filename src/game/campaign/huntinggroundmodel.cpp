#include "game/campaign/huntinggroundmodel.h"

#include "game/campaign/huntingpointmodel.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/zenkaconfig.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/places.h"
#include "game/tables/staticinfomanager.h"

#include <numeric>

namespace zenka {

HuntingGroundModel::HuntingGroundModel() {
    paidReplies->answer(ItemConsumeType::forceImpose, bind(&HuntingGroundModel::forceGainResponse));
}

void HuntingGroundModel::setCurWaveId(int waves) {
    curWaveId_ = waves;
    ZenkaConfig::getInstance()->huntWaveId = waves;
}

void HuntingGroundModel::setProgress(const Value& passed, int waves) {
    userWave_ = std::max(passed.asInt(), 0);
    huntInfo = userWave_ + 1;
    setCurWaveId(userWave_ > 0 ? waves : 0);
}

void HuntingGroundModel::init() {
    mapLenArr.clear();
    for (const auto& [id, region] : StaticInfoManager::getInstance()->HuntingMapDataInfoDic)
        mapLenArr.push_back(region->smap_num);
    netCall(RemoteList::HUNTINGGROUND_GETDATA, bind(&HuntingGroundModel::onState));
}

void HuntingGroundModel::onState(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    huntingPointModel->MAXLEVEL = std::reduce(mapLenArr.begin(), mapLenArr.end());
    userWave_ = std::max(reply["huntInfo"].asInt(), 0);
    huntInfo = userWave_ + 1;
    nowMapID = getMapID(huntInfo);
    huntingPointModel->updateHuntingPointsMsg(huntInfo);
    startGain(reply);
    here->raise(HuntingGroundEvent::HUNTING_INIT_SUCCESS, reply);
}

void HuntingGroundModel::resetData(const HuntingPointVo* passed) {
    if (!passed) return;
    userWave_ = passed->id;
    huntInfo = passed->id + 1;
    setCurWaveId(0);
    const int region = getMapID(huntInfo);
    if (region > nowMapID && nowMapID != 0) isFindNewMap = true;
    nowMapID = region;
}

int HuntingGroundModel::getMapID(int stage) const {
    const int regions = static_cast<int>(mapLenArr.size());
    int region = 1;
    while (region < regions && stage > getHuntingPointVoID(region + 1)) ++region;
    return region;
}

int HuntingGroundModel::getHuntingPointVoID(int region) const {
    const auto before = std::clamp<std::ptrdiff_t>(region - 1, 0, std::ssize(mapLenArr));
    return std::reduce(mapLenArr.begin(), mapLenArr.begin() + before);
}

int HuntingGroundModel::getHuntingPointVoLen(int region) const {
    return mapLenArr.at(static_cast<std::size_t>(region - 1));
}

std::optional<std::string> HuntingGroundModel::levelMapName(int stage) const {
    const HuntingPointVo* const point = huntingPointModel->getHuntingPointVoById(stage);
    return point ? std::optional(point->levelMapName()) : std::nullopt;
}

}   // namespace zenka
