// Asks who leaves an endless battle what becomes of the rewards so far.
#pragma once

#include "game/ui/mywindoweffect.h"

namespace zenka::battle {

class EndlessExitUIPanel : public MyWindowEffect {
public:
    enum Choice { LEAVE, POST_AND_LEAVE, STAY };

    // A tap beside the board answers nothing.
    EndlessExitUIPanel(std::string message, const Callback<int>& answer);

private:
    static constexpr float WIDTH = 490, HEIGHT = 334;
    static const Layout LAYOUT;
    void onButton(int choice);

    Label* message_ = nullptr;
    const Callback<int> answer_;
};

}   // namespace zenka::battle
