// The defence maps: places where heroes stand guard against other players' monsters. Their towers are opened and manned
// here, and the battles that set up the own defence or attack another one start here. Beside it, what an opponent's heroes
// wear, so that their strength can be read.
#pragma once

#include "game/challenges/pvpdata.h"
#include "game/common/iremote.h"
#include "game/common/myevent.h"
#include "game/player/battledatavo.h"
#include "game/player/herobonus.h"
#include "game/player/heromodel.h"
#include "runtime/module/module.h"

namespace zenka {

class BuildModel;
class SecrectModel;
class UserModel;

// Raised everywhere.
struct PvpDataEvent : MyEvent {
    static constexpr EventName<PvpVo&> DATA_UPDATE{"dataUpdate"};
    static constexpr EventName<> RESULT_ERROR{"resultError"};
    static constexpr EventName<Value> CALL_BACK_FINISH{"callBackFinish"};   // the reply, refused or not
};

class TargetBagModel : public Model, public ITargetBag {
public:
    void addItem(const Ref<BaseItemVo>& item) { items_[item->itemSoleId] = item; }
    BaseItemVo* getBagItemVo(const std::string& soleId) const override;   // none if there is none
    void clean() { items_.clear(); }

private:
    std::unordered_map<std::string, Ref<BaseItemVo>> items_;
};

class PvpModel : public Model {
public:
    Ref<PvpVo> pvpVo = make<PvpVo>();
    Ref<BattleDataVo> battleDataVoBuf;         // the last attack that was prepared
    int nowType = 0;                           // of the attack, a PvpType as a number
    Ref<MonsterTeamVo> attackMonsterTeamBuf;   // stays there if it wins
    Ref<DefencePointVo> setDefenceVoBuf;

    void getDataFromServer();
    void getDataFromLocal() { changed(); }

    // Towers
    void openTowerPoint(int playSystemId, int towerId);
    void setTowerPoint(int playSystemId, int towerId, int fruitType, int userHeroId);
    void changeTowerPointHero(int playSystemId, int towerId, int userHeroId = 0);
    void changeTowerPointFruit(int playSystemId, int towerId, int fruitType = 0);
    void openTowerPointByTowerPoint(const TowerPointVo& point) { openTowerPoint(point.playSystemId, point.towerId); }
    void setTowerPointByTowerPointVo(const TowerPointVo& point) {
        setTowerPoint(point.playSystemId, point.towerId, point.fruitType, point.userHeroId);
    }
    TowerPointVo* getTowerVo(int playSystemId, int towerId) const;   // none if there is none
    Ref<DefencePointVo> getDefenceVoByPlaySystemId(int playSystemId) const {
        return pvpVo->getDefenceVoByPlaySystemId(playSystemId);
    }

    // Teams
    void callBackTeam(int playSystemId, int targetUserId);
    void callBackTeamByMonsterTeamVo(const MonsterTeamVo& team) { callBackTeam(team.playSystemId, team.stationUserId); }
    Ref<MonsterTeamVo> getEmptyMonsterTeam() const;   // of all monsters that are at home
    MonsterTeamVo* getMonsterTeam(int playSystemId, int stationUserId) const;
    int getMonsterTeamMax() const;

    // Battles. An attack begins once the opponent's heroes are known; the record keeps what the caller has put in.
    void parsePVP(const MonsterTeamVo& team, const Ref<BattleDataVo>& battle);
    void parseEmberlane(const MonsterTeamVo& team, const Ref<BattleDataVo>& battle);
    void setDefence(const Ref<DefencePointVo>& map);
    void startDefence(int playSystemId) { setDefence(getDefenceVoByPlaySystemId(playSystemId)); }
    void attackWin();
    void attackLose() {}

    HeroModel::Heroes getEmptyHeros() const;   // the line-up
    std::vector<HeroVo*> getHerosByDefencePoint(const DefencePointVo& map) const;

private:
    static constexpr int HERO = 1, FRUIT = 2;   // what a tower gets anew

    void changed() { everywhere->raise(PvpDataEvent::DATA_UPDATE, *pvpVo); }
    bool accepted(const Value& reply);
    void onData(const Value& reply);
    void onOpened(int playSystemId, int towerId, const Value& reply);
    void onBuilt(int playSystemId, int towerId, int fruitType, int userHeroId, const Value& reply);
    void onHeroChanged(int playSystemId, int towerId, int userHeroId, const Value& reply);
    void onFruitChanged(int playSystemId, int towerId, int fruitType, const Value& reply);
    void onCalledBack(int playSystemId, int targetUserId, const Value& reply);
    void readyAttack(const Value& reply);

    Inject<BuildModel> buildModel;
    Inject<HeroModel> heroModel;
    Inject<IRemote> remote;
    Inject<SecrectModel> monsterModel;
    Inject<TargetBagModel> targetBag;
    Inject<UserModel> userModel;
};

}   // namespace zenka
