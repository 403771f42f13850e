#include "game/town/mainscreen/avatarview.h"

#include "game/common/zenkastage.h"
#include "game/ui/efficttool.h"

namespace zenka {

using namespace layout;

// clang-format off
const Layout AvatarUI::LAYOUT{"base_ui_gpu", {
    image("newUI_touxiangBack", {0, 0}),
    text("", {24, 16, 205}, {.size = 22, .bold = true, .wraps = false}).as(&AvatarUI::txtName),
    button("VipButton", {234, 12}).as(&AvatarUI::btnVip),
    still("VIP", {234, 12}).untouchable().as(&AvatarUI::mcVip),
    image("LVIcon", {22, 50}),
    text("1", {64, 53}, {.size = 18}).as(&AvatarUI::txtLv),
    image("FightIcon", {106, 48}),
    text("0", {144, 53}, {.size = 18}).as(&AvatarUI::txtFight),
    control<ExpBar>({23, 84}).as(&AvatarUI::expBar),
    button("newBtn_btnGetGift", {DX[0], DY}).as(&AvatarUI::newBtn_btnGetGift),
    button("newBtn_btnOnline", {DX[1], DY}).as(&AvatarUI::newBtn_btnOnline),
    button("newBtn_btnSevenGift", {DX[2], DY}).as(&AvatarUI::newBtn_btnSevenGift),
    button("newBtn_btnOpenServer", {DX[3], DY}).as(&AvatarUI::newBtn_btnOpenServer),
    button("btnChat", {14, 0}).as(&AvatarUI::btnChat),
}};

const Layout AvatarUI::ONLINE_BOX{"base_ui_gpu", {
    text("", {0, 58, 82}, {.size = 20, .align = Align::CENTER, .outline = 2}).as(&AvatarUI::boxTime_),
    image("imgGet", {0, 56}).hidden().as(&AvatarUI::boxGet_),
}};
// clang-format on

AvatarUI::AvatarUI() {
    LAYOUT.build(this);
    ONLINE_BOX.build(this, newBtn_btnOnline);
    btnChat->setY(screenHeight() - btnChat->height() - 14);
}

void AvatarUI::resetBox() {
    std::size_t place = 0;
    for (GpuReelButton* gift : {newBtn_btnGetGift, newBtn_btnOnline, newBtn_btnSevenGift, newBtn_btnOpenServer})
        if (gift->visible()) gift->setX(DX[place++]);
}

void AvatarUI::showBoxGet() {
    boxGet_->setVisible(true);
    boxTime_->setText("");
    onlineNew_.show(newBtn_btnOnline, SIGN);
}

void AvatarUI::showBoxTime(const std::string& time) {
    boxGet_->setVisible(false);
    boxTime_->setText(time);
    onlineNew_.hide();
}

void AvatarView::updateLv(int level) { EffictTool::textEffict(ui->txtLv, std::to_string(level)); }

void AvatarView::updateExp(double exp, double need) {
    exp = std::clamp(exp, 0.0, need);
    const auto figure = [](double value) { return std::to_string(std::llround(value)); };
    ui->expBar->txtExp->setText(figure(exp) + " / " + figure(need));
    ui->expBar->setPercent(need > 0 ? static_cast<float>(exp / need) : 0);
}

}   // namespace zenka
