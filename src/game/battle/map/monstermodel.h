// The life of monsters: they come at a begin point, get a way along the road of their own, and go when they have died or
// arrived. When nobody is left and nobody will come, the wave is over.
#pragma once

#include "game/battle/map/monster.h"

namespace zenka {
class HandBookModel;
}

namespace zenka::battle {

class Chance;
class MapMonsterModel;
class MonsterCartoonModel;
class UserDataModel;

class MonsterModel : public BaseModel {
public:
    MonsterVo* creatMonsterByMonsterConfigData(const MonsterInfoVo& row, MapRoadPointVo& begin, double hpParameter = 1);
    void arriveToEndPointHandler(MonsterVo& monster);   // the base pays for it
    void monsterDiedHandler(MonsterVo& monster);        // its last clip comes
    void removeMonster(MonsterVo& monster) { monster.dispose(); }

private:
    Ref<MonsterVo> creatNewMonster();
    void registerVo(BaseVo& vo) override;
    void onRelease(const Event& event);

    Inject<MonsterDataModel> monsterDataModel;
    Inject<MapMonsterModel> mapMonsterModel;
    Inject<MonsterCartoonModel> monsterCartoonModel;
    Inject<UserDataModel> userDataModel;
    Inject<HandBookModel> handBookModel;
};

class MapMonsterModel : public BaseModel {
public:
    using Monsters = std::vector<Ref<MapMonsterVo>>;
    const Monsters& mapMonsterVoVector() const {
        return monsters_;
    }   // the oldest first; some may have ended in this frame

    void setBeginPointVo(MapMonsterVo& monster, MapRoadPointVo& begin);   // makes its way

    // Whoever can be aimed at there, the oldest first. Dying ones are among them.
    Monsters getMonsterVectorByPointAndRange(Point centre, double range) const;

    // The one around whom most others walk, of those that the player sees; none if nobody is there.
    MapMonsterVo* middleOfPack() const;

    void beginCheckEndSign() { endWaveCheckSign_ = true; }   // nobody else will come
    bool endWaveCheckSign() const { return endWaveCheckSign_; }
    void removeAll();   // and nobody checks whether the wave is over

private:
    void init() override;
    void registerVo(BaseVo& vo) override;
    void perFrameHandler();
    void checkEnd();
    void reset() override;

    Monsters monsters_;
    bool endWaveCheckSign_ = false;

    Inject<MapRoadPointModel> mapRoadPointModel;
    Inject<MonsterModel> monsterModel;
    Inject<UserDataModel> userDataModel;
    Inject<Chance> chance;
};

class MonsterCartoonModel : public BaseModel {
public:
    void configCartoon(MonsterCartoonVo& monster, const MonsterConfigData& look);   // its clips
};

}   // namespace zenka::battle
