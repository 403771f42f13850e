#include "game/ui/classicbuttons.h"

#include "game/resources/soundmanager.h"

namespace zenka::classic {

Button::Button(const Ref<Display>& skin, float x, float y) : UIComponent(skin, x, y) {
    listen(this, Touch::EVENT, &Button::onTouch);
}

void Button::setEnabled(bool enabled) {
    enabled_ = enabled;
    update();
}

void Button::setSelect(bool select) {
    select_ = select;
    update();
}

void Button::setCurrentState(const std::string& state) {
    state_ = state;
    changeFrame(state);
}

void Button::onTouch(const Touch& touch) {
    if (!enabled_) return;
    bool clicked = false;
    switch (touch.phase) {
    case Touch::Phase::HOVER: state_ = OVER; break;
    case Touch::Phase::AWAY:
        if (!pressed_) state_ = UP;
        break;
    case Touch::Phase::BEGAN:
        SoundManager::getInstance()->playSound("click_button");
        state_ = DOWN;
        pressed_ = true;
        break;
    case Touch::Phase::ENDED:
        clicked = !touch.lost && bounds(touch.stage).contains(touch.place);
        state_ = UP;
        pressed_ = false;
        break;
    default: return;
    }
    update();
    if (clicked) raise(CLICK);
}

void Button::update() {
    const std::string before = state_.empty() ? UP : state_;
    state_ = select_ ? SELECTED : before == SELECTED ? UP : before;
    if (!enabled_) state_ = DISABLED;
    else if (before == DISABLED) state_ = UP;
    setTouchable(enabled_);
    if (!changeFrame(state_)) setScale(1);
}

bool Button::changeFrame(const std::string& label) {
    auto* const clip = dynamic_cast<LibraryClip*>(skin());
    return clip && clip->setFrame(label);
}

void TextButton::setLabel(const std::string& label) {
    label_ = label;
    sendRender();
}

void TextButton::skinComplete() {
    if (tf() && bg()) border_ = tf()->x() - bg()->x();
}

// Each frame has a text of its own.
bool TextButton::changeFrame(const std::string& label) {
    sendRender();
    return Button::changeFrame(label);
}

void TextButton::updateDisplayList() {
    if (!tf()) return;
    if (autoSize) tf()->setLineWidth(0);
    tf()->setText(label_);
    if (autoSize && bg()) bg()->setWidth(tf()->textWidth() + 2 * border_);
    raise(RESIZE);
}

}   // namespace zenka::classic
