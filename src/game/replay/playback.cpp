#include "game/replay/playback.h"

#include "game/battle/core/consts.h"
#include "game/battle/frame/texturemanager.h"
#include "game/battle/map/effects.h"
#include "game/replay/bullets.h"
#include "game/replay/events.h"
#include "game/resources/stringutil.h"
#include "runtime/display/motion.h"

namespace zenka::replay {

using battle::BattleCartoonUtil;
using battle::CommonEffectDataVo;
using battle::EffectCartoonFlag;

// ---- the figure

Ref<battle::CartoonTarget> TowerCartoonMediator::creatCartoonTarget() {
    cartoon_ = view->getTowerCartoonVo();
    tower_ = cartoon_->towerVo;
    auto figure = battle::TextureManager::getInstance()->creatHeroMcByHeroName(
        getCartoonMcConfig(), tower_->towerDataVo->configData->linkName);
    figure->tellsItsEndOnce = true;
    return figure;
}

void TowerCartoonMediator::onCartoonTargetImport() {
    BaseCartoonTargetMediator::onCartoonTargetImport();
    onCartoonChanged();
    TowerDataVo* const data = tower_->towerDataVo;
    listen(data->battleHeroDataVo, BattleHeroDataEvent::CHANGED_ATTSPEED, &TowerCartoonMediator::changeHeroSpeed);
    listen(data, TowerDataEvent::ADD_STATE, &TowerCartoonMediator::changeHeroSpeed);
    listen(data, TowerDataEvent::REMOVE_STATE, &TowerCartoonMediator::changeHeroSpeed);
    listen(data->battleHeroDataVo, BattleHeroDataEvent::CHANGED_DIE, &TowerCartoonMediator::onDie);
    listen(here, GameMapEvent::GAMETIMEADVANCED, &TowerCartoonMediator::onFrame);
}

void TowerCartoonMediator::onCartoonChanged() {
    const std::string& clip = cartoon_->cartoonName();
    const Point offset = tower_->towerDataVo->configData->cartoonOffset(clip);
    view->cartoonTarget()->moveTo(-offset.x, -offset.y);
    view->cartoonTarget()->playCartoon(clip, cartoon_->isMirror(), !BattleCartoonUtil::stands(clip));
}

void TowerCartoonMediator::onPlayLastFrame(const std::string& clip) {
    if (!BattleCartoonUtil::stands(clip)) towerCartoonModel->playStandCartoon(*cartoon_, cartoon_->cartoonDirect());
}

void TowerCartoonMediator::changeHeroSpeed() {
    battle::TowerCartoonModel::changeHeroSpeed(*view->cartoonTarget(), *tower_->towerDataVo);
}

void TowerCartoonMediator::onDie() {
    constexpr double FADES = 2;   // seconds
    view->stage()->clock->tween(view, FADES, {toAlpha(0)},
                                {.ease = Ease::LINEAR, .then = bind(&TowerCartoonMediator::onFaded)});
}

void TowerCartoonMediator::onFaded() { tower_->mapTowerVo->dispose(); }   // with its view, and this one in it

// ---- his attacks

void TowerCartoonMediator::onFrame(int frame) {
    RoundInfoItem* const attack = towerModel->getRoundItem(frame, *tower_);
    if (!attack) return;
    attack->isPlayed = true;
    checkHeroToAttack(*attack);
}

// Who has no charged attack makes his normal one.
void TowerCartoonMediator::checkHeroToAttack(const RoundInfoItem& attack) {
    if (attack.accept.empty() || attack.accept.front().targets.empty()) return;
    const TargetVO& first = attack.accept.front().targets.front();
    const TowerVo* const target = towerModel->getTowerByFormation(first.type, first.posID);
    const TowerDataVo& own = *tower_->towerDataVo;
    if (!target || own.getIsNoMove()) return;

    currentRoundInfoItem_ = attack;
    sent_ = 0;
    effect_ = attack.attInfo.isBound && own.boundEffect ? own.boundEffect : own.normalEffect;
    const CartoonDirectConst direct =
        BattleCartoonUtil::getDirectByPoint(tower_->mapTowerVo->myPointOnMap(), target->mapTowerVo->myPointOnMap());
    towerCartoonModel->playStandCartoon(*cartoon_,
                                        direct);   // so that the attack begins anew if he is striking already
    if (effect_->isBound) towerCartoonModel->playAttackBoundCartoon(*cartoon_, direct);
    else towerCartoonModel->playAttackCartoon(*cartoon_, direct);
}

// Each strike of the clip sends a group of its own, the last one all that are left.
void TowerCartoonMediator::onAction(const battle::ActionPoint& mark) {
    const auto& marks = view->cartoonTarget()->nowReelConfig()->actionPoint;
    const auto& groups = currentRoundInfoItem_.accept;
    const std::size_t until = mark.frame == marks.back().frame ? groups.size() : sent_ + 1;
    while (sent_ < std::min(until, groups.size())) strike(groups[sent_++]);
}

void TowerCartoonMediator::strike(const AcceptVO& group) {
    const TowerVo* const target = group.targets.empty() ? nullptr
                                                        : towerModel->getTowerByFormation(group.targets.front().type,
                                                                                          group.targets.front().posID);
    if (!target) return;
    tower_->towerDataVo->setEnergy(currentRoundInfoItem_.attInfo.attPoint);
    const CartoonDirectConst direct =
        BattleCartoonUtil::getDirectByPoint(tower_->mapTowerVo->myPointOnMap(), target->mapTowerVo->myPointOnMap());
    const Point offset = tower_->towerDataVo->configData->bulletOffset(direct, effect_->isBound);
    effectActService->effectAct(*effect_, group, {offset.x, offset.y});
}

// ---- what they do

void EffectActService::effectAct(FightEffectDataVo& effect, const AcceptVO& group, const Vector2D& offset) {
    TowerVo* const target = towerModel->getTowerByFormation(group.targets.front().type, group.targets.front().posID);
    if (effect.configData->bulletType == battle::Consts::NO_BULLET)
        return hit(effect, group, target->mapTowerVo->myPlace());
    mapBulletModel->creatBullet(effect.towerDataVo->towerVo->mapTowerVo->myPlace().add(offset), *target, effect, group);
}

void EffectActService::hit(FightEffectDataVo& effect, const AcceptVO& group, const Vector2D& place) {
    for (const TargetVO& target : group.targets) effectOnMonsterService->effectOnMonster(target);

    const TowerEffectConfigData& row = *effect.configData;
    if (StringUtil::checkNullStringData(row.effectCartoon)) return;
    const Point offset = row.endOffsetPoint();
    const auto clip = make<CommonEffectDataVo>(row.effectCartoon, place.subtract({offset.x, offset.y}));
    clip->resourceLinkName = "heroCartoon_EffectCartoon_Attack_" + effect.towerDataVo->configData->linkName;
    here->raise(GameMapEvent::ADD_COMMON_EFFECT, *clip);
}

// Who has fallen still shows what hits him, but nothing changes for him.
void EffectOnMonsterService::effectOnMonster(const TargetVO& target) {
    const TowerVo* const tower = towerModel->getTowerByFormation(target.type, target.posID);
    if (!tower || tower->mapTowerVo->disposed()) return;
    const AccInfoVO& result = target.accInfo;
    if (result.isMiss) return show(EffectCartoonFlag::EffectFont_MonsterState_Miss, *tower->mapTowerVo);

    const double damage = -result.addHP;
    BattleHeroDataVo& hero = *tower->towerDataVo->battleHeroDataVo;
    hero.setHP(hero.HP() - damage);
    if (damage > 0)
        show(result.isCrit ? EffectCartoonFlag::EffectFont_MonsterState_BaoJi
                           : EffectCartoonFlag::EffectFont_MonsterState_NormalAttack,
             *tower->mapTowerVo, damage);
}

void EffectOnMonsterService::show(const char* flag, const MapTowerVo& target, double damage) {
    const auto text = make<CommonEffectDataVo>(flag, target.myPlace().add({80, -60}), damage);
    text->showLayerIndex = CommonEffectDataVo::TOP;
    here->raise(GameMapEvent::ADD_COMMON_EFFECT, *text);
}

}   // namespace zenka::replay
