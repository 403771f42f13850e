#include "game/battle/skills/bigeffecttarget.h"

#include "game/battle/core/battlemainuievent.h"
#include "game/battle/core/userdataevent.h"
#include "game/battle/frame/texturemanager.h"
#include "game/battle/frame/timermanager.h"
#include "game/battle/map/mappoints.h"
#include "game/battle/skills/aims.h"
#include "game/tables/staticinfomanager.h"

namespace zenka::battle {

namespace {

constexpr int STORM = 17;   // can be cast again and again for a while

}   // namespace

void BigEffectTargetMediator::onVoImport() {
    BaseStalingMediator::onVoImport();
    const auto clip = TextureManager::getInstance()->getSigleMcByResourceLinkName("common1", "BigEffectTarget3");
    if (!clip) return hide();
    const auto levels =
        StaticInfoManager::getInstance()->getHeroSkillLevelByLevel(view->getBigEffectTargetVo()->bigeffectVO->skill_id);
    const double range = levels.empty() ? HeroSkillLevelInfo().show_circle_range : levels.front()->show_circle_range;
    const float width = clip->width();
    clip->setPivot(width / 2, clip->height() / 2 - 15);
    clip->setScale(2 * static_cast<float>(range) / width);
    clip->moveTo(480, 320);
    clip->playOn(view->stage()->clock);
    marker_ = view->addChild(clip);

    listen(here, BattleMainUIEvent::BIGEFFECTCLICK, &BigEffectTargetMediator::hide);
    for (const auto* won : {&UserDataEvent::CROSSWAVE, &UserDataEvent::HEROCROSSWAVE, &UserDataEvent::ENDLESSCROSSWAVE})
        listen(everywhere, *won, &BigEffectTargetMediator::hide);
    listen(everywhere, UserDataEvent::FAILINWAVE, &BigEffectTargetMediator::hide);
    listen(view->stage(), Input::KEY, &BigEffectTargetMediator::onKey);
    view->stage()->clock->after(0,
                                bind(&BigEffectTargetMediator::beginToAim));   // not with the tap that chose the skill
}

void BigEffectTargetMediator::beginToAim() {
    listen(view->parent()->parent(), Touch::EVENT, &BigEffectTargetMediator::onTouch);   // the whole battlefield
}

void BigEffectTargetMediator::onTouch(const Touch& touch) {
    const Point place = touch.in(view);
    marker_->moveTo(place.x, place.y);
    if (touch.phase == Touch::Phase::ENDED && !touch.lost) cast();
}

void BigEffectTargetMediator::onKey(KeyPress& key) {
    if (key.code != Input::ESCAPE) return;
    key.taken = true;   // it does not mean "back" as well
    hide();
}

void BigEffectTargetMediator::cast() {
    BigEffectTargetVO& target = *view->getBigEffectTargetVo();
    const int skill = target.bigeffectVO->skill_id;
    if (aimOf(skill) == Aim::FROM_HERO) {
        const MapBuildPointVo* const hero =
            mapBuildPointModel->getMapBuildByHeroId(toInt(target.bigeffectVO->heroSkillInfo->hero_ids));
        target.pointList.push_back(hero ? hero->myPointOnMap() : Point{});
    }
    target.targetPoint = {marker_->x(), marker_->y()};
    target.pointList.push_back(target.targetPoint);

    if (aimOf(skill) == Aim::TWO_POINTS) {
        everywhere->raise(BattleMainUIEvent::EFFECTTARGETPOINTCLICK, target);
        if (target.pointList.size() < 2) return;
    }
    everywhere->raise(BattleMainUIEvent::EFFECTTARGETCLICK, target);
    if (skill != STORM) return hide();
    constexpr double LASTS = 5;   // seconds
    if (target.pointList.size() == 1)
        TimerManager::getInstance()->addPerSencondOut(bind(&BigEffectTargetMediator::hide), LASTS);
}

// It ends with its view, so it hides once.
void BigEffectTargetMediator::hide() {
    const Ref<BigEffectTargetVO> target = view->getBigEffectTargetVo();
    if (!target) return;
    everywhere->raise(BattleMainUIEvent::EFFECTTARGETHIDE, *target);
    view->dispose();
}

}   // namespace zenka::battle
