// All stages of the campaign, and how the map groups them.
#pragma once

#include "game/campaign/huntingpointvo.h"
#include "runtime/module/module.h"

namespace zenka {

class HeroModel;

class HuntingPointModel : public Model {
public:
    using Points = std::vector<Ref<HuntingPointVo>>;

    int MAXLEVEL = 0;   // how many there are
    int passNum = 0;    // the first one that was not passed at the login

    void updateHuntingPointsMsg(int next);   // makes them: next is the first one not yet passed
    const Points& huntingPointVoVector() const { return points_; }
    HuntingPointVo* getHuntingPointVoById(int id) const;   // none if there is none

    // Of a region: the index of its first stage and how many it has. The map has one point for each group, which ends
    // with a boss; in the first region it is one for each stage.
    std::vector<Points> getHuntingListVectorBySceneIndexAndLevelNum(int first, int count) const;
    Points getHuntingPointsVectorBySceneIndexAndLevelNum(int first, int count) const;

    // Into a battle (battlelaunchers.cpp), with the line-up: the shell hears of it and makes the battle.
    void enterToBattle(const HuntingPointVo& stage);
    void enterEliteBattle(int mapId);
    void enterEndless();
    void enterHeroBattle(int mapId);
    void enterShengWang(int mapId);
    void enterToFirstBattle();   // the scripted one, with heroes of its own
    void enterPVBBattle();

private:
    Points points_;
    Inject<HeroModel> heroModel;
};

}   // namespace zenka
