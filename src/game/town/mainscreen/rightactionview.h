// The column at the right edge of the main screen: tasks, activities, dungeons, arena. It folds away downwards.
#pragma once

#include "game/town/mainscreen/onekeytaskbutton.h"
#include "game/ui/guirdstarbutton.h"

namespace zenka {

struct MapEvent {
    static constexpr EventName<> ONE_KEY_HUNTING_CHANGE_HEIGHT{"ONE_KEY_HUNTING_CHANGE_HEIGHT"};   // on the view itself
};

class RightActionUI : public Display {
public:
    static constexpr float DIS = 10;   // between two buttons

    RightActionUI();
    void stack();

    OneKeyTaskButton* newBtn_btnTask = nullptr;
    GpuReelButton *newBtn_btnActive = nullptr, *newBtn_btnFuben = nullptr, *newBtn_btnJingjichang = nullptr;

private:
    static const Layout LAYOUT;
};

class RightActionView : public BaseGuiderSprite {
public:
    RightActionView();

    void showUI();   // after it was placed: what slides out of it is not seen
    void changeStatus(bool open);

    RightActionUI* const ui;
    const float reWidth = 110;
    float reHeight;

private:
    void onTaskButtonHeight();
};

}   // namespace zenka
