// The round button in the lower right corner that folds the main screen's two bars away, and brings them back. It turns
// as they go.
#pragma once

#include "game/ui/gpureelbutton.h"
#include "runtime/module/module.h"

namespace zenka {

class SysBtnUI : public GpuZenkaReelButton {
public:
    SysBtnUI();

    void changeStatus(bool open);

    bool isOpen = true;   // the bars can be seen
};

// The same button with a mediator that only turns it. The main screen has the plain one.
class SysBtnView : public Display {
public:
    SysBtnView() : ui(addChild(make<SysBtnUI>())) {}

    SysBtnUI* const ui;
    bool isOpen = true;
};

class SysBtnMediator : public Mediator<SysBtnView> {
public:
    SysBtnMediator() { listen(view->ui, GpuReelButton::MOUSE_CLICK, &SysBtnMediator::onClick); }

private:
    void onClick();
};

}   // namespace zenka
