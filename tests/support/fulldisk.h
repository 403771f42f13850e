#pragma once

#include <csignal>
#include <sys/resource.h>

namespace zenka {

// A disk on which no file may become longer than this, until the end of the scope.
class FullDisk {
public:
    explicit FullDisk(rlim_t longest) {
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &before_);
        const rlimit full{longest, before_.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before_); }

private:
    rlimit before_{};
};

}   // namespace zenka
