// Whole frames, drawn and shown in a window of 960 x 640: so many small images, all moving and turning, and a town
// that fills the window, with 400 pictures and 60 labels, one of which counts up.
#include "runtime/device/window.h"
#include "runtime/display/image.h"
#include "tests/support/gamefonts.h"
#include "runtime/text/label.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>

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
    return make<Texture>(length, length, std::vector<Texture::Part>{{page(), {0, 0, length, length}, 0, 0, side, side}});
}

template <class Move> void measure(const char* what, MainLoop* loop, Window* window, Move move) {
    auto start = std::chrono::steady_clock::now();
    for (int frame = -WARM_UP; frame < FRAMES; ++frame) {   // the driver compiles its shaders when they are first used
        if (frame == 0) start = std::chrono::steady_clock::now();
        window->takeEvents();
        move(frame);
        loop->turn();
        glFinish();   // or a driver without a display draws nothing that the next frame covers
    }
    const double ms = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    std::printf("%-40s %6.2f ms a frame\n", what, ms / FRAMES);
    loop->game->removeChildren();
}

void images(MainLoop* loop, Window* window, int count) {
    Stage* const stage = loop->game;
    const Ref<Texture> texture = region(8);
    std::vector<Image*> images;
    for (int i = 0; i < count; ++i) {
        if (i % 100 == 0) stage->addChild(make<Display>());
        images.push_back(stage->children().back()->addChild(make<Image>(texture)));
        images.back()->setPivot(4, 4);
    }
    measure("small images, all moving", loop, window, [&](int frame) {
        for (int i = 0; i < count; ++i) {
            const float a = frame * 0.01f + i;
            images[i]->moveTo(480 + 400 * std::cos(a), 320 + 280 * std::sin(a * 1.3f));
            images[i]->setRotation(a);
        }
    });
}

void town(MainLoop* loop, Window* window, bool withLabels) {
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
    measure(withLabels ? "a town with labels, one counts up" : "the same without labels, one thing moves", loop, window,
            [&](int frame) {
                if (number) number->setText(std::to_string(100'000 + frame));
                else stage->children().back()->setX(static_cast<float>(frame));
            });
}

} // namespace
} // namespace zenka

int main(int argc, char** argv) {
    using namespace zenka;
    const auto loop = make<MainLoop>(make<Answers>(), make<Times>(), ScreenSize{WIDTH, HEIGHT});
    const auto window = make<Window>(loop, "frames");
    SDL_GL_SetSwapInterval(0);
    images(loop, window, argc > 1 ? std::atoi(argv[1]) : 10000);
    town(loop, window, false);
    town(loop, window, true);
}
