// What the server draws.
#pragma once

#include <random>
#include <vector>

namespace zenka::server {

inline std::mt19937& dice() {
    static std::mt19937 dice{std::random_device()()};
    return dice;
}

inline int between(int least, int most) { return std::uniform_int_distribution(least, most)(dice()); }

// A place in the list, each as likely as its weight.
inline std::size_t drawn(const std::vector<int>& weights) {
    return std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(dice());
}

}   // namespace zenka::server
