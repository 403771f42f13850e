#include "game/battle/core/userdatavo.h"

#include "game/battle/core/selecttowerdata.h"

#include <algorithm>

namespace zenka::battle {

std::string EndlessBuffType::getBuffNameByID(int type) {
    switch (type) {
    case BUFFTYPE_ATTACK: return "攻击";
    case BUFFTYPE_CRIT: return "暴击";
    case BUFFTYPE_HIT: return "命中";
    case BUFFTYPE_REDUCE: return "破甲";
    default: return "";
    }
}

void UserDataVo::setLevelId(int id) {
    if (std::exchange(levelId_, id) != id) raise(UserDataEvent::CHANGED_LEVELID);
}

void UserDataVo::setMoney(int money) {
    if (std::exchange(money_, money) != money) raise(UserDataEvent::CHANGED_MONEY);
}

void UserDataVo::setEnergy(int energy) {
    if (std::exchange(energy_, energy) != energy) raise(UserDataEvent::CHANGED_ENERGY);
}

void UserDataVo::setHp(int hp) {
    if (hp_ && *hp_ == hp) return;
    hp_ = hp;
    raise(UserDataEvent::CHANGED_HP);
}

void UserDataVo::setZongJiSha(int killed) {
    zongJiSha_ = killed;
    raise(UserDataEvent::CHANGED_ZONGJISHA);
}

void UserDataVo::setDangqianJiSha(int killed) {
    dangqianJiSha_ = killed;
    raise(UserDataEvent::CHANGED_DANGQIANJISHA);
}

void UserDataVo::setWaveId(int id) {
    if (id > lastWaveId) {
        turn_ = lastWaveId ? id / lastWaveId : 0;
        id = lastWaveId ? id % lastWaveId : 0;
    }
    if (inLap_ == id) return;
    inLap_ = id;
    raise(UserDataEvent::CHANGED_WAVEID);
}

EndlessBigSkillLockVO* UserDataVo::getEndlessBigSkillLockVo(int skillId) const {
    for (const auto& lock : endlessBigSkillLockList)
        if (EndlessBigSkillLockVO::getSkillIDByType(lock->type) == skillId) return lock;
    return nullptr;
}

int UserDataVo::fightValue() const {
    double value = 0;
    for (const auto& monster : monsterAry) {
        const double defence = (monster->defense + monster->m_defense) / 2.0;
        const double strength = monster->toughness + monster->parry + monster->dodge + defence + monster->life;
        value += strength * monster->move_speed * 10 + 100;
    }
    return toInt(value);
}

}   // namespace zenka::battle
