#include "game/battle/map/gamemap.h"

#include "game/battle/map/chance.h"
#include "game/battle/map/gamemapevent.h"
#include "game/battle/map/mappoints.h"
#include "game/resources/resourcefacade.h"
#include "game/tables/lists.h"
#include "runtime/files/xml.h"

namespace zenka::battle {

void GameMapVo::setConfigData(const BattleMapConfigData* row) {
    row_ = row;
    for (const std::string& id : splitList(row->beginPointsConfigIdStr, '^'))
        beginPoints_.push_back(toInt(readNumber(id)));
}

void GameMapVo::setMapScale(double scale) {
    scale_ = scale;
    raise(GameMapEvent::CHANGED_MAPSCALE);
}

void GameMapVo::setExcursionPoint(Point corner) {
    if (excursion_.x == corner.x && excursion_.y == corner.y) return;
    excursion_ = corner;
    raise(GameMapEvent::CHANGED_EXCURSIONPOINT);
}

Point GameMapVo::onStage(const Vector2D& onMap) const {
    return onMap.multiply(scale_).add({excursion_.x, excursion_.y}).toPoint();
}

void GameMapModel::enterToMap(int mapId) {
    nowMap_ = make<GameMapVo>();
    nowMap_->setConfigData(BattleMapConfigData::getBattleMapConfigDataByConfigId(mapId));

    const pugi::xml_document file = readXml(ResourceFacade::getData(nowMap_->configData()->mapDataConfigName).text());
    md_mapRoadPoint->importMapRoadData(file.document_element());
    md_mapBuildPoint->importMapRoadData(file.document_element());
    here->raise(GameMapEvent::ENTERTOMAP, *nowMap_);
}

MapRoadPointVo* GameMapModel::getRandomBeginPointVo() const {
    const auto& ids = nowMap_->beginPointConfigIdVector();
    return ids.empty() ? nullptr : md_mapRoadPoint->getMapRoadPointVoByConfigId(ids[chance->below(ids.size())]);
}

MapRoadPointVo* GameMapModel::getEndPointVo() const {
    return md_mapRoadPoint->getMapRoadPointVoByConfigId(nowMap_->endPointConfigId());
}

}   // namespace zenka::battle
