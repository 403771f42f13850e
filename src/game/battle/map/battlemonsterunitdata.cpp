#include "game/battle/map/battlemonsterunitdata.h"

#include "game/battle/core/userdatamodel.h"
#include "game/battle/core/waveunitconfigdata.h"
#include "game/battle/frame/timermanager.h"
#include "game/battle/map/chance.h"
#include "game/battle/map/gamemap.h"
#include "game/battle/map/mappoints.h"
#include "game/battle/map/monstermodel.h"
#include "game/tables/lists.h"
#include "game/tables/tables.h"
#include "runtime/base/errors.h"

#include <algorithm>
#include <stdexcept>

namespace zenka::battle {

void BattleMonsterUnitDataModel::init() {
    TimerManager::getInstance()->addPerFrameTarget(bind(&BattleMonsterUnitDataModel::perFrameHandler));
}

void BattleMonsterUnitDataModel::reset() {
    left_.clear();
    isStart_ = false;
    frameCount_ = 0;
}

void BattleMonsterUnitDataModel::creatWaveByLevelIdAndWaveIdCopy(int mapId, int waveId) {
    const auto& rows = WaveUnitConfigData::getWaveUnitVectorByLevelIdAndWaveId(mapId, waveId);
    prepared_ = {};
    for (const auto& row : rows) {
        if (row->mapID != mapId)
            throw std::runtime_error("系统错误！怪物数据配置有误!!" + std::to_string(mapId) + "," +
                                     numberText(row->mapID) + "," + std::to_string(mapId));
        const auto monsters = splitList(row->monsterIdStr, '^'), points = splitList(row->beginPointIdStr, '^');
        const auto oneOf = [&](const std::vector<std::string>& ids) {
            const std::size_t drawn = chance->below(ids.size());
            return ids.empty() ? -1 : toInt(readNumber(ids[drawn]));
        };
        int frame = row->beginFrame;
        for (int i = 0; i < row->monsterNum; ++i) {
            const int point = oneOf(points);
            prepared_.units.push_back({frame,
                                       StaticInfoManager::getInstance()->getMonsterInfoVoByMonsterID(oneOf(monsters)),
                                       point, row->hpParameter});
            prepared_.lastFrame = std::max(prepared_.lastFrame, frame);
            frame += toInt(chance->draw() * (row->spaceFrameMax - row->spaceFrameMin) + row->spaceFrameMin);
        }
    }

    std::vector<Ref<MonsterInfoVo>> coming;
    for (const auto& unit : prepared_.units)
        if (unit.monsterConfigData) {
            const auto monster = copyOf(*unit.monsterConfigData);
            monster->streath = unit.hpParameter;
            coming.push_back(monster);
        }
    everywhere->raise(UserDataEvent::UPDATE_MONSTER_FIGHT_VALUE, coming);
    tellProcess(0, prepared_.lastFrame);
}

void BattleMonsterUnitDataModel::creatWaveByLevelIdAndWaveId(int, int) {
    left_ = prepared_.units;
    maxFrame_ = prepared_.lastFrame;
}

void BattleMonsterUnitDataModel::startWave() {
    std::ranges::stable_sort(left_, {}, &BattleMonsterUnitDataVo::startFrame);
    frameCount_ = 0;
    isStart_ = true;
}

void BattleMonsterUnitDataModel::stopWave() {
    left_.clear();
    isStart_ = false;
    mapMonsterModel->removeAll();
}

void BattleMonsterUnitDataModel::perFrameHandler() {
    if (!isStart_) return;
    frameCount_ = std::min(frameCount_ + 1, maxFrame_);
    monsterCheck();
}

// The last one goes out in the same frame as the news that all are out.
void BattleMonsterUnitDataModel::monsterCheck() {
    while (!left_.empty() && userDataModel->userDataVo()->hp() > 0 && left_.front().startFrame <= frameCount_) {
        const BattleMonsterUnitDataVo next = left_.front();
        left_.erase(left_.begin());
        send(next);
    }
    tellProcess(frameCount_, maxFrame_);
    if (!left_.empty() && userDataModel->userDataVo()->hp() > 0) return;
    isStart_ = false;
    mapMonsterModel->beginCheckEndSign();
    everywhere->raise(UserDataEvent::ALL_MONSTER_OUTED);
}

void BattleMonsterUnitDataModel::send(const BattleMonsterUnitDataVo& unit) {
    MapRoadPointVo* begin = mapRoadPointModel->getMapRoadPointVoByConfigId(unit.beginPointConfigId);
    if (!begin) begin = gameMapModel->getRandomBeginPointVo();
    if (begin && unit.monsterConfigData)
        monsterModel->creatMonsterByMonsterConfigData(*unit.monsterConfigData, *begin, unit.hpParameter);
    else writeTrace("a monster of the wave has no row, or no road point to begin at");
}

void BattleMonsterUnitDataModel::tellProcess(int frame, int last) {
    everywhere->raise(UserDataEvent::UPDATE_MONSTER_PROCESS, frame, last);
}

}   // namespace zenka::battle
