#include "game/ui/uicomponent.h"

#include "runtime/device/program.h"

namespace zenka::classic {

void UIComponent::onMade() {
    listen(this, ADDED, &UIComponent::onAdded);
    const Ref<Display> first = std::exchange(firstSkin_, nullptr);
    setSkin(first ? first : getDefaultSkin());
}

void UIComponent::setSkin(const Ref<Display>& skin) {
    if (skin_ && skin_->parent() == this) removeChild(skin_);
    skin_ = skin;
    if (!skin) return;

    auto* const clip = dynamic_cast<LibraryClip*>(skin.get());
    if (clip) clip->stop();
    for (const Part& part : parts_)
        if (Display* const child = clip ? clip->part(part.name) : skin->child(part.name)) part.take(child);

    if (skin->parent()) takePlaceOf(skin, this);
    addChildAt(skin, 0);
    skinComplete();
    sendRender();
}

void UIComponent::takePlaceOf(Display* other, Display* instead) {
    const Ref<Display> hold = other;
    Display* const parent = other->parent();
    instead->moveTo(other->x(), other->y());
    instead->setScaleX(other->scaleX());
    instead->setScaleY(other->scaleY());
    instead->setRotation(other->rotation());
    parent->addChildAt(Ref<Display>(instead), parent->indexOf(other));
    parent->removeChild(other);
    other->moveTo(0, 0);
    other->setScale(1);
    other->setRotation(0);
}

void UIComponent::setData(const Value& data) {
    if (data == data_) return;
    data_ = data;
    sendRender();
}

// Before the window draws. Off the stage it waits until the component is there.
void UIComponent::sendRender() {
    changed_ = true;
    if (stage()) listen(program()->loop, MainLoop::DRAW, &UIComponent::onDraw, {.priority = 1, .once = true});
}

void UIComponent::onDraw() {
    if (!stage() || !std::exchange(changed_, false)) return;
    updateDisplayList();
}

}   // namespace zenka::classic
