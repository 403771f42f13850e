// A dialog of the device: a title, a message and one or two buttons above everything else. It also answers when the
// game's own pictures are not there yet.
#pragma once

#include "runtime/display/input.h"
#include "runtime/display/texture.h"

namespace zenka {

class DeviceDialog : public Display {
public:
    static constexpr EventName<int> ANSWER{"dialog_answer"};   // the number of the button; the dialog has gone by then

    DeviceDialog(const std::string& title, const std::string& message, const std::vector<std::string>& buttons);

    bool escapes = true;   // the Escape key presses the last button

private:
    void onKey(KeyPress& key);
    void answer(int button);

    const int last_;              // button
    const Ref<Atlas> pictures_;   // none if the installation lacks it
};

}   // namespace zenka
