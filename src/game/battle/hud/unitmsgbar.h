// What is known about one monster: how strong it is, and the buffs on it.
#pragma once

#include "game/battle/map/monsterdata.h"
#include "game/ui/miniloader.h"
#include "runtime/text/label.h"

namespace zenka::battle {

class MapTargetVo;

// One buff. Given none, it goes.
class BuffIconCell : public Display {
public:
    explicit BuffIconCell(MonsterStateDataVo* state);
    MonsterStateDataVo* state() const { return state_; }
    void setState(MonsterStateDataVo* state);

private:
    Ref<MonsterStateDataVo> state_;
    MiniLoader* const icon_;
};

class UnitMsgBar : public Display {
public:
    UnitMsgBar();

    void showTargetMsg(MapTargetVo* target);   // anything but a monster only shows the bar
    void reset();

    Label* txt_name = nullptr;
    Label* hptext = nullptr;   // hit points of a fresh one
    Label* deftext = nullptr;
    Label* speedtext = nullptr;
    Display* buffs = nullptr;

private:
    void follow(MonsterDataVo* monster);
    void showBuffs();

    Ref<MonsterDataVo> monster_;
};

}   // namespace zenka::battle
