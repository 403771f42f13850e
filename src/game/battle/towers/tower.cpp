/*
 * Builds, replaces and removes towers, and chooses the clips they play. newTower() joins a tower's
 * place, data and look; TowerModel puts it on a build point and announces it. A change of hero,
 * form or place reads a Plan from the old tower, removes that tower and builds another from the
 * Plan. Disposing of a tower reaches endParts() through its release event, which frees the hero
 * and ends the parts. The session's orders name points by number, and most of them do nothing if
 * the point is unknown or empty.
 */
#include "game/battle/towers/tower.h"

#include "game/battle/frame/texturemanager.h"
#include "game/battle/frame/timermanager.h"
#include "game/battle/map/gamemapevent.h"
#include "game/tables/lists.h"

#include <stdexcept>

namespace zenka::battle {

// ---- how it looks

void TowerCartoonVo::play(CartoonDirectConst direct, const std::string& clip) {
    constexpr double TURNED_AWAY = 2;   // seconds
    // A pending turn from an earlier clip must not cut into the new one, so it is cancelled first.
    // Clearing the id keeps it from being cancelled a second time.
    TimerManager::getInstance()->removePerSencondOut(std::exchange(resetId_, 0));
    direct_ = direct;
    setCartoonName(clip);
    // Only standing with the back to the player starts the timer; standReset() plays another clip
    // through here, so it starts none.
    if (turnsBack && clip == CartoonActionConst::STAND_LEFTUP)
        resetId_ = TimerManager::getInstance()->addPerSencondOut(bind(&TowerCartoonVo::standReset), TURNED_AWAY);
}

void TowerCartoonVo::standReset() { play(CartoonDirectConst::RIGHT_DOWN, CartoonActionConst::STAND_RIGHTDOWN); }

// The first pictures of a clip look down to the right, the second ones up to the left.
void TowerCartoonModel::configCartoon(BaseCartoonVo& tower, const TowerConfigData& row) {
    // Turns a list of frames into marks at which the clip reports a strike: "5,12" gives two
    // marks, at frames 5 and 12. Each mark is one strike, so a clip can hit more than once.
    const auto strikes = [](const std::string& frames) {
        std::vector<ActionPoint> marks;
        for (const std::string& frame : splitList(frames, ',')) marks.push_back({toInt(readNumber(frame)), "attack"});
        return marks;
    };
    const auto add = [&](const char* name, const std::string& pictures, const std::string& frames) {
        tower.addCartoon(make<CartoonMcConfig>(name, row.linkName + pictures, false, strikes(frames)));
    };
    add(CartoonActionConst::ATTACK_RIGHTDOWN, "_Attack_1", row.attackRightDownFrame);
    add(CartoonActionConst::ATTACK_LEFTUP, "_Attack_2", row.attackLeftUpFrame);
    tower.addCartoon(make<CartoonMcConfig>(CartoonActionConst::STAND_LEFTUP, row.linkName + "_Stand_2"));
    tower.addCartoon(make<CartoonMcConfig>(CartoonActionConst::STAND_RIGHTDOWN, row.linkName + "_Stand_1"));
    // A row without a second effect has no bound attack, and newTower() then leaves boundEffect
    // empty, so these clips are not asked for.
    if (row.effectStr2.empty()) return;
    add(CartoonActionConst::ATTACKBOUND_RIGHTDOWN, "_AttackBound_1", row.attackRightDownFrame2);
    add(CartoonActionConst::ATTACKBOUND_LEFTUP, "_AttackBound_2", row.attackLeftUpFrame2);
}

std::string TowerCartoonModel::getAttackCartoonNameByDirect(CartoonDirectConst direct) {
    return BattleCartoonUtil::looksUp(direct) ? CartoonActionConst::ATTACK_LEFTUP
                                              : CartoonActionConst::ATTACK_RIGHTDOWN;
}

std::string TowerCartoonModel::getBoundCartoonNameByDirect(CartoonDirectConst direct) {
    return BattleCartoonUtil::looksUp(direct) ? CartoonActionConst::ATTACKBOUND_LEFTUP
                                              : CartoonActionConst::ATTACKBOUND_RIGHTDOWN;
}

void TowerCartoonModel::playStandCartoon(TowerCartoonVo& tower, CartoonDirectConst direct) {
    tower.play(direct, BattleCartoonUtil::getStandCartoonNameByDirect(direct));
}

void TowerCartoonModel::playAttackCartoon(TowerCartoonVo& tower, CartoonDirectConst direct) {
    tower.play(direct, getAttackCartoonNameByDirect(direct));
}

void TowerCartoonModel::playAttackBoundCartoon(TowerCartoonVo& tower, CartoonDirectConst direct) {
    tower.play(direct, getBoundCartoonNameByDirect(direct));
}

void TowerCartoonModel::changeHeroSpeed(CartoonTarget& figure, const TowerDataVo& tower) {
    if (tower.getIsNoMove()) return figure.freeze();
    figure.unfreeze();
    // Scales the clip with the attack speed: at 1.5 times the normal speed it runs at 1.5 times
    // the usual frame rate. The floor of 1 keeps a very slow hero's clip running, as an attack
    // must reach its last frame to end.
    figure.setFPS(std::max(1, toInt(TextureManager::FPS * tower.getAttSpeed() / tower.battleHeroDataVo->normalSpeed)));
}

// ---- coming and going

namespace {

struct Rows {
    Ref<TowerConfigData> tower;
    Ref<TowerEffectConfigData> normal, bound;
};

// An error if one is missing.
Rows rowsOf(int configId) {
    const auto effectOf = [](const std::string& id) -> Ref<TowerEffectConfigData> {
        return TowerEffectConfigData::getTowerEffectConfigDataByConfigId(readNumber(id));
    };
    const Ref<TowerConfigData> tower = TowerConfigData::getTowerConfigDataByConfigId(configId);
    // The second effect may be absent from the row; that is no error and gives null.
    return {tower, effectOf(tower->effectStr), tower->effectStr2.empty() ? nullptr : effectOf(tower->effectStr2)};
}

}   // namespace

Ref<TowerVo> newTower(int configId, BattleHeroDataVo& hero, int level) {
    // Read before the hero is marked as used, so that an error in the tables leaves him as he was.
    const Rows rows = rowsOf(configId);
    const auto data = make<TowerDataVo>();
    const auto place = make<MapTowerVo>();
    const auto cartoon = make<TowerCartoonVo>();
    const auto tower = make<TowerVo>();
    tower->towerDataVo = data, tower->mapTowerVo = place, tower->towerCartoonVo = cartoon;
    // Each part points back to the tower; endParts() clears the links of the data and the cartoon
    // again.
    data->towerVo = place->towerVo = cartoon->towerVo = tower;

    data->configData = rows.tower;
    data->battleHeroDataVo = &hero;
    data->setTowerLv(level);
    hero.setIsUsed(true);
    data->normalEffect = make<FightEffectDataVo>(rows.normal, data, false);
    if (rows.bound) data->boundEffect = make<FightEffectDataVo>(rows.bound, data, true);
    TowerCartoonModel::configCartoon(*cartoon, *rows.tower);
    return tower;
}

TowerVo* TowerModel::creatTower(MapBuildPointVo& point, int configId, BattleHeroDataVo& hero, int level) {
    const auto tower = newTower(configId, hero, level);
    // The tower takes its point before the event, so listeners find it in its place.
    mapTowerModel->setOnBuildPoint(*tower->mapTowerVo, point);
    here->raise(GameMapEvent::ADDTOWER, *tower->mapTowerVo);
    return tower;
}

void TowerModel::registerVo(BaseVo& vo) {
    // Catches towers and their places as they are registered, so each one's release and each buff
    // given to its place is heard without further wiring.
    if (dynamic_cast<TowerVo*>(&vo)) listen(&vo, BaseEvent::VOISRELEASE, &TowerModel::onRelease);
    if (dynamic_cast<MapTowerVo*>(&vo)) listen(&vo, MapTowerVo::GET_STATE, &TowerModel::onState);
}

void TowerModel::onState(const BuffVO& buff, const Event& event) {
    // A buff is given to the place on the map, but the data keeps it. A place without a tower
    // ignores it.
    if (TowerVo* const tower = static_cast<MapTowerVo&>(event.source).towerVo) tower->towerDataVo->addState(buff);
}

void TowerModel::onRelease(const Event& event) { static_cast<TowerVo&>(event.source).endParts(); }

void TowerVo::endParts() const {
    TowerDataVo& data = *towerDataVo;
    data.dispose();
    // Frees the hero for another tower. When a tower is rebuilt this must come before newTower()
    // marks him as used, or the mark would be lost.
    data.battleHeroDataVo->setIsUsed(false);
    for (const auto& [id, buff] : data.stateMap()) buff->dispose();
    for (auto* const effect : {&data.normalEffect, &data.boundEffect})
        if (*effect) std::exchange(*effect, nullptr)->dispose();
    mapTowerVo->dispose();
    towerCartoonVo->dispose();
    // Bullets may hold the data longer than the tower lives, so it must not keep pointing to it.
    data.towerVo = nullptr;
    towerCartoonVo->towerVo = nullptr;
}

// The first form belongs to the levels that are shown as 1; 0 if the level has none.
int TowerModel::formOf(int configId, int level) {
    const TowerLvUpConfigData* const row = TowerLvUpConfigData::getTowerLvUpInfoByLv(level);
    if (!row) return 0;
    // The list of forms is read from the base row, so the result is the same whichever form the
    // tower has now.
    const TowerConfigData& base = *TowerConfigData::getTowerConfigDataByConfigId(
        TowerConfigData::getTowerConfigDataByConfigId(configId)->baseConfigId);
    if (row->levelDisplay <= 1) return toInt(base.configId);
    const auto forms = base.updateInfoArr();
    // The list begins with the form shown as 2: level display 2 reads entry 0 and 3 reads entry 1.
    // If the list has one entry, 3 gives 0. The check above keeps the difference from going below
    // zero.
    const auto form = static_cast<std::size_t>(row->levelDisplay - 2);
    return form < forms.size() ? toInt(readNumber(forms[form])) : 0;
}

void TowerModel::towerLevalUp(TowerVo& tower) {
    Plan plan = planOf(tower);
    plan.configId = formOf(plan.configId, plan.level);
    // With no form for this level the old tower stays as it is, and its data already holds the new
    // level.
    if (plan.configId) rebuild(tower, plan);
}

void TowerModel::changeHero(TowerVo& tower, int userHeroId) {
    Plan plan = planOf(tower);
    plan.hero = battleHeroDataModel->getHeroDataVoByUserHeroId(userHeroId);
    // An unknown hero leaves the tower untouched.
    if (plan.hero) rebuild(tower, plan);
}

void TowerModel::changeTowerType(TowerVo& tower, int configId) {
    Plan plan = planOf(tower);
    plan.configId = configId;
    rebuild(tower, plan);
}

void TowerModel::moveTower(TowerVo& tower, int point) {
    MapBuildPointVo* const from = tower.mapTowerVo->buildPointVo;
    MapBuildPointVo* const to = mapBuildPointModel->getMapBuildPointVoByConfigId(point);
    if (!to || to == from) return;
    // Both plans are read before their towers go, and both points are empty before anything is
    // built. With A on point 3 and B on point 5, A and B are removed, then B is built on 3 and A
    // on 5. The order also lets each hero be freed before he is used again.
    const Plan moved = planOf(tower);
    removeTower(tower);
    if (to->mapTowerVo) {
        // Holds the other tower while it is being removed, as its point lets go of it.
        const Ref<TowerVo> other = to->mapTowerVo->towerVo;
        const Plan displaced = planOf(*other);
        removeTower(*other);
        build(*from, displaced);
    }
    build(*to, moved);
}

TowerModel::Plan TowerModel::planOf(const TowerVo& tower) {
    const TowerDataVo& data = *tower.towerDataVo;
    // Form, hero and level are what a new tower takes over; energy and buffs are not part of it.
    return {toInt(data.configData->configId), data.battleHeroDataVo, data.towerLv()};
}

void TowerModel::rebuild(TowerVo& tower, const Plan& plan) {
    rowsOf(plan.configId);   // an error comes before the old one has gone
    // The point is taken from the old tower first, since its place ends with it.
    MapBuildPointVo& point = *tower.mapTowerVo->buildPointVo;
    removeTower(tower);
    build(point, plan);
}

// ---- what the session orders

TowerVo* TowerModel::on(int point) const {
    const MapBuildPointVo* const place = mapBuildPointModel->getMapBuildPointVoByConfigId(point);
    return place && place->mapTowerVo ? place->mapTowerVo->towerVo : nullptr;
}

std::vector<int> TowerModel::buildPoints() const {
    constexpr double USUAL_REACH = 200;   // pixels
    std::vector<std::pair<double, int>> places;
    // Rates each point by the road seen within reach and puts the highest first. Ratings of 120,
    // 300 and 120 for points 1, 2 and 3 give 2, 1, 3, as the stable sort keeps equals in their
    // order.
    for (const auto& [id, point] : mapBuildPointModel->mapBuildPointVoMap())
        places.emplace_back(mapRoadPointModel->seenFrom(point->myPointOnMap(), USUAL_REACH), id);
    std::ranges::stable_sort(places, std::ranges::greater(), &std::pair<double, int>::first);
    std::vector<int> ids;
    for (const auto& [road, id] : places) ids.push_back(id);
    return ids;
}

bool TowerModel::hasBuildPoint(int point) const { return mapBuildPointModel->getMapBuildPointVoByConfigId(point); }

void TowerModel::openBuildPoint(int point) {
    if (MapBuildPointVo* const place = mapBuildPointModel->getMapBuildPointVoByConfigId(point)) place->isOpen = true;
}

BattleHeroDataVo* TowerModel::heroOn(int point) const {
    const TowerVo* const tower = on(point);
    return tower ? tower->towerDataVo->battleHeroDataVo.get() : nullptr;
}

void TowerModel::creatTower(int point, int towerConfigId, BattleHeroDataVo* hero, int level) {
    MapBuildPointVo* const place = mapBuildPointModel->getMapBuildPointVoByConfigId(point);
    // A taken point is left alone; a tower must be sold or moved away first.
    if (!place || place->mapTowerVo) return;
    // Above level 1 the tower starts in the form of its level. If there is none, the form asked
    // for is used.
    const int form = level > 1 ? formOf(towerConfigId, level) : 0;
    creatTower(*place, form ? form : towerConfigId, *hero, level);
}

void TowerModel::sellTower(int point) {
    if (TowerVo* const tower = on(point)) removeTower(*tower);
}

void TowerModel::setLeftTime(int point, int leftTime) {
    if (TowerVo* const tower = on(point)) tower->towerDataVo->setUpLvTime(leftTime);
}

void TowerModel::removeAllState() { towerDataModel->removeAllState(); }

}   // namespace zenka::battle
