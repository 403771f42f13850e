#include "runtime/text/linebreak.h"

#include <string_view>

namespace zenka {
namespace {

constexpr bool among(std::u32string_view marks, char32_t character) {
    return marks.find(character) != std::u32string_view::npos;
}

bool opens(char32_t c) { return among(U"（［｛「『【〖《〈〔“‘([{￥", c); }
bool closes(char32_t c) { return among(U"，。、；：！？）］｝」』】〗》〉〕”’·～％,.;:!?)]}%", c); }
bool isPaired(char32_t c) { return c == U'…' || c == U'—'; }
bool isIdeograph(char32_t c) { return c >= 0x4E00 && c < 0xA000; }
bool isLatin(char32_t c) { return c < 0x2000 || c == U'’'; }

}   // namespace

bool isBlank(char32_t c) { return c == U' ' || c == U'\t' || c == U'\u3000'; }

bool mayBreakBetween(char32_t before, char32_t after) {
    if (isIdeograph(before) && isIdeograph(after)) return true;
    if (isLatin(before) && isLatin(after) && !isBlank(before)) return false;
    if (isBlank(after) || closes(after) || opens(before)) return false;
    return !isPaired(before) || before != after;
}

}   // namespace zenka
