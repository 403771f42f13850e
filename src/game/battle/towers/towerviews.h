// How a tower looks: its figure, with the hero's name and energy, how far it reaches once it is tapped, and the clips of
// its buffs. The figure's mediator makes it fight: towercartoonmediator.h.
#pragma once

#include "game/battle/frame/basecartoon.h"
#include "game/battle/map/maptargetview.h"
#include "game/battle/towers/tower.h"
#include "runtime/text/label.h"

namespace zenka {
class HeroModel;
}

namespace zenka::battle {

class UserDataModel;

class TowerCartoonView : public BaseCartoonTargetView {
public:
    void setTowerCartoonVo(TowerCartoonVo* tower) { setVo(tower); }
    TowerCartoonVo* getTowerCartoonVo() const { return static_cast<TowerCartoonVo*>(vo()); }
};

class HeroNameTextField : public Display {
public:
    HeroNameTextField();
    void setHeroName(const std::string& name);
    void setHeroLevel(int level);
    void setHeroColor(Colour colour);

private:
    void arrange();

    Label *const name_, *const level_;
};

// It has as many steps as the tower needs attacks to be charged.
class HeroEnergyBar : public Display {
public:
    struct Art {
        const char* atlas;
        Point light;   // from the bar's corner
    };
    static constexpr Art BATTLE{"ui_fight_gpu", {-60, -10}}, REPLAY{"ui_fight_pvp_gpu", {-8, -22}};
    HeroEnergyBar(double maximum, double perAttack, const Art& art = BATTLE);
    void setEnergy(double energy);

private:
    void hideLight() { light_->setVisible(false); }

    const double maximum_;
    FrameClip* bar_ = nullptr;     // these are none if their pictures are missing
    FrameClip* light_ = nullptr;   // shines when the bar is full
};

class MapTowerView : public MapTargetView {
public:
    MapTowerView();
    void setMapTowerVo(MapTowerVo* tower);
    MapTowerVo* getMapTowerVo() const { return static_cast<MapTowerVo*>(vo()); }

    void showRange(float radius);
    void hideRange();
    void setHeroName(const std::string& name);
    void setTowerLevel(int level);
    void setHeroLevel(int level) { heroName_->setHeroLevel(level); }
    void setHeroQuality(int quality);
    void setEnergy(double energy) {
        if (energyBar_) energyBar_->setEnergy(energy);
    }
    void showBigEffectReel();   // its hero casts his big skill

private:
    void centre();
    void onReelOver();

    Display* const layer_range;
    HeroNameTextField* heroName_ = nullptr;
    HeroEnergyBar* energyBar_ = nullptr;
    Ref<Display> reel_;
};

class MapTowerMediator : public MapTargetMediator<MapTowerView> {
    void onVoImport() override;
    void mapVoListener() override;
    void onLevel();
    void onEnergy();
    void onState(HeroStateDataVo& buff);
    void onRange();
    void onHeroLevelUp(int heroId);
    void onBigEffect(double heroId);

    Ref<TowerDataVo> tower_;

    Inject<UserDataModel> userDataModel;
    Inject<HeroModel> heroModel;
};

// A buff: a clip when it comes, one while it lasts, and one when it ends.
class HeroStateView : public BaseStalingVoView {
public:
    void setHeroStateDataVo(HeroStateDataVo* buff) { setVo(buff); }
    HeroStateDataVo* getHeroStateDataVo() const { return static_cast<HeroStateDataVo*>(vo()); }
};

void showHeroState(Display& tower, HeroStateDataVo& buff);   // above the tower's view, if there is anything to be seen

class HeroStateMediator : public BaseStalingMediator<HeroStateView> {
    void onVoImport() override;
    void voRelease() override;
    void onStarted();
    void hold();
    void onEnded() { view->dispose(); }
    FrameClip* play(const std::string& name,
                    bool loop = false);   // instead of the one that plays; none if it is missing

    Ref<HeroStateDataVo> buff_;
    Ref<FrameClip> clip_;
};

}   // namespace zenka::battle
