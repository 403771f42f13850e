// Who the player is, in the upper left corner of the main screen: name, grade, level, fight value, experience; below
// them the gifts, and in the lower left corner the chat. What it shows comes from its mediator.
#pragma once

#include "game/town/mainscreen/expbar.h"
#include "game/town/mainscreen/jumpingsign.h"

#include <array>

namespace zenka {

class AvatarUI : public Display {
public:
    static constexpr std::array DX{15.5f, 102.5f, 189.5f, 276.5f};   // the places of the gifts
    static constexpr float DY = 125;

    AvatarUI();

    void resetBox();   // the gifts that are shown close up

    void showGiftNew() { giftNew_.show(newBtn_btnGetGift, SIGN); }
    void hideGiftNew() { giftNew_.hide(); }
    void showSevenNew() { sevenNew_.show(newBtn_btnSevenGift, SIGN); }
    void hideSevenNew() { sevenNew_.hide(); }
    void showBoxGet();                           // the online box can be opened
    void showBoxTime(const std::string& time);   // ... after this time

    GpuReelButton* btnVip = nullptr;
    FrameClip* mcVip = nullptr;   // a frame for each grade
    Label *txtName = nullptr, *txtLv = nullptr, *txtFight = nullptr;
    ExpBar* expBar = nullptr;
    GpuReelButton *newBtn_btnGetGift = nullptr, *newBtn_btnOnline = nullptr, *newBtn_btnSevenGift = nullptr,
                  *newBtn_btnOpenServer = nullptr;
    GpuReelButton* btnChat = nullptr;

private:
    static constexpr Point SIGN{45, 8};
    static const Layout LAYOUT, ONLINE_BOX;

    Label* boxTime_ = nullptr;
    Image* boxGet_ = nullptr;
    JumpingSign giftNew_, onlineNew_, sevenNew_;
};

class AvatarView : public Display {
public:
    AvatarView() : ui(addChild(make<AvatarUI>())) {}

    void updateName(const std::string& name) { ui->txtName->setText(name); }
    void updateVip(int grade) { ui->mcVip->setFrame(grade); }
    void updateLv(int level);
    void updateFightValue(int value) { ui->txtFight->setText(std::to_string(value)); }
    void updateExp(double exp, double need);

    AvatarUI* const ui;
};

}   // namespace zenka
