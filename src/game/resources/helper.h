// Fills templates, and keeps the last lines that somebody wanted to look at later.
#pragma once

#include "runtime/base/value.h"

#include <deque>

namespace zenka {

struct Helper {
    // Replaces %name% by the value of that name.
    static std::string getText(const std::string& pattern, const Value& params = {});

    static constexpr std::size_t LINES = 12;
    template <class... Arguments> static void Trace(const std::string& message, const Arguments&... arguments) {
        std::string all;
        ((all += (all.empty() ? "" : "__") + Value(arguments).asText()), ...);
        addLine(message, all);
    }
    static const std::deque<std::string>& lines() { return lines_; }   // the oldest first
    static std::string console();                                      // all of them as markup

private:
    static void addLine(const std::string& message, const std::string& arguments);
    static inline std::deque<std::string> lines_;
};

}   // namespace zenka
