// A tab: a tap turns it on, and only its owner turns it off again.
#pragma once

#include "game/ui/gpureelbutton.h"

namespace zenka {

class SelectButton : public Display {
public:
    static constexpr EventName<> MOUSE_CLICK{"GpuReelMouseClick"};

    SelectButton(const std::string& atlas, const std::string& prefix);

    bool seleted() const { return skin_->frame() == ON; }
    void setSeleted(bool on) { skin_->setFrame(on ? ON : OFF); }   // tells nobody

private:
    enum Picture { ON, OFF };

    void onTouch(const Touch& touch);

    FrameClip* skin_;
};

}   // namespace zenka
