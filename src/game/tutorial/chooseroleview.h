// Who keeps the lamp? A new player chooses her or him and a name. The server makes the character, and the guide goes on.
#pragma once

#include "game/ui/basepopuppanel.h"
#include "game/ui/layout.h"
#include "runtime/display/touch.h"
#include "runtime/module/module.h"
#include "runtime/text/inputfield.h"

namespace zenka {

class GuiderModel;

// One of the two heads
class ChooseRoleSexMC : public Display {
public:
    explicit ChooseRoleSexMC(int sex);

    void setSelected(bool selected);
    bool selected() const { return frame_->frame() == SELECTED; }
    void setSex(int sex);   // 1 is he; not the panel's number, see below
    int sex() const { return sex_; }

private:
    static const Layout LAYOUT;
    enum Picture { NORMAL, SELECTED };

    FrameClip* frame_ = nullptr;
    Image *she_ = nullptr, *he_ = nullptr;
    int sex_ = 2;
};

// The form at the right
class ChooseRoleUI : public Display {
public:
    static constexpr int MIN_NAME_LENGTH = 2, MAX_NAME_LENGTH = 7;   // in 16-bit units

    ChooseRoleUI();

    ChooseRoleSexMC *female = nullptr, *male = nullptr;
    InputField* txtName = nullptr;
    GpuReelButton *btnRandom = nullptr, *btnEnter = nullptr;

private:
    static const Layout LAYOUT;
};

class ChooseRoleView : public BasePopupPanelForOpenScreen {
public:
    enum Sex { NOBODY, SHE, HE };

    void onResouseLoaded();   // builds it
    void playFLV(int sex);    // shows this one, who says a word

    float getViewWidth() const override;   // of the screen: it has no place of its own
    float getViewHeight() const override;

    ChooseRoleUI* ui = nullptr;

private:
    static const Layout LAYOUT;
    void onResize() override;

    int sex_ = NOBODY;
    Image* back_ = nullptr;
    Display* frame_ = nullptr;
    FrameClip *she_ = nullptr, *he_ = nullptr;
};

class ChooseRoleMediator : public Mediator<ChooseRoleView> {
public:
    ChooseRoleMediator();

    void getRandomName();
    static bool checkKeyword(const std::string& name);   // no refused word is in it

private:
    void load();
    void onLoaded();
    void chooseDefault();
    void onShe(const Touch& touch);
    void onHe(const Touch& touch);
    void choose(int sex);
    void onEnter();
    void onRefused(const Value& reply);
    void onCreated();
    void onDispose() override;

    std::string heroId_;   // none at first
    int sex_ = ChooseRoleView::SHE;
    Inject<GuiderModel> guiderModel;
};

// Its view belongs to the tutorial, which starts later.
class ChooseRoleStartCommand : public Command {
public:
    void run() {}
};

}   // namespace zenka
