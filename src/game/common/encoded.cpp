#include "game/common/encoded.h"

namespace zenka {

namespace {

constexpr std::string_view CHARACTERS = "0123456789.-";
constexpr std::string_view TOKENS[] = {"kVqe", "Zr2m", "tXa9", "Lw0d", "hJ5s", "Pc7u",
                                       "nYg1", "Bf8o", "xK3i", "Tj6y", "vRb4", "EmSz"};

}   // namespace

std::string enCodeNumber(double value) {
    std::string text;
    for (const char character : numberText(value))
        if (const std::size_t i = CHARACTERS.find(character); i != CHARACTERS.npos) text += TOKENS[i];
    return text;
}

double deCodeNumber(std::string_view text) {
    std::string number;
    for (; text.size() >= 4; text.remove_prefix(4)) {
        const auto token = std::ranges::find(TOKENS, text.substr(0, 4));
        if (token != std::end(TOKENS)) number += CHARACTERS[token - std::begin(TOKENS)];
    }
    return readNumber(number);
}

}   // namespace zenka
