// The HUD, third part: what a tap on a big skill means. Some strike at once, one is painted with the finger, and most are
// aimed at a place on the map first.
#include "game/battle/hud/battlemainuimediator.h"
#include "game/battle/map/effects.h"
#include "game/battle/map/gamemapevent.h"
#include "game/battle/skills/aims.h"
#include "game/common/zenkastage.h"
#include "game/player/guidermodel.h"
#include "game/resources/zenkatexturemanager.h"

#include <algorithm>

namespace zenka::battle {

namespace {

constexpr int PAINTED = 6, TWO_POINTS = 33;

}   // namespace

void BattleMainUIMediator::onBigEffect(UserSkillVO& skill) {
    if (GuiderModel::checkCurrentGuiderCode("bigEffectButtonList.bigEffectCell")) GuiderModel::nextFlag();
    skillGuide_.removeGuiderMC();

    const Ref<UserSkillVO> before = selected_;
    endSelection();
    if (before.get() == &skill) return;

    if (aimOf(skill.skill_id) == Aim::AT_ONCE) {
        view->bigEffectButtonList->useCD(skill.skill_id);
        return everywhere->raise(BattleMainUIEvent::BALLET_BIG, skill, nullptr);
    }
    selected_ = &skill;
    if (aimOf(skill.skill_id) == Aim::NONE) return;

    view->bigEffectButtonList->showUseTip(skill.skill_id);
    showSkillTip(skill);
    if (skill.skill_id == PAINTED) return everywhere->raise(GameMapViewEvent::START_DAZHAO_6, skill);
    const auto target = make<BigEffectTargetVO>();
    target->bigeffectVO = &skill;
    everywhere->raise(GameMapEvent::SHOWBIGEFFECTTARGET, *target);
}

void BattleMainUIMediator::deselect(UserSkillVO& skill) {
    view->bigEffectButtonList->hideUseTip(skill.skill_id);
    if (skill.skill_id == PAINTED) everywhere->raise(GameMapViewEvent::CANCEL_DAZHAO_6, skill);
    if (skill.skill_id == TWO_POINTS) everywhere->raise(GameMapViewEvent::CANCEL_DAZHAO_33_POINT, skill);
}

// The finger is on the map.
void BattleMainUIMediator::onPaintBegins() {
    view->bigEffectButtonList->useCD(PAINTED);
    hideSkillTip();
    selected_ = nullptr;
}

// One skill takes several taps. Each of them strikes, and the first one counts for its button.
void BattleMainUIMediator::onTarget(BigEffectTargetVO& target) {
    UserSkillVO& skill = *target.bigeffectVO;
    hideSkillTip();
    view->bigEffectButtonList->useCD(skill.skill_id);
    everywhere->raise(BattleMainUIEvent::BALLET_BIG, skill, &target);
    if (skill.heroSkillInfo) everywhere->raise(BattleMainUIEvent::SHOWHEROBIGEFFECTREEL, skill.heroSkillInfo->hero_ids);
    selected_ = nullptr;
}

// The aim is gone without a strike: by a key, or with its wave.
void BattleMainUIMediator::onTargetHide(BigEffectTargetVO& target) {
    if (target.bigeffectVO == selected_) endSelection();
}

void BattleMainUIMediator::endSelection() {
    if (const Ref<UserSkillVO> skill = std::exchange(selected_, nullptr)) deselect(*skill);
    hideSkillTip();
}

void BattleMainUIMediator::showSkillTip(const UserSkillVO& skill) {
    if (!skillTip_) {
        skillTip_ = ZenkaTextureManager::getInstance()->getMCByPrefix1("ui_fight_gpu", "BigEffectTipMovie");
        if (!skillTip_) return;
        skillTip_->setTouchable(false);
        skillTip_->setPivot(skillTip_->width() / 2, skillTip_->height() / 2);
    }
    skillTip_->setFrame(std::clamp(skill.skill_id - 1, 0, skillTip_->count() - 1));
    skillTip_->moveTo(screenWidth() / 2, 100);
    skillTip_->setVisible(true);
    view->addChild(skillTip_);
}

void BattleMainUIMediator::hideSkillTip() {
    if (skillTip_) skillTip_->setVisible(false);
}

}   // namespace zenka::battle
