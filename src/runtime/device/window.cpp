#include "runtime/device/window.h"

#include "runtime/base/errors.h"
#include "runtime/device/activity.h"
#include "runtime/device/events.h"
#include "runtime/device/motionsensor.h"
#include "runtime/device/program.h"
#include "runtime/files/rouse.h"
#include "runtime/sound/sounds.h"
#include "runtime/text/glyphpages.h"

#include <chrono>
#include <SDL.h>
#include <stdexcept>
#include <thread>

namespace zenka {

namespace {
// A phone says that the game is in the background; on a desktop its window is put away.
bool isWindowEvent(const SDL_Event& event, int what) {
    return event.type == SDL_WINDOWEVENT && event.window.event == what;
}
bool goesAway(const SDL_Event& event) {
    return event.type == SDL_APP_WILLENTERBACKGROUND || isWindowEvent(event, SDL_WINDOWEVENT_MINIMIZED);
}
bool comesBack(const SDL_Event& event) {
    return event.type == SDL_APP_DIDENTERFOREGROUND || isWindowEvent(event, SDL_WINDOWEVENT_RESTORED);
}

// Where no display can be opened, SDL draws into memory. That is right only for whoever has asked for it.
bool seenByNobody() {
    const char* const driver = SDL_GetCurrentVideoDriver();
    return driver && std::string_view(driver) == "offscreen" && !SDL_GetHint(SDL_HINT_VIDEODRIVER);
}
}   // namespace

Window::Window(MainLoop* loop, const char* title) : loop_(loop) {
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    if (seenByNobody()) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw std::runtime_error("there is no display that the game could open its window on");
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    window_ =
        SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, loop->game->pixelWidth,
                         loop->game->pixelHeight, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    context_ = window_ ? SDL_GL_CreateContext(window_) : nullptr;
    if (!context_) throw std::runtime_error(std::string("no window: ") + SDL_GetError());

    renderer_ = std::make_unique<Renderer>();
    float dots = 0;
    if (program() && SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window_), &dots, nullptr, nullptr) == 0)
        program()->dotsPerInch = static_cast<int>(dots);
    measure();
    SDL_StopTextInput();   // SDL has begun with it; the first field that is touched wants it
    listen(loop, MainLoop::DRAW, &Window::draw);
    rouse = [] {
        SDL_Event something{.type = SDL_USEREVENT};
        SDL_PushEvent(&something);
    };
}

Window::~Window() {
    rouse = nullptr;
    renderer_ = nullptr;
    SDL_GL_DeleteContext(context_);
    SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// Not every driver waits until the display has shown a picture. While nothing changes, an event ends the wait. An answer
// always does, or loading would take a picture for each step; what it changes is shown when the display wants it.
void Window::waitForDisplay() {
    using Seconds = std::chrono::duration<double>;
    const auto now = [] { return Seconds(std::chrono::steady_clock::now().time_since_epoch()).count(); };
    if (!changes_) {
        SDL_WaitEventTimeout(nullptr, std::max(1, static_cast<int>(std::ceil((next_ - now()) * 1000))));
    } else {
        constexpr double NAP = 0.001;
        while (now() < next_ && !SDL_HasEvent(SDL_USEREVENT))
            std::this_thread::sleep_for(Seconds(std::min(NAP, next_ - now())));
        early_ = now() < next_;
        if (early_) return;
    }
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window_), &mode);
    const int rate = mode.refresh_rate > 0 ? mode.refresh_rate + 1 : 60;   // SDL leaves out what is behind the point
    next_ = now() + 1.0 / rate;
}

void Window::takeEvents() {
    waitForDisplay();
    measure();
    int points = 0;
    SDL_GetWindowSize(window_, &points, nullptr);
    for (SDL_Event event; SDL_PollEvent(&event) != 0;) {
        if (goesAway(event)) setAway(true);
        if (comesBack(event)) setAway(false);
        if (event.type == SDL_RENDER_DEVICE_RESET) renew();
        const bool losesSound = event.type == SDL_AUDIODEVICEREMOVED && event.adevice.iscapture == 0;
        if (losesSound && event.adevice.which != 0) program()->sounds->onDeviceLost();   // 0: one that nobody uses
        if (isWindowEvent(event, SDL_WINDOWEVENT_EXPOSED)) renderer_->forgetLast();      // another window lay over it
        if (giveMotion(event)) continue;
        giveEvent(event, *loop_->input, width_, height_, static_cast<float>(width_) / static_cast<float>(points));
    }
}

// Phones may take the graphics context away while the game is in the background. SDL has made a new one by now.
void Window::renew() {
    context_ = SDL_GL_GetCurrentContext();
    renderer_ = std::make_unique<Renderer>();
}

// Some systems tell it twice.
void Window::setAway(bool away) {
    if (std::exchange(loop_->away, away) == away) return;
    if (!away) loop_->wake();
    loop_->raise(away ? Activity::DEACTIVATE : Activity::ACTIVATE);
}

// The player may change its size, or drag it to a screen with other pixels.
void Window::measure() {
    SDL_GetWindowSizeInPixels(window_, &width_, &height_);
    for (Stage* stage : {loop_->game.get(), loop_->overlay.get()}) stage->setWindow(width_, height_);
}

void Window::draw() {
    if (std::exchange(early_, false)) return;
    glyphPages().nextFrame();
    changes_ = renderer_->show({&loop_->game->shown(), &loop_->overlay->shown()}, width_, height_);
    if (!changes_) return;
    SDL_ClearError();
    SDL_GL_SwapWindow(window_);
    // It says nothing itself, and the player would see the last picture for good.
    const std::string refusal = SDL_GetError();
    if (!refusal.empty() && refusal != refusal_) writeTrace("the window refuses a picture: " + refusal);
    refusal_ = refusal;
}

Pixels Window::picture() { return renderer_->read({&loop_->game->shown(), &loop_->overlay->shown()}, width_, height_); }

void showSystemPointer(bool shown) { SDL_ShowCursor(shown ? SDL_ENABLE : SDL_DISABLE); }
void keepAwake() { SDL_DisableScreenSaver(); }

}   // namespace zenka
