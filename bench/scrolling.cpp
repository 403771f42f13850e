// What one picture of a scrolling list costs, from the finger to the finished quads. All lists take turns in one run,
// so that a busy machine slows them all.
#include "runtime/controls/list.h"
#include "runtime/controls/scroller.h"
#include "runtime/device/mainloop.h"
#include "runtime/display/drawing.h"
#include "runtime/display/image.h"
#include "runtime/display/input.h"
#include "tests/support/allocations.h"

#include <algorithm>
#include <chrono>
#include <cstdio>

namespace zenka {
namespace {

constexpr int ROUNDS = 3000;
constexpr float LINE = 80;
constexpr Point FINGER{100, 300};

// A window with a list that a finger drags up and down, two seconds long, then anew.
class Window {
public:
    Window(int lines, bool hides) {
        const auto page = make<Page>(1024, 1024);
        const auto picture = make<Texture>(page);
        const Ref<Display> content = hides ? make<List>(LINE) : make<Display>();
        for (int i = 0; i < lines; ++i) {
            const auto line = make<Display>();
            for (float part = 0; part < 8; ++part) line->addChild(make<Image>(picture))->setX(part * 30);
            if (hides) {
                static_cast<List*>(content.get())->add(line);
            } else {
                line->setY(static_cast<float>(i) * LINE);
                content->addChild(line);
            }
        }
        Scroller* const scroller = game->addChild(make<Scroller>(300.f, 480.f));
        scroller->setContent(content);
        scroller->goTo(0, -800, false);
        game->draw();
    }
    void drag() {
        const int turn = turns_++ % 120;
        if (turn == 0) loop->input->press(FINGER);
        const Point at{FINGER.x, FINGER.y + 300 * std::sin(static_cast<float>(turn) / 19.1f)};
        loop->input->move(at);
        if (turn == 119) loop->input->lift(at);
    }
    // Microseconds.
    double show() {
        times->turn(1.0 / 60);
        const std::size_t before = allocations;
        const auto start = std::chrono::steady_clock::now();
        loop->turn();
        game->draw();
        const auto end = std::chrono::steady_clock::now();
        allocated += allocations != before;
        return std::chrono::duration<double, std::micro>(end - start).count();
    }
    int allocated = 0;   // in how many pictures

private:
    const Ref<Answers> answers = make<Answers>();
    const Ref<HandTimes> times = make<HandTimes>(answers);
    const Ref<MainLoop> loop = make<MainLoop>(answers, times);
    const Ref<Stage> game = loop->game;
    int turns_ = 0;
};

void measure() {
    struct Case {
        const char* name;
        Window window;
        bool drags;
        std::vector<double> times = {};
    };
    Case cases[] = {{"500 lines, at rest", {500, true}, false},
                    {"500 lines, scrolling", {500, true}, true},
                    {"50 lines, scrolling", {50, true}, true},
                    {"500 lines, none hidden", {500, false}, true}};
    for (int i = 0; i < ROUNDS; ++i)
        for (Case& one : cases) {
            if (one.drags) one.window.drag();
            one.times.push_back(one.window.show());
        }
    for (Case& one : cases) {
        std::ranges::sort(one.times);
        std::printf("%-24s median %6.2f us, slowest in a hundred %6.2f us, %d of %d pictures allocate\n", one.name,
                    one.times[ROUNDS / 2], one.times[ROUNDS * 99 / 100], one.window.allocated, ROUNDS);
    }
}

}   // namespace
}   // namespace zenka

int main() { zenka::measure(); }
