// A bar of features at the upper right corner, growing to the left. No screen has it: the gifts stand below the player
// panel instead.
#pragma once

#include "runtime/display/display.h"
#include "runtime/module/module.h"

#include <map>

namespace zenka {

class CheckModel;

class TopActionView : public Display {
public:
    static constexpr int widthNum = 8;   // icons in a row
    static constexpr float icoWidth = 90, icoHeigt = 90;

    TopActionView();

    void showActionArrIcon();   // places those that can be seen
    void reSetLastIcoPoint(int count);

    std::map<std::string, Ref<Display>> list;   // by FunctionType, as text
    int icoViewCount = 0;
    Point lastIcoPoint;   // where the next one would stand
};

class TopActionMediator : public Mediator<TopActionView> {
public:
    TopActionMediator() { userLoginOver(); }

private:
    void userLoginOver();

    Inject<CheckModel> checkModel;
};

}   // namespace zenka
