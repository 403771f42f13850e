// How large the screen is in the game's own units, and who wants to know when that changes.
#pragma once

#include "runtime/display/display.h"

namespace zenka {

class ScreenDriver : public Object {
public:
    static constexpr EventName<> SCREEN_RESIZE{"screenResize"};

    static ScreenDriver* getInstance();

    // Follows the device's stage. The artwork was made for a screen of so many dots an inch.
    void init(Stage* deviceStage, int baseDensity = 96);
    void sendResizeEvent() { raise(SCREEN_RESIZE); }

    Stage* stage() const { return stage_; }   // none until init
    float baseWidth() const;
    float baseHeight() const;
    float nowWidth() const;
    float nowHeight() const;
    float nowScale() const { return std::min(nowWidth() / baseWidth(), nowHeight() / baseHeight()); }
    float nowMaxScale() const { return std::max(nowWidth() / baseWidth(), nowHeight() / baseHeight()); }

    int dpi() const;
    double DPIScale() const { return static_cast<double>(dpi()) / baseDensity_; }
    int toPixelsByInches(double inches) const;
    int toPixelByMm(double millimetres) const;

private:
    Ref<Stage> stage_;
    int baseDensity_ = 96;
};

// Keeps things at an edge or in the middle of a screen that is larger than the design: each moves by as much as the
// screen has grown there, seen from where it stood when it was added.
class ScreenDisplay : public Object {
public:
    ScreenDisplay();

    void addTL(std::initializer_list<Display*>) {}   // stays where it is
    void addT(std::initializer_list<Display*> displays) { add(displays, 0.5f, 0); }
    void addTR(std::initializer_list<Display*> displays) { add(displays, 1, 0); }
    void addL(std::initializer_list<Display*> displays) { add(displays, 0, 0.5f); }
    void addC(std::initializer_list<Display*> displays) { add(displays, 0.5f, 0.5f); }
    void addR(std::initializer_list<Display*> displays) { add(displays, 1, 0.5f); }
    void addBL(std::initializer_list<Display*> displays) { add(displays, 0, 1); }
    void addB(std::initializer_list<Display*> displays) { add(displays, 0.5f, 1); }
    void addBR(std::initializer_list<Display*> displays) { add(displays, 1, 1); }

    void updateSize();

private:
    struct Anchored {
        Weak<Display> display;
        Point start;
        float across, down;   // the share of the growth that it moves by
    };
    void add(std::initializer_list<Display*> displays, float across, float down);

    std::vector<Anchored> anchored_;
};

}   // namespace zenka
