// What reading costs, beside a loop that only adds up the same bytes.
#include "runtime/files/amf3.h"
#include "runtime/files/file.h"
#include "runtime/files/json.h"
#include "runtime/files/table.h"

#include <benchmark/benchmark.h>

namespace zenka {
namespace {

// A login reply of 100 kB: the player, a full bag, heroes with their gear.
std::string loginReply() {
    const Value items = Value::List(), heroes = Value::List();
    for (int i = 0; i < 470; ++i)
        items.add({{"userPackageId", 5100000 + i},
                   {"itemId", std::to_string(1900000 + i)},
                   {"itemCount", i % 99},
                   {"itemType", 7},
                   {"isNew", false},
                   {"expireTime", 0}});
    for (int i = 0; i < 160; ++i)
        heroes.add({{"userHeroId", std::to_string(880000 + i)},
                    {"heroId", 1001 + i},
                    {"heroName", "灯人阿桐"},
                    {"level", 45},
                    {"starLevel", 3},
                    {"exp", 120345.5},
                    {"strength", 312},
                    {"agile", 410},
                    {"wisdom", 95},
                    {"physique", 260},
                    {"equipments", Value::List{5100001 + i, 5100002 + i, 5100003 + i}},
                    {"skills", "1001,1002,1003"},
                    {"updateTime", "2026-12-23 07:35:54"},
                    {"sentence", "剑是借的，灯是传的，落单是自己种的。"}});
    return writeJson({{"s", "0"},
                      {"UserInfo", Value({{"userId", "10086"}, {"gold", 123456}, {"vip", 3}})},
                      {"packageList", items},
                      {"heroList", heroes}});
}

std::vector<std::pair<std::string, std::string>> tables() {
    std::vector<std::pair<std::string, std::string>> tables;
    for (const auto& file : std::filesystem::directory_iterator(ASSETS "/tables")) {
        if (file.path().extension() != ".csv") continue;
        std::string csv = readFile(file).value();
        for (std::size_t at = 0; (at = csv.find('\n', at)) != csv.npos; at += 2) csv.insert(at, 1, '\r');
        tables.emplace_back(file.path().stem(), csv);
    }
    return tables;
}

void measure(benchmark::State& state, std::size_t bytes, auto read) {
    for (auto _ : state) read();
    state.SetBytesProcessed(static_cast<std::int64_t>(bytes) * state.iterations());
}

unsigned touch(std::string_view bytes) {
    unsigned sum = 0;
    for (const char byte : bytes) sum += static_cast<unsigned char>(byte);
    return sum;
}

void replyTouched(benchmark::State& state) {
    const std::string text = loginReply();
    measure(state, text.size(), [&] { benchmark::DoNotOptimize(touch(text)); });
}
BENCHMARK(replyTouched);

void replyRead(benchmark::State& state) {
    const std::string text = loginReply();
    measure(state, text.size(), [&] { benchmark::DoNotOptimize(readJson(text)); });
}
BENCHMARK(replyRead);

void replyWritten(benchmark::State& state) {
    const Value reply = readJson(loginReply());
    measure(state, writeJson(reply).size(), [&] { benchmark::DoNotOptimize(writeJson(reply)); });
}
BENCHMARK(replyWritten);

void replyReadFromAmf3(benchmark::State& state) {
    const std::string bytes = writeAmf3(readJson(loginReply()));
    measure(state, bytes.size(), [&] { benchmark::DoNotOptimize(readAmf3(bytes)); });
}
BENCHMARK(replyReadFromAmf3);

std::size_t sizeOf(const auto& all) {
    std::size_t size = 0;
    for (const auto& [name, csv] : all) size += csv.size();
    return size;
}

void tablesTouched(benchmark::State& state) {
    const auto all = tables();
    measure(state, sizeOf(all), [&] {
        for (const auto& [name, csv] : all) benchmark::DoNotOptimize(touch(csv));
    });
}
BENCHMARK(tablesTouched);

void tablesSplit(benchmark::State& state) {
    const auto all = tables();
    measure(state, sizeOf(all), [&] {
        for (const auto& [name, csv] : all) benchmark::DoNotOptimize(Table(name, csv).size());
    });
}
BENCHMARK(tablesSplit);

// Has a field for most columns of most tables, numbers and texts mixed.
class AnyRow : public Record {
public:
    int type = 0, id = 0, level = 0, need_level = 0, item_type = 0, item_price = 0, z_price = 0, quality_colour = 0;
    int strength = 0, agile = 0, wisdom = 0, brave = 0, physique = 0, attack = 0, defense = 0, life = 0, hit = 0,
        crit = 0;
    int slay = 0, armor = 0, m_defense = 0, dodge = 0, toughness = 0, parry = 0, equipment_type = 0,
        equipment_level = 0;
    int uplevel_money = 0, upstage_money = 0, attack_speed = 0, attack_range = 0, move_speed = 0, stage_count = 0;
    double strength_grow = 0, agile_grow = 0, wisdom_grow = 0, brave_grow = 0, physique_grow = 0;
    std::string item_id, item_name, item_des, item_pic, hero_id, hero_name, remark, uplevel_id, upstage_id, jump_guide,
        ps;
    FIELDS(AnyRow, Record, type, id, level, need_level, item_type, item_price, z_price, quality_colour, strength, agile,
           wisdom, brave, physique, attack, defense, life, hit, crit, slay, armor, m_defense, dodge, toughness, parry,
           equipment_type, equipment_level, uplevel_money, upstage_money, attack_speed, attack_range, move_speed,
           stage_count, strength_grow, agile_grow, wisdom_grow, brave_grow, physique_grow, item_id, item_name, item_des,
           item_pic, hero_id, hero_name, remark, uplevel_id, upstage_id, jump_guide, ps)
};
void tablesToRecords(benchmark::State& state) {
    const auto all = tables();
    measure(state, sizeOf(all), [&] {
        for (const auto& [name, csv] : all) benchmark::DoNotOptimize(readTable<AnyRow>(Table(name, csv)));
        freeReleased();
    });
}
BENCHMARK(tablesToRecords);

void tablesToMaps(benchmark::State& state) {
    const auto all = tables();
    measure(state, sizeOf(all), [&] {
        for (const auto& [name, csv] : all) {
            const Table table(name, csv);
            for (std::size_t i = 0; i < table.size(); ++i) benchmark::DoNotOptimize(table.raw(i));
        }
    });
}
BENCHMARK(tablesToMaps);

}   // namespace
}   // namespace zenka

BENCHMARK_MAIN();
