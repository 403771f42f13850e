// The first month of the game, played by a program (evening.h). Needs the built resources:
//     tools/prepare play bench-month assets
//     build/play/bin/bench-month                  thirty evenings of three players, in some minutes
//     build/play/bin/bench-month fights 60        how often each wave of the first 60 stages is won, with and without care
//     build/play/bin/bench-month measure 61 134   finds how strong the monsters of these stages may be, and writes
//                                                 strengths.csv; then run waves.py
#include "bench/evening.h"

#include <cstdio>
#include <fstream>
#include <numeric>
#include <sys/wait.h>

namespace zenka::server {

namespace {

// Each follows the main tasks, collects what waits for him, wears what he has, strengthens it and sets gems.
constexpr Habits PLAYERS[] = {
    // his heroes stand anywhere, and he remembers his skills when it is nearly too late
    {"careless", {.spare = 12, .casts = 1, .aims = battle::Aiming::LATE}, 1.5, 4, false},
    {"fair", {.spare = 2, .casts = 3, .aims = battle::Aiming::TAUGHT}, 2, 8, true},
    // each hero stands where he sees most of the road, and no skill waits
    {"good", {.spare = 0, .casts = 9, .aims = battle::Aiming::AT_MOST}, 2.5, 8, true},
};
constexpr int DAYS = 30, SHOWN[] = {1, 2, 4, 7, 10, 14, 18, 21, 25, 30};
constexpr double DAY = 24 * 3600, BEGIN = 1'767'225'600 + 11 * 3600;   // an evening in January

// Each job runs in a process of its own. What they have written, in their order.
template <class Job> std::vector<std::string> sideBySide(int jobs, Job job) {
    std::vector<int> ends;
    for (int i = 0; i < jobs; ++i) {
        int ways[2];
        if (pipe(ways) != 0) throw std::runtime_error("no pipe");
        if (fork() == 0) {
            dice().seed(static_cast<unsigned>(i) + 1);
            const std::string text = job(i);
            const bool told = write(ways[1], text.data(), text.size()) == std::ssize(text);
            _exit(told ? 0 : 1);
        }
        close(ways[1]);
        ends.push_back(ways[0]);
    }
    std::vector<std::string> texts;
    for (const int end : ends) {
        std::string& text = texts.emplace_back();
        char part[4096];
        for (ssize_t size; (size = read(end, part, sizeof part)) > 0;)
            text.append(part, static_cast<std::size_t>(size));
        close(end);
        if (text.empty()) throw std::runtime_error("a process has said nothing");
    }
    return texts;
}

// The most evenings that something has taken, and what it was.
struct Longest {
    std::string what = "nothing";
    int evenings = 0;

