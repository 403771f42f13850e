// The first month of the game, played by a program (evening.h). Needs the built resources:
//     tools/prepare play bench-month assets
//     build/play/bin/bench-month                  thirty evenings of three players, in some minutes
//     build/play/bin/bench-month fights 134 10    ten fair players until they have won all stages: the fights that each has
//                                                 lost, and how often each wave is won with and without care
//     build/play/bin/bench-month measure 61 134   finds how strong the monsters of these stages may be, and writes
//                                                 strengths.csv; then run waves.py
//     build/play/bin/bench-month even 51 134      makes none of them much harder than its neighbours, and writes it, too
// One more number at the end has others play: bench-month month 7, bench-month fights 134 10 7.
#include "bench/evening.h"

#include <cstdio>
#include <fstream>
#include <numeric>
#include <sys/wait.h>

namespace zenka::server {

namespace {

// Each follows the main tasks, collects what waits for him, wears what he has, strengthens it and sets gems, trains heroes
// and lights stars.
constexpr Habits PLAYERS[] = {
    // his heroes stand anywhere, and he remembers his skills when it is nearly too late
    {"careless", {.spare = 12, .casts = 1, .aims = battle::Aiming::LATE}, 1.5, 4, false},
    {"fair", {.spare = 2, .casts = 3, .aims = battle::Aiming::TAUGHT}, 2, 8, true},
    // each hero stands where he sees most of the road, and no skill waits
    {"good", {.spare = 0, .casts = 9, .aims = battle::Aiming::AT_MOST}, 2.5, 8, true},
};
constexpr const Habits& FAIR = PLAYERS[1];
constexpr int DAYS = 30, SHOWN[] = {1, 2, 4, 7, 10, 14, 18, 21, 25, 30};
constexpr int MOST_DAYS = 120;   // for whoever goes on until he has won everything
constexpr int HEAP = 10;         // fights that are lost before one stage
constexpr double DAY = 24 * 3600, BEGIN = 1'767'225'600 + 11 * 3600;   // an evening in January

unsigned firstSeed = 1;   // of the players; each has a chance of his own

// Each job runs in a process of its own, some at once. What they have written, in their order.
template <class Job> std::vector<std::string> sideBySide(int jobs, Job job) {
    constexpr int AT_ONCE = 5;
    std::vector<int> ends;
    const auto begin = [&] {
        const int i = static_cast<int>(ends.size());
        int ways[2];
        if (pipe(ways) != 0) throw std::runtime_error("no pipe");
        if (fork() == 0) {
            dice().seed(firstSeed + static_cast<unsigned>(i));
            const std::string text = job(i);
            const bool told = write(ways[1], text.data(), text.size()) == std::ssize(text);
            _exit(told ? 0 : 1);
        }
        close(ways[1]);
        ends.push_back(ways[0]);
    };
    std::vector<std::string> texts;
    for (int i = 0; i < jobs; ++i) {
        while (std::ssize(ends) < std::min(jobs, i + AT_ONCE)) begin();
        std::string& text = texts.emplace_back();
        char part[4096];
        for (ssize_t size; (size = read(ends[static_cast<std::size_t>(i)], part, sizeof part)) > 0;)
            text.append(part, static_cast<std::size_t>(size));
        close(ends[static_cast<std::size_t>(i)]);
        wait(nullptr);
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

// His evenings, one a day, and the stage before which he stood longest.
class Road {
public:
    explicit Road(const Habits& habits) : player(habits, BEGIN) {
        player.meets = [this](int map) {
            if (map != before_) before_ = map, met_ = day;
            stage.look("stage " + std::to_string(map), day - met_ + 1);
        };
    }
    void evening() {
        player.now = BEGIN + day++ * DAY;
        player.evening();
    }

    Somebody player;
    int day = 0;
    Longest stage;

private:
    int before_ = 0, met_ = 1;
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
    Road road(habits);
    Somebody& player = road.player;
    std::string text =
        std::string("\n") + habits.name +
        "\n| day | level | stage | equipment step | gold left | main task |\n|---|---|---|---|---|---|\n";
    Longest task;
    std::string current;
    for (int since = 1, day = 1; day <= DAYS; ++day) {
        road.evening();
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
           " evenings; before a stage: " + road.stage.what + ", " + std::to_string(road.stage.evenings) +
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
    {"where the road bends, no skills", {.spare = 0, .casts = 0, .aims = battle::Aiming::LATE}},
    {"anywhere, skills at random", {.spare = 99, .casts = 99, .aims = battle::Aiming::AT_RANDOM}},
    {"as taught", {.spare = 2, .casts = 99, .aims = battle::Aiming::TAUGHT}},
};

int wavesOf(int map) { return row("mapDataConfig", {{"configId", map}})["lastWaveConfigId"].asInt(); }

// How he has fared on his way, and lines of map, way, wave and lives left: he tries each wave once in each way.
std::string fightAll(int last) {
    Road road(FAIR);
    std::string tried;
    int met = 0;
    road.player.meets = [&, look = road.player.meets](int map) {
        look(map);
        if (map <= met || map > last) return;
        met = map;
        for (std::size_t way = 0; way < std::size(WAYS); ++way) {
            battle::Fight field(map, road.player.state, WAYS[way].hand);
            for (int wave = 1; wave <= wavesOf(map); ++wave) {
                const int left = field.fight(wave, static_cast<unsigned>(dice()())).left;
                for (const int each : {map, static_cast<int>(way), wave, left}) tried += std::to_string(each) + " ";
            }
        }
    };
    while (road.player.stage() < last && road.day < MOST_DAYS) {
        road.evening();
        std::fprintf(stderr, "day %d: fought up to stage %d\n", road.day, met);
    }
    int all = 0, heaps = 0;
    std::pair<int, int> most;
    for (const auto& [map, lost] : road.player.lost)
        all += lost, heaps += lost >= HEAP, most = std::max(most, {lost, map});
    char line[200];
    std::snprintf(line, sizeof line, "| %d | %d | %d | %d, stage %d | %d, %s |\n", road.day, all, heaps, most.first,
                  most.second, road.stage.evenings, road.stage.what.c_str());
    return line + tried;
}

void showFights(int last, int players) {
    std::printf("| evenings | lost fights | stages with %d or more | most | longest stop, evenings |\n"
                "|---|---|---|---|---|\n",
                HEAP);
    std::map<int, std::map<int, std::map<int, std::vector<int>>>> all;   // lives left, by map, way and wave
    for (const std::string& text : sideBySide(players, [=](int) { return fightAll(last); })) {
        std::istringstream lines(text);
        std::string own;
        std::getline(lines, own);
        std::printf("%s\n", own.c_str());
        for (int map, way, wave, left; lines >> map >> way >> wave >> left;) all[map][way][wave].push_back(left);
    }

    std::string heads, rule = "|---|";
    for (const Way& way : WAYS) heads += std::string(" ") + way.name + " |", rule += "---|";
    std::printf("\nEach of them tried each wave once: how many won, wave by wave; lives left\n| stage |%s\n%s\n",
                heads.c_str(), rule.c_str());
    std::map<int, std::map<int, std::pair<double, int>>> tens;   // passed at the first try, and stages, by way
    for (const auto& [map, ways] : all) {
        std::printf("| %d |", map);
        for (const auto& [way, waves] : ways) {
            double lives = 0, tries = 0, passed = 1;
            for (const auto& [wave, left] : waves) {
                const auto won = std::ranges::count_if(left, [](int lives) { return lives > 0; });
                std::printf(" %td", won);
                passed *= static_cast<double>(won) / static_cast<double>(left.size());
                lives += std::accumulate(left.begin(), left.end(), 0), tries += static_cast<double>(left.size());
            }
            std::printf("; %.1f |", lives / tries);
            auto& [sum, stages] = tens[(map - 1) / 10][way];
            sum += passed, ++stages;
        }
        std::printf("\n");
    }
    std::printf("\nOf 100 stages, passed at the first try\n| stages |%s\n%s\n", heads.c_str(), rule.c_str());
    for (const auto& [ten, ways] : tens) {
        std::printf("| %d to %d |", 10 * ten + 1, std::min(10 * ten + 10, last));
        for (const auto& [way, of] : ways) std::printf(" %.0f |", 100 * of.first / of.second);
        std::printf("\n");
    }
}

// ---- How strong monsters may be, wave by wave: stronger than those that beat whoever casts nothing, weaker than those
// that beat whoever plays as taught

constexpr int MEASURERS = 5, FIGHTS = 16, COUNTED = 10;   // of a player at each wave; the last ones, when he is near
// So far from the one to the other that nine of ten waves are won as taught, with lives left
constexpr double CAST = 0.4;

// Up after a victory, down after a defeat, by less each time: where he loses as often as he wins, as a logarithm.
double measure(battle::Fight& field, int wave, double strength = 0) {
    double sum = 0;
    for (int i = 0; i < FIGHTS; ++i) {
        const bool won = field.fight(wave, static_cast<unsigned>(dice()()), std::exp(strength)).left > 0;
        strength += (won ? 0.3 : -0.3) / (1 + 0.3 * i);
        if (i >= FIGHTS - COUNTED) sum += strength;
    }
    return sum / COUNTED;
}

// Lines of map, wave and how much stronger it may be, as a logarithm. He goes on against monsters as strong as that.
std::string measureAll(int from, int to) {
    Somebody player(FAIR, BEGIN);
    std::string text;
    int met = from - 1;
    player.meets = [&](int map) {
        if (map <= met || map > to) return;
        met = map;
        std::map<int, double> strengths;   // by wave
        for (const auto& [hand, share] : {std::pair(WAYS[1].hand, 1 - CAST), std::pair(FAIR.hand, CAST)}) {
            battle::Fight field(map, player.state, hand);
            for (int wave = 1; wave <= wavesOf(map); ++wave) strengths[wave] += measure(field, wave) * share;
        }
        for (const auto& [wave, strength] : strengths) {
            player.strengths[{map, wave}] = std::exp(strength);
            text += std::to_string(map) + " " + std::to_string(wave) + " " + std::to_string(strength) + "\n";
        }
    };
    for (int day = 0; day < MOST_DAYS && player.stage() < to; ++day) {
        player.now = BEGIN + day * DAY;
        player.evening();
        std::fprintf(stderr, "measured up to stage %d\n", met);
    }
    return text;
}

// The stages ahead as careless players see them from halfway, in the same lines: how strong they are then cancels out.
std::string lookAhead(int from, int to) {
    const Habits& careless = PLAYERS[0];
    Road road(careless);
    while (road.day < DAYS / 2) road.evening();
    std::string text;
    double near = 0;
    for (int map = from; map <= to; ++map) {
        battle::Fight field(map, road.player.state, careless.hand);
        for (int wave = 1; wave <= wavesOf(map); ++wave) {
            near = measure(field, wave, near);
            text += std::to_string(map) + " " + std::to_string(wave) + " " + std::to_string(near) + "\n";
        }
        std::fprintf(stderr, "looked at stage %d\n", map);
    }
    return text;
}

using Waves = std::map<std::pair<int, int>, double>;   // by map and wave: how much stronger, as a logarithm

Waves meanOf(const std::vector<std::string>& players) {
    std::map<std::pair<int, int>, std::vector<double>> found;
    for (const std::string& text : players) {
        std::istringstream lines(text);
        double more;
        for (int map, wave; lines >> map >> wave >> more;) found[{map, wave}].push_back(more);
    }
    Waves mean;
    for (const auto& [place, all] : found)
        mean[place] = std::accumulate(all.begin(), all.end(), 0.0) / static_cast<double>(all.size());
    return mean;
}

// A fair player grows between two stages in one go, and so do those that were measured with him: before each such step a
// slower one would stand for days. They become a slope that is as high.
Waves evened(Waves waves, int from, int to) {
    constexpr int NEIGHBOURS = 8;
    std::map<int, double> stages;
    for (const auto& [place, more] : waves) stages[place.first] += more / wavesOf(place.first);
    for (auto& [place, more] : waves) {
        const int map = place.first, reach = std::min({NEIGHBOURS, map - from, to - map});
        double sum = 0;
        for (int other = map - reach; other <= map + reach; ++other) sum += stages[other];
        more -= sum / (2 * reach + 1);
    }
    return waves;
}

void writeStrengths(const Waves& found) {
    constexpr const char* FILE = ASSETS "/tables/rules/strengths.csv";
    std::map<int, std::vector<double>> strengths;   // by map: of each wave, or one for all of them
    std::istringstream known(*readFile(FILE));
    std::string line, head;
    std::getline(known, head);
    while (std::getline(known, line)) {
        std::istringstream cells(line);
        int map = 0;
        char between;
        cells >> map;
        for (double each; cells >> between >> each;) strengths[map].push_back(each);
    }
    for (const auto& [place, more] : found) {
        auto& waves = strengths[place.first];
        waves.resize(static_cast<std::size_t>(wavesOf(place.first)), waves.front());
        waves[static_cast<std::size_t>(place.second - 1)] *= std::exp(more);
    }
    std::ofstream file(FILE);
    file << head << "\n";
    for (const auto& [map, waves] : strengths) {
        file << map;
        for (std::size_t i = 0; i < waves.size(); ++i) {
            char cell[20];
            std::snprintf(cell, sizeof cell, "%c%.3f", i == 0 ? ',' : '^', waves[i]);
            file << cell;
        }
        file << "\n";
    }
}

}   // namespace

}   // namespace zenka::server

int main(int count, char** given) {
    using namespace zenka::server;
    const std::string_view what = count > 1 ? given[1] : "month";
    readTablesFrom(ASSETS "/tables/");
    zenka::battle::plainArt();
    std::vector<int> numbers;
    for (int i = 2; i < count; ++i) numbers.push_back(std::atoi(given[i]));
    const std::size_t needed = what == "month" ? 0 : 2;
    if (numbers.size() > needed) firstSeed = static_cast<unsigned>(numbers[needed]);
    numbers.resize(2, 10);
    const int from = numbers[0], to = numbers[1];
    if (what == "measure") writeStrengths(meanOf(sideBySide(MEASURERS, [=](int) { return measureAll(from, to); })));
    else if (what == "even")
        writeStrengths(evened(meanOf(sideBySide(MEASURERS, [=](int) { return lookAhead(from, to); })), from, to));
    else if (what == "fights") showFights(numbers[0], numbers[1]);
    else
        for (const std::string& text : sideBySide(std::size(PLAYERS), [](int i) { return month(PLAYERS[i]); }))
            std::fputs(text.c_str(), stdout);
}
