// A fight that the server has fought, as it is played back: both line-ups, and every attack with its results. A hero goes
// by his side ("type") and his place in its line-up ("posID", 1 to 8).
#pragma once

#include "game/battle/frame/logicmanager.h"

namespace zenka::replay {

struct AccInfoVO {
    double addHP = 0;   // below 0: the target loses it
    double hp = 0;      // what is left then
    bool isCrit = false, isDie = false, isMiss = false;
};

struct TargetVO {
    int posID = 0, type = 0;
    AccInfoVO accInfo;
};

// One strike. It is aimed at the first of its targets and hits all of them.
struct AcceptVO {
    int tnum = 0;
    std::vector<TargetVO> targets;
};

struct AttInfoVO {
    int attPosID = 0, type = 0;
    double attPoint = 0;    // the hero's energy after it
    bool isBound = false;   // it was his charged attack
};

struct RoundInfoItem {
    int attTime = 0;   // the frame of the replay in which it begins
    AttInfoVO attInfo;
    std::vector<AcceptVO> accept;
    bool isPlayed = false;
};

struct RoundInfoVO {
    int steps = 0;
    std::vector<RoundInfoItem> roundList;   // in the server's order

    bool isOver(int frame) const;                                  // all has been played
    int lastFrame() const;                                         // in which an attack begins
    RoundInfoItem* getRoundItem(int frame, int posID, int type);   // what this hero does now; none if it is nothing
};

struct FormationHeroInfo {
    int heroID = 0;
    std::string heroName;
    int level = 0;
    double hp = 0;
    int heroType = 0;   // quality
};

struct FormationListVO {
    int posID = 0, type = 0;
    std::optional<FormationHeroInfo> hInfo;   // none: the place is empty
};

struct PVPFormationVO {
    int type = 0;
    int fightValue = 0;
    std::string userName;
    std::vector<FormationListVO> hList;
};

struct FormationInfoVO {
    PVPFormationVO pvp1, pvp2;   // who has asked for the fight, and whom he fights
};

class BattlePVPDataVO : public battle::BaseVo {
public:
    int win = 0;
    RoundInfoVO roundInfo;
    FormationInfoVO info;
};

// Reads what the server has sent. An error if anything is missing; only a place may be empty.
void readFight(const Value& sent, BattlePVPDataVO& fight);

}   // namespace zenka::replay
