// Decides for each press on a stage whether it is a click or a drag, and who gets it. Whoever lies under the finger offers
// his functions while the press begins; of each kind the one with the highest priority gets it. A press that is held for
// five frames is a drag, however far it has moved. Nothing in the game opens it: windows and the map have rules of their own.
#pragma once

#include "runtime/display/touch.h"

#include <optional>

namespace zenka::battle {

class MouseEventManager : public Object {
public:
    static constexpr EventName<> MOUSECLICKONSTAGE{"mouseClickOnStage"};   // on the stage: a click that nobody took
    static constexpr int DRAGFRAME = 5;
    static constexpr int LOCKS = -1;   // takes the place whatever is there, until the press is over

    static MouseEventManager* getInstance() { return instance_; }   // none while it is closed
    static void open(Stage* stage);                                 // another stage replaces the first
    static void close();                                            // a press that goes on ends without a word
    static std::optional<Point> getMousePoint();                    // on the stage

    // Of the same priority the first one stays; 0 gets nothing.
    static void addClickFunc(const Callback<>& click, int priority = 1);
    static void addDragFunc(const Callback<>& begin, const Callback<>& move, const Callback<>& end, int priority = 1);

    bool dispatchToGpuSign = true;   // tells the stage of clicks that nobody took
    bool disabled = false;           // a press that goes on stands still meanwhile
    bool isDrag() const { return press_ == Press::DRAG; }

private:
    enum class Press : char { NONE, HELD, DRAG };
    struct Offers {
        Callback<> click, begin, move, end;
        int clickPriorValue = 0, dragPriorValue = 0;
    };
    static bool wins(int priority, int& before);

    void onTouch(const Touch& touch);
    void onFrame();
    void decide();
    void reset();

    static inline Ref<MouseEventManager> instance_;

    Ref<Stage> stage_;
    Point mouse_;
    Offers offers_;
    Press press_ = Press::NONE;
    int dragFrame_ = 0;
    bool sureSign_ = false;   // the finger has gone; the next frame decides
};

}   // namespace zenka::battle
