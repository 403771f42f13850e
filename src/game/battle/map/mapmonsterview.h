// How a monster looks: its figure between the clips of its buffs, and its health bar, which lies above all units.
#pragma once

#include "game/battle/frame/basecartoon.h"
#include "game/battle/map/maptargetview.h"
#include "game/battle/map/monster.h"
#include "game/ui/processbar.h"

namespace zenka::battle {

class MapMonsterView : public MapTargetView {
public:
    MapMonsterView();
    void setMonsterVo(MapMonsterVo* monster) { setVo(monster); }
    MapMonsterVo* getMonsterVo() const { return static_cast<MapMonsterVo*>(vo()); }

    // Buffs below its body, on it, and over these
    Display *const layer_state_1, *const layer_state_2, *const layer_state_3;

    void changePosition() override { updatePosition(); }   // at once, with its bar
};

class MapMonsterMediator : public MapTargetMediator<MapMonsterView> {
    void onVoImport() override;
    void onState(MonsterStateDataVo& buff);
};

// The figure. Its mediator walks it: monstercartoonmediator.h.
class MonsterCartoonView : public BaseCartoonTargetView {
public:
    MonsterCartoonView() { setTouchable(false); }
    void setMonsterCartoonVo(MonsterCartoonVo* monster) { setVo(monster); }
    MonsterCartoonVo* getMonsterCartoonVo() const { return static_cast<MonsterCartoonVo*>(vo()); }
};

// A buff: a clip when it comes, one while it lasts, one for each of its ticks, and one when it ends.
class MonsterStateView : public BaseStalingVoView {
public:
    void setMonsterStateDataVo(MonsterStateDataVo* buff) { setVo(buff); }
    MonsterStateDataVo* getMonsterStateDataVo() const { return static_cast<MonsterStateDataVo*>(vo()); }
};

class MonsterStateMediator : public BaseStalingMediator<MonsterStateView> {
    void onVoImport() override;
    void voRelease() override;
    void hold();
    void onTick();
    void onPlayed(const Event& event) { event.source.dispose(); }
    void onStarted(const Event& event);
    void onEnded() { view->dispose(); }
    FrameClip* play(const std::string& name, bool loop);

    Ref<const BuffVO> buff_;
    Ref<MapMonsterVo> monster_;
    Ref<FrameClip> hold_;
};

class BloodBarView : public BaseStalingVoView {
public:
    BloodBarView();
    void setMapMonsterVo(MapMonsterVo* monster);
    MapMonsterVo* getMapMonsterVo() const { return static_cast<MapMonsterVo*>(vo()); }

    void setPro(float share);   // of its hit points; who has all of them has no bar
    void changePosition();

private:
    BaseProcessBarComponent* bar_ = nullptr;   // none if its pictures are missing
};

class BloodBarMediator : public BaseStalingMediator<BloodBarView> {
    void mapVoListener() override;
    void onHp();
    void onMoved() { view->changePosition(); }
};

}   // namespace zenka::battle
