// What the main screen asks again and again, and what each reward costs.
#include "game/common/timemanager.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/tables/shops.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/module/module.h"

#include <benchmark/benchmark.h>

namespace zenka {
namespace {

class NoServer : public Model, public IRemote {
    void load(std::string_view, Value, Callback<const Value&>, const CallOptions&) override {}
};

// 60 heroes, each with six gilded pieces and a gem in each, and souls of 54 levels; the bag holds 500 things.
struct Account {
    static constexpr int HEROES = 60, SLOTS = 6, THINGS = 500, SOULS = 54;

    Account() {
        StaticInfoManager& tables = *StaticInfoManager::getInstance();
        row(tables.heroInfoDic, 1001, {{"hero_id", 1001}, {"strength", 10}, {"strength_grow", 2.5}, {"agile", 10}});
        row(tables.expInfoDic, 1, {{"level", 1}, {"hero_exp", 100}});
        row(tables.equipStarLevelInfoDic, 3, {{"star_level", 3}, {"strength_rate", 15}});
        row(tables.gemStaticInfoDic, 1140001, {{"item_id", "1140001"}, {"strength", 7}});
        for (int slot = 1; slot <= SLOTS; ++slot)
            row(tables.equipStaticInfoDic, 2100 + slot, {{"equipment_type", slot}, {"strength", 105}});
        for (int level = 1; level <= SOULS; ++level)
            row(tables.fightSoulInfoDic, level, {{"soul_level", level}, {"strength", 1}});

        root->map<TimeManager>();
        root->map<UserModel>();
        root->map<HeroModel>();
        root->map<BackpackModel>();
        root->map<IRemote, NoServer>();
        heroes = root->get<HeroModel>();
        bag = root->get<BackpackModel>();

        Value::List team, things;
        for (int hero = 1; hero <= HEROES; ++hero) {
            team.push_back({{"id", hero}, {"heroId", 1001}, {"level", 1}, {"fieldNum", hero}, {"soulLevel", SOULS}});
            for (int slot = 1; slot <= SLOTS; ++slot)
                things.push_back({{"userPackageId", hero * 10 + slot},
                                  {"itemId", 2100 + slot},
                                  {"itemType", 1},
                                  {"userHeroId", hero},
                                  {"ps", {{"1002", "1,1140001"}, {"1003", 3}}}});
        }
        for (int i = static_cast<int>(things.size()); i < THINGS; ++i)
            things.push_back(
                {{"userPackageId", 10000 + i}, {"itemId", 1120000 + i}, {"itemType", 4}, {"itemCount", 1}});
        heroes->updateHeroData(team);
        bag->updateDataToVo(things);
    }
    ~Account() {
        root->dispose(), stage->dispose();
        root = nullptr, stage = nullptr;
        freeReleased();
    }

    template <class R> static void row(StaticInfoManager::Rows<R>& table, int key, const Value& values) {
        const auto row = make<R>();
        row->fill(values);
        table.put(key, row);
    }

    Ref<Stage> stage = make<Stage>();
    Ref<Context> root = make<Context>(stage.get());
    HeroModel* heroes;
    BackpackModel* bag;
};

void fightValueOf60Heroes(benchmark::State& state) {
    const Account account;
    for (auto _ : state) benchmark::DoNotOptimize(account.heroes->getDefenceValue());
}
BENCHMARK(fightValueOf60Heroes)->Unit(benchmark::kMicrosecond);

void rewardIntoABagOf500(benchmark::State& state) {
    const Account account;
    const Value reward(Value::List{{{"userPackageId", 1}, {"itemId", 1120499}, {"itemType", 4}, {"itemCount", 1}}});
    for (auto _ : state) account.bag->autoInsert(reward);
}
BENCHMARK(rewardIntoABagOf500)->Unit(benchmark::kMicrosecond);

}   // namespace
}   // namespace zenka

BENCHMARK_MAIN();
