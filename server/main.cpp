// The program that ./play starts beside the client.
//   server ASSETS DATA INSTALL [UPDATES]   folders; runs until it is ended, or until the one who started it has gone
#include "server/localserver.h"

#include <csignal>
#include <cstdio>
#include <exception>
#include <sys/prctl.h>
#include <unistd.h>

namespace {
std::string folder(const char* word) { return std::string(word) + (std::string_view(word).ends_with('/') ? "" : "/"); }
} // namespace

int main(int count, char** words) try {
    if (count < 4) throw std::runtime_error("server ASSETS DATA INSTALL [UPDATES]");
    sigset_t ends;
    sigemptyset(&ends);
    for (const int signal : {SIGINT, SIGTERM, SIGHUP}) sigaddset(&ends, signal);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);   // before there are threads, so that none of them is hit
    prctl(PR_SET_PDEATHSIG, SIGTERM);

    const zenka::server::LocalServer server({.assets = folder(words[1]), .data = folder(words[2]),
                                             .updates = count > 4 ? folder(words[4]) : "", .install = folder(words[3])});
    std::printf("%s\n", server.url("").c_str());
    std::fflush(stdout);
    int signal = 0;
    sigwait(&ends, &signal);
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "the local server does not start: %s\n", error.what());
    return 1;
}
