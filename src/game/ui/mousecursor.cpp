/*
 * Keeps one picture at the pointer, chosen from those that owners have put into numbered slots.
 * choose() swaps the picture on the layer and turns the system's pointer off or on to match.
 * Nothing here follows the pointer by itself: updateCursorXY() has to be called when it moves.
 */
#include "game/ui/mousecursor.h"

#include "runtime/device/program.h"
#include "runtime/device/window.h"
#include "runtime/display/input.h"

namespace zenka {

MouseCursor& MouseCursor::only() { return *program()->only<MouseCursor>(); }

void MouseCursor::init(Display* layer) { only().layer_ = layer; }

void MouseCursor::showMouseCursor(int slot, const Ref<Display>& image, float offsetX, float offsetY) {
    MouseCursor& all = only();
    all.slots_[slot] = {image, offsetX, offsetY};
    if (image.get() != all.current_.image.get()) all.choose();
}

void MouseCursor::hideMouseCursor(int slot) {
    only().slots_.erase(slot);
    only().choose();
}

void MouseCursor::show() {
    only().slots_.clear();
    only().choose();
    showSystemPointer(true);
}

void MouseCursor::hide() {
    show();
    showSystemPointer(false);
}

// The map is sorted by slot, so its last entry wins: with pictures in 2 and 5 the one in 5 is
// shown, and once 5 is hidden the one in 2 comes back.
void MouseCursor::choose() {
    if (!layer_) return;
    if (current_.image) layer_->removeChild(current_.image);
    std::erase_if(slots_, [](const auto& slot) { return !slot.second.image; });
    current_ = slots_.empty() ? Slot() : slots_.rbegin()->second;
    showSystemPointer(!current_.image);
    if (!current_.image) return;
    current_.image->setTouchable(false);
    layer_->addChild(current_.image);
    updateCursorXY();
}

void MouseCursor::updateCursorXY() {
    const auto& [image, offsetX, offsetY] = only().current_;
    if (!image) return;
    const Point pointer = only().layer_->fromWindow(program()->loop->input->pointer());
    image->moveTo(pointer.x + offsetX, pointer.y + offsetY);
}

}   // namespace zenka
