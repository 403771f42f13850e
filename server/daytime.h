// When a day begins on this server: at the midnight of those who play on it.
#pragma once

#include <atomic>

namespace zenka::server {

// By how much their clocks are ahead of Greenwich. The game's own zone, unless the program knows better.
inline std::atomic<double> secondsAhead = 8 * 3600;

}   // namespace zenka::server
