// What the readers of outside data allow before they call it hostile.
#pragma once

#include "runtime/base/value.h"

namespace zenka {

constexpr int DATA_DEPTH = 100;                 // lists and maps in each other
constexpr std::size_t DATA_MEMORY = 64 << 20;   // of the values that one text or record becomes
constexpr std::size_t TEXT_LENGTH = 8 << 20;    // of JSON, XML and tables; reading takes up to 17 times as much

inline void checkLength(std::string_view text) {
    if (text.size() > TEXT_LENGTH) throw DataError("the data is too large");
}

// Counts down the memory while a reader builds values: a few bytes of input can stand for many.
class Allowance {
public:
    void take(std::size_t textBytes, std::size_t values = 1) {
        const std::size_t taken = textBytes + values * 3 * sizeof(Value::Entry);
        if (taken > left_) throw DataError("the data is too large");
        left_ -= taken;
    }

private:
    std::size_t left_ = DATA_MEMORY;
};

}   // namespace zenka
