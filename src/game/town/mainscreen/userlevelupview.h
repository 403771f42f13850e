// The player's team has reached a new level: what it was, and what it is now. Opened by the player panel; a tap anywhere
// closes it.
#pragma once

#include "game/ui/mywindoweffect.h"
#include "runtime/module/module.h"

namespace zenka {

class UserLevelUpView : public MyWindowEffect {
public:
    struct Row {
        std::string name;
        int before, now;
    };
    void setData(std::vector<Row> rows) { rows_ = std::move(rows); }
    void initUi();   // its pictures are there

protected:
    void onResize();

private:
    class Item;
    static const Layout LAYOUT;

    std::vector<Row> rows_;
};

class UserLevelUpMediator : public Mediator<UserLevelUpView> {
public:
    UserLevelUpMediator();

private:
    void onLoaded() { view->initUi(); }
    void onGivenUp() { view->dispose(); }
};

}   // namespace zenka
