// Shows a long content through a window of fixed size, and lets the player drag it. The content follows the finger with
// a little delay, gives way at its ends, and glides to rest within them, on a whole line or page where that is asked.
// While it moves, thumbs at its edges show where it is.
#pragma once

#include "runtime/base/clock.h"
#include "runtime/display/touch.h"

namespace zenka {

class Scroller : public Display {
public:
    static constexpr EventName<> COMPLETE{"complete"};            // it has come to rest after a glide
    static constexpr EventName<Rect> IN_SIGHT{"scrollInSight"};   // on the content, which part of it is seen now

    // One direction.
    class Axis {
    public:
        Axis(bool enabled, float view) : enabled(enabled), view_(view) {}

        bool enabled;
        float page = 1;           // it rests at multiples of this: the height of a line, or of the whole window
        bool showsThumb = true;   // if it has one

        float target() const { return target_; }

    private:
        friend class Scroller;
        struct Thumb {
            float at, length;
        };
        Thumb thumb() const;
        float rest(float target, float length) const;
        void approach(double seconds, float elastic);
        bool still() const { return !enabled || at_ == target_; }

        const float view_;
        float at_ = 0, shown_ = 0;   // the content; shown on a whole pixel
        float target_ = 0, pressed_ = 0;
        float length_ = 0;   // of the content, when it began to move
        Ref<Display> thumb_;
    };

    Scroller(float width, float height);

    Axis across, down;          // at first it scrolls only down
    float elastic = 0.2f;       // the share of the way that it covers in one frame step
    bool staysWithin = false;   // the content does not give way at its ends
    bool cellsStay = false;     // only its empty parts drag it, because its cells can be dragged themselves

    void setContent(const Ref<Display>& content);   // stays where it is
    Display* content() const { return content_; }
    void setThumbs(const Ref<Display>& forAcross, const Ref<Display>& forDown);   // their lengths will change
    void goTo(float across, float down, bool glides = true);

private:
    void onTouch(const Touch& touch);
    void drag(Point way);
    void settle();
    void startGlide();
    void glide(double seconds);
    void readPlace();
    void place();
    void stopGlide();
    void showThumbs();
    void placeThumbs();
    Rect area() const override { return {0, 0, across.view_, down.view_}; }   // empty parts can be dragged, too

    Ref<Display> content_;
    Ref<Clock> clock_;   // while it glides
    bool held_ = false;
    float pace_ = 1;
    Tap tap_{this, taps::STRAIGHT_6};
};

}   // namespace zenka
