// The first picture of the game: its heroes, its name and how far the start is. It stays below the game until the game
// server has let the player in.
#pragma once

#include "game/ui/strokelabel.h"
#include "runtime/display/image.h"

namespace zenka {

class ZenkaLoadingProcessBar : public Display {
public:
    static constexpr float WIDTH = 535;

    ZenkaLoadingProcessBar();
    void setProgress(int percent);

private:
    Display* fill_ = nullptr;
    FrameClip* light_ = nullptr;
};

class ZenkaLoadingView : public Display {
public:
    ZenkaLoadingView();
    void setProgress(int percent) { bar_->setProgress(percent); }

    Image* background = nullptr;   // stretched over the whole screen
    StrokeLabel* txt = nullptr;

private:
    struct Icon {
        Image* image;
        float y;
    };
    void bob();
    void onDispose() override;   // frees its atlas

    std::vector<Icon> icons_;
    ZenkaLoadingProcessBar* bar_ = nullptr;
    float phase_ = 0;
};

}   // namespace zenka
