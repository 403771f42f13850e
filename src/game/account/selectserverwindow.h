// The list of game servers: those on which the player has been, and all.
#pragma once

#include "game/account/controls.h"

namespace zenka::account {

class ServerVO;

class ServerItem : public Display {
public:
    static constexpr EventName<ServerVO*> CHANGE{"change"};   // tapped

    explicit ServerItem(ServerVO* server);
    void update(ServerVO* server);

    Ref<ServerVO> data;

private:
    void onTouch(const Touch& touch);

    Image *back_ = nullptr, *link_ = nullptr, *mark_ = nullptr;
    Label* name_ = nullptr;
    Tap tap_{this, taps::AXIS_15};
};

class SelectServerWindow : public Display {
public:
    SelectServerWindow();
    void changeList();   // to the servers that the account server has told last

private:
    void addItem(ServerVO* server, float x, float y);
    void onChosen(ServerVO* server);
    void onClose();

    Display* items_ = nullptr;
};

}   // namespace zenka::account
