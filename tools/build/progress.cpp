#include "tools/build/progress.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <exception>
#include <mutex>
#include <thread>
#include <unistd.h>
#include <vector>

namespace assets {

void onAllCores(const std::string& title, size_t count, const std::function<void(size_t)>& work) {
    const auto begun = std::chrono::steady_clock::now();
    const bool moves = isatty(STDERR_FILENO);
    std::atomic<size_t> next = 0;
    std::mutex guard;
    size_t done = 0;
    std::exception_ptr mistake;
    const auto hand = [&] {
        for (size_t i; (i = next++) < count;) {
            std::exception_ptr wrong;
            try {
                work(i);
            } catch (...) {
                wrong = std::current_exception();
            }
            const std::lock_guard lock(guard);
            if (wrong && !mistake) mistake = wrong, next = count;
            ++done;
            if (moves) std::fprintf(stderr, "\r\033[K%zu of %zu %s", done, count, title.c_str());
        }
    };
    std::vector<std::jthread> hands(std::min<size_t>(count, std::max(1u, std::thread::hardware_concurrency())));
    for (std::jthread& one : hands) one = std::jthread(hand);
    hands.clear();
    if (moves) std::fprintf(stderr, "\r\033[K");
    if (mistake) std::rethrow_exception(mistake);
    const std::chrono::duration<double> took = std::chrono::steady_clock::now() - begun;
    if (took.count() > 1) std::fprintf(stderr, "%zu %s, %.1f s\n", count, title.c_str(), took.count());
}

}   // namespace assets
