// The scene, last part: aiming big skills. The map stands still meanwhile. Skill 33 leaves a mark at each of its two
// points; skill 6 strikes wherever the finger paints, for three seconds.
#include "game/battle/core/battlemainuievent.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/frame/texturemanager.h"
#include "game/battle/map/gamemapmediator.h"
#include "game/battle/map/monstermodel.h"

namespace zenka::battle {

namespace {
constexpr int CHAIN = 33;   // the skill with two points
constexpr std::size_t ITS_POINTS = 2;
constexpr double PAINTING = 3, BETWEEN_STRIKES = 0.08;   // seconds
}   // namespace

void GameMapMediator::addTarget(BigEffectTargetVO& target) {
    target_ = &target;
    if (views->bigEffectTarget) view->layer_fullScreenEffect->addChild(views->bigEffectTarget(target));
}

// The player may have gone over to another skill: its aim is there before the old one hides.
void GameMapMediator::onTargetHide(BigEffectTargetVO& target) {
    if (target_.get() == &target) target_ = nullptr;
}

void GameMapMediator::onTargetPoint(BigEffectTargetVO& target) {
    if (target.bigeffectVO->skill_id == CHAIN) addPoint33(target.targetPoint);
}

void GameMapMediator::addPoint33(const Point& place) {
    const auto mark =
        TextureManager::getInstance()->getSigleMcByResourceLinkName("Nirvana_33", "Nirvana_33_Leidianqiu");
    if (!mark) return;
    mark->setPivot(55, 55);
    mark->moveTo(place.x, place.y);
    mark->playOn(view->stage()->clock);
    point33List_.push_back(mark);
    view->layer_common->addChild(mark);
}

// With both points the skill is cast already.
void GameMapMediator::cancelPoint33() {
    if (point33List_.size() != ITS_POINTS) clearPoint33();
}

void GameMapMediator::clearPoint33() {
    for (const auto& mark : std::exchange(point33List_, {})) mark->dispose();
}

void GameMapMediator::startPainting(UserSkillVO& skill) {
    painting_ = &skill;
    target_ = nullptr;
    if (!userDataModel->userDataVo()->isFirst || paintTip_) return;
    const auto tip = ZenkaTextureManager::getInstance()->getMCByPrefix1("ui_fight_first_new_gpu", "Dazhao6TipMC");
    if (!tip) return;
    const MapMonsterVo* const monster = mapMonsterModel->middleOfPack();
    const Point place = monster ? monster->myPointOnMap() : Point{480, 300};
    tip->setTouchable(false);
    tip->setPivot(tip->width() / 2, tip->height() / 2);
    tip->moveTo(place.x, place.y);
    tip->playOn(view->stage()->clock);
    paintTip_ = view->layer_bloodBar->addChild(tip);
}

void GameMapMediator::stopPainting() {
    if (!painting_) return;
    painting_ = nullptr;
    if (paintTip_) std::exchange(paintTip_, nullptr)->dispose();
}

void GameMapMediator::paint(const Touch& touch) {
    Clock* const clock = view->stage()->clock;
    const Ref<UserSkillVO> skill = painting_;
    if (touch.phase == Touch::Phase::BEGAN) {
        if (isStartFirst_) return;
        isStartFirst_ = true;
        clock->after(PAINTING, bind(&GameMapMediator::onPainted));
        if (paintTip_) std::exchange(paintTip_, nullptr)->dispose();
        everywhere->raise(GameMapViewEvent::START_DAZHAO_6_BEGIN);
    } else if (touch.phase != Touch::Phase::MOVED) {
        return;
    }
    if (preTime_ >= 0 && clock->now() - preTime_ < BETWEEN_STRIKES) return;
    preTime_ = clock->now();

    const auto target = make<BigEffectTargetVO>();
    target->bigeffectVO = skill;
    target->targetPoint = touch.in(view);
    everywhere->raise(BattleMainUIEvent::BALLET_BIG, *skill, target.get());
}

void GameMapMediator::onPainted() {
    isStartFirst_ = false;
    stopPainting();
}

}   // namespace zenka::battle
