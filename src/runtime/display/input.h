// What the player does with fingers, mouse and keys. It comes in at any time and is heard once a turn of the main loop.
// There is one touch at a time: other fingers do nothing until it has ended.
#pragma once

#include "runtime/display/touch.h"

#include <functional>

namespace zenka {

struct KeyPress {
    int code;
    bool shift = false;
    bool command = false;   // with the key of the system's own commands, such as "paste"
    bool again = false;     // it is held down and repeats, which only text fields hear
    bool taken = false;     // for listeners to set
};

struct Typing {
    std::string text;
    bool composed = false;   // by the input method; not yet typed
    std::size_t caret = 0;   // where that one's caret stands
};

class Input : public Object {
public:
    // Keys are heard on the input itself, then on the stages, the upper one first. Texts are heard on the input alone,
    // which also raises Touch::EVENT, after everybody else has heard it.
    static constexpr EventName<KeyPress&> KEY{"keyDown"};
    static constexpr EventName<Typing> TYPED{"typed"};
    static constexpr int ESCAPE = 27, BACK = 0x4000010e;   // codes are those of SDL
    static constexpr std::int64_t MOUSE = -1;

    explicit Input(std::vector<Ref<Stage>> stages);   // as they are drawn, the upper one last

    // Places are in pixels of the window. Fingers have numbers.
    void press(Point pixel, std::int64_t finger = MOUSE) { add({Deed::PRESS, pixel, finger}); }
    void move(Point pixel, std::int64_t finger = MOUSE) { add({Deed::MOVE, pixel, finger}); }
    void lift(Point pixel, std::int64_t finger = MOUSE) { add({Deed::LIFT, pixel, finger}); }
    void loseTouch() { add({Deed::LOSE}); }   // the system has taken the window away, and will not tell the end
    void pressKey(const KeyPress& key) { add({.kind = Deed::KEY, .key = key}); }
    void type(const Typing& typing) { add({.kind = Deed::TYPE, .typing = typing}); }
    void closeWindow() { add({Deed::CLOSE}); }
    void beginAgain() { again_ = true; }         // the finger that is down touches what lies under it by now
    void dropTouch() { dropped_ = true; }        // the finger that is down makes no tap and drags nothing
    Point pointer() const { return pointer_; }   // where mouse or finger were last, in pixels of the window
    bool closed() const { return closed_; }      // somebody closed the window, and no listener took that

    void deliver();

    Display* met(Point pixel) const;   // whom a touch there would meet now; none while nobody takes any
    Display* find(const std::function<bool(const Display&)>& wanted) const;   // the topmost like this that shows

    // Switches touches off for the whole game, for each who asks until he gives it back or ends. A touch that has
    // begun goes on. The overlay still takes touches, so that its dialogs can always be answered.
    void lockTouches(Object* who) { lockers_.add(who); }
    void unlockTouches(Object* who) { lockers_.remove(who); }
    bool touchesLocked() const { return lockers_.any(); }

private:
    struct Deed {
        enum Kind : char { PRESS, MOVE, LIFT, LOSE, KEY, TYPE, CLOSE } kind;
        Point pixel = {};
        std::int64_t finger = MOUSE;
        KeyPress key = {};
        Typing typing = {};
    };
    using Chain = std::vector<Weak<Display>>;   // an object and its parents, as they were when it was met
    struct Side {
        Ref<Stage> stage;
        Chain hovered = {};   // the mouse is over these
        Chain touched = {};   // the touch belongs to these
        Touch touch = {};
        Point pixel = {};      // where it is in the window
        bool ending = false;   // it ended while the stage stood still, which has yet to be told
    };

    bool takesTouches(const Side& side) const;
    void add(const Deed& deed);
    void handle(const Deed& deed);
    void begin(const Deed& press);
    void move(Side& side, Point pixel);
    void end(Side& side, bool lost);
    void endLateOnes();
    void hover(Point pixel);
    bool tellKey(KeyPress key);
    void tell(const Chain& chain, const Touch& touch);

    std::vector<Side> sides_;   // the upper one first
    std::vector<Deed> deeds_;
    Holders lockers_;
    Side* down_ = nullptr;   // where the touch is
    struct Press {
        double time = -1, taken = -1;   // of the last one, and of the last that anything has taken
        Point place;
        std::string met;   // by name, as it may be gone
    };
    Press last_;
    std::int64_t finger_ = MOUSE;
    Point pointer_;
    bool again_ = false, dropped_ = false;
    bool closed_ = false;
};

}   // namespace zenka
