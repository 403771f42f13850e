// Holds the account's screens over their background, and shows one of them at a time.
#pragma once

#include "runtime/display/image.h"

namespace zenka::account {

class EntrancePanel;
class LoginAndRegisterPanel;
class SelectServerWindow;

class GameLoginUI : public Display {
public:
    GameLoginUI();

    void hideAll();
    void showLoginAndRegister(bool toLogin);
    void waitingEnterPanel();
    void showSelectServerWindow();
    bool showsNothing() const;   // but the background

private:
    void fit();
    void changeList();

    Image* back_ = nullptr;
    LoginAndRegisterPanel* form_ = nullptr;
    EntrancePanel* entrance_ = nullptr;
    SelectServerWindow* servers_ = nullptr;
};

}   // namespace zenka::account
