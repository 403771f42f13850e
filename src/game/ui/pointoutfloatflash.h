// Short messages that need no answer: each rises to the middle of the screen, pushes the older ones up, stays briefly
// and fades. Taps go through them.
//
//   tell("金币不足");   in windows and mediators; models raise StageMessageEvent::SEND_MESSAGE
#pragma once

#include "runtime/display/display.h"

#include <deque>

namespace zenka {

class PointOutFloatFlash : public Object {
public:
    PointOutFloatFlash();
    static PointOutFloatFlash* getInstance();

    void move(const std::string& markup);   // a notice for each of its lines
    // Nothing lies over this window: what is there and what is to come waits until it has gone.
    void waitFor(Display* window);

private:
    class Notice;

    bool isFree();   // no window is there that it waits for
    void show(const std::string& markup);
    void appear(const std::string& markup);
    void checkQueue();
    void rise(Notice* notice, float y);
    void fade(Notice* notice);
    void end(Notice* notice);

    const float restingLine_;
    double lastShown_;
    std::deque<std::string> waiting_;
    std::vector<Weak<Display>> windows_;   // that it waits for
    std::vector<Ref<Notice>> live_;        // not fading yet, the oldest first
};

void tell(const std::string& markup);

}   // namespace zenka
