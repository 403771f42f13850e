/*
 * Works out a tower's fighting strength and runs the buffs on it. Buffs sit in a map by id, one
 * per id, and each change to the map is announced by an event. The model's frame handler drops
 * disposed towers and then lets the others count their buffs on. The strength getters keep no
 * result: they start from the hero's own values and add the level's row and the buffs present at
 * that moment, so an ended buff stops counting at once.
 */
#include "game/battle/towers/towerdata.h"

#include "game/battle/frame/timermanager.h"
#include "game/battle/map/buffamount.h"

namespace zenka::battle {

// ---- its buffs

bool HeroStateDataVo::isHasCartoon() const {
    return !buffVO->start_cartoon.empty() || !buffVO->hold_cartoon.empty() || !buffVO->end_cartoon.empty();
}

// The first tap only opens a series.
bool HeroStateDataVo::clicked(double now) {
    constexpr double GAP = 0.8;   // seconds
    // The exchange stores this tap while the gap to the former one is measured. With clickcount 3,
    // taps at 0, 0.5, 1.0 and 1.5 seconds count 0, 1, 2 and 3, so the fourth returns true; a pause
    // over 0.8 seconds starts again at 0.
    const bool goesOn = now - std::exchange(lastClick_, now) <= GAP;
    clickedCounts_ = goesOn ? clickedCounts_ + 1 : 0;
    return goesOn && clickedCounts_ >= buffVO->clickcount;
}

void TowerDataVo::addState(const BuffVO& buff) {
    if (disposed()) return;
    Ref<HeroStateDataVo>& state = states_[toInt(buff.buff_id)];
    if (state) {
        // The frames already run stay counted, so the end is moved instead: at frame 40, a buff of
        // 2 seconds gets durTime 100.
        state->durTime = state->countFrame + buff.dur_time * HeroStateDataVo::FPS;
        return;
    }
    state = make<HeroStateDataVo>(&buff, this);
    raise(TowerDataEvent::ADD_STATE, *state);
}

void TowerDataVo::removeState(HeroStateDataVo& buff) {
    // Taken out of the map before the event, so listeners already read values without it; the
    // extracted node keeps the buff alive until they are done.
    const auto entry = states_.extract(toInt(buff.buffVO->buff_id));
    if (!entry) return;
    entry.mapped()->dispose();
    raise(TowerDataEvent::REMOVE_STATE, *entry.mapped());
}

void TowerDataVo::removeAllState() {
    // Loops over a copy, because removeState takes entries out of states_.
    for (const auto& [id, state] : std::map(states_)) removeState(*state);
}

void TowerDataVo::updateState() {
    for (const auto& [id, state] : states_) {
        ++state->countFrame;
        // Removal invalidates the loop's iterator, so the loop has to end here. The extra Ref
        // holds the buff meanwhile.
        if (state->isCountFrameOver()) return removeState(*Ref(state));
    }
}

void TowerDataVo::clicked(double now) {
    for (const auto& [id, state] : std::map(states_))
        if (state->buffVO->clickcount > 0 && state->clicked(now)) removeState(*state);
}

// ---- what it can do

FightEffectDataVo::FightEffectDataVo(TowerEffectConfigData* row, TowerDataVo* tower, bool isBound)
    : configData(row), towerDataVo(tower), isBound(isBound), effectRange(row->effectRange > 0 ? row->effectRange : 0),
      checkRange(tower->battleHeroDataVo->attRange), damType(tower->battleHeroDataVo->damType),
      atr_hit(tower->battleHeroDataVo->atr_hit), atr_critical(tower->battleHeroDataVo->atr_critical),
      atr_powerDam(tower->battleHeroDataVo->atr_powerDam) {}

void TowerDataVo::setTowerLv(int level) {
    if (std::exchange(towerLv_, level) == level) return;
    // Looked up before the event, so that listeners read the new level's values.
    level_ = TowerLvUpConfigData::getTowerLvUpInfoByLv(level);
    raise(TowerDataEvent::CHANGED_TOWERLV, *this);
}

void TowerDataVo::setUpLvTime(int time) {
    if (std::exchange(upLvTime_, time) != time) raise(TowerDataEvent::CHANGED_UPLVTIME);
}

void TowerDataVo::setEnergy(double energy) {
    energy_ = energy;
    raise(TowerDataEvent::CHANGED_ENERGY);
}

double TowerDataVo::sumOf(std::string BuffVO::*amount, double base) const {
    double sum = 0;
    // Each buff is reckoned from the same base, so several add up and don't multiply one another.
    for (const auto& [id, state] : states_) sum += buffAmount(state->buffVO.get()->*amount, base);
    return sum;
}

// Buffs work on the hero's own attack. A level's "per" is no percentage: 1 doubles the value.
int TowerDataVo::attValue() const {
    const int own = battleHeroDataVo->attValue;
    const double buffs = sumOf(&BuffVO::attack, own);
    // With an own attack of 200, attackPer 0.5, attackAdd 30 and buffs worth 40, this gives 40 +
    // 300 + 30 = 370.
    return toInt(level_ ? buffs + own * (1. + level_->attackPer) + level_->attackAdd : buffs + own);
}

double TowerDataVo::atr_breakArmor() const {
    const double own = battleHeroDataVo->atr_breakArmor;
    return level_ ? own * (1 + level_->reduceDefPer) + level_->reduceDefAdd : own;
}

double TowerDataVo::getAttSpeed() const {
    const int own = battleHeroDataVo->attSpeed();
    return own + sumOf(&BuffVO::addspeed, own);
}

bool TowerDataVo::getIsNoMove() const {
    return getAttSpeed() <= 0 ||
           std::ranges::any_of(states_, [](const auto& state) { return state.second->buffVO->nomove; });
}

int TowerDataVo::getAddAttack() const {
    double more = 0;
    for (const auto& [id, state] : states_)
        if (state->buffVO->addattack > 0) more += state->buffVO->addattack;
    return toInt(more);
}

// ---- all of them

void TowerDataModel::init() { TimerManager::getInstance()->addPerFrameTarget(bind(&TowerDataModel::perFrameHandler)); }

void TowerDataModel::registerVo(BaseVo& vo) {
    if (auto* const tower = dynamic_cast<TowerDataVo*>(&vo)) towers_.emplace_back(tower);
}

void TowerDataModel::perFrameHandler() {
    std::erase_if(towers_, [](const auto& tower) { return tower->disposed(); });
    // A copy again: updateState raises events, and a tower registered by a listener would disturb
    // the loop.
    for (const auto& tower : Towers(towers_)) tower->updateState();
}

void TowerDataModel::removeAllState() {
    for (const auto& tower : Towers(towers_)) tower->removeAllState();
}

}   // namespace zenka::battle
