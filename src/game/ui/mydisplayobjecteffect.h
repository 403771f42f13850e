// What slides in from the left over a darkened screen: lists to choose from, the pets' boards. A tap beside it closes it;
// then it waits unseen for the next time.
#pragma once

#include "runtime/display/display.h"
#include "runtime/display/touch.h"

namespace zenka {

class MyDisplayObjectEffect : public Display {
public:
    void showFromRight();
    virtual void hideView();

protected:
    // Both are the subclass's own.
    void slides(Display* mask, Display* content, float open, float away);
    bool isOpen() const { return isOpen_; }

    Display *backMask = nullptr, *contentContainer = nullptr;

private:
    void onShowComplete();
    void onHideComplete() { setVisible(false); }
    void onMask(const Touch& touch);

    float open_ = 0, away_ = 0;
    bool isOpen_ = false;
    Tap tap_{this, taps::AXIS_15};
};

}   // namespace zenka
