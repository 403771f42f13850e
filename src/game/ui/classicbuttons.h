// The old buttons: a clip with a frame for each state, by its label.
#pragma once

#include "game/ui/uicomponent.h"
#include "runtime/display/touch.h"
#include "runtime/text/label.h"

namespace zenka::classic {

class Button : public UIComponent {
public:
    static constexpr EventName<> CLICK{"click"};
    static constexpr const char* UP = "up";
    static constexpr const char* OVER = "down";   // it looks as if it were pressed
    static constexpr const char* DOWN = "down";
    static constexpr const char* SELECTED = "selected";
    static constexpr const char* DISABLED = "disabled";

    explicit Button(const Ref<Display>& skin = {}, float x = 0, float y = 0);

    bool enabled() const { return enabled_; }
    void setEnabled(bool enabled);
    bool select() const { return select_; }
    void setSelect(bool select);
    const std::string& currentState() const { return state_; }
    void setCurrentState(const std::string& state);   // whatever it is otherwise

protected:
    virtual bool changeFrame(const std::string& label);   // false if the skin has none of this name
    Ref<Display> getDefaultSkin() override { return SkinConfig::BUTTON_SKIN ? SkinConfig::BUTTON_SKIN() : nullptr; }

private:
    void onTouch(const Touch& touch);
    void update();

    std::string state_;
    bool enabled_ = true, select_ = false, pressed_ = false;
};

// With a text of its own, "txt", on a ground, "bg", which may follow the width of the text.
class TextButton : public Button {
public:
    explicit TextButton(const std::string& label = "", const Ref<Display>& skin = {}, float x = 0, float y = 0)
        : Button(skin, x, y), label_(label) {}

    const std::string& label() const { return label_; }
    void setLabel(const std::string& label);
    Label* tf() const { return find<Label>("txt"); }
    Display* bg() const { return find<Display>("bg"); }

protected:
    bool changeFrame(const std::string& label) override;
    void skinComplete() override;
    void updateDisplayList() override;
    Ref<Display> getDefaultSkin() override {
        return SkinConfig::TEXT_BUTTON_SKIN ? SkinConfig::TEXT_BUTTON_SKIN() : nullptr;
    }

private:
    template <class T> T* find(std::string_view name) const {
        const auto* const clip = dynamic_cast<LibraryClip*>(skin());
        return clip ? clip->part<T>(name) : skin() ? dynamic_cast<T*>(skin()->child(name)) : nullptr;
    }

    std::string label_;
    float border_ = 0;   // between the edge of the ground and the text
};

}   // namespace zenka::classic
