/*
 * Keeps the hit points, base values and states of monsters. Damage runs from beHurted through
 * setHp to onHp, which announces a death. States sit in a map by buff id and are counted on once a
 * frame, until they run out or act at their intervals. Their effects on speed and defence are
 * summed up when asked for, so removing a state leaves no value to restore.
 */
#include "game/battle/map/monsterdata.h"

#include "game/battle/frame/timermanager.h"
#include "game/battle/map/buffamount.h"
#include "game/battle/map/effects.h"
#include "game/battle/map/gamemapevent.h"
#include "game/battle/map/monster.h"

namespace zenka::battle {

// A percentage is taken of the base, a plain number stands for itself: with a base of 300, "-20%"
// gives -60 and "15" gives 15. The sign is cut off first and put back at the end.
double buffAmount(std::string_view text, double base) {
    const bool less = text.starts_with('-');
    if (less) text.remove_prefix(1);
    const std::size_t percent = text.find('%');
    double amount = readNumber(text.substr(0, percent));
    if (percent != text.npos) amount = base * amount / 100;
    return less ? -amount : amount;
}

bool MonsterStateDataVo::isHasCartoon() const {
    return !buffVO->start_cartoon.empty() || !buffVO->hold_cartoon.empty() || !buffVO->end_cartoon.empty();
}

bool MonsterStateDataVo::isGapFrame() const {
    // True at whole multiples of the interval: a gaptime of 2 acts at frames 2 * FPS, 4 * FPS and
    // so on.
    return buffVO->gaptime > 0 && std::fmod(countFrame, buffVO->gaptime * FPS) == 0;
}

double MonsterStateDataVo::getShield_value(double damage) {
    if (buffVO->shield_value.empty()) return 0;
    // A shield_max of 0 means that the shield does not wear out.
    const double most = buffVO->shield_max > 0 ? buffVO->shield_max : std::numeric_limits<double>::infinity();
    // With "50%" and a most of 100, hits of 80 are reduced by 40, 40 and then 20, after which the
    // shield is used up and removed.
    const double taken = std::min(buffAmount(buffVO->shield_value, damage), most - shieldedValue);
    shieldedValue += taken;
    if (shieldedValue >= most) monsterDataVo->removeState(*this);
    return taken;
}

// ---- a monster

void MonsterDataVo::setConfigData(const MonsterInfoVo* row) {
    // Set first, because the next call reads the row.
    row_ = row;
    resetMonsterBaseAttribute();
    // Written directly, so filling up a new monster raises no CHANGED_HP. A life of 250 at
    // hpParameter 1.5 gives 375.
    hp_ = hpMax_ = std::max(0, toInt(row->life * hpParameter));
}

void MonsterDataVo::resetMonsterBaseAttribute() {
    if (disposed()) return;
    def_phy = toInt(row_->defense * hpParameter);
    def_mag = toInt(row_->m_defense * hpParameter);
    atr_parry = row_->parry * hpParameter;
    atr_dodge = row_->dodge * hpParameter;
    atr_ductility = row_->toughness * hpParameter;
    speed = row_->move_speed;
}

void MonsterDataVo::setHp(double hp) {
    // Death is final: later changes, healing too, are ignored.
    if (isDead_ || hp == hp_) return;
    hp_ = std::clamp(toInt(hp), 0, hpMax_);
    // Must be set before the event, as onHp asks for it.
    isDead_ = hp_ == 0;
    raise(MonsterDataEvent::CHANGED_HP);
}

bool MonsterDataVo::has(bool BuffVO::*flag) const {
    return std::ranges::any_of(states_, [=](const auto& state) { return state.second->buffVO.get()->*flag; });
}

double MonsterDataVo::sumOf(std::string BuffVO::*amount, double base) const {
    double sum = 0;
    for (const auto& [id, state] : states_) sum += buffAmount(state->buffVO.get()->*amount, base);
    return sum;
}

double MonsterDataVo::getMoveSpeed() const {
    // Percentages refer to the base speed and add up: a speed of 2 with "-30%" and "-80%" comes to
    // -0.2 and is held at 0.
    return getIsNoMove() ? 0 : std::max(0., speed + sumOf(&BuffVO::addspeed, speed));
}

double MonsterDataVo::getBuffAdditionalDef(double defence) const { return sumOf(&BuffVO::adddef, defence); }

double MonsterDataVo::getShield_value(double damage) {
    double taken = 0;
    // A worn-out shield removes itself from states_, so the loop needs a copy, which also keeps
    // that state alive until its call returns. Shields reckon with the full damage, not with what
    // the others leave.
    for (const auto& [id, state] : std::map(states_)) taken += state->getShield_value(damage);
    return taken;
}

void MonsterDataVo::updateMoveEnabled() { monsterVo->mapMonsterVo->moveEnabled = getMoveSpeed() > 0; }
void MonsterDataVo::turnAround(int step) { monsterVo->mapMonsterVo->currentPathIndex += step; }

void MonsterDataVo::addState(const BuffVO& buff) {
    if (isDead_) return;
    // Asked before the new state is entered, so that a second fear does not turn the monster
    // again. Walking to point 3, it now heads back to 2.
    if (buff.jingxia && !getIsJingxia() && monsterVo->mapMonsterVo->currentPathIndex > 0) turnAround(-1);

    // Makes an empty entry if there is none. A state that is already there just starts its time
    // afresh, without an event.
    Ref<MonsterStateDataVo>& state = states_[toInt(buff.buff_id)];
    if (state) {
        state->countFrame = 0;
        return;
    }
    state = make<MonsterStateDataVo>(&buff, this);
    updateMoveEnabled();
    raise(MonsterDataEvent::ADD_STATE, *state);
}

void MonsterDataVo::removeState(MonsterStateDataVo& buff) {
    // The extracted entry keeps the state alive to the end of the method, since buff may refer to
    // the very one the map held. Removing it a second time finds nothing and does nothing.
    const auto entry = states_.extract(buff.configId());
    if (!entry) return;
    entry.mapped()->dispose();
    if (monsterVo) {
        updateMoveEnabled();
        // The last fear to go undoes the turn; while another one lasts, the monster keeps running
        // back.
        if (buff.buffVO->jingxia && !getIsJingxia()) turnAround(1);
    }
    raise(MonsterDataEvent::REMOVE_STATE, buff);
}

void MonsterDataVo::removeJingxiaState() {
    for (const auto& [id, state] : std::map(states_))
        if (state->buffVO->jingxia) removeState(*state);
}

void MonsterDataVo::executeGapState(MonsterStateDataVo& buff) {
    if (!buff.buffVO->addhp.empty()) {
        const int before = hp_;
        // The percentage is of what is left now: at 200, "-10%" takes 20, and the next time 18.
        setHp(hp_ + buffAmount(buff.buffVO->addhp, hp_));
        raise(MonsterDataEvent::BuffChangeHP, hp_ - before);   // nobody is healed beyond his best
    }
    buff.raise(MonsterDataEvent::GapCartoonRelease);
}

// ---- all of them

void MonsterDataModel::init() {
    TimerManager::getInstance()->addPerFrameTarget(bind(&MonsterDataModel::perFrameHandler));
}

// It hears of lost hit points before anybody who only shows them.
void MonsterDataModel::registerVo(BaseVo& vo) {
    auto* const monster = dynamic_cast<MonsterDataVo*>(&vo);
    if (!monster) return;
    monsters_.emplace_back(monster);
    listen(monster, MonsterDataEvent::CHANGED_HP, &MonsterDataModel::onHp);
    listen(monster, BaseEvent::VOISRELEASE, &MonsterDataModel::onRelease);
}

void MonsterDataModel::onHp(const Event& event) {
    auto& monster = static_cast<MonsterDataVo&>(event.source);
    if (monster.isDead()) here->raise(MonsterDataEvent::MONSTER_DIED, monster);
}

void MonsterDataModel::onRelease(const Event& event) {
    // Goes over a copy, so the loop holds even if disposing of a state changes the map.
    for (const auto& [id, buff] : std::map(static_cast<MonsterDataVo&>(event.source).stateMap())) buff->dispose();
}

void MonsterDataModel::initMonsterDataVo(MonsterDataVo& monster, const MonsterInfoVo* row, double hpParameter) {
    monster.hpParameter = hpParameter;
    monster.setConfigData(row);
}

// Who has less than one hit point left is dead.
void MonsterDataModel::beHurted(MonsterDataVo& monster, double damage) {
    if (!monster.disposed()) monster.setHp(std::max(0, toInt(monster.hp() - damage)));
}

void MonsterDataModel::addState(MonsterDataVo& monster, const BuffVO& buff) {
    if (monster.isDead() || monster.disposed()) return;
    monster.addState(buff);
    // The tip also appears when the state was there already and merely started afresh.
    if (buff.tip_cartoon.empty()) return;

    const auto tip =
        make<CommonEffectDataVo>(buff.tip_cartoon, monster.monsterVo->mapMonsterVo->myPlace().add({-20, -60}));
    tip->showLayerIndex = CommonEffectDataVo::TOP;
    tip->resourceLinkName = "common_common1";
    here->raise(GameMapEvent::ADD_COMMON_EFFECT, *tip);
}

void MonsterDataModel::addOrProlongState(MonsterDataVo& monster, const BuffVO& buff) {
    const auto there = monster.stateMap().find(toInt(buff.buff_id));
    if (there == monster.stateMap().end()) return addState(monster, buff);
    MonsterStateDataVo& state = *there->second;
    // The end moves to a full duration from now, while countFrame runs on. Thus the rhythm of its
    // intervals is kept, which the restart in addState would break.
    state.durTime = state.countFrame + buff.dur_time * MonsterStateDataVo::FPS;
}

void MonsterDataModel::updateState(MonsterDataVo& monster, MonsterStateDataVo& buff) {
    ++buff.countFrame;
    // In its last frame a state is removed without acting once more.
    if (buff.isCountFrameOver()) monster.removeState(buff);
    else if (buff.isGapFrame()) monster.executeGapState(buff);
}

void MonsterDataModel::perFrameHandler() {
    std::erase_if(monsters_, [](const auto& monster) { return monster->disposed(); });
    // Both loops run over copies, because a state may remove itself or others, and what listens
    // may register monsters. A state removed earlier in the same frame is still in the copy, hence
    // the check for disposed ones.
    for (const auto& monster : std::vector(monsters_))
        for (const auto& [id, buff] : std::map(monster->stateMap()))
            if (!buff->disposed()) updateState(*monster, *buff);
}

}   // namespace zenka::battle
