// What the outside costs the game's thread, and what sound costs a core.
#include "runtime/net/http.h"
#include "runtime/net/socket.h"
#include "runtime/sound/sounds.h"

#include "tests/support/server.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <curl/curl.h>
#include <filesystem>

using namespace zenka;

namespace {

using Time = std::chrono::steady_clock;
using Milliseconds = std::chrono::duration<double, std::milli>;

class Asker : public Object {
public:
    void ask(Http* http, HttpRequest request) { http->send(std::move(request), bind(&Asker::onReply)); }
    int replies = 0;

private:
    void onReply(const HttpReply& reply) { replies += reply.error.empty(); }
};

// How long a game's loop of 60 turns a second is held up by what it does for the net.
struct HeldUp {
    double longest = 0, all = 0;
    template <class Turn> void turn(Turn turn) {
        const auto begin = Time::now();
        turn();
        const double took = Milliseconds(Time::now() - begin).count();
        longest = std::max(longest, took);
        all += took;
        std::this_thread::sleep_until(begin + std::chrono::microseconds(16'667));
    }
};

constexpr int FILES = 50;
const std::string FOLDER = std::filesystem::temp_directory_path().string() + "/measured/";

void measureRequests(Server& server) {
    auto answers = make<Answers>();
    auto http = make<Http>(answers);
    auto asker = make<Asker>();
    constexpr int COUNT = 2000;
    server.serve("/small", "{\"s\":0}");

    double asking = 0, hearing = 0;
    for (int i = 0; i < COUNT; ++i) {
        const auto begin = Time::now();
        asker->ask(http, {.url = server.url("/small"), .headers = {"Content-Type: text/xml"}, .body = "{\"id\":7}"});
        asking += Milliseconds(Time::now() - begin).count();
        while (asker->replies <= i) {
            std::this_thread::sleep_for(std::chrono::microseconds(300));
            const auto turn = Time::now();
            answers->deliver();
            if (asker->replies > i) hearing += Milliseconds(Time::now() - turn).count();
        }
        freeReleased();
    }
    std::printf("one request: %.1f us to ask, %.1f us to hand over the reply\n", 1000 * asking / COUNT,
                1000 * hearing / COUNT);

    auto chat = make<Socket>(answers);
    chat->connect("127.0.0.1", server.port());
    while (answers->awaited()) answers->deliver(1);
    const auto begin = Time::now();
    for (int i = 0; i < 100'000; ++i) answers->deliver();
    const double took = Milliseconds(Time::now() - begin).count();
    std::printf("a turn in which nothing comes, with the chat open: %.2f us\n", took / 100);
}

void measureFiles(Server& server) {
    auto answers = make<Answers>();
    auto http = make<Http>(answers);
    auto asker = make<Asker>();
    HeldUp own;
    const auto begin = Time::now();
    own.turn([&] {
        for (int i = 0; i < FILES; ++i)
            asker->ask(http, {.url = server.url("/file"), .file = FOLDER + std::to_string(i)});
    });
    while (asker->replies < FILES) own.turn([&] { answers->deliver(); });
    std::printf("%d files of 1 MB: the loop is held up %.3f ms at most, %.2f ms in all, and they take %.0f ms\n", FILES,
                own.longest, own.all, Milliseconds(Time::now() - begin).count());
}

// The same without a thread of its own: the loop itself looks after the net once a turn.
void measureFilesInTheLoop(Server& server) {
    CURLM* multi = curl_multi_init();
    curl_multi_setopt(multi, CURLMOPT_MAX_TOTAL_CONNECTIONS, 6L);
    std::vector<std::pair<CURL*, std::FILE*>> files;
    HeldUp loop;
    const auto begin = Time::now();
    loop.turn([&] {
        for (int i = 0; i < FILES; ++i) {
            files.emplace_back(curl_easy_init(), std::fopen((FOLDER + std::to_string(i)).c_str(), "wb"));
            curl_easy_setopt(files.back().first, CURLOPT_URL, server.url("/file").c_str());
            curl_easy_setopt(files.back().first, CURLOPT_WRITEDATA, files.back().second);
            curl_multi_add_handle(multi, files.back().first);
        }
    });
    for (int running = 1; running > 0;) loop.turn([&] { curl_multi_perform(multi, &running); });
    std::printf("the same in the loop itself: %.3f ms at most, %.2f ms in all, and they take %.0f ms\n", loop.longest,
                loop.all, Milliseconds(Time::now() - begin).count());
    for (const auto& [curl, file] : files) {
        curl_multi_remove_handle(multi, curl);
        curl_easy_cleanup(curl);
        std::fclose(file);
    }
    curl_multi_cleanup(multi);
}

void measureSound() {
    auto clock = make<Clock>();
    auto answers = make<Answers>();
    auto workers = make<Workers>(answers);
    auto sounds = make<Sounds>(clock, workers, Sounds::Device::SILENT);
    auto begin = Time::now();
    auto music = sounds->load(SOUNDS "main_scene.mp3");
    while (answers->awaited()) answers->deliver(1);
    std::printf("decoding 80 s of music on another core: %.0f ms\n", Milliseconds(Time::now() - begin).count());

    auto effect = sounds->load(SOUNDS "tower_sell.mp3");
    while (answers->awaited()) answers->deliver(1);
    std::vector<Ref<Voice>> voices{sounds->play(music, {.times = Play::FOR_EVER})};
    for (int i = 0; i < 16; ++i) voices.push_back(sounds->play(effect, {.volume = 0.3, .times = Play::FOR_EVER}));
    constexpr int SECONDS = 120;
    begin = Time::now();
    for (int i = 0; i < SECONDS * 24; ++i) clock->turn(Clock::STEP);
    const double took = Milliseconds(Time::now() - begin).count();
    std::printf("music and 16 effects: %.2f %% of a core; play() may wait for one block, %.0f us\n",
                took / SECONDS / 10, 1000 * took / SECONDS * 1024 / Samples::RATE);
}

}   // namespace

int main() {
    std::filesystem::create_directories(FOLDER);
    Server server;
    server.serve("/file", randomBytes(1'000'000, 1));
    measureRequests(server);
    measureFiles(server);
    measureFilesInTheLoop(server);
    measureSound();
    freeReleased();
    std::filesystem::remove_all(FOLDER);
}
