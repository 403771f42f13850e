#include "game/common/encoded.h"

namespace zenka {

namespace {

constexpr std::string_view CHARACTERS = "0123456789.-";
constexpr std::string_view TOKENS[] = {"kvqe", "zr2m", "txa9", "lw0d", "hj5s", "pc7u",
                                       "nyg1", "bf8o", "xk3i", "tj6y", "vrb4", "emsz"};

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
