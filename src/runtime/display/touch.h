// A touch as display objects hear it, and the rules by which controls tell a tap from a drag.
#pragma once

#include "runtime/display/display.h"

namespace zenka {

// listen(this, Touch::EVENT, &Cell::onTouch). Parents hear the touches of all that they hold.
// A touch belongs to those it began on until it ends, wherever the finger goes and whatever becomes of them.
struct Touch {
    static constexpr EventName<Touch> EVENT{"touch"};

    enum class Phase : char { HOVER, AWAY, BEGAN, MOVED, ENDED };   // away: the mouse is no longer over this object

    Phase phase = Phase::HOVER;
    bool lost = false;   // it ended without the player, and is no tap by any rule
    Stage* stage = nullptr;
    Point start, place;   // on the stage

    Point in(const Display* space) const { return stage->pointIn(space, place); }
    Point way(const Display* space) const;   // from where it began, as far as that is there
};

struct TapRule {
    enum class Measure : char { EITHER_AXIS, STRAIGHT, SIDEWAYS, UPRIGHT, LEAVING };
    enum class Limit : char { IS_DRAG, IS_TAP };   // a touch that went exactly so far
    enum class Counts : char { FARTHEST, END };    // a touch that came back

    Measure measure;
    float limit = 0;
    Limit atLimit = Limit::IS_DRAG;
    Counts counts = Counts::FARTHEST;

    bool isDrag(const Touch& touch, const Display* control) const;
};

// Each control names its own.
namespace taps {
using enum TapRule::Measure;
using enum TapRule::Limit;
using enum TapRule::Counts;
inline constexpr TapRule AXIS_15{EITHER_AXIS, 15};
inline constexpr TapRule STRAIGHT_6{STRAIGHT, 6, IS_TAP};
inline constexpr TapRule STRAIGHT_10{STRAIGHT, 10, IS_TAP};
inline constexpr TapRule SIDEWAYS_5{SIDEWAYS, 5, IS_DRAG, END};
inline constexpr TapRule UPRIGHT_5{UPRIGHT, 5, IS_DRAG, END};
inline constexpr TapRule NEVER_LEFT{LEAVING};
}   // namespace taps

// Follows the touches of one control.
class Tap {
public:
    Tap(const Display* control, const TapRule& rule) : control_(control), rule_(rule) {}

    bool follow(const Touch& touch);   // true when this touch event has just made a tap
    bool dragging() const { return state_ == State::DRAG; }
    void setLimit(float units) { rule_.limit = units; }   // for one control that is stricter or laxer than its kind

private:
    enum class State : char { NONE, TAP, DRAG };
    bool isDrag(const Touch& touch) const;

    const Display* const control_;
    TapRule rule_;
    State state_ = State::NONE;
    Point began_;   // for what holds the control
};

}   // namespace zenka
