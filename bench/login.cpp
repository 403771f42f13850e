// What the game login costs: from the last byte of the reply to the filled models. The player has 60 heroes and a bag of
// 500 records.
#include "game/common/initevent.h"
#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/common/zenkastage.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/resources/resourcefacade.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/shell/zenkacontext.h"
#include "game/ui/apps.h"
#include "game/ui/screendriver.h"
#include "runtime/device/program.h"
#include "runtime/device/settings.h"
#include "runtime/files/file.h"
#include "runtime/files/json.h"
#include "tests/support/gamefonts.h"
#include "tests/support/server.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>

using namespace zenka;

namespace {

constexpr int HEROES = 60, ITEMS = 500;

// The reply that the tests read, with more heroes and a full bag.
std::string player() {
    const Value reply = readJson(*readFile(ASSETS "/../tests/game/shell/login.json"));
    Value::List heroes, bag;
    for (int i = 0; i < HEROES; ++i)
        heroes.push_back({{"id", 100 + i},
                          {"heroId", 1 + i % 40},
                          {"starLevel", i % 5},
                          {"exp", 100 + i},
                          {"level", 20 + i % 20},
                          {"fieldNum", i < 8 ? i + 1 : 0},
                          {"trainProperty", "20,30,40,50,60"}});
    for (int i = 0; i < ITEMS; ++i)
        bag.push_back(i % 2 ? Value{{"userPackageId", 1000 + i},
                                    {"itemId", 2110502},
                                    {"itemType", 1},
                                    {"itemCount", 1},
                                    {"userHeroId", i < 60 ? 100 + i : -1},
                                    {"ps", {{"1002", ""}, {"1003", 2}}}}
                            : Value{{"userPackageId", 1000 + i},
                                    {"itemId", 1120000 + i},
                                    {"itemType", 4},
                                    {"itemCount", 1 + i},
                                    {"userHeroId", -1}});
    reply.set("HeroList", heroes);
    reply.set("UserPackageItemList", bag);
    return writeJson(reply);
}

class Arrival : public Object {
public:
    explicit Arrival(Object* everywhere) { listen(everywhere, InitEvent::INIT_LOGIN_OK, &Arrival::come); }
    std::optional<std::chrono::steady_clock::time_point> in;   // all models are filled

private:
    void come() { in = std::chrono::steady_clock::now(); }
};

void fillingTheModels(benchmark::State& state) {
    const std::string reply = player();
    Server server;
    server.serve([&](const Server::Request& request) {
        return Server::Reply{request.path.find("userLogin") != std::string::npos ? reply : R"({"s": "0"})"};
    });
    readSettings(ASSETS "/");
    for (auto _ : state) {
        SYS::SERVER_HEAD = server.url("/");
        const auto device = make<Program>(make<MainLoop>(), Program::SILENT);
        device->dataFolder = std::filesystem::temp_directory_path().string() + "/";
        MainLoop& loop = *device->loop;
        for (const char* name : {"language", "sound"}) {
            ResourceMap::getInstance()->addResourceVO(name, "txt", ASSETS "/texts/shell.xml");
            ResourceLoadHelper::loadByName(name);
            while (!ResourceFacade::getData(name)) loop.answers->deliver(0.001), loop.turn();
        }
        ZenkaTextureManager::getInstance()->cacheTextureByNameAndAltas(
            "base_ui_gpu", make<Atlas>("<TextureAtlas><SubTexture name='RemoteLoadingMC0000' x='0' y='0' width='9' "
                                       "height='9'/></TextureAtlas>",
                                       [](int) { return make<Page>(16, 16); }));
        ZenkaStage* const stage = loop.game->addChild(make<ZenkaStage>());
        stage->initScale();
        Core::setStage(stage);
        SYS::STAGE = stage, SYS::OSTAGE = loop.overlay;
        SYS::apps = stage->addChild(make<Apps>());
        ScreenDriver::getInstance()->init(loop.game);

        const auto context = make<ZenkaContext>(stage);
        const auto arrival = make<Arrival>(context->everywhere);
        double seconds = 0;
        while (!arrival->in) {   // a turn begins with what has arrived, so the last one counts
            const auto begin = std::chrono::steady_clock::now();
            loop.turn();
            if (arrival->in) seconds = std::chrono::duration<double>(*arrival->in - begin).count();
        }
        state.SetIterationTime(seconds);
        if (context->get<HeroModel>()->starArr().size() != HEROES ||
            BackpackModel::getBagItemCount("1120498") != ITEMS - 1)
            return state.SkipWithError("the models are not filled");
        context->dispose(), loop.game->dispose(), loop.overlay->dispose();
    }
    state.counters["KB"] = static_cast<double>(reply.size()) / 1024;
}

BENCHMARK(fillingTheModels)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(10);

}   // namespace

BENCHMARK_MAIN();
