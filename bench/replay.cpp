// What a replayed fight costs: sixteen heroes stand, and somebody strikes every 0.4 seconds. The processor's time for a
// picture, up to the finished quads. Needs the built resources: ninja -C build/play assets
#include "game/common/battletomoduleevent.h"
#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/common/zenkastage.h"
#include "game/replay/zenkabattlepvp.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/tables/staticinfomanager.h"
#include "game/tables/steps.h"
#include "runtime/device/program.h"
#include "runtime/files/file.h"
#include "tests/support/gamefonts.h"

#include <algorithm>
#include <cstdio>
#include <ctime>

namespace zenka {
namespace {

constexpr int RATE = 60, SECONDS = 60, PLACES = 8;

Value side(int type, int firstHero) {
    Value::List places;
    for (int place = 1; place <= PLACES; ++place)
        places.push_back({{"posID", place},
                          {"hInfo",
                           {{"heroID", firstHero + place},
                            {"heroName", "英雄"},
                            {"level", 60},
                            {"hp", 1'000'000},
                            {"heroType", place % 6 + 1}}}});
    return {{"type", type}, {"userName", "玩家"}, {"fightValue", 66903}, {"hList", places}};
}

Value fight() {
    Value::List attacks;
    for (int i = 0; i < 4 * SECONDS; ++i) {
        const int attacker = i % 2 + 1, place = i / 2 % PLACES + 1;
        const Value hit{{"posID", place},
                        {"type", 3 - attacker},
                        {"accInfo", {{"addHP", -123 - i}, {"hp", 1}, {"isCrit", i % 7 == 0}, {"isMiss", i % 9 == 0}}}};
        attacks.push_back(
            {{"attTime", i * 0.4},
             {"attInfo", {{"attPosID", place}, {"type", attacker}, {"attPoint", i % 4 * 25}, {"isBound", i % 5 == 0}}},
             {"accept", Value::List{Value{{"tnum", 1}, {"targets", Value::List{hit}}}}}});
    }
    return {{"roundInfo", {{"steps", attacks.size()}, {"roundList", attacks}}},
            {"info", {{"pvp1", side(1, 0)}, {"pvp2", side(2, PLACES)}}}};
}

// What the shell does with a replay.
class Shell : public Object {
public:
    explicit Shell(Display* stage) : context_(make<Context>(stage)) {
        const auto replay = make<replay::ZenkaBattlePVP>();
        listen(replay, BattlePVPToModuleEvent::BATTLEPVPFIELDCREATOVER, &Shell::onField);
        stage->addChild(replay);
    }

private:
    void onField() { context_->everywhere->raise(BattlePVPToModuleEvent::ENTERTOBATTLEPVPFIELD, fight()); }
    const Ref<Context> context_;
};

void measure() {
    const auto answers = make<Answers>();
    const auto times = make<HandTimes>(answers);
    const auto loop = make<MainLoop>(answers, times);
    const auto program = make<Program>(loop, Sounds::Device::SILENT);
    for (const TableStep& step : tableSteps()) step.compiled(step.file, *StaticInfoManager::getInstance());
    ZenkaConfig::getInstance()->resourcePath = RESOURCES;
    const auto root = loop->game->addChild(make<ZenkaStage>());
    root->initScale();
    Core::setStage(root);
    SYS::STAGE = root, SYS::OSTAGE = loop->overlay;
    for (const char* name : {"base_ui_gpu", "base_ui2_gpu", "ui_fight_pvp_gpu"}) {
        const auto page = make<Page>(4096, 4096);   // nothing is rasterised here
        const std::string list = readFile(std::string(RESOURCES) + "image/texture/" + name + ".xml").value();
        ZenkaTextureManager::getInstance()->cacheTextureByNameAndAltas(name,
                                                                       make<Atlas>(list, [&](int) { return page; }));
    }
    const auto shell = make<Shell>(root);

    const auto picture = [&] {
        answers->deliver(answers->awaited() ? 0.001 : 0);
        times->turn(1.0 / RATE), loop->turn(), loop->game->draw();
    };
    for (int i = 0; i < 30 * RATE; ++i) picture();   // it loads and begins
    std::vector<double> spent;
    for (int i = 0; i < SECONDS * RATE; ++i) {
        const std::clock_t start = std::clock();
        picture();
        spent.push_back(static_cast<double>(std::clock() - start) * 1000 / CLOCKS_PER_SEC);
    }
    std::ranges::sort(spent);
    double sum = 0;
    for (const double each : spent) sum += each;
    std::printf("a replay with sixteen heroes: %.3f ms a picture, 99 %% of them within %.3f ms\n",
                sum / static_cast<double>(spent.size()), spent[spent.size() * 99 / 100]);
    loop->game->dispose();
}

}   // namespace
}   // namespace zenka

int main() { zenka::measure(); }
