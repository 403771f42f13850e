// The form for an account of one's own. It signs in, or registers a new one.
#pragma once

#include "game/account/controls.h"

namespace zenka::account {

struct LoginUser;

class LoginAndRegisterPanel : public Display {
public:
    LoginAndRegisterPanel();

    // With the two boxes as given. To register, the password has to be typed anew.
    void show(bool toRegister, bool rememberTicked = false, bool autoTicked = false);
    void setUserName(const std::string& userName) { userName_->setText(userName); }

private:
    InputField* addRow(Display* parent, int row, const char* label, const std::string& text, const InputRules& rules);
    CheckBox* addBox(float x, const char* name, const char* text);
    Button* addButton(Display* parent, float x, const char* label);
    LoginUser typed() const;

    void onFocus();
    void onFocusLeft();
    void onRegister() { show(true); }
    void onReturn() { show(false); }
    void onLogin();
    void onConfirm();
    void onRemember();
    void onAuto();

    Display* board_ = nullptr;
    Display *login_ = nullptr, *register_ = nullptr;   // what only one of the two modes shows
    InputField *userName_ = nullptr, *password_ = nullptr, *confirm_ = nullptr;
    CheckBox *remember_ = nullptr, *auto_ = nullptr;
};

}   // namespace zenka::account
