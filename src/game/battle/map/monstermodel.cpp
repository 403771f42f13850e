#include "game/battle/map/monstermodel.h"

#include "game/battle/core/userdatamodel.h"
#include "game/battle/frame/timermanager.h"
#include "game/battle/map/chance.h"
#include "game/battle/map/effects.h"
#include "game/battle/map/gamemapevent.h"
#include "game/battle/map/range.h"
#include "game/campaign/handbookmodel.h"
#include "runtime/base/errors.h"

namespace zenka::battle {

bool MapMonsterVo::isSkillTime() const {
    if (!monsterVo) return false;
    const MonsterConfigData& config = *monsterVo->config();
    return !config.castactionFrameDown.empty() && skillCountFrame >= config.castmintime * MonsterStateDataVo::FPS;
}

// ---- coming and going

Ref<MonsterVo> MonsterModel::creatNewMonster() {
    const auto data = make<MonsterDataVo>();
    const auto place = make<MapMonsterVo>();
    const auto cartoon = make<MonsterCartoonVo>();
    auto monster = make<MonsterVo>();
    monster->monsterDataVo = data;
    monster->mapMonsterVo = place;
    monster->monsterCartoonVo = cartoon;
    data->monsterVo = place->monsterVo = cartoon->monsterVo = monster;
    return monster;
}

MonsterVo* MonsterModel::creatMonsterByMonsterConfigData(const MonsterInfoVo& row, MapRoadPointVo& begin,
                                                         double hpParameter) {
    const MonsterConfigData& look = *row.getMonsterConfigData();   // an error comes before the monster does
    const Ref<MonsterVo> monster = creatNewMonster();
    monsterDataModel->initMonsterDataVo(*monster->monsterDataVo, &row, hpParameter);
    mapMonsterModel->setBeginPointVo(*monster->mapMonsterVo, begin);
    monsterCartoonModel->configCartoon(*monster->monsterCartoonVo, look);
    everywhere->raise(GameMapEvent::ADDMONSTER, *monster->mapMonsterVo);

    const UserDataVo& battle = *userDataModel->userDataVo();
    if (!battle.isFirst && !battle.isEndless) handBookModel->findNewMonster(toInt(look.base_id));

    if (monster->monsterDataVo->hp() <= 0) {
        writeTrace("怪物创建时血量为0 ， 请检查配置！" + look.linkName);
        removeMonster(*monster);
    }
    return monster;
}

void MonsterModel::arriveToEndPointHandler(MonsterVo& monster) {
    const auto lost =
        make<CommonEffectDataVo>(EffectCartoonFlag::LIFE_LOST, monster.mapMonsterVo->myPlace().add({60, -80}));
    lost->showLayerIndex = CommonEffectDataVo::TOP;
    here->raise(GameMapEvent::ADD_COMMON_EFFECT, *lost);
    userDataModel->monsterArrived();
    removeMonster(monster);
}

void MonsterModel::monsterDiedHandler(MonsterVo& monster) {
    monster.monsterCartoonVo->cartoonState = MonsterCartoonVo::DIE;
    monster.monsterCartoonVo->setCartoonName("die");
}

void MonsterModel::registerVo(BaseVo& vo) {
    if (dynamic_cast<MonsterVo*>(&vo)) listen(&vo, BaseEvent::VOISRELEASE, &MonsterModel::onRelease);
}

void MonsterModel::onRelease(const Event& event) {
    const auto& monster = static_cast<MonsterVo&>(event.source);
    monster.monsterDataVo->dispose();
    monster.mapMonsterVo->dispose();
    monster.monsterCartoonVo->dispose();
    monster.monsterDataVo->monsterVo = nullptr;
    monster.mapMonsterVo->monsterVo = nullptr;
    monster.monsterCartoonVo->monsterVo = nullptr;
}

// ---- on the map

void MapMonsterModel::init() {
    TimerManager::getInstance()->addPerFrameTarget(bind(&MapMonsterModel::perFrameHandler));
}

void MapMonsterModel::registerVo(BaseVo& vo) {
    if (auto* const monster = dynamic_cast<MapMonsterVo*>(&vo)) monsters_.emplace_back(monster);
}

void MapMonsterModel::reset() {
    monsters_.clear();
    endWaveCheckSign_ = false;
}

// A road that leads in a circle ends after as many points as the map has.
void MapMonsterModel::setBeginPointVo(MapMonsterVo& monster, MapRoadPointVo& begin) {
    monster.beginPointVo = monster.nowTargetRoadPointVo = &begin;
    monster.pathList = {begin.myPlace()};
    monster.excursionPro = toInt(chance->draw() * 200 - 100);
    const Vector2D start = mapRoadPointModel->getTargetPoint(monster);
    monster.coordinateXY(start.x, start.y);

    constexpr double LEAST = 5;   // pixels around a point that has no spread
    const auto next = [&](const MapRoadPointVo& point) -> MapRoadPointVo* {
        const auto& ids = point.nextRoadPointsVector;
        return ids.empty() ? nullptr : mapRoadPointModel->getMapRoadPointVoByConfigId(ids[chance->below(ids.size())]);
    };
    const MapRoadPointVo* point = next(begin);
    for (; point && monster.pathList.size() < mapRoadPointModel->size(); point = next(*point)) {
        const double spread = point->excursionDistance > 0 ? point->excursionDistance : LEAST;
        const double x = 2 * spread * chance->draw() - spread, y = 2 * spread * chance->draw() - spread;
        monster.pathList.push_back(point->myPlace().add({x, y}));
    }
}

MapMonsterModel::Monsters MapMonsterModel::getMonsterVectorByPointAndRange(Point centre, double range) const {
    Monsters near;
    for (const auto& monster : monsters_)
        if (!monster->disposed() && !monster->monsterVo->monsterDataVo->getIsHide() &&
            isInRange(*monster, centre, range))
            near.push_back(monster);
    return near;
}

MapMonsterVo* MapMonsterModel::middleOfPack() const {
    constexpr double PACK = 90;   // pixels around him
    MapMonsterVo* middle = nullptr;
    std::size_t most = 0;
    for (const auto& monster : monsters_) {
        if (!monster->monsterVo || monster->monsterVo->monsterDataVo->isDead()) continue;
        if (!monster->mapVo->inSight.contains(monster->myPointOnStage())) continue;
        const std::size_t near = getMonsterVectorByPointAndRange(monster->myPointOnMap(), PACK).size();
        if (near > most) most = near, middle = monster;
    }
    return middle;
}

void MapMonsterModel::perFrameHandler() {
    std::erase_if(monsters_, [](const auto& monster) { return monster->disposed(); });
    for (const auto& monster : monsters_)
        if (monster->monsterVo->monsterCartoonVo->cartoonState != MonsterCartoonVo::CAST) ++monster->skillCountFrame;
    if (endWaveCheckSign_) checkEnd();
}

// It is also over, for all who are on the road, when nothing is left of the base.
void MapMonsterModel::checkEnd() {
    const bool lost = userDataModel->userDataVo()->hp() <= 0;
    if (!monsters_.empty() && !lost) return;
    removeAll();
    userDataModel->finishWave();
}

void MapMonsterModel::removeAll() {
    endWaveCheckSign_ = false;
    for (const auto& monster : Monsters(monsters_))
        if (monster->monsterVo) monsterModel->removeMonster(*monster->monsterVo);
}

// ---- how they look

void MonsterCartoonModel::configCartoon(MonsterCartoonVo& monster, const MonsterConfigData& look) {
    const std::string pictures = "MonsterCartoon_" + look.linkName;
    monster.addCartoon(make<CartoonMcConfig>("moveLeft", pictures + "_Move_Left"));
    monster.addCartoon(make<CartoonMcConfig>("moveUp", pictures + "_Move_Up"));
    monster.addCartoon(make<CartoonMcConfig>("moveDown", pictures + "_Move_Down"));
    if (const std::string& frame = look.castactionFrameDown; !frame.empty()) {
        const ActionPoint spell{std::atoi(frame.c_str()), "skill"};
        monster.addCartoon(make<CartoonMcConfig>("castDown", pictures + "_Cast_Down", false, std::vector{spell}));
    }
    monster.addCartoon(make<CartoonMcConfig>("die", pictures + "_Die", false));
}

}   // namespace zenka::battle
