// The program that ./play starts beside the client.
//   server ASSETS DATA INSTALL UPDATES [PLAYING]
// All are folders but the last, a file that everybody who plays keeps locked: the server ends when nobody does. Without
// it, it ends with the program that started it.
#include "server/daytime.h"
#include "server/localserver.h"

#include <csignal>
#include <cstdio>
#include <ctime>
#include <exception>
#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <sys/prctl.h>

namespace {

// As it was named: from where the server was started, it finds its files also where somebody renames what they lie in.
std::string folder(const char* word) { return std::string(word) + "/"; }

// Kept until the program ends.
bool lock(const std::string& file) {
    const int opened = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    return opened >= 0 && flock(opened, LOCK_EX | LOCK_NB) == 0;
}

// Whoever plays sits at this machine. Some set their clocks back at midnight: in the old zone the next day would begin for a
// moment, so the new one counts from two seconds before.
double zoneOfThisMachine() {
    const std::time_t soon = std::time(nullptr) + 2;
    std::tm here{};
    return static_cast<double>(localtime_r(&soon, &here)->tm_gmtoff);
}

void waitUntilNobodyPlays(const char* playing, const sigset_t& ends) {
    const int file = open(playing, O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    constexpr timespec SECOND{1, 0};
    while (sigtimedwait(&ends, nullptr, &SECOND) < 0 && flock(file, LOCK_EX | LOCK_NB) != 0)
        zenka::server::secondsAhead = zoneOfThisMachine();   // summer time begins and ends
}

}   // namespace

int main(int count, char** words) try {
    if (count < 5) throw std::runtime_error("it needs ASSETS DATA INSTALL UPDATES");
    const char* playing = count > 5 ? words[5] : nullptr;
    sigset_t ends;
    sigemptyset(&ends);
    for (const int signal : {SIGINT, SIGTERM, SIGHUP}) sigaddset(&ends, signal);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);   // before there are threads, so that none of them is hit
    if (!playing) prctl(PR_SET_PDEATHSIG, SIGTERM);

    zenka::server::secondsAhead = zoneOfThisMachine();
    const std::string data = folder(words[2]);
    std::filesystem::create_directories(data);
    if (!lock(data + "lock")) throw std::runtime_error("one runs already with " + data);
    const zenka::server::LocalServer server(
        {.assets = folder(words[1]), .data = data, .updates = folder(words[4]), .install = folder(words[3])});
    if (std::puts(server.url("").c_str()) < 0 || std::fflush(stdout) != 0)
        throw std::runtime_error("nobody can be told its address: is the disk full?");

    int signal = 0;
    if (playing) waitUntilNobodyPlays(playing, ends);
    else sigwait(&ends, &signal);
    for (const std::string& problem : server.problems()) std::fprintf(stderr, "server: %s\n", problem.c_str());
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "the local server does not start: %s\n", error.what());
    return 1;
}
