// Numbers that players would like to change: kept as a text in letters of our own, so that nobody finds them in memory.
#pragma once

#include "runtime/base/number.h"

namespace zenka {

std::string enCodeNumber(double value);
double deCodeNumber(std::string_view text);   // 0 for an empty one

// Encoded<int> userLv = 7;   Reads and writes as a plain field.
template <class T> class Encoded {
public:
    Encoded() = default;
    Encoded(T value) : text_(enCodeNumber(static_cast<double>(value))) {}

    operator T() const {
        if constexpr (std::is_same_v<T, double>) return deCodeNumber(text_);
        else if constexpr (std::is_unsigned_v<T>) return toUnsigned(deCodeNumber(text_));
        else return toInt(deCodeNumber(text_));
    }

private:
    std::string text_;
};

}   // namespace zenka