    void look(const std::string& thing, int took) {
        if (took > evenings) what = thing, evenings = took;
    }
};

// In hundredths, the most first
std::string sharesOf(const std::map<std::string, double>& spent) {
    std::vector<std::pair<double, std::string>> uses;
    double all = 0;
    for (const auto& [command, gold] : spent) uses.emplace_back(gold, command), all += gold;
    std::ranges::sort(uses, std::greater());
    std::string text;
    for (const auto& [gold, command] : uses)
        if (const int share = static_cast<int>(std::lround(100 * gold / all)); share > 0)
            text += (text.empty() ? "" : ", ") + command + " " + std::to_string(share);
    return text;
}

std::string month(const Habits& habits) {
    Somebody player(habits, BEGIN);
    std::string text =
        std::string("\n") + habits.name +
        "\n| day | level | stage | equipment step | gold left | main task |\n|---|---|---|---|---|---|\n";
    Longest task, stage;
    std::string current;
    int since = 1, before = 0, met = 1;
    for (int day = 1; day <= DAYS; ++day) {
        player.now = BEGIN + (day - 1) * DAY;
        player.meets = [&](int map) {
            if (map != before) before = map, met = day;
            stage.look("stage " + std::to_string(map), day - met + 1);
        };
        player.evening();
        if (const std::string now = player.mainTask(); now != current) current = now, since = day;
        task.look(row("s_task", {{"task_id", current}})["task_name"].asText(), day - since);
        std::fprintf(stderr, "%s, day %d: level %d, stage %d\n", habits.name, day, player.level(), player.stage());
        if (std::ranges::count(SHOWN, day) == 0) continue;
        char line[200];
        std::snprintf(line, sizeof line, "| %d | %d | %d | %.0f | %.0f | %d |\n", day, player.level(), player.stage(),
                      player.step(), player.gold(), std::atoi(current.c_str()) % 1000);
        text += line;
    }
    return text + "Longest before a main task: " + task.what + ", " + std::to_string(task.evenings) +
           " evenings; before a stage: " + stage.what + ", " + std::to_string(stage.evenings) +
           "\nOf his gold, in hundredths: " + sharesOf(player.spent) +
           "\nFullest bag: " + std::to_string(player.fullestBag) + " cells\n";
}

// ---- Whether the fights need him: each stage with what a fair player owns when he first gets there

struct Way {
    const char* name;
    battle::Hand hand;
};
constexpr Way WAYS[] = {
    {"worst places, no skills", {.spare = 0, .casts = 0, .aims = battle::Aiming::LATE, .worst = true}},
    {"anywhere, no skills", {.spare = 99, .casts = 0, .aims = battle::Aiming::LATE}},
    {"anywhere, skills at random", {.spare = 99, .casts = 99, .aims = battle::Aiming::AT_RANDOM}},
    {"as taught", {.spare = 2, .casts = 99, .aims = battle::Aiming::TAUGHT}},
};
constexpr int FAIR_PLAYERS = 5, TRIES = 2;   // of each at each wave

// Lines of map, way, wave and lives left
std::string fightAll(int last) {
    Somebody player(PLAYERS[1], BEGIN);
    std::string text;
    int met = 0;
    player.meets = [&](int map) {
        if (map <= met || map > last) return;
        met = map;
        const int waves = row("mapDataConfig", {{"configId", map}})["lastWaveConfigId"].asInt();
        for (std::size_t way = 0; way < std::size(WAYS); ++way) {
            battle::Fight field(map, player.state, WAYS[way].hand);
            for (int i = 0; i < TRIES * waves; ++i) {
                const int wave = i % waves + 1, left = field.fight(wave, static_cast<unsigned>(dice()())).left;
                for (const int each : {map, static_cast<int>(way), wave, left}) text += std::to_string(each) + " ";
            }
        }
    };
    for (int day = 0; day < DAYS && met < last; ++day) {
        player.now = BEGIN + day * DAY;
        player.evening();
        std::fprintf(stderr, "fought up to stage %d\n", met);
    }
    return text;
}

void showFights(int last) {
    std::map<int, std::map<int, std::map<int, std::vector<int>>>> all;   // lives left, by map, way and wave
    for (const std::string& text : sideBySide(FAIR_PLAYERS, [=](int) { return fightAll(last); })) {
        std::istringstream numbers(text);
        for (int map, way, wave, left; numbers >> map >> way >> wave >> left;) all[map][way][wave].push_back(left);
    }
    std::printf("Of ten tries, wave by wave; lives left\n| stage |");
    for (const Way& way : WAYS) std::printf(" %s |", way.name);
    std::printf("\n|---|---|---|---|---|\n");
    for (const auto& [map, ways] : all) {
        std::printf("| %d |", map);
        for (const auto& [way, waves] : ways) {
            double lives = 0, tries = 0;
            for (const auto& [wave, left] : waves) {
                std::printf(" %td", std::ranges::count_if(left, [](int lives) { return lives > 0; }));
                lives += std::accumulate(left.begin(), left.end(), 0), tries += static_cast<double>(left.size());
            }
            std::printf("; %.1f |", lives / tries);
        }
        std::printf("\n");
    }
}

// ---- How strong monsters may be: whoever has won all battles until then, and owns what they have brought, wins so many
// of a hundred waves.

constexpr int FIGHTS = 16, AROUND = 8;
constexpr double COMMON = 0.8, LAST_OF_A_POINT = 0.65, BOSS = 0.6;

double goalOf(int map) {
    if (row("mapDataConfig", {{"configId", map}})["hpMax"] == 1) return BOSS;
    return (map - 7) % 4 == 2 ? LAST_OF_A_POINT : COMMON;
}

// Whoever has lost some evenings is so much weaker. After the first days it takes a good player to win all at once.
double behind(int map) { return std::max(0.1, 0.2 - 0.01 * (map - 29)); }

// Up after a victory, down after a defeat, by less each time.
double measure(int map, const Value& player) {
    const int waves = row("mapDataConfig", {{"configId", map}})["lastWaveConfigId"].asInt();
    battle::Fight field(map, player, PLAYERS[1].hand);
    double strength = 0;
    for (int i = 0; i < FIGHTS; ++i) {
        const bool won = field.fight(i % waves + 1, static_cast<unsigned>(dice()()), std::exp(strength)).left > 0;
        strength += (won ? 1 - goalOf(map) : -goalOf(map)) * 0.6 / (1 + 0.3 * i);
    }
    return strength;
}

// Lines of map and strength, for a player of this process's chance. He grows by leaps, with each place in the line-up: so
// he also looks at stages behind him and ahead.
std::string measureAll(int from, int to) {
    constexpr Habits LUCKY{"lucky", {.spare = 0, .casts = ALWAYS_WINS, .aims = battle::Aiming::AT_MOST}, 2, 1, true};
    Somebody player(LUCKY, BEGIN);
    std::string text;
    int last = from - 1;
    player.meets = [&](int map) {
        if (map <= last || map > to) return;
        last = map;
        for (const int seen : {map - AROUND, map, map + AROUND})
            if (seen >= from && seen <= to)
                text += std::to_string(seen) + " " + std::to_string(measure(seen, player.state)) + "\n";
    };
    for (int day = 0; day < 2 * DAYS && player.stage() < to; ++day) {
        player.now = BEGIN + day * DAY;
        player.evening();
        std::fprintf(stderr, "measured up to stage %d\n", last);
    }
    return text;
}

void writeStrengths(int from, int to) {
    constexpr const char* FILE = ASSETS "/tables/rules/strengths.csv";
    std::map<int, double> strengths;
    std::istringstream known(*readFile(FILE));
    std::string head;
    std::getline(known, head);
    char comma;
    for (int map = 0; known >> map >> comma;) known >> strengths[map];
    std::map<int, std::vector<double>> found;
    for (const std::string& text : sideBySide(std::size(PLAYERS), [=](int) { return measureAll(from, to); })) {
        std::istringstream lines(text);
        double more;
        for (int map = 0; lines >> map >> more;) found[map].push_back(more);
    }
    for (const auto& [map, all] : found)
        strengths[map] *= std::exp(std::accumulate(all.begin(), all.end(), 0.0) / std::ssize(all) - behind(map));
    std::ofstream file(FILE);
    file << head << "\n";
    for (const auto& [map, strength] : strengths) {
        char line[40];
        std::snprintf(line, sizeof line, "%d,%.3f\n", map, strength);
        file << line;
    }
}

}   // namespace

}   // namespace zenka::server

int main(int count, char** words) {
    using namespace zenka::server;
    readTablesFrom(ASSETS "/tables/");
    zenka::battle::plainArt();
    if (count == 4 && std::string_view(words[1]) == "measure")
        return writeStrengths(std::atoi(words[2]), std::atoi(words[3])), 0;
    if (count == 3 && std::string_view(words[1]) == "fights") return showFights(std::atoi(words[2])), 0;
    for (const std::string& text : sideBySide(std::size(PLAYERS), [](int i) { return month(PLAYERS[i]); }))
        std::fputs(text.c_str(), stdout);
}
