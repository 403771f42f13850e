#include "game/battle/hud/fighttip.h"

#include "game/battle/frame/mouseeventmanager.h"
#include "game/common/battletomoduleevent.h"
#include "game/resources/resourcefacade.h"
#include "game/ui/layout.h"

namespace zenka::battle {

using namespace layout;

namespace {

constexpr const char* SKIN = "com.kq482.zenkaBattle.ui.uiSkin.FightTipUI";

// clang-format off
const Layout BOARD{{
    slice("popWindowBackImage", {0, 0, 420, 220}),
    label({30, 50, 360}, {.size = 22, .align = Align::CENTER}).named("txt_tipStr"),
}};
// clang-format on
const Layout BUTTON{{image("btnOk", {})}};

Ref<Object> makeSkin() {
    const auto skin = make<LibraryClip>();
    BOARD.build(skin);
    const auto button = make<LibraryClip>();
    button->name = "btn_sure";
    BUTTON.build(button, button->addFrame(classic::Button::UP));
    button->moveTo(135, 140);
    skin->addChild(button);
    return skin;
}

const Library::Entry REGISTERED{SKIN, &makeSkin};

}   // namespace

FightTipUI::FightTipUI() {
    part("txt_tipStr", txt_tipStr);
    part("btn_sure", btn_sure);
}

Ref<Display> FightTipUI::getDefaultSkin() { return ResourceFacade::getMC(SKIN); }

void FightTipUI::skinComplete() {
    UIComponent::skinComplete();
    txt_tipStr->setText("");
}

FightTipUIMediator::FightTipUIMediator() {
    listen(view->ui->btn_sure, classic::Button::CLICK, &FightTipUIMediator::onSure);
    passClicksOn(false);
}

// What is tapped here is not meant for the field.
void FightTipUIMediator::passClicksOn(bool on) {
    if (MouseEventManager* const presses = MouseEventManager::getInstance()) presses->dispatchToGpuSign = on;
}

void FightTipUIMediator::onSure() {
    const Ref<FightTipUIMediator> self = this;   // the view takes it away
    view->dispose();
    if (userDataModel->outSign()) here->raise(BattleToModuleEvent::OUTFROMBATTLEFIELD);
}

}   // namespace zenka::battle
