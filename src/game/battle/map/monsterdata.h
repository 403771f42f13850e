// What a monster can stand: hit points, armour, speed, and the buffs that are on it.
#pragma once

#include "game/battle/frame/logicmanager.h"
#include "game/tables/monsters.h"
#include "game/tables/skills.h"

namespace zenka::battle {

class MonsterDataVo;
class MonsterStateDataVo;
class MonsterVo;

struct MonsterDataEvent : BaseEvent {
    static constexpr EventName<MonsterDataVo&> MONSTER_DIED{"monster_died"};   // here

    // On the monster's data
    static constexpr EventName<> CHANGED_HP{"changed_hp"};
    static constexpr EventName<MonsterStateDataVo&> ADD_STATE{"add_state"};
    static constexpr EventName<MonsterStateDataVo&> REMOVE_STATE{"remove_state"};
    static constexpr EventName<double> BuffChangeHP{"BuffChangeHP"};   // so many more; below 0: it has lost them

    // On the buff: one of its ticks
    static constexpr EventName<> GapCartoonRelease{"GapCartoonRelease"};
    // On its place on the map: it plays its last clip now
    static constexpr EventName<> GOING_TO_DIE{"going_to_die"};
};

// A buff on a monster. Its time counts 30 frames for a second of the table.
class MonsterStateDataVo : public BaseVo {
public:
    static constexpr double FPS = 30;
    MonsterStateDataVo(const BuffVO* buff, MonsterDataVo* monster)
        : buffVO(buff), monsterDataVo(monster), durTime(buff->dur_time * FPS) {}

    const Ref<const BuffVO> buffVO;
    int configId() const { return toInt(buffVO->buff_id); }
    MonsterDataVo* const monsterDataVo;   // whom it is on; it ends with him
    double durTime;
    int countFrame = 0;
    double shieldedValue = 0;   // damage that it has taken so far

    bool isHasCartoon() const;
    bool isGapFrame() const;
    bool isCountFrameOver() const { return countFrame > durTime; }
    double getShield_value(double damage);   // what it takes of a hit; it may be used up by that
};

class MonsterDataVo : public BaseVo {
public:
    MonsterVo* monsterVo = nullptr;   // none once it has ended

    double hpParameter = 1;   // of the wave: it makes all but the speed so much higher
    const MonsterInfoVo* configData() const { return row_; }
    void setConfigData(const MonsterInfoVo* row);
    void resetMonsterBaseAttribute();
    int def_phy = 0, def_mag = 0;   // against physical and magic attacks
    double atr_parry = 0, atr_dodge = 0, atr_ductility = 0;
    double speed = 0;   // pixels a frame

    int hpMax() const { return hpMax_; }
    int hp() const { return hp_; }
    void setHp(double hp);   // 0 kills, and then nothing changes any more
    bool isDead() const { return isDead_; }

    const std::map<int, Ref<MonsterStateDataVo>>& stateMap() const { return states_; }   // by the buff's id
    void addState(const BuffVO& buff);   // one that is there already only begins anew
    void removeState(MonsterStateDataVo& buff);
    void removeJingxiaState();
    void executeGapState(MonsterStateDataVo& buff);

    bool getIsGod() const { return has(&BuffVO::isgod); }     // takes no damage
    bool getIsHide() const { return has(&BuffVO::ishide); }   // nobody aims at it
    bool getIsNoMove() const { return has(&BuffVO::nomove); }
    bool getIsJingxia() const { return has(&BuffVO::jingxia); }   // afraid: walks back

    double getMoveSpeed() const;
    double getBuffAdditionalDef(double defence) const;
    double getShield_value(double damage);   // what all its shields take of a hit

private:
    bool has(bool BuffVO::*flag) const;
    double sumOf(std::string BuffVO::*amount, double base) const;
    void updateMoveEnabled();
    void turnAround(int step);

    Ref<const MonsterInfoVo> row_;
    int hp_ = 0, hpMax_ = 0;
    bool isDead_ = false;
    std::map<int, Ref<MonsterStateDataVo>> states_;
};

class MonsterDataModel : public BaseModel {
public:
    void initMonsterDataVo(MonsterDataVo& monster, const MonsterInfoVo* row, double hpParameter = 1);
    void beHurted(MonsterDataVo& monster, double damage);        // shields have taken their part already
    void addState(MonsterDataVo& monster, const BuffVO& buff);   // a spell's: one that is there already begins anew
    void addOrProlongState(MonsterDataVo& monster,
                           const BuffVO& buff);   // a hit's: one that is there already only lasts longer
    void updateState(MonsterDataVo& monster, MonsterStateDataVo& buff);

private:
    void init() override;
    void registerVo(BaseVo& vo) override;
    void onHp(const Event& event);
    void onRelease(const Event& event);
    void perFrameHandler();
    void reset() override { monsters_.clear(); }

    std::vector<Ref<MonsterDataVo>> monsters_;
};

}   // namespace zenka::battle
