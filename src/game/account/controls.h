// The few controls of the account's screens. They are made of RES's pictures, because the game's own ones are not
// loaded yet.
#pragma once

#include "runtime/controls/button.h"
#include "runtime/display/image.h"
#include "runtime/text/inputfield.h"
#include "runtime/text/label.h"

namespace zenka::account {

// A picture, and perhaps one with its word on it; each has a second one for the time that it is pressed.
class Button : public zenka::Button {
public:
    explicit Button(const std::string& background, const std::string& label = "");

private:
    void showSkinDown() override { showFrame(2); }
    void showSkinOver() override { showFrame(1); }
    void showFrame(std::size_t number);

    struct Face {
        std::vector<Ref<Texture>> frames;
        Image* image;
    };
    std::vector<Face> faces_;
};

class CheckBox : public Display {
public:
    static constexpr EventName<> CHANGE{"change"};
    static constexpr float SIZE = 50;

    CheckBox();

    bool selected() const { return hook_->visible(); }
    void setSelected(bool selected);

private:
    void onTouch(const Touch& touch);

    Image* hook_ = nullptr;
    Tap tap_{this, taps::NEVER_LEFT};
};

// All texts look alike, whether the player writes them or only reads them.
Ref<Label> getLabel(const std::string& text, Colour colour = WHITE, int size = 26);
Ref<InputField> getTextField(const std::string& text, float width, const InputRules& rules);

}   // namespace zenka::account
