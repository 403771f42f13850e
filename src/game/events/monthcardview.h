// The month card: bought for real money, it brings ingots each day for a month. Opened from the activity hub.
#pragma once

#include "game/events/activeevent.h"
#include "game/player/basemodel.h"
#include "game/ui/modulemediator.h"

namespace zenka {

class CheckModel;
class RechargeModel;

class MonthCardModel : public BaseModel {
public:
    enum State { NONE, NOT_GET, GETTED };   // no card; today's ingots wait, or are claimed

    void getInfo();
    void getReward();
    void buyMonthCard();   // without the payment; no window does that

    State getState() const { return state_; }
    int getLastDay() const { return days_; }
    int getRewardNum() const { return reward_; }

private:
    bool refused(const Value& reply);
    void onInfo(const Value& reply);
    void onReward(const Value& reply);
    void onBought(const Value& reply);
    void pay(const Value& ingots);

    State state_ = NONE;
    int days_ = 0, reward_ = 0;

    Inject<CheckModel> checkModel;
};

class MonthCardUI : public Display {
public:
    MonthCardUI();

    void show(MonthCardModel::State state, int days, int reward);

    GpuReelButton *resGetBuy = nullptr, *resBtnBuy = nullptr, *resBtnReBuy = nullptr;

private:
    static const Layout LAYOUT;
    Label *status_ = nullptr, *reward_ = nullptr;
    Display* tagGot_ = nullptr;
};

class MonthCardView : public UltimateEditionBaseView {
private:
    void $createChildren() override;
};

class MonthCardMediator : public UltimateEditionBaseMediator<MonthCardView> {
public:
    MonthCardMediator() { load({.group = "monthCard", .name = "月卡", .atlas = "new_monthCard_gpu"}); }
};

class MonthCardUIMediator : public Mediator<MonthCardUI> {
public:
    MonthCardUIMediator();

private:
    void show();
    void onBought();
    void onRefused(const Value& code);
    void claim() { model->getReward(); }
    void ask() { model->getInfo(); }
    void buy();

    Inject<MonthCardModel> model;
    Inject<RechargeModel> recharge;
    Inject<UserModel> userModel;
};

}   // namespace zenka
