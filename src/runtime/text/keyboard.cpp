#include "runtime/text/keyboard.h"

#include "runtime/text/utf8.h"

#include <algorithm>
#include <memory>
#include <SDL.h>

namespace zenka {

namespace {
std::string copied() {
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? std::string(firstUnits(text.get(), TextBlock::LONGEST)) : "";
}
}   // namespace

Keyboard::Keyboard(Input* input, Clock* clock) : input_(input) {
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");   // or long compositions come in pieces
    listen(input, Touch::EVENT, &Keyboard::onTouch);
    listen(input, Input::KEY, &Keyboard::onKey);
    listen(input, Input::TYPED, &Keyboard::onTyped);
    clock->every(0.5, bind(&Keyboard::blink));
}

void Keyboard::focus(InputField* field) {
    InputField* before = field_.get();
    if (field == before) return;
    field_ = field;
    if (before) {
        unlisten(before, Display::REMOVED, &Keyboard::leave);
        before->setFocused(false);
    }
    if (field_.get() != field) return;   // who heard that has given the focus to somebody else
    if (!field) return SDL_StopTextInput();
    listen(field, Display::REMOVED, &Keyboard::leave);
    SDL_StartTextInput();
    field->setFocused(true);
    showCaret();
}

// A tap beside a word that is still being composed only ends that: the button could send, or pay for, half a name.
void Keyboard::onTouch(const Touch& touch) {
    const bool began = touch.phase == Touch::Phase::BEGAN;
    InputField* field = focused();
    if (began) {
        auto* const met = dynamic_cast<InputField*>(touch.stage->under(touch.place));
        if (!met && field && field->composing()) input_->dropTouch();
        focus(met);
        field = focused();
    }
    if (!field || (!began && touch.phase != Touch::Phase::MOVED)) return;

    field->touch(touch.in(field).x, !began);
    showCaret();
}

void Keyboard::onKey(KeyPress& key) {
    using Key = InputField::Key;
    static constexpr std::pair<int, Key> KEYS[] = {{SDLK_LEFT, Key::LEFT},           {SDLK_RIGHT, Key::RIGHT},
                                                   {SDLK_HOME, Key::HOME},           {SDLK_END, Key::END},
                                                   {SDLK_BACKSPACE, Key::BACKSPACE}, {SDLK_DELETE, Key::DELETE}};
    const auto known = std::ranges::find(KEYS, key.code, &std::pair<int, Key>::first);
    const bool enters = (key.code == SDLK_RETURN || key.code == SDLK_KP_ENTER) && !key.again;
    InputField* field = focused();
    if (field && field->composing()) key.taken = true;   // meant for the input method, not for a window either
    if (!field || key.taken) return;

    if (key.command && key.code == SDLK_v) field->type(copied());
    else if (key.command && key.code == SDLK_a) field->selectAll();
    else if (enters && !input_->touchesLocked()) field->raise(InputField::ENTER);   // or it would be sent twice
    else if (known != std::end(KEYS)) field->press(known->second, key.shift);
    else return;
    key.taken = true;
    showCaret();
}

void Keyboard::onTyped(const Typing& typing) {
    InputField* field = focused();
    if (!field) return;

    if (typing.composed) field->compose(typing.text, typing.caret);
    else field->type(typing.text);
    showCaret();
}

// The input method opens its list there.
void Keyboard::showCaret() {
    const InputField* field = focused();
    if (!field) return;
    const auto [x, top, height] = field->caretSpot();
    const Point head = field->toWindow({x, top}), foot = field->toWindow({x, top + height});
    const SDL_Rect place{static_cast<int>(head.x), static_cast<int>(head.y), 1, static_cast<int>(foot.y - head.y)};
    SDL_SetTextInputRect(&place);
}

void Keyboard::blink() {
    if (InputField* field = focused()) field->blink();
}

}   // namespace zenka
