// The player's keyboard and input method: gives what is typed to the one field that has the focus. A touch gives the
// focus to the field that it meets, or takes it away.
#pragma once

#include "runtime/base/clock.h"
#include "runtime/display/input.h"
#include "runtime/text/inputfield.h"

namespace zenka {

class Keyboard : public Object {
public:
    Keyboard(Input* input, Clock* clock);

    // None: nobody types any more. A field that leaves the stage gives the focus back by itself.
    void focus(InputField* field);
    InputField* focused() const { return field_.get() && !field_.get()->silent() ? field_.get() : nullptr; }

private:
    void onTouch(const Touch& touch);
    void onKey(KeyPress& key);
    void onTyped(const Typing& typing);
    void showCaret();
    void leave() { focus(nullptr); }
    void blink();

    Input* const input_;
    Weak<InputField> field_;
};

}   // namespace zenka
