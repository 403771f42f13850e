/*
 * Runs a tower on the field: it counts the pause between attacks, picks the attack and its
 * targets, and shows the clips. Each timer step leads through updateFightEffectData() to
 * checkToAttack(), which starts an attack clip. When the clip strikes, findMonsterToAttack()
 * chooses targets anew and hands them to the effect service. The clip's last frame raises an event
 * whose command makes the tower stand, and the counting resumes. The chosen attack stays in
 * effect_ from the start of the clip to its strikes.
 */
#include "game/battle/towers/towercartoonmediator.h"

#include "game/battle/frame/texturemanager.h"
#include "game/battle/frame/timermanager.h"
#include "game/battle/map/monstermodel.h"
#include "game/battle/towers/bullets.h"
#include "game/tables/heroes.h"
#include "game/tables/staticinfomanager.h"

namespace zenka::battle {

namespace {

double getDistanceToEnd(const MapMonsterVo& monster) {
    const auto& path = monster.pathList;
    // The index is held within the path, which must have at least one point. From (0, 0) with (30,
    // 40) next and (30, 100) last, the way left is 50 + 60 = 110.
    auto next = static_cast<std::size_t>(std::clamp<std::ptrdiff_t>(monster.currentPathIndex, 0, std::ssize(path) - 1));
    double left = monster.myPlace().dist(path[next]);
    for (; next + 1 < path.size(); ++next) left += path[next].dist(path[next + 1]);
    return left;
}

}   // namespace

Ref<CartoonTarget> TowerCartoonMediator::creatCartoonTarget() {
    cartoon_ = view->getTowerCartoonVo();
    tower_ = cartoon_->towerVo->towerDataVo;
    place_ = cartoon_->towerVo->mapTowerVo;
    if (const HeroInfo* const hero =
            StaticInfoManager::getInstance()->getHeroInfoByHeroId(tower_->battleHeroDataVo->configId))
        maxEnergy_ = hero->maxEnergy, addEnergy_ = hero->addEnergy;
    return TextureManager::getInstance()->creatHeroMcByHeroName(getCartoonMcConfig(), tower_->configData->linkName);
}

void TowerCartoonMediator::onCartoonTargetImport() {
    constexpr int DRAWN_SMALL = 14;   // this hero's pictures
    BaseCartoonTargetMediator::onCartoonTargetImport();
    if (tower_->configData->configId == DRAWN_SMALL) view->setScale(1 / 0.9f);
    towerCartoonModel->playStandCartoon(*cartoon_, CartoonDirectConst::LEFT_DOWN);

    listen(tower_->battleHeroDataVo, BattleHeroDataEvent::CHANGED_ATTSPEED, &TowerCartoonMediator::changeHeroSpeed);
    listen(tower_, TowerDataEvent::ADD_STATE, &TowerCartoonMediator::changeHeroSpeed);
    listen(tower_, TowerDataEvent::REMOVE_STATE, &TowerCartoonMediator::changeHeroSpeed);
    listen(TimerManager::getInstance(), TimerManager::STEP, &TowerCartoonMediator::updateFightEffectData);
    // The listeners tell of later changes, so the speed the tower already has is applied once
    // here.
    changeHeroSpeed();
}

// ---- its attacks

void TowerCartoonMediator::updateFightEffectData() {
    constexpr double PAUSE = 100;   // frames between two attacks at the normal speed
    // The pause is counted while the tower stands, so an attack clip's own length comes on top of
    // it.
    if (tower_->disposed() || !BattleCartoonUtil::stands(cartoon_->cartoonName())) return;
    // A faster hero waits less: at twice the normal speed the limit is 50 steps instead of 100.
    if (tower_->spaceCount < PAUSE * tower_->battleHeroDataVo->normalSpeed / tower_->getAttSpeed()) {
        ++tower_->spaceCount;
        return;
    }
    // Must be set before targets() is called, which reads the range from it. With full energy the
    // bound attack is chosen and waits for a target in its own range.
    effect_ = tower_->boundEffect && tower_->energy() >= maxEnergy_ ? tower_->boundEffect : tower_->normalEffect;
    const auto target = targets(1);
    // The count stays full while nobody is near, so the first monster in range is attacked without
    // a new pause.
    if (target.empty()) return;
    tower_->spaceCount = 0;
    checkToAttack(*target.front());
}

void TowerCartoonMediator::checkToAttack(const MapMonsterVo& target) {
    if (tower_->getIsNoMove()) return;
    // Normal attacks fill the energy and a bound one empties it. From 0, with 25 added each time
    // and a maximum of 100, four normal attacks are followed by a bound one.
    tower_->setEnergy(effect_->isBound ? 0 : tower_->energy() + addEnergy_);
    const CartoonDirectConst direct =
        BattleCartoonUtil::getDirectByPoint(place_->myPointOnMap(), target.myPointOnMap());
    if (effect_->isBound) towerCartoonModel->playAttackBoundCartoon(*cartoon_, direct);
    else towerCartoonModel->playAttackCartoon(*cartoon_, direct);
}

// The clip strikes: whoever has come farthest by now is hit.
void TowerCartoonMediator::findMonsterToAttack() {
    if (tower_->disposed() || !effect_) return;
    // One target plus the additional ones: 2 more give up to three monsters, and a negative number
    // counts as 0. Each gets its own direction, so its bullet starts at the matching offset.
    for (const auto& target : targets(static_cast<std::size_t>(std::max(0, tower_->getAddAttack()) + 1))) {
        const CartoonDirectConst direct =
            BattleCartoonUtil::getDirectByPoint(place_->myPointOnMap(), target->myPointOnMap());
        const Point offset = tower_->configData->bulletOffset(direct, effect_->isBound);
        effectActService->effectAct(*effect_, *target, {offset.x, offset.y});
    }
}

// Those with the shortest way left, which is theirs first.
std::vector<Ref<MapMonsterVo>> TowerCartoonMediator::targets(std::size_t most) const {
    constexpr int ALL = 2, ON_FOOT = 0;   // each monster counts as one on foot here
    const int type = effect_->configData->targetType;
    // Attacks meant for another kind of target find nobody.
    if (type != ALL && type != ON_FOOT) return {};

    auto near = mapMonsterModel->getMonsterVectorByPointAndRange(place_->myPointOnMap(), effect_->checkRange);
    std::erase_if(near, [](const auto& monster) { return monster->monsterVo->monsterDataVo->isDead(); });
    // The distance is worked out once for each monster and stored, so the sort compares ready
    // numbers. Cutting the list afterwards keeps those nearest to the end.
    for (const auto& monster : near) monster->priorValue = getDistanceToEnd(*monster);
    std::ranges::stable_sort(near, {}, [](const auto& monster) { return monster->priorValue; });
    if (near.size() > most) near.resize(most);
    return near;
}

// ---- its figure

void TowerCartoonMediator::onCartoonChanged() {
    if (tower_->disposed()) return;
    const std::string& clip = cartoon_->cartoonName();
    const Point offset = tower_->configData->cartoonOffset(clip);
    view->cartoonTarget()->moveTo(-offset.x, -offset.y);
    view->cartoonTarget()->playCartoon(clip, cartoon_->isMirror(), !BattleCartoonUtil::stands(clip));
}

void TowerCartoonMediator::onPlayLastFrame(const std::string& clip) {
    // Raised for attack clips alone; the answer to it is the standing clip, which must not raise
    // it again.
    if (!BattleCartoonUtil::stands(clip)) here->raise(CartoonPlayOverEvent::ATTACK, *cartoon_);
}

void TowerCartoonMediator::changeHeroSpeed() { TowerCartoonModel::changeHeroSpeed(*view->cartoonTarget(), *tower_); }

}   // namespace zenka::battle
