// A graphics context without a screen, and the picture of a scene that shows everything the display tree can draw.
#pragma once

#include "runtime/display/image.h"
#include "runtime/render/renderer.h"

#include <memory>
#include <SDL.h>
#include <stdexcept>

namespace zenka {

class Screen {
public:
    Screen() {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        // The driver stays to the end of the program, or what it keeps would look lost.
        if (!SDL_WasInit(SDL_INIT_VIDEO) && SDL_Init(SDL_INIT_VIDEO) == 0) SDL_GL_LoadLibrary(nullptr);
        window_ = SDL_CreateWindow("", 0, 0, 64, 64, SDL_WINDOW_OPENGL);
        start();
    }
    ~Screen() {
        renderer = nullptr;
        SDL_GL_DeleteContext(context_);
        SDL_DestroyWindow(window_);
    }
    Screen(const Screen&) = delete;

    // The old renderer goes when the new one is there already, as it does in an assignment.
    void loseContext() {
        SDL_GL_DeleteContext(context_);
        start();
    }

    std::unique_ptr<Renderer> renderer;

private:
    void start() {
        context_ = SDL_GL_CreateContext(window_);
        if (!context_) throw std::runtime_error(std::string("no graphics context: ") + SDL_GetError());
        renderer = std::make_unique<Renderer>();
    }

    SDL_Window* window_ = nullptr;
    SDL_GLContext context_ = nullptr;
};

}   // namespace zenka
