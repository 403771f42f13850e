// A message of the battle with one button, above the game. Once the level is over, its answer leaves the battle.
#pragma once

#include "game/battle/core/userdatamodel.h"
#include "game/ui/classicbuttons.h"

namespace zenka::battle {

class FightTipUI : public classic::UIComponent {
public:
    FightTipUI();

    Label* txt_tipStr = nullptr;
    classic::Button* btn_sure = nullptr;

private:
    Ref<Display> getDefaultSkin() override;
    void skinComplete() override;
};

class FightTipUIView : public Display {
public:
    void setMsg(const std::string& text) { ui->txt_tipStr->setText(text); }

    FightTipUI* const ui = addChild(make<FightTipUI>());
};

class FightTipUIMediator : public Mediator<FightTipUIView> {
public:
    FightTipUIMediator();

private:
    void onSure();
    static void passClicksOn(bool on);
    void onDispose() override { passClicksOn(true); }

    Inject<UserDataModel> userDataModel;
};

}   // namespace zenka::battle
