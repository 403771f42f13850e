// The town: a ground that is wider than the screen and follows the finger sideways, before hills that follow more slowly.
// The lowest piece of the main screen; its mediator knows what the buildings are for.
#pragma once

#include "game/town/maingroundui.h"
#include "game/ui/guirdstarbutton.h"

#include <map>

namespace zenka {

class MainGroundView : public BaseGuiderSprite {
public:
    MainGroundView();

    OneBuildingView* findBuild(int functionId) const;   // none if that function has no building here
    void setAllowDrag(bool allowed) { allowDrag_ = allowed; }
    void moveTo(float x, float y);         // brings this point of the ground to the left edge; y has no effect
    void showBuildingsLevel(int, int) {}   // the town shows no levels

    MainGroundUI* ui = nullptr;

private:
    void onTouch(const Touch& touch);
    void scrollTo(float x);
    void glide(double seconds);

    Display* far_ = nullptr;
    std::map<int, OneBuildingView*> list_;   // by FunctionType
    bool allowDrag_ = true;
    float target_ = 0;   // of the ground
    float groundAtTouch_ = 0, fingerAtTouch_ = 0;
};

}   // namespace zenka
