// What one picture of a bag of 500 items costs while a finger drags it, from the touch to the finished quads: cells with
// their ground, picture and outlined count, of which only those in sight are drawn.
#include "game/resources/zenkatexturemanager.h"
#include "game/ui/itemicon.h"
#include "game/ui/zenkascroller.h"
#include "runtime/device/program.h"
#include "runtime/display/drawing.h"
#include "runtime/display/input.h"
#include "tests/support/allocations.h"
#include "tests/support/gamefonts.h"

#include <algorithm>
#include <chrono>
#include <cstdio>

namespace zenka {
namespace {

constexpr int ROUNDS = 3000, CELLS = 500;

void give(const std::string& atlas, const std::string& regions) {
    ZenkaTextureManager::getInstance()->cacheTextureByNameAndAltas(
        atlas, make<Atlas>("<TextureAtlas>" + regions + "</TextureAtlas>", [](int) { return make<Page>(1024, 1024); }));
}

void measure() {
    const auto answers = make<Answers>();
    const auto times = make<HandTimes>(answers);
    const auto loop = make<MainLoop>(answers, times);
    const auto app = make<Program>(loop, Program::SILENT);
    give("base_ui2_gpu", "<SubTexture name='BagItemBackMovie0000' x='0' y='0' width='84' height='86'/>"
                         "<SubTexture name='scrollBlockVImage' x='0' y='0' width='11' height='26'/>"
                         "<SubTexture name='scrollBlockHImage' x='0' y='0' width='26' height='11'/>");
    give("icon_connection_1", "<SubTexture name='item.png' x='0' y='0' width='64' height='64'/>");

    const auto list = make<List>(List::Lines{.pitch = 88, .cells = 5, .cellPitch = 90});
    for (int i = 0; i < CELLS; ++i) {
        const auto icon = make<ItemIcon>();
        icon->loadPic("item.png");
        icon->setItemNum(std::to_string(i));
        list->add(icon);
    }
    ZenkaScroller* const scroller = loop->game->addChild(make<ZenkaScroller>(450, 440));
    scroller->setSrc(list);

    std::vector<double> spent;
    std::size_t allocating = 0;
    for (int picture = 0; picture < ROUNDS; ++picture) {
        const int step = picture % 120;
        const Point finger{200, 230 + 200 * std::sin(static_cast<float>(picture) / 19.1f)};
        if (step == 0) loop->input->press(finger);
        loop->input->move(finger);
        if (step == 119) loop->input->lift(finger);
        times->turn(1.0 / 60);
        const std::size_t before = allocations;
        const auto start = std::chrono::steady_clock::now();
        loop->turn();
        loop->game->draw();
        spent.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
        allocating += allocations != before;
    }
    std::ranges::sort(spent);
    const auto seen = std::ranges::count_if(list->children(), [](const auto& cell) { return cell->visible(); });
    std::printf("%d cells, %td drawn: median %.3f ms, slowest in a hundred %.3f ms, slowest %.3f ms; %zu of %d "
                "pictures allocate\n",
                CELLS, seen, spent[ROUNDS / 2], spent[ROUNDS * 99 / 100], spent.back(), allocating, ROUNDS);
}

}   // namespace
}   // namespace zenka

int main() { zenka::measure(); }
