#include "game/ui/screendriver.h"

#include "game/common/sys.h"
#include "game/common/zenkastage.h"
#include "runtime/device/program.h"

#include <stdexcept>

namespace zenka {

ScreenDriver* ScreenDriver::getInstance() { return program()->only<ScreenDriver>(); }

void ScreenDriver::init(Stage* deviceStage, int baseDensity) {
    stage_ = deviceStage;
    baseDensity_ = baseDensity;
    listen(deviceStage, Stage::RESIZE, &ScreenDriver::sendResizeEvent);
}

float ScreenDriver::baseWidth() const { return static_cast<float>(SYS::STAGE->orgStageWidth); }
float ScreenDriver::baseHeight() const { return static_cast<float>(SYS::STAGE->orgStageHeight); }
float ScreenDriver::nowWidth() const { return screenWidth(); }
float ScreenDriver::nowHeight() const { return screenHeight(); }

int ScreenDriver::dpi() const { return program()->dotsPerInch; }

int ScreenDriver::toPixelsByInches(double inches) const { return static_cast<int>(std::floor(dpi() * inches + 0.5)); }

int ScreenDriver::toPixelByMm(double millimetres) const {
    constexpr double INCH = 25.4;
    return toPixelsByInches(millimetres / INCH);
}

ScreenDisplay::ScreenDisplay() {
    listen(ScreenDriver::getInstance(), ScreenDriver::SCREEN_RESIZE, &ScreenDisplay::updateSize);
}

void ScreenDisplay::add(std::initializer_list<Display*> displays, float across, float down) {
    if (!ScreenDriver::getInstance()->stage())
        throw std::logic_error("ScreenDriver 没有初始化！ 先执行：ScreenDriver.getInstance().init(...)");
    for (Display* display : displays) anchored_.push_back({display, {display->x(), display->y()}, across, down});
}

void ScreenDisplay::updateSize() {
    const ScreenDriver* const screen = ScreenDriver::getInstance();
    const float wider = screen->nowWidth() - screen->baseWidth(), higher = screen->nowHeight() - screen->baseHeight();
    for (const Anchored& one : anchored_)
        if (Display* display = one.display.get()) {
            if (one.across > 0) display->setX(one.start.x + wider * one.across);
            if (one.down > 0) display->setY(one.start.y + higher * one.down);
        }
}

}   // namespace zenka
