// What the player sees until the game is there: the town in the evening, somebody on her way to it, and how far the
// present step is.
#pragma once

#include "runtime/display/image.h"
#include "runtime/text/label.h"

namespace zenka::launcher {

class ProloadView : public Display {
public:
    explicit ProloadView(Stage* stage);

    void update(const std::string& text, double fraction);   // the fraction of the step, from 0 to 1
    void resize();

    const std::string& text() const { return text_; }

private:
    void onDispose() override;
    FrameClip* addClip(const char* name);

    Stage* const stage_;
    Ref<Atlas> atlas_;   // none if the installation lacks it
    Image* background_ = nullptr;
    Display* mascot_ = nullptr;
    Label* title_ = nullptr;
    Label* progressTxt_ = nullptr;
    std::string text_;
};

}   // namespace zenka::launcher
