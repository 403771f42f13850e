// Small effects that say "this has changed": a number blinks red, a prize flies to where it is counted.
#pragma once

#include "runtime/text/label.h"

namespace zenka {

class EffictTool : public Object {
public:
    // The field shows the new text at once.
    static void textEffict(Label* field, const std::string& text);    // red from 0.1 s to 0.4 s
    static void textEffict1(Label* field, const std::string& text);   // red twice, for 0.1 s each

    // A soul flies within the parent, then the callback follows.
    static void getZhiEffict(Display* parent, Display* start, Display* end, const Callback<>& then = {});
    static void getLanEffict(Display* parent, Display* start, Display* end, const Callback<>& then = {});
    static void getJingEffict(Display* parent, Display* start, Display* end, const Callback<>& then = {});
    // These take the time of a flight from the middle of the screen, but nothing is seen.
    static void getMoneyEffict(Display* parent, Display* end, const Callback<>& then = {});
    static void getExpEffict(Display* parent, Display* end, const Callback<>& then = {}) {
        getMoneyEffict(parent, end, then);
    }

    static Point getXY(const Display* container, const Display* object);   // where the object is, in the container

private:
    struct Known {
        Weak<Label> field;
        Colour colour;   // its first one
    };

    static EffictTool* only();
    void blink(Label* field, const std::string& text, unsigned redSteps);
    void onStep(Label* field, unsigned redSteps, int step);
    Colour firstColour(Label* field);
    void fly(Display* parent, const Ref<Display>& thing, Point from, Display* end, double seconds,
             const Callback<>& then);
    void onArrival(Display* thing, const Callback<>& then);

    std::vector<Known> effictObjArr;   // a field that blinks again while it is red ends in its own colour
};

}   // namespace zenka
