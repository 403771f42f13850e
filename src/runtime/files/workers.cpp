#include "runtime/files/workers.h"

#include "runtime/base/errors.h"

#include <algorithm>
#include <asio/post.hpp>
#include <asio/thread_pool.hpp>
#include <SDL_thread.h>
#include <thread>

namespace zenka {

void Work::answer() {
    try {
        if (error_) std::rethrow_exception(error_);
    } catch (...) {
        reportError("Workers", "work for another core");
    }
    handOver();
}

Workers::Workers(Answers* answers, int cores) : answers_(answers) {
    const unsigned others = std::max(2u, std::thread::hardware_concurrency()) - 1;
    cores_ = std::make_unique<asio::thread_pool>(cores > 0 ? static_cast<unsigned>(cores) : others);
}

// Cancels all work, and waits for what has begun.
Workers::~Workers() {
    ending_ = true;
    cores_->join();
}

void Workers::start(Work* work) {
    work->ending_ = &ending_;
    answers_->expect(work);
    asio::post(*cores_, [this, work] {
        try {
            if (!work->cancelled()) work->run();
        } catch (...) {
            work->error_ = std::current_exception();
        }
        // SDL keeps an error text for each thread and frees it only for its own. On the game's thread the same call would
        // take the window's picture away, so nothing else may make it.
        SDL_TLSCleanup();
        answers_->giveBack(work);
    });
}

}   // namespace zenka
