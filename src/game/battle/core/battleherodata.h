// The heroes that fight: each as strong as when the battle began, whatever happens to the player's own hero meanwhile.
#pragma once

#include "game/battle/frame/logicmanager.h"

namespace zenka {
class HeroVo;
}

namespace zenka::battle {

struct BattleHeroDataEvent : BaseEvent {
    static constexpr EventName<> CHANGEDISUSED{"changedIsUsed"};   // on the record, and everywhere
    // On the record
    static constexpr EventName<> CHANGED_ATTSPEED{"changed_attspeed"};
    static constexpr EventName<> CHANGED_HEROHP{"changed_heroHP"};
    static constexpr EventName<> CHANGED_DIE{"changed_Die"};
};

class BattleHeroDataVo : public BaseVo {
public:
    int userHeroId = 0;   // the player's very hero
    int configId = 0;     // the hero's row
    std::string heroName, heroPic, linkName;
    int level = 0;
    int quality = 1;
    bool lead_role = false;   // the player's own character
    int damType = 0;
    int attType = 0;
    int attRange = 0;   // pixels
    int attValue = 0;
    double atr_critical = 0, atr_powerDam = 0, atr_hit = 0, atr_breakArmor = 0;
    std::vector<int> enabledTowerIdVector;   // forms of its tower; it starts as the first

    // A higher speed counts less and less. The tower's clips and its pauses follow attSpeed / normalSpeed.
    int normalSpeed = 0;
    int attSpeed() const;
    void setAttSpeed(int base);                         // and nothing makes him faster yet
    double gongjisudu() const { return gongjisudu_; }   // with all that makes the hero faster
    void setGongjisudu(double speed);

    bool isUsed() const { return isUsed_; }   // its tower stands on the field
    void setIsUsed(bool used);

    // Only in a replayed fight do heroes lose any.
    double HP() const { return hp_; }
    void setHP(double hp);   // of a dead hero it stays as it is
    bool isDied() const { return died_; }

private:
    int baseSpeed_ = 0;
    double gongjisudu_ = 0;
    bool isUsed_ = false;
    double hp_ = 0;
    bool died_ = false;
};

class BattleHeroDataModel : public BaseModel {
public:
    using Heroes = std::vector<Ref<BattleHeroDataVo>>;
    const Heroes& battleHeroDataObj() const { return heroes_; }   // the line-up

    BattleHeroDataVo* creatHeroDataVoByHeroVo(const HeroVo& hero);       // one more of the line-up
    Ref<BattleHeroDataVo> creatHeroDataVoByHeroId(double configId);      // from the table; belongs to no line-up
    BattleHeroDataVo* getHeroDataVoByUserHeroId(int userHeroId) const;   // none if there is none
    Heroes getChangeEnabledHeroVoVector(int towerId) const;              // who is free and may stand as this tower
    static bool checkEnabledTower(const BattleHeroDataVo& hero, int towerId);

private:
    void onUsed() { everywhere->raise(BattleHeroDataEvent::CHANGEDISUSED); }

    Heroes heroes_;
};

}   // namespace zenka::battle
