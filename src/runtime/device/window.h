// The game's window: gives its events to the main loop, and shows the two stages at the end of each turn.
//   for (; !loop->input->closed(); loop->turn()) window->takeEvents();
#pragma once

#include "runtime/device/mainloop.h"
#include "runtime/render/renderer.h"

struct SDL_Window;

namespace zenka {

class Window : public Object {
public:
    Window(MainLoop* loop, const char* title);   // of its stages' size

    void takeEvents();   // once a picture of the display at most, or when something happens while nothing changes
    Pixels picture();    // what it shows

private:
    ~Window() override;
    void waitForDisplay();
    void measure();
    void setAway(bool away);
    void renew();
    void draw();

    const Ref<MainLoop> loop_;
    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    std::unique_ptr<Renderer> renderer_;
    int width_ = 0, height_ = 0;   // in pixels
    double next_ = 0;              // when the display may want another picture, in seconds
    bool early_ = false;           // ... and this turn's isn't for it
    bool changes_ = true;
    std::string refusal_;   // why the last picture isn't on the screen; told once
};

void showSystemPointer(bool shown);   // of the mouse
void keepAwake();                     // the screen neither dims nor locks while the program runs

}   // namespace zenka
