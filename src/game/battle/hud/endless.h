// What an endless battle shows besides: the encouragement, which makes all towers stronger for gold or ingots, and how far
// the player has come.
#pragma once

#include "game/battle/core/userdatamodel.h"
#include "game/ui/gpureelbutton.h"
#include "game/ui/mywindoweffect.h"

namespace zenka {
class JsAndAs;
class ZenkaCheckBox;
}   // namespace zenka

namespace zenka::battle {

class EndLessGuWu : public Display {
public:
    EndLessGuWu();

    void initData(EndlessBuffVO* buff);   // none: there is nothing to buy, and it stays out of sight
    EndlessBuffVO* vo() const { return vo_; }
    void refresh();

    Label* quanshuxing = nullptr;
    GpuReelButton* jinBiGuWu = nullptr;     // for gold
    GpuReelButton* yuanBaoGuWu = nullptr;   // for ingots

private:
    Ref<EndlessBuffVO> vo_;   // the session's own: the towers' damage follows it
};

class EndLessGuWuMediator : public Mediator<EndLessGuWu> {
public:
    EndLessGuWuMediator();

private:
    void onGold();
    void onIngots();
    bool isHighest();
    void ask(const std::string& price, const Callback<bool>& buy);
    void buyForGold(bool neverAsk);
    void buyForIngots(bool neverAsk);
    int shownPrice() const;
    void onPaid(const Value& reply);
    void onBought(const Value& reply);

    Inject<UserDataModel> userDataModel;
    Inject<UserModel> userModel;
    Inject<JsAndAs> jsAndAs;
};

// Not the one of the same name that asks in the town.
class ConsumeMZenkaView : public MyWindowEffect {
public:
    ConsumeMZenkaView();
    void setData(const std::string& message, const Callback<bool>& onOk);   // told whether to ask again: true, never

    ZenkaCheckBox* noTS = nullptr;

private:
    static constexpr float WIDTH = 490, HEIGHT = 365;
    static const Layout LAYOUT;
    void onButton();

    Label* tsTxt = nullptr;
    Callback<bool> onOk_;
};

// A lantern climbs from dusk to night; its foot lies at this object's place.
class EndLessJinduBar : public Display {
public:
    EndLessJinduBar();
    void setProgress(double share) { pointMC->setY(static_cast<float>(-backMC->height() * share)); }

    Display* backMC = nullptr;
    Display* pointMC = nullptr;
};

class EndLessJinduMediator : public Mediator<EndLessJinduBar> {
public:
    EndLessJinduMediator();

private:
    void onWave();
    void dock();
    void onTouch(const Touch& touch);

    Inject<UserDataModel> userDataModel;
};

}   // namespace zenka::battle
