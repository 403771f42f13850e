// Digging for lost treasure, by button or by shaking the device. Opened from the activity hub and by jump links.
#pragma once

#include "game/events/losttreasuremodel.h"
#include "game/ui/mywindoweffect.h"
#include "runtime/device/motionsensor.h"

#include <optional>

namespace zenka {

class UserModel;

class LostTreasureView : public BaseSmallPopupPanel {
public:
    LostTreasureView();
    void dropMoney();   // coins rain, unless they do already

    GpuReelButton *btnExchange = nullptr, *btnBatchExchange = nullptr;
    Label *txtFreeCount = nullptr, *txtPropsCount = nullptr, *txtTotalCount = nullptr;

private:
    static constexpr float WIDE = 700, HIGH = 500;
    static const Layout LAYOUT;
    void onDropped();

    FrameClip* diaoqianAnimation = nullptr;
};

class LostTreasureMediator : public Mediator<LostTreasureView> {
public:
    LostTreasureMediator();

private:
    void showUI();
    void exchange();
    void batchExchange();
    void onExchanged(double gold);
    void onRefused(const Value& code);
    bool canTap() const;
    void onMotion(const MotionSensor::Acceleration& now);

    std::array<double, 3> felt_{};
    std::optional<double> shaken_;   // when a shake last dug

    Inject<LostTreasureModel> model;
    Inject<UserModel> userModel;
};

// Runs once when the main module starts.
class LostTreasureStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
