#include "game/ui/gpureelbutton.h"

#include "game/resources/soundmanager.h"
#include "game/ui/layout.h"
#include "runtime/base/errors.h"

namespace zenka {

GpuReelButton::GpuReelButton(std::vector<Ref<Texture>> textures) : Button(make<FrameClip>(std::move(textures))) {}

GpuZenkaReelButton::GpuZenkaReelButton(const std::string& atlas, const std::string& prefix)
    : GpuReelButton(LayoutPictures(atlas).textures(prefix)) {
    name = prefix;
}

void GpuReelButton::setEnabled(bool enabled) {
    enabled_ = enabled;
    setTouchable(enabled);
    show(enabled ? UP : DISABLED);
}

void GpuReelButton::setSelected(bool selected) {
    selected_ = selected;
    setTouchable(!selected);
    show(selected ? SELECTED : UP);
}

void GpuReelButton::show(State state) {
    if (!skin()) return;
    if (state >= skin()->count()) writeTrace("button " + name + " has no picture for state " + std::to_string(state));
    skin()->setFrame(state);
}

void GpuReelButton::showSkinDown() {
    currentState = DOWN;
    SoundManager::getInstance()->playSound("click_button");
    Button::showSkinDown();
}

void GpuReelButton::showSkinOver() {
    currentState = UP;
    Button::showSkinOver();
}

}   // namespace zenka
