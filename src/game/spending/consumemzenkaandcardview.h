// Asks whether an action is paid for with premium currency or with coupons. What the player can't afford can't be chosen.
#pragma once

#include "game/spending/paidaction.h"
#include "game/ui/mywindoweffect.h"

namespace zenka {

class ConusmerMZenkaAndCardVO : public ConusmerMZenkaVO {   // ZMoney is the price in premium currency
public:
    int dianjuanNum = 0;                 // the price in coupons
    int userZMenoy = 0, userScore = 0;   // what the player has of both
};

class ZenkaCheckBox;

class ConsumeMZenkaAndCardView : public MyWindowEffect {
public:
    ConsumeMZenkaAndCardView();

    void setData(ConusmerMZenkaAndCardVO* action);
    bool paysWithCoupons() const;

    Ref<ConusmerMZenkaAndCardVO> conusmerMZenkaAndCardVO;
    ZenkaCheckBox *yuanbaoBut = nullptr, *dianjuanBut = nullptr;
    GpuReelButton* btnOk = nullptr;

private:
    static constexpr float WIDTH = 490, HEIGHT = 334;
    static const Layout LAYOUT;

    void choose(bool coupons);

    Label *tsTxt = nullptr, *yuanbaoTxt = nullptr, *dianjuanTxt = nullptr, *dianjuanName = nullptr;
};

}   // namespace zenka
