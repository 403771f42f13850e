// The gate: the heroes wait, the player sees which server he is about to enter, and may choose another one.
#pragma once

#include "game/account/controls.h"

namespace zenka::account {

class ServerVO;

class EntrancePanel : public Display {
public:
    explicit EntrancePanel(float width);   // of the background

    void show();   // with the server that is chosen
    void changeData(const ServerVO* server);

private:
    void bob();
    void onAdded();
    void onSelectServer();
    void onEnter();
    void onSwitchUser(const Touch& touch);

    std::vector<Image*> heroes_;
    float angle_ = 0;
    Label* serverName_ = nullptr;
    Display* switchUser_ = nullptr;
    Tap switchTap_{this, taps::AXIS_15};
};

}   // namespace zenka::account
