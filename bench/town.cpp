// What the town costs while nobody touches it: the processor's time for a second of 60 pictures, up to the finished quads.
// How they are rasterised is the device's affair. "bench-town textures" takes only the town's pictures to the GPU and says
// what memory that takes; what the client has above it is the game's own. Needs the built resources:
// ninja -C build/play assets
#include "game/common/sys.h"
#include "game/common/zenkastage.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/town/maingroundview.h"
#include "runtime/device/program.h"
#include "runtime/files/file.h"
#include "runtime/render/texture_file.h"
#include "tests/support/allocations.h"
#include "tests/support/gamefonts.h"
#include "tests/support/screen.h"

#include <cstdio>
#include <ctime>
#include <fstream>
#include <malloc.h>

namespace zenka {
namespace {

constexpr int RATE = 60, SECONDS = 120;

void readAtlas(const std::string& name) {
    const std::string file = std::string(RESOURCES) + "image/texture/" + name;
    const auto list = readFile(file + ".xml");
    if (!list) throw std::runtime_error(file + ".xml is missing");
    const auto page = make<Page>(1024, 1024);   // nothing is rasterised here
    ZenkaTextureManager::getInstance()->cacheTextureByNameAndAltas(name, make<Atlas>(*list, [&](int) { return page; }));
}

constexpr const char* ATLASES[] = {"base_ui_gpu", "base_ui2_gpu", "base_ui3_gpu", "base_backImage_gpu",
                                   "base_backImage2_gpu"};

void uploadAlone() {
    mallopt(M_ARENA_MAX, 1), mallopt(M_MMAP_THRESHOLD, 256 * 1024);   // as the launcher does
    Screen screen;
    std::vector<Ref<Page>> kept;
    for (const char* name : ATLASES) {
        const auto bytes = readFile(std::string(RESOURCES) + "image/texture/" + name + ".atf").value();
        for (const Ref<Page>& page : TextureFile(std::make_shared<const std::string>(bytes)).pages())
            screen.renderer->upload(*kept.emplace_back(page));
    }
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmRSS")) std::printf("%zu pages on the GPU: %s\n", kept.size(), line.c_str());
}

double processorTime() { return static_cast<double>(std::clock()) / CLOCKS_PER_SEC; }

void measure() {
    const auto times = make<HandTimes>(make<Answers>());
    const auto loop = make<MainLoop>(make<Answers>(), times);
    const auto program = make<Program>(loop, Program::SILENT);
    const auto root = loop->game->addChild(make<ZenkaStage>());
    root->initScale();
    Core::setStage(root);
    SYS::STAGE = root;
    for (const char* name : ATLASES) readAtlas(name);
    root->addChild(make<MainGroundView>());

    const auto picture = [&] { times->turn(1.0 / RATE), loop->turn(), loop->game->draw(); };
    for (int i = 0; i < 2 * RATE; ++i) picture();
    const std::size_t before = allocations;
    const double start = processorTime();
    for (int i = 0; i < SECONDS * RATE; ++i) picture();
    const double share = (processorTime() - start) / SECONDS;
    std::printf("the standing town: %.2f %% of one core at %d pictures a second, %.1f allocations a second\n",
                share * 100, RATE, static_cast<double>(allocations - before) / SECONDS);
    loop->game->dispose();
}

}   // namespace
}   // namespace zenka

int main(int count, char**) { count > 1 ? zenka::uploadAlone() : zenka::measure(); }
