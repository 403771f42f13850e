// Whole frames, drawn and shown in a window of 960 x 640: so many small images, all moving and turning, and a town
// that fills the window, with 400 pictures and 60 labels, one of which counts up. The small images are also drawn by
// hand, turn about, so that a busy machine slows both.
#include "runtime/device/window.h"
#include "runtime/display/image.h"
#include "runtime/text/label.h"
#include "tests/support/gamefonts.h"

#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <GLES3/gl3.h>
#include <SDL.h>

namespace zenka {
namespace {

constexpr int WIDTH = 960, HEIGHT = 640, WARM_UP = 20, FRAMES = 120;

const Ref<Page>& page() {
    static const Ref<Page> one = make<Page>(256, 256, [] {
        Pixels pixels{256, 256, {}};
        for (int i = 0; i < 256 * 256; ++i) pixels.bytes.insert(pixels.bytes.end(), {200, 80, 40, 255});
        pixels.bytes.back() = 254;   // pages have clear pixels, too
        return pixels;
    });
    return one;
}

Ref<Texture> region(int size) {
    const auto side = static_cast<std::uint16_t>(size);
    const auto length = static_cast<float>(size);
    return make<Texture>(length, length,
                         std::vector<Texture::Part>{{page(), {0, 0, length, length}, 0, 0, side, side}});
}

// The same images as one array of corners that is written by hand and drawn at once, in a window of its own.
class Yardstick {
public:
    explicit Yardstick(int count) : count_(count), corners_(static_cast<std::size_t>(count) * 6) {
        before_ = {SDL_GL_GetCurrentWindow(), SDL_GL_GetCurrentContext()};
        window_ = SDL_CreateWindow("by hand", 0, 0, WIDTH, HEIGHT, SDL_WINDOW_OPENGL);
        context_ = SDL_GL_CreateContext(window_);
        SDL_GL_SetSwapInterval(0);
        const GLuint program = glCreateProgram();
        addShader(
            program, GL_VERTEX_SHADER,
            "attribute vec2 place, texel; varying vec2 at;"
            "void main() { at = texel; gl_Position = vec4(place.x / 480.0 - 1.0, 1.0 - place.y / 320.0, 0.0, 1.0); }");
        addShader(program, GL_FRAGMENT_SHADER,
                  "precision mediump float; varying vec2 at; uniform sampler2D page;"
                  "void main() { gl_FragColor = texture2D(page, at); }");
        glBindAttribLocation(program, 0, "place"), glBindAttribLocation(program, 1, "texel");
        glLinkProgram(program), glUseProgram(program);
        GLuint buffer = 0, texture = 0;
        glGenBuffers(1, &buffer), glBindBuffer(GL_ARRAY_BUFFER, buffer);
        glGenTextures(1, &texture), glBindTexture(GL_TEXTURE_2D, texture);
        const Pixels pixels = page()->source()();
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 256, 256, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data());
        for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        for (const GLuint part : {0u, 1u}) {
            glEnableVertexAttribArray(part);
            glVertexAttribPointer(part, 2, GL_FLOAT, GL_FALSE, sizeof(Corner),
                                  reinterpret_cast<void*>(part * 2 * sizeof(float)));
        }
        glEnable(GL_BLEND), glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }
    ~Yardstick() {
        SDL_GL_MakeCurrent(before_.first, before_.second);
        SDL_GL_DeleteContext(context_);
        SDL_DestroyWindow(window_);
    }

    double milliseconds() {
        auto start = std::chrono::steady_clock::now();
        for (int frame = -WARM_UP; frame < FRAMES; ++frame) {
            if (frame == 0) start = std::chrono::steady_clock::now();
            write(frame);
            glClear(GL_COLOR_BUFFER_BIT);
            glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners_.size() * sizeof(Corner)), corners_.data(),
                         GL_STREAM_DRAW);
            glDrawArrays(GL_TRIANGLES, 0, count_ * 6);
            SDL_GL_SwapWindow(window_);
            glFinish();
        }
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count() / FRAMES;
    }

