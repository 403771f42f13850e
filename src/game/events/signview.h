// The sign-in window: the month with its signed days, and what 10, 20 and 30 of them bring. Opened from the activity hub and
// by jump links.
#pragma once

#include "game/events/signmodel.h"
#include "game/ui/modulemediator.h"

#include <array>
#include <chrono>

namespace zenka {

class BackpackModel;

class CalendarItem : public Display {
public:
    CalendarItem(int day, bool isAhead, bool isSigned);

private:
    static const Layout LAYOUT;
    FrameClip* bg = nullptr;
    Display* star = nullptr;
    Label* txt = nullptr;
};

// A month in rows of weeks. Today stays the same as long as it is shown.
class Calendar : public Display {
public:
    explicit Calendar(double today);   // a date in milliseconds

    unsigned firstDayOfWeek = 1;   // of the left column; 0 is Sunday

    void drawDateGrid(int month, int year, const std::vector<int>& signedDays = {});   // months count from 0
    void drawToday(const std::vector<int>& signedDays);                                // its month

    int canSign() const { return toSign_; }   // today, or -1 if it is signed
    int canAddSign() const { return missed_.empty() ? -1 : missed_.front(); }
    int mCount = 0, yCount = 0, mDays = 0;   // what is shown

private:
    static const Layout LAYOUT;

    std::chrono::year_month_day today_;
    int toSign_ = -1;
    std::vector<int> missed_;
    Label* title_ = nullptr;
    Display* grid_ = nullptr;
};

class SignUI : public Display {
public:
    SignUI();
    void showBoxes(const SignInfo& info, int daysOfMonth);

    Display* calendar = nullptr;
    GpuReelButton *btnSign = nullptr, *btnAddSign = nullptr;
    std::array<GpuReelButton*, 3> boxes{};   // each has what it holds as a text
    std::array<int, 3> missingDays{};        // until each opens

private:
    static const Layout LAYOUT;
    GpuReelButton *box1 = nullptr, *box2 = nullptr, *box3 = nullptr;
    Label *txtCount1 = nullptr, *txtCount2 = nullptr, *txtCount3 = nullptr, *tip_ = nullptr;
};

class SignView : public UltimateEditionBaseView {
public:
    SignUI* ui = nullptr;

private:
    void $createChildren() override;
};

class SignMediator : public UltimateEditionBaseMediator<SignView> {
public:
    SignMediator() { load({.group = "newSign", .name = "每日签到", .atlas = "new_sign_gpu"}); }

private:
    void onResourceLoaded() override;
    void openCalendar();   // of today's month
    void show();
    void onSign();
    void onAddSign();
    void onBox(const Event& event);
    void onReward(const Value& reply);
    std::string take(const Value& reward);   // books it; a line for each thing

    Calendar* calendar_ = nullptr;
    Inject<SignModel> model;
    Inject<BackpackModel> bagModel;
};

// Runs once when the main module starts.
class SignStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
