/*
 * Animates one monster and moves it frame by frame. Once the figure is there, goAhead runs with
 * each frame: in the MOVE state it first looks for a chance to cast, then walks along pathList and
 * names the clip that fits the direction. Casting sets the state to CAST, which holds the monster
 * in place until a clip has played to its end; onAction hands out the buff. States gained or lost
 * change the speed and look of the figure.
 */
#include "game/battle/map/monstercartoonmediator.h"

#include "game/battle/frame/texturemanager.h"
#include "game/battle/frame/timermanager.h"
#include "game/battle/map/chance.h"
#include "game/battle/map/effects.h"
#include "game/battle/map/gamemapevent.h"
#include "game/battle/map/maptower.h"
#include "game/battle/map/monsterconfig.h"
#include "game/battle/map/monstermodel.h"
#include "game/tables/staticinfomanager.h"

namespace zenka::battle {

namespace {

// These are the values of casttype. With other values checkSkill finds nobody in reach, so no cast
// begins.
enum CastType { SELF = 1, MONSTERS, OTHER_MONSTERS, TOWERS };

// Only steps to the left, up and down have pictures.
std::string clipTowards(const Vector2D& step) {
    constexpr double QUARTER = 3.14159265358979323846 / 4;
    const double way = step.angle();
    // As y points down, a positive angle means down. The borders belong to one side each: 135
    // degrees is still down, 45 is right, -45 is up.
    if (way > QUARTER && way <= 3 * QUARTER) return "moveDown";
    if (way > -3 * QUARTER && way <= -QUARTER) return "moveUp";
    if (way == 0) return "moveDown";
    return std::abs(way) <= QUARTER ? "moveRight" : "moveLeft";
}

}   // namespace

Ref<CartoonTarget> MonsterCartoonMediator::creatCartoonTarget() {
    const MonsterVo& monster = *view->getMonsterCartoonVo()->monsterVo;
    monster_ = monster.mapMonsterVo, data_ = monster.monsterDataVo, cartoon_ = monster.monsterCartoonVo;
    config_ = monster.config();
    return TextureManager::getInstance()->creatMonsterMcByHeroName(getCartoonMcConfig(), config_->linkName);
}

void MonsterCartoonMediator::onCartoonTargetImport() {
    // The state is empty until now, and goAhead does nothing unless it is MOVE.
    cartoon_->cartoonState = MonsterCartoonVo::MOVE;
    view->cartoonTarget()->moveTo(MonsterConfig::CENTER_X, MonsterConfig::CENTER_Y + MonsterConfig::Y_OFFSET);
    listen(data_, MonsterDataEvent::ADD_STATE, &MonsterCartoonMediator::changeMonsterSpeed);
    listen(data_, MonsterDataEvent::REMOVE_STATE, &MonsterCartoonMediator::changeMonsterSpeed);
    listen(data_, MonsterDataEvent::BuffChangeHP, &MonsterCartoonMediator::playBuffHitHpMovie);
    BaseCartoonTargetMediator::onCartoonTargetImport();
    TimerManager::getInstance()->addPerFrameCallBack(bind(&MonsterCartoonMediator::goAhead));
}

// ---- its way

void MonsterCartoonMediator::goAhead(double passedTime) {
    // checkSkill stands last because it has effects: it may begin a cast, which must not happen
    // for a disposed monster or during another cast.
    if (cartoon_->disposed() || cartoon_->cartoonState != MonsterCartoonVo::MOVE || checkSkill()) return;
    // The signed size matters: compared with an unsigned one, an index of -1 would become huge and
    // count as arrived.
    if (monster_->currentPathIndex >= std::ssize(monster_->pathList))
        return here->raise(MapMoveTargetOnRoadEvent::ARRIVETOENDPOINT, *monster_);
    const bool afraid = data_->getIsJingxia();
    // Ending the fear raises the index to 0 again, so the next frame walks forward.
    if (afraid && monster_->currentPathIndex < 0) return data_->removeJingxiaState();   // there is no way farther back

    // Passed time times FPS is the number of animation frames gone by, so speed is in pixels per
    // such frame and a late frame makes a longer step.
    const double step = data_->getMoveSpeed() * passedTime * TextureManager::FPS;
    // Leaving before the clip is chosen lets a halted monster keep its direction.
    if (step <= 0) return;
    const Vector2D from = monster_->myPlace(), to = walk(step, afraid ? -1 : 1);
    cartoon_->setCartoonName(clipTowards(to.subtract(from)));
    monster_->coordinateXY(to.x, to.y);
}

// To the first point of the way that one step does not reach; the others are passed.
Vector2D MonsterCartoonMediator::walk(double step, int way) {
    const Vector2D from = monster_->myPlace();
    Vector2D to = from;
    // The index is changed in place, so passed points stay passed. From (0, 0) with a step of 10
    // and points at (6, 0) and (30, 0), the first is skipped and the result is (10, 0), on the way
    // to the second. If the points run out, the monster stands on the last one and the index lies
    // outside the path, which goAhead looks for in the next frame.
    for (int& i = monster_->currentPathIndex; i >= 0 && i < std::ssize(monster_->pathList); i += way) {
        to = monster_->pathList[static_cast<std::size_t>(i)];
        const double distance = to.dist(from);
        if (distance > step) return from.add(to.subtract(from).multiply(step / distance));
    }
    return to;
}

// ---- its spell

bool MonsterCartoonMediator::checkSkill() {
    if (!monster_->isSkillTime() || data_->getIsNoMove() || !isAnybodyInReach()) return false;
    // Without a known buff there is no cast, as onAction would have nothing to give.
    if (!StaticInfoManager::getInstance()->getBuffVOByID(config_->buff_id)) return false;
    cartoon_->cartoonState = MonsterCartoonVo::CAST;
    cartoon_->setCartoonName("castDown");
    monster_->skillCountFrame = 0;
    return true;
}

bool MonsterCartoonMediator::isAnybodyInReach() const {
    const Point place = monster_->myPointOnMap();
    const double reach = config_->castdistance;
    switch (toInt(config_->casttype)) {
    case SELF: return true;
    case MONSTERS: return !mapMonsterModel->getMonsterVectorByPointAndRange(place, reach).empty();
    // The caster is among those found, so it takes two.
    case OTHER_MONSTERS: return mapMonsterModel->getMonsterVectorByPointAndRange(place, reach).size() > 1;
    case TOWERS: return !mapTowerModel->getMapTowerVectorByPointAndRange(place, reach).empty();
    default: return false;
    }
}

void MonsterCartoonMediator::onAction(const ActionPoint&) {
    // Whoever is near is looked up anew here; the search in checkSkill merely decided whether to
    // begin.
    const BuffVO* const buff = StaticInfoManager::getInstance()->getBuffVOByID(config_->buff_id);
    if (!buff) return;
    switch (toInt(config_->casttype)) {
    case SELF: return monsterDataModel->addState(*data_, *buff);
    case MONSTERS:
    case OTHER_MONSTERS: return castOnMonsters(*buff);
    case TOWERS: return castOnTowers(*buff);
    default: return;
    }
}

void MonsterCartoonMediator::castOnMonsters(const BuffVO& buff) {
    auto near = mapMonsterModel->getMonsterVectorByPointAndRange(monster_->myPointOnMap(), config_->castdistance);
    // Shuffled before the list is cut, so chance decides who gets the buff.
    chance->shuffle(near);
    // Taken out before the cut, or the caster could use up one of the places.
    if (toInt(config_->casttype) == OTHER_MONSTERS) std::erase(near, monster_);
    // A castnum of 0 or less sets no limit; with 3 and five in reach, three get it.
    if (const auto most = static_cast<std::size_t>(std::max(0, toInt(config_->castnum)));
        most > 0 && near.size() > most)
        near.resize(most);
    for (const auto& monster : near) monsterDataModel->addState(*monster->monsterVo->monsterDataVo, buff);
}

void MonsterCartoonMediator::castOnTowers(const BuffVO& buff) {
    auto near = mapTowerModel->getMapTowerVectorByPointAndRange(monster_->myPointOnMap(), config_->castdistance);
    chance->shuffle(near);
    // Unlike with monsters, a castnum of 0 means one tower here.
    const auto most = static_cast<std::size_t>(std::max(1, toInt(config_->castnum)));
    for (std::size_t i = 0; i < std::min(most, near.size()); ++i) near[i]->raise(MapTowerVo::GET_STATE, buff);
}

// ---- how it looks

void MonsterCartoonMediator::onCartoonChanged() {
    const std::string& name = cartoon_->cartoonName();
    // Announced as the clip begins; DIE follows with its last frame.
    if (name == "die") monster_->goingToDie();
    const bool right = name == "moveRight";
    // Right is the picture for left, mirrored by the second argument.
    view->cartoonTarget()->playCartoon(right ? "moveLeft" : name, right);
}

void MonsterCartoonMediator::onPlayLastFrame(const std::string& clip) {
    if (clip == "die") here->raise(CartoonPlayOverEvent::DIE, *cartoon_);
    else if (cartoon_->cartoonState == MonsterCartoonVo::CAST) cartoon_->cartoonState = MonsterCartoonVo::MOVE;
}

void MonsterCartoonMediator::changeMonsterSpeed() {
    constexpr int SLOWEST = 8;   // frames a second
    CartoonTarget* const figure = view->cartoonTarget();
    // The clip slows down with the walk: were FPS 30, half the base speed would give 15, and a
    // tenth would give 3, raised to SLOWEST. A rate of 0 freezes the figure.
    const int rate = toInt(TextureManager::FPS * data_->getMoveSpeed() / data_->speed);
    if (rate <= 0) {
        figure->freeze();
    } else {
        figure->unfreeze();
        figure->setFPS(std::max(rate, SLOWEST));
    }
    view->setAlpha(data_->getIsHide() ? 0.4f : 1);
}

void MonsterCartoonMediator::playBuffHitHpMovie(double change) {
    // Healing at full hit points changes nothing and shows no number.
    if (change == 0) return;
    const auto number = make<CommonEffectDataVo>(change > 0 ? EffectCartoonFlag::EffectFont_MonsterState_Heal
                                                            : EffectCartoonFlag::EffectFont_MonsterState_NormalAttack,
                                                 monster_->myPlace().add({80, -60}), std::abs(change));
    number->showLayerIndex = CommonEffectDataVo::TOP;
    here->raise(GameMapEvent::ADD_COMMON_EFFECT, *number);
}

}   // namespace zenka::battle
