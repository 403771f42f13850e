#include "runtime/device/events.h"

#include <SDL.h>

namespace zenka {

bool giveEvent(const SDL_Event& event, Input& input, int pixelWidth, int pixelHeight, float pixelsPerPoint) {
    // SDL also reports fingers as a mouse, and the mouse as a finger.
    const auto isMouse = [](const auto& mouse) { return mouse.which != SDL_TOUCH_MOUSEID; };
    const auto isFinger = [](const SDL_TouchFingerEvent& finger) { return finger.touchId != SDL_MOUSE_TOUCHID; };
    const auto pixel = [&](const auto& mouse) {
        return Point{static_cast<float>(mouse.x) * pixelsPerPoint, static_cast<float>(mouse.y) * pixelsPerPoint};
    };
    const auto fingerPixel = [&] {
        const auto width = static_cast<float>(pixelWidth), height = static_cast<float>(pixelHeight);
        return Point{event.tfinger.x * width, event.tfinger.y * height};
    };
    // Start and length mark the part that is being chosen; either is -1 where the system does not tell.
    const auto composed = [](const auto& editing) {
        const bool atEnd = editing.start < 0;
        return Typing{editing.text, true, atEnd ? std::string::npos : editing.start + std::max(0, editing.length)};
    };
    const bool isLeft = event.button.button == SDL_BUTTON_LEFT;
    const auto isCommand = [](int held) { return (held & (KMOD_CTRL | KMOD_GUI)) != 0 && (held & KMOD_ALT) == 0; };

    switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
        if (isLeft && isMouse(event.button)) input.press(pixel(event.button));
        return true;
    case SDL_MOUSEBUTTONUP:
        if (isLeft && isMouse(event.button)) input.lift(pixel(event.button));
        return true;
    case SDL_MOUSEMOTION:
        if (isMouse(event.motion)) input.move(pixel(event.motion));
        return true;
    case SDL_FINGERDOWN:
        if (isFinger(event.tfinger)) input.press(fingerPixel(), event.tfinger.fingerId);
        return true;
    case SDL_FINGERUP:
        if (isFinger(event.tfinger)) input.lift(fingerPixel(), event.tfinger.fingerId);
        return true;
    case SDL_FINGERMOTION:
        if (isFinger(event.tfinger)) input.move(fingerPixel(), event.tfinger.fingerId);
        return true;
    case SDL_KEYDOWN:
        input.pressKey({.code = event.key.keysym.sym,
                        .shift = (event.key.keysym.mod & KMOD_SHIFT) != 0,
                        .command = isCommand(event.key.keysym.mod),
                        .again = event.key.repeat != 0});
        return true;
    case SDL_TEXTINPUT: input.type({event.text.text}); return true;
    case SDL_TEXTEDITING: input.type(composed(event.edit)); return true;
    case SDL_TEXTEDITING_EXT:
        input.type(composed(event.editExt));
        SDL_free(event.editExt.text);
        return true;
    case SDL_QUIT: input.closeWindow(); return true;
    case SDL_APP_WILLENTERBACKGROUND: input.loseTouch(); return true;
    case SDL_WINDOWEVENT:
        if (event.window.event != SDL_WINDOWEVENT_FOCUS_LOST) return false;
        input.loseTouch();
        return true;
    default: return false;
    }
}

}   // namespace zenka
