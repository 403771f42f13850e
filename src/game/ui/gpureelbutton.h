// The standard button of every window: a picture for each of its states, a sound and a little leap at the press.
//   buy_ = addChild(make<GpuZenkaReelButton>("base_ui2_gpu", "btnBuy"));
//   listen(buy_, GpuReelButton::MOUSE_CLICK, &ShopView::onBuy);
#pragma once

#include "runtime/base/value.h"
#include "runtime/controls/button.h"
#include "runtime/display/image.h"

namespace zenka {

class GpuReelButton : public Button {
public:
    static constexpr EventName<> MOUSE_CLICK{"GpuReelMouseClick"};
    enum State { UP, DOWN, DISABLED, SELECTED };   // also the numbers of its pictures

    explicit GpuReelButton(std::vector<Ref<Texture>> textures);

    // A button that is disabled or selected answers no touch. The one that was set last decides the picture.
    bool enabled() const { return enabled_; }
    bool selected() const { return selected_; }
    void setEnabled(bool enabled);
    void setSelected(bool selected);

    FrameClip* skin() const { return static_cast<FrameClip*>(Button::skin()); }
    void setSkin(const Ref<FrameClip>& skin) { Button::setSkin(skin); }

    int currentState = UP;   // of the finger: up or down

    // For its owner, who finds here what the button stands for: a channel, a place in a list, a record.
    Value data;
    Ref<Object> record;

protected:
    bool answers() const override { return enabled_ && !selected_; }
    void showSkinDown() override;
    void showSkinOver() override;
    void click() override { raise(MOUSE_CLICK); }

private:
    void show(State state);

    bool enabled_ = true, selected_ = false;
};

class GpuZenkaReelButton : public GpuReelButton {
public:
    GpuZenkaReelButton(const std::string& atlas, const std::string& prefix);
};

// Leaves a full-screen window.
class ReturnButton : public GpuZenkaReelButton {
public:
    ReturnButton() : GpuZenkaReelButton("base_ui2_gpu", "returnButton") {}
};

class CloseButtonNew : public GpuZenkaReelButton {
public:
    CloseButtonNew() : GpuZenkaReelButton("base_ui2_gpu", "closeButtonNew") {}
};

using CloseButton = CloseButtonNew;

}   // namespace zenka
