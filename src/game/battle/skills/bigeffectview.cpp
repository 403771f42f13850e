#include "game/battle/skills/bigeffectview.h"

#include "game/battle/frame/texturemanager.h"
#include "game/battle/frame/timermanager.h"
#include "game/battle/map/chance.h"
#include "game/battle/map/gamemapevent.h"
#include "game/battle/map/monstermodel.h"
#include "game/battle/skills/bigeffectdrops.h"
#include "game/battle/towers/damage.h"
#include "game/resources/soundmanager.h"
#include "runtime/display/motion.h"

namespace zenka::battle {

namespace {

constexpr int FPS = TextureManager::FPS;

double directionOf(Point from, Point to) { return std::atan2(to.y - from.y, to.x - from.x); }

}   // namespace

// ---- its course

void CommonBigEffectView::playEffect(Chance& chance) {
    const UserSkillVO& skill = *getCommonEffectCarttonDataVo()->configVO;
    script_ = &bigEffectScriptOf(skill.skill_id);
    chance_ = &chance;
    const HeroSkillLevelInfo* const level = skill.getCurrentSkillLevelInfo();
    if (level) gapFrame_ = level->gapTime * FPS, durFrame_ = level->moveSpeedTime * FPS;

    if (script_->kind == BigEffectScript::SCATTERED) {
        constexpr int GAP = 7;         // frames
        constexpr float SPREAD = 50;   // pixels
        for (int i = 0; level && i < strikesOf(*level); ++i) {
            const auto x = static_cast<float>(chance.draw()), y = static_cast<float>(chance.draw());
            coming_.push_back(
                {&script_->stages.front(), 1. * GAP * i, {SPREAD - 2 * SPREAD * x, SPREAD - 2 * SPREAD * y}});
        }
    } else {
        for (const BigEffectStage& stage : script_->stages)
            if (stage.cue == BigEffectStage::AT_ONCE) coming_.push_back({&stage, stage.delay * FPS, {}});
    }
    takeAim();
    listen(TimerManager::getInstance(), TimerManager::STEP, &CommonBigEffectView::onFrame);
}

// Some begin at their hero, or lie along a line.
void CommonBigEffectView::takeAim() {
    const BigEffectVO& strike = *getCommonEffectCarttonDataVo();
    switch (script_->kind) {
    case BigEffectScript::BEAM: {
        constexpr float HEIGHT = 30;
        moveTo(strike.beginPoint.x, strike.beginPoint.y - HEIGHT);
        angle = directionOf(strike.beginPoint, strike.targetPoint);
        break;
    }
    case BigEffectScript::FLIES:
        moveTo(strike.beginPoint.x, strike.beginPoint.y);
        angle = directionOf(strike.beginPoint, strike.targetPoint);
        speed_ = script_->speed;
        break;
    case BigEffectScript::CHAIN:
        setRotation(static_cast<float>(directionOf(strike.targetPoint, strike.beginPoint)));
        break;
    default: break;
    }
}

void CommonBigEffectView::onFrame() {
    std::erase_if(coming_, [this](const Coming& next) {
        const bool due = next.frame <= frame_;
        if (due) begin(*next.script, next.offset);
        return due;
    });
    ++frame_;
    if (script_->kind == BigEffectScript::FLIES) fly();
    for (std::size_t i = 0; i < stages_.size() && !disposed(); ++i) step(stages_[i]);
    std::erase_if(stages_, [](const Stage& stage) { return stage.over; });
}

void CommonBigEffectView::fly() {
    speed_ += script_->faster;
    moveTo(x() + static_cast<float>(speed_ * std::cos(angle)), y() + static_cast<float>(speed_ * std::sin(angle)));
}

void CommonBigEffectView::begin(const BigEffectStage& script, Point offset) {
    SoundManager::getInstance()->playSound(script.sound);
    Ref<FrameClip> clip;
    if (*script.clip)
        clip = TextureManager::getInstance()->getSigleMcByResourceLinkName(
            script_->atlas, std::string("Nirvana_") + script.clip, script.loop);
    stages_.push_back({&script, clip, offset});
    if (!clip) return;

    clip->setPivot(script.pivot.x, script.pivot.y);
    clip->setScale(script.scale);
    if (script_->kind == BigEffectScript::CHAIN && getCommonEffectCarttonDataVo()->lastWidth > 0)
        clip->setWidth(static_cast<float>(getCommonEffectCarttonDataVo()->lastWidth));
    constexpr float BACK = 3.14159265f;   // these pictures look to the left
    const bool aimed = script_->kind == BigEffectScript::BEAM || script_->kind == BigEffectScript::FLIES;
    clip->setRotation(aimed ? static_cast<float>(angle) + BACK : script.turn);
    if (script.anywhere)
        clip->setFrame(1 + static_cast<int>(chance_->below(static_cast<std::size_t>(clip->count() - 1))));
    clip->playOn(stage()->clock);
    if (script.ground) {
        clip->moveTo(x(), y());
        raise(AddGroundMC, clip.get());
    } else {
        clip->moveTo(offset.x, offset.y);
        addChild(clip);
    }
}

void CommonBigEffectView::beginNext(const Stage& stage, BigEffectStage::Cue cue) {
    const BigEffectStage* const next = stage.script + 1;
    if (stage.script != &script_->stages.back() && next->cue == cue) begin(*next, stage.offset);
}

void CommonBigEffectView::step(Stage& stage) {
    const BigEffectStage& script = *stage.script;
    if (stage.over) return;
    if (hits(script, stage.frame)) hit(stage);
    if (disposed() || !isOver(stage)) {
        ++stage.frame;
        return;
    }
    // Who has too few pictures to come to his hit has it at the end.
    const bool cutShort = script.length == BigEffectStage::PASS_OR_LEVEL && stage.frame > durFrame_;
    if (script.lastHit || (!stage.hasHit && !script.hits.empty() && !cutShort)) hit(stage);
    if (disposed()) return;
    stage.over = true;
    if (stage.clip) stage.clip->dispose();
    beginNext(stage, BigEffectStage::AFTERWARDS);

    const bool last = stage.script == &script_->stages.back() && coming_.empty();
    const bool others = std::ranges::any_of(stages_, [](const Stage& other) { return !other.over; });
    if (last && (script_->kind != BigEffectScript::SCATTERED || !others)) raise(BigEffectEndEffectOver);
}

bool CommonBigEffectView::hits(const BigEffectStage& script, int frame) const {
    if (script.gaps) return std::fmod(frame, gapFrame_) == 0;
    if (script.hits.empty()) return false;
    const int last = script.hits.back();
    return std::ranges::count(script.hits, frame) ||
           (script.every && frame > last && (frame - last) % script.every == 0);
}

void CommonBigEffectView::hit(Stage& stage) {
    const bool first = !std::exchange(stage.hasHit, true);
    SoundManager::getInstance()->playSound(stage.script->hitSound);
    raise(OnHitGround, stage.offset);
    if (first && !disposed()) beginNext(stage, BigEffectStage::WITH_HIT);
}

bool CommonBigEffectView::isOver(const Stage& stage) const {
    constexpr float FARTHEST = 2000;   // pixels of the map
    const BigEffectStage& script = *stage.script;
    if (script.seconds > 0) return stage.frame >= script.seconds * FPS;
    const bool passed = !stage.clip || stage.frame >= stage.clip->count();
    switch (script.length) {
    case BigEffectStage::LEVEL:
        return !stage.clip ||
               (script_->kind == BigEffectScript::BEAM ? stage.frame >= durFrame_ : stage.frame > durFrame_);
    case BigEffectStage::PASS_OR_LEVEL: return passed || stage.frame > durFrame_;
    case BigEffectStage::IN_FLIGHT: return !stage.clip || std::min(x(), y()) < 0 || std::max(x(), y()) > FARTHEST;
    default: return passed;
    }
}

// What lies on the ground is not in it.
void CommonBigEffectView::onDispose() {
    for (const Stage& stage : stages_)
        if (stage.clip) stage.clip->dispose();
    BaseStalingVoView::onDispose();
}

// ---- its hits

void CommonBigEffectMediator::onVoImport() {
    BaseStalingMediator::onVoImport();
    const Point place = view->getCommonEffectCarttonDataVo()->targetPoint;
    view->moveTo(place.x, place.y);
    listen(view, CommonBigEffectView::OnHitGround, &CommonBigEffectMediator::onHit);
    listen(view, CommonBigEffectView::AddGroundMC, &CommonBigEffectMediator::onGroundClip);
    listen(view, CommonBigEffectView::BigEffectEndEffectOver, &CommonBigEffectMediator::onOver);
    view->playEffect(*chance);
}

void CommonBigEffectMediator::onGroundClip(Display* clip) { everywhere->raise(GameMapEvent::ADD_GROUND_MC, clip); }
void CommonBigEffectMediator::onOver() { view->vo()->dispose(); }

void CommonBigEffectMediator::onHit(const Point& offset) {
    constexpr int CRATERS = 4, BEAM = 41;   // skills
    const Ref<BigEffectVO> strike = view->getCommonEffectCarttonDataVo();
    const HeroSkillLevelInfo* const level = strike->configVO->getCurrentSkillLevelInfo();
    const Point place{view->x() + offset.x, view->y() + offset.y};
    if (strike->configVO->skill_id == CRATERS) everywhere->raise(GameMapEvent::ADD_BIG_EFFECT_KENG, place);
    if (!level) return;

    std::vector<Point> circles{place};
    if (strike->configVO->skill_id == BEAM) {
        constexpr double APART = 100;   // pixels
        circles.clear();
        for (int i = 1; i <= 4; ++i)
            circles.push_back({place.x + static_cast<float>(i * APART * std::cos(view->angle)),
                               place.y + static_cast<float>(i * APART * std::sin(view->angle))});
    }
    MapMonsterModel::Monsters hit;
    for (const Point& circle : circles)
        for (const auto& monster : mapMonsterModel->getMonsterVectorByPointAndRange(circle, level->range))
            if (!std::ranges::count(hit, monster)) hit.push_back(monster);
    for (const auto& monster : hit)
        if (monster->monsterVo)
            effectOnMonsterService->effectOnMonsterBigEffect(*strike, *monster->monsterVo->monsterDataVo);
}

// ---- the crater

BigEffectKengView::BigEffectKengView(Point place) {
    setTouchable(false);
    moveTo(place.x, place.y);
    if (const auto clip = TextureManager::getInstance()->getSigleMcByResourceLinkName("Nirvana_1", "Nirvana_4_Ajiao")) {
        clip->setPivot(62, 97);
        addChild(clip);
    }
    listen(this, Display::ADDED, &BigEffectKengView::onStage);
}

void BigEffectKengView::onStage() {
    constexpr double STAYS = 20;   // seconds
    for (const auto& clip : children()) static_cast<FrameClip&>(*clip).playOn(stage()->clock);
    stage()->clock->after(STAYS, bind(&BigEffectKengView::fade));
}

void BigEffectKengView::fade() {
    stage()->clock->tween(this, 1, {toAlpha(0)}, {.then = bind(&BigEffectKengView::end)});
}

}   // namespace zenka::battle