private:
    struct Corner {
        float x, y, u, v;
    };
    static void addShader(GLuint program, GLenum kind, const char* text) {
        const GLuint shader = glCreateShader(kind);
        glShaderSource(shader, 1, &text, nullptr), glCompileShader(shader), glAttachShader(program, shader);
    }
    void write(int frame) {
        constexpr float SIDE = 8.f / 256;
        for (int i = 0; i < count_; ++i) {
            const float a = frame * 0.01f + i, x = 480 + 400 * std::cos(a), y = 320 + 280 * std::sin(a * 1.3f);
            const float across = 4 * std::cos(a), down = 4 * std::sin(a);
            const Corner square[] = {{x - across + down, y - down - across, 0, 0},
                                     {x + across + down, y + down - across, SIDE, 0},
                                     {x - across - down, y - down + across, 0, SIDE},
                                     {x + across - down, y + down + across, SIDE, SIDE}};
            for (int corner = 0; const int from : {0, 1, 2, 1, 2, 3}) corners_[i * 6 + corner++] = square[from];
        }
    }

    const int count_;
    std::vector<Corner> corners_;
    std::pair<SDL_Window*, SDL_GLContext> before_;
    SDL_Window* window_;
    SDL_GLContext context_;
};

template <class Move> double measure(const char* what, MainLoop* loop, Move move) {
    auto start = std::chrono::steady_clock::now();
    for (int frame = -WARM_UP; frame < FRAMES; ++frame) {   // the driver compiles its shaders when they are first used
        if (frame == 0) start = std::chrono::steady_clock::now();
        move(frame);
        loop->turn();   // without the window's events, which wait for the display
        glFinish();     // or a driver without a display draws nothing that the next frame covers
    }
    const double ms = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    std::printf("%-40s %6.2f ms a frame\n", what, ms / FRAMES);
    loop->game->removeChildren();
    return ms / FRAMES;
}

double images(MainLoop* loop, int count) {
    Stage* const stage = loop->game;
    const Ref<Texture> texture = region(8);
    std::vector<Image*> images;
    for (int i = 0; i < count; ++i) {
        if (i % 100 == 0) stage->addChild(make<Display>());
        images.push_back(stage->children().back()->addChild(make<Image>(texture)));
        images.back()->setPivot(4, 4);
    }
    return measure("small images, all moving", loop, [&](int frame) {
        for (int i = 0; i < count; ++i) {
            const float a = frame * 0.01f + i;
            images[i]->moveTo(480 + 400 * std::cos(a), 320 + 280 * std::sin(a * 1.3f));
            images[i]->setRotation(a);
        }
    });
}

void town(MainLoop* loop, bool withLabels) {
    Stage* const stage = loop->game;
    stage->addChild(make<Image>(region(256)))->setWidth(WIDTH);
    stage->children()[0]->setHeight(HEIGHT);
    const Ref<Texture> texture = region(64);
    Label* number = nullptr;
    for (int i = 0; i < 400; ++i) {
        const float x = i % 20 * 46.f, y = i / 20 * 30.f;
        stage->addChild(make<Image>(texture))->moveTo(x, y);
        if (i % 20 > 2 || !withLabels) continue;
        number = stage->addChild(make<Label>("云海关 36", TextStyle{.size = 16, .outline = 1}));
        number->moveTo(x + i % 20 * 270, y);
    }
    measure(withLabels ? "a town with labels, one counts up" : "the same without labels, one thing moves", loop,
            [&](int frame) {
                if (number) number->setText(std::to_string(100'000 + frame));
                else stage->children().back()->setX(static_cast<float>(frame));
            });
}

}   // namespace
}   // namespace zenka

int main(int argc, char** argv) {
    using namespace zenka;
    const auto loop = make<MainLoop>(make<Answers>(), make<Times>(), ScreenSize{WIDTH, HEIGHT});
    const auto window = make<Window>(loop, "frames");
    SDL_GL_SetSwapInterval(0);
    const int count = argc > 1 ? std::atoi(argv[1]) : 10000;
    for (int round = 0; round < 5; ++round) {
        const double ours = images(loop, count), byHand = Yardstick(count).milliseconds();
        std::printf("  %.2f times the same by hand, %.2f ms\n", ours / byHand, byHand);
    }
    town(loop, false);
    town(loop, true);
}
