// One of the ten slots under the pond: a kind of fish, and how many of it the player has. A tap changes one for what it
// brings.
#pragma once

#include "game/ui/layout.h"
#include "runtime/display/touch.h"
#include "runtime/module/module.h"

namespace zenka {

class FishVo;
class MiniLoader;
class UserModel;

class FishItemView : public Display {
public:
    FishItemView();
    void importVo(FishVo* record);
    void showCount();
    void showNum(int gain);        // as a figure that rises and goes
    void showNumLater(int gain);   // once the fish has arrived

    Ref<FishVo> vo;

private:
    static const Layout LAYOUT;
    void onRisen(Display* figure) { figure->dispose(); }

    MiniLoader* icon_ = nullptr;
    Label *txtCount_ = nullptr, *txtName_ = nullptr;
};

class FishItemMediator : public Mediator<FishItemView> {
public:
    FishItemMediator();

private:
    void onTouch(const Touch& touch);
    void onCount(int more, bool isFirst);

    Inject<UserModel> userModel;
    Tap tap_{view, taps::NEVER_LEFT};
};

}   // namespace zenka
