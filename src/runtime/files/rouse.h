// Whoever sleeps between two turns sets this. Any thread calls it as soon as an answer waits for the next turn.
#pragma once

#include <atomic>

namespace zenka {

inline std::atomic<void (*)()> rouse = nullptr;

}   // namespace zenka
