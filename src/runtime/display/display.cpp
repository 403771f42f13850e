#include "runtime/display/display.h"

#include "runtime/display/texture.h"

#include <stdexcept>

namespace zenka {

Display::Display() = default;

Display::~Display() {
    for (const auto& child : children_)
        if (child->parent_ == this) child->parent_ = nullptr;
}

void Display::insert(Display* child, std::size_t index) {
    if (isWithin(child)) throw std::logic_error("a display object cannot be put into itself");
    if (child->asStage()) throw std::logic_error("a stage has no parent");

    const Ref<Display> hold = child;
    const auto put = [&] {
        children_.insert(children_.begin() + static_cast<std::ptrdiff_t>(std::min(index, children_.size())), hold);
        rearranged();
    };
    if (child->parent_ == this) {
        std::erase(children_, hold);
        put();
        return;
    }

    child->removeFromParent();
    // Whoever heard it leave may have put it elsewhere, ended it, or put this into it. And a reply that is booked
    // to its end may still draw with parts that are disposed; that is no error either.
    if (child->parent_ || child->ending() || isWithin(child)) return;

    put();
    child->parent_ = this;
    if (place_ == Place::ON_STAGE) child->reach(*stage_);
}

void Display::removeChild(Display* child) {
    if (child->parent_ != this) return;

    const Ref<Display> hold = child;
    child->leaveStage();
    if (child->parent_ != this || child->place_ == Place::ON_STAGE) return;   // whoever heard it leave put it somewhere

    child->parent_ = nullptr;
    std::erase(children_, hold);
    rearranged();
}

void Display::removeChildren() {
    for (const auto& child : std::vector(children_)) removeChild(child);
}

// Listeners may move anything meanwhile, so every step looks at how things stand now.
void Display::reach(Stage& stage) {
    if (ending()) return;

    place_ = Place::ON_STAGE;
    stage_ = &stage;
    const unsigned visit = ++visits_;
    const auto still = [&] { return place_ == Place::ON_STAGE && visits_ == visit; };

    if (ModuleEntry* entry = moduleEntry()) stage.raise(Stage::MODULE_COMES, *entry);
    if (still()) stage.raise(Stage::VIEW_COMES, *this);
    if (still()) raise(ADDED);
    if (children_.empty()) return;

    for (const auto& child : std::vector(children_))
        if (still() && child->parent_ == this && child->place_ == Place::OFF_STAGE) child->reach(stage);
}

void Display::leaveStage() {
    if (place_ == Place::OFF_STAGE) return;

    if (place_ == Place::ON_STAGE) {
        place_ = Place::LEAVING;
        raise(REMOVED);
    }
    // A listener that moves this on comes through here, too, and finishes for the call around it.
    for (const auto& child : std::vector(children_))
        if (place_ == Place::LEAVING && child->parent_ == this) child->leaveStage();
    if (place_ == Place::LEAVING) {
        place_ = Place::OFF_STAGE;
        stage_ = nullptr;
    }
}

void Display::leave() {
    if (parent_ && !parent_->disposed()) removeFromParent();
    else leaveStage();   // a stage has no parent, yet all that is on it has to leave
}

void Display::dispose() {
    Object::dispose();
    // Children stay where they are until the memory goes: a reply that is booked to the end may still touch them.
    for (std::size_t i = 0; i < children_.size(); ++i) Ref<Display>(children_[i])->dispose();
}

Display* Display::child(std::string_view name) const {
    for (const auto& child : children_)
        if (child->name == name) return child;
    return nullptr;
}

std::size_t Display::indexOf(const Display* child) const {
    return static_cast<std::size_t>(std::ranges::find(children_, child, &Ref<Display>::get) - children_.begin());
}

bool Display::isWithin(const Display* top) const {
    const Display* at = this;
    while (at && at != top) at = at->parent_;
    return at != nullptr;
}

}   // namespace zenka
