// One building of the town's ground: a picture that lights up under the finger, and the field that takes the touch.
#pragma once

#include "runtime/base/value.h"
#include "runtime/display/image.h"

#include <optional>

namespace zenka {

class StrokeLabel;

class OneBuildingView : public Display {
public:
    static constexpr EventName<> CREATED{"buildingCreateFinished"};
    static constexpr EventName<> CLICK_EVENT{"OneBuildingView_CLICK_EVENT"};
    static constexpr EventName<Value> ANIMATION_OVER{"buildingAnimationOver"};   // nobody raises it yet

    // The name is that of its clip, without "mc". The level stands at lvPoint, if there is one.
    void createBuilding(const std::string& name, Point pivot, std::optional<Point> lvPoint = {},
                        const Rect& hitArea = {0, 0, 120, 150});

    const std::string& buildingName() const { return buildingName_; }
    Display* clickUi() const { return hitAreaMC; }
    void showOverUI() { show(1); }
    void showDefaultUI() { show(0); }
    void dispatchClickEvent() { raise(CLICK_EVENT); }
    void changeLevel(int level);

    Display* hitAreaMC = nullptr;   // nothing else of the building takes touches

private:
    void show(int frame);
    void createLv();

    std::string buildingName_;
    FrameClip* clip_ = nullptr;   // none if the atlas lacks it
    std::optional<Point> lvPoint_;
    StrokeLabel* level_ = nullptr;
};

}   // namespace zenka
