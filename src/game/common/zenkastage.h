// The game's root stage: everything below it lies in a space of 960 x 640 units, which fills the screen along one axis.
// Windows place themselves by screenWidth() and screenHeight(), the screen's size in these units.
#pragma once

#include "game/common/sys.h"

#include <limits>

namespace zenka {

class ZenkaStage : public Display {
public:
    static constexpr double orgStageWidth = 960, orgStageHeight = 640;
    static constexpr double borderWidth = 16;

    void initScale();   // once, when it lies on its stage

    double scale() const { return scale_; }   // infinite until then
    double scaledWidth() const { return scaledWidth_; }
    double scaledHeight() const { return scaledHeight_; }
    double stageWidth() const { return stage()->pixelWidth; }
    double stageHeight() const { return stage()->pixelHeight; }

private:
    double scale_ = std::numeric_limits<double>::infinity();
    double scaledWidth_ = 0, scaledHeight_ = 0;
};

// The one that is in use.
struct Core {
    static ZenkaStage* stage() { return SYS::STAGE; }
    static void setStage(ZenkaStage* stage) { SYS::STAGE = stage; }
};

inline float screenWidth() { return static_cast<float>(Core::stage()->scaledWidth()); }
inline float screenHeight() { return static_cast<float>(Core::stage()->scaledHeight()); }

}   // namespace zenka
