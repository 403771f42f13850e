// A dragon on the road of the escort screen: it flies from left to right as its time goes, and bursts into light when it
// arrives. A touch tells about it; a tap on somebody else's stops it.
#pragma once

#include "game/escort/takebiblemodel.h"
#include "runtime/display/image.h"
#include "runtime/display/touch.h"

namespace zenka {

struct TakeBibleConfig {
    enum { Level_1, Level_2, Level_3, Level_4, Level_5 };

    struct Grade {
        const char* name;   // a text's id
        Colour colour;
        const char* clip;
        float width, height;
    };
    static const Grade& grade(int protection);   // an unknown one looks like the best that there is
};

class BigMove : public Display {
public:
    static constexpr EventName<> MOVE_END{"moveEnd"};
    static constexpr EventName<int> DOWN_TIME{"downTime"};   // seconds left, once a second
    static constexpr EventName<> ROB{"rob"};

    BigMove(const EscortTeam& team, float stageWidth);

    const EscortTeam& team() const { return team_; }
    float roadLength() const { return road_; }

private:
    void onTick();
    void aim(bool at_once);
    void arrive();
    void onArrived() { raise(MOVE_END); }
    void onTouch(const Touch& touch);
    void refreshTip();

    const EscortTeam team_;
    const float road_;   // how far it flies
    FrameClip* modeType_ = nullptr;
    double mainTime_;   // its own clock, by the server's
    double lastStep_;   // of that clock, by the device's
    int ticks_;
    float goal_ = 0, step_ = 0;
    bool arrived_ = false;
    Tap tap_{this, taps::AXIS_15};
};

}   // namespace zenka
