// What is left to chance in a battle: who comes when and along which way, who is hit and how hard. Whoever gives it the
// same seed at the start gets the same battle.
#pragma once

#include "runtime/module/module.h"

#include <random>

namespace zenka::battle {

class Chance : public Model {
public:
    void seed(std::uint32_t seed) { numbers_.seed(seed); }

    double draw() { return numbers_() / 4294967296.0; }   // from 0 up to, but never, 1
    std::size_t below(std::size_t count) { return static_cast<std::size_t>(draw() * static_cast<double>(count)); }

    template <class T> void shuffle(std::vector<T>& list) {
        for (std::size_t left = list.size(); left > 0; --left) std::swap(list[below(left)], list[left - 1]);
    }

private:
    std::mt19937 numbers_{std::random_device{}()};
};

}   // namespace zenka::battle
