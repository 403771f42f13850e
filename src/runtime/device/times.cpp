#include "runtime/device/times.h"

#include <algorithm>
#include <cmath>

namespace zenka {

namespace {
double read(clockid_t clock) {
    std::timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

std::time_t whole(double seconds) {
    constexpr double MOST = 1e15;   // what a date can hold
    return std::isnan(seconds) ? 0 : static_cast<std::time_t>(std::floor(std::clamp(seconds, -MOST, MOST)));
}
}   // namespace

// The usual steady clock stops while the device sleeps, and the server's time would fall behind.
double Times::steady() const { return read(CLOCK_BOOTTIME); }
double Times::wall() const { return read(CLOCK_REALTIME); }

void Times::setServerSince(double asked, double seconds) {
    if (!serverKnown_) return setServer(seconds);
    serverAhead_ = std::clamp(serverAhead_, seconds - steady(), seconds - asked);
}

std::tm Times::date(double seconds) const {
    std::tm date{};
    const std::time_t moment = whole(seconds);
    localtime_r(&moment, &date);
    return date;
}

std::tm HandTimes::date(double seconds) const {
    std::tm date{};
    const std::time_t moment = whole(seconds + zone);
    gmtime_r(&moment, &date);
    return date;
}

}   // namespace zenka
