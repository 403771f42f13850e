// The bars that the HUD consists of. They show what they are told; the HUD's mediator tells them, and hears their buttons.
#pragma once

#include "game/battle/core/selecttowerdata.h"
#include "game/battle/hud/fightwavelistcomponent.h"
#include "game/ui/purses.h"

namespace zenka::battle {

// A number in pictures, one a digit: PREFIX + "7".
class ArtNumberSprite : public Display {
public:
    ArtNumberSprite(std::string atlas, std::string prefix) : atlas_(std::move(atlas)), prefix_(std::move(prefix)) {}
    void setNumber(int number, const std::string& lead = "");   // the lead has a picture, too

private:
    void add(const std::string& picture);

    const std::string atlas_, prefix_;
};

// At the top: the wave, the base's life and the stamina. In an endless battle: money, and how many were beaten.
class PlayerMsgBar : public Display {
public:
    PlayerMsgBar();

    void setOwnWave(int wave, int last) { fightWaveListComponent->setWave(wave, last); }
    void setHp(int life) { fightWaveListComponent->setLife(life); }
    void showEndlessUI();

    FightWaveListComponent* fightWaveListComponent = nullptr;
    TiLiListComponent* tiliList = nullptr;

    // Only in an endless battle
    JinBiListComponent* moneyUI = nullptr;
    Display* jishaUI = nullptr;
    ArtNumberSprite* dangQianJiShaNumber = nullptr;   // in this wave
    ArtNumberSprite* zongJiShaNumber = nullptr;       // in all
};

// In the lower right corner: starts a wave.
class BeginFunctionBar : public Display {
public:
    BeginFunctionBar();
    void showEndlessUI();   // waves may start by themselves, too

    Display* back = nullptr;
    GpuReelButton* btn_begin = nullptr;
    GpuReelButton* btn_jingong = nullptr;     // the same for an attack on another player
    GpuReelButton* btn_autoFight = nullptr;   // these two are seen in an endless battle only
    GpuReelButton* btn_cancelFight = nullptr;
};

// In the lower left corner, where the hero bar has room for it: opens and closes that.
class WaveLayerBar : public Display {
public:
    WaveLayerBar();
    void setOpen(bool open);
    void removeOneKeyBuild();

    GpuReelButton* btn_build = nullptr;         // closes it
    GpuReelButton* btn_build1 = nullptr;        // opens it
    GpuReelButton* btn_oneKeyBuild = nullptr;   // places all heroes; none in an endless battle
};

// At the foot of the screen: the heroes who are not on the field.
class SelectTowerBar : public Display {
public:
    static constexpr std::size_t MOST = 8;
    static constexpr float HEIGHT = 193;   // with the room above the band

    SelectTowerBar();

    using Entries = std::vector<Ref<SelectTowerDataVo>>;
    void importSelectTowerDataVoVector(const Entries& entries);   // the first eight
    void reset() { importSelectTowerDataVoVector({}); }
    int getListNum() const { return static_cast<int>(layer_towerSelectView->children().size()); }
    void setBarWidth(float width) { back->setWidth(width); }

    Display* back = nullptr;
    Display* layer_towerSelectView = nullptr;
};

// Both sides' strength. It stays out of sight.
class FightValueBar : public Display {
public:
    const Ref<Label> txt_fightValue = make<Label>(), txt_enemyFightValue = make<Label>();
};

// At the left edge: what an endless battle has brought so far.
class EndLessAwardBar : public Display {
public:
    EndLessAwardBar();

    Label* moneyText = nullptr;
    const Ref<Label> ironText = make<Label>();   // kept, not shown
};

}   // namespace zenka::battle
