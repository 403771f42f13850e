// The start-up's largest group, "base_1", loaded as the game does it, against just reading and unpacking the same files on
// as many cores. Meanwhile the main loop goes on, and its longest turn is told.
//     ninja -C build/play assets bench && build/play/bin/bench-resources
#include "game/common/zenkaconfig.h"
#include "game/resources/resourcefacade.h"
#include "game/resources/zenkaresourceconfigloadhelper.h"
#include "game/resources/zenkatexturemanager.h"
#include "runtime/device/program.h"
#include "runtime/files/file.h"
#include "runtime/files/xml.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <thread>

namespace zenka {
namespace {

double now() {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

class Done : public Object {
public:
    int times = 0;
    Callback<> call() { return bind(&Done::count); }

private:
    void count() { ++times; }
};

struct Loaded {
    double whole, longestTurn;
};

Loaded load(MainLoop* loop) {
    const auto done = make<Done>();
    const double start = now();
    double longest = 0;
    ResourceLoadHelper::loadByRelateObject("base_1", done->call());
    while (done->times == 0) {
        const double begin = now();
        loop->turn();
        longest = std::max(longest, now() - begin);
        std::this_thread::sleep_for(std::chrono::microseconds(500));   // the picture would be shown now
    }
    return {now() - start, longest};
}

double justRead(const ResourceVOList& records) {
    const double start = now();
    std::atomic<std::size_t> next = 0;
    std::vector<std::jthread> cores;
    for (unsigned i = 1; i < std::max(2u, std::thread::hardware_concurrency()); ++i)
        cores.emplace_back([&] {
            for (std::size_t at; (at = next++) < records.size();) {
                const auto bytes = std::make_shared<const std::string>(*readFile(records[at]->src));
                if (TextureFile::isOne(*bytes)) TextureFile{bytes};
            }
        });
    cores.clear();
    return now() - start;
}

double makeAtlases(const ResourceVOList& records) {
    const double start = now();
    for (const ResourceVO* record : records)
        if (record->name.ends_with("_p"))
            ZenkaTextureManager::getInstance()->getAtlasByName(record->name.substr(0, record->name.size() - 2));
    return now() - start;
}

void measure(const char* what, MainLoop* loop, const ResourceVOList& records) {
    std::vector<double> bare, whole, turns, atlases;
    for (int i = 0; i < 9; ++i) {
        bare.push_back(justRead(records));
        const auto [time, longestTurn] = load(loop);
        whole.push_back(time), turns.push_back(longestTurn);
        atlases.push_back(makeAtlases(records));
        ZenkaTextureManager::close();
        ResourceFacade::pool()->unload(records);
        loop->turn();
    }
    for (auto* const figures : {&bare, &whole, &turns, &atlases}) std::ranges::sort(*figures);
    const std::size_t middle = whole.size() / 2;
    std::printf(
        "%s: loaded in %.0f ms, just read in %.0f ms, that is %.2f times as long; longest turn %.1f ms, in all rounds "
        "%.1f ms; all atlases made in %.1f ms\n",
        what, whole[middle], bare[middle], whole[middle] / bare[middle], turns[middle], turns.back(), atlases[middle]);
}

void run() {
    const auto loop = make<MainLoop>();
    const auto device = make<Program>(loop, Program::SILENT);
    ZenkaConfig::getInstance()->resourcePath = RESOURCES;
    const auto list = readFile(RESOURCES "assets/asset_atf.xml");
    if (!list) return void(std::puts("make the resources first: ninja -C build/play assets"));
    const pugi::xml_document rows = readXml(*list);
    ZenkaResourceConfigLoadHelper::parseConfigAsset(rows.document_element());
    const auto records = ResourceFacade::map()->getResourceVOListByRelateObject("base_1");

    gpuReadsAstc = true;
    measure("The GPU reads compressed pictures", loop, records);
    gpuReadsAstc = false;
    measure("They are unpacked for it", loop, records);
}

}   // namespace
}   // namespace zenka

int main() { zenka::run(); }
