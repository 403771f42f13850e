// The row of features at the lower edge of the main screen. Those that the player may use stand there, packed from the
// left; the round button beside it folds the row away.
#pragma once

#include "game/town/mainscreen/jumpingsign.h"
#include "game/ui/guirdstarbutton.h"

namespace zenka {

class BottomActionUI : public Display {
public:
    BottomActionUI();

    GpuReelButton *newBtn_btnDeploy = nullptr, *newBtn_btnFriend = nullptr, *newBtn_btnYoujian = nullptr,
                  *newBtn_btnBag = nullptr, *newBtn_btnHero = nullptr, *newBtn_btnQianghua = nullptr,
                  *newBtn_btnSystem = nullptr;
    const Ref<GpuReelButton> newBtn_btnSoul;   // not in the row: fight souls have their page in the line-up

    void showNewHeroTip() { newHero_.show(newBtn_btnHero, {45, -6}); }
    void hideNewHeroTip() { newHero_.hide(); }

private:
    static const Layout LAYOUT;
    JumpingSign newHero_{"newTip", 10};
};

class BottomActionView : public BaseGuiderSprite {
public:
    static constexpr EventName<> BottomButtonCountChange{"BottomButtonCountChange"};   // it has another width
    static constexpr int widthNum = 10;                                                // cells in a row
    static constexpr float icoWidth = 76, icoHeigt = 72;

    struct Entry {
        int id;   // a FunctionType
        GpuReelButton* button;
    };

    BottomActionView();

    GpuReelButton* findBtn(int id) const;   // none if it is not here
    void showUI();                          // after it was placed: what slides out of it is not seen
    void hideAllIcon();
    void showActionArrIcon();   // packs the visible ones
    void changeStatus(bool open);
    void showNewHeroTip() { ui->showNewHeroTip(); }
    void hideNewHeroTip() { ui->hideNewHeroTip(); }

    BottomActionUI* const ui;
    const std::vector<Entry> list;
    float reWidth = 0;
    const float reHeight;

private:
    bool isOpen_ = true;
};

}   // namespace zenka
