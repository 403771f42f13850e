#include "game/chat/chattexts.h"

#include "runtime/text/utf8.h"

#include <algorithm>
#include <charconv>

namespace zenka::chat {

std::string said(std::string_view words) {
    constexpr std::size_t MOST = 200;   // the chat's own field takes 30
    std::string line(firstUnits(words, MOST));
    std::ranges::replace(line, '\n', ' ');
    return escaped(line);
}

std::string withoutBlanks(std::string_view typed) {
    const auto isDigit = [](char sign) { return sign >= '0' && sign <= '9'; };
    if (std::ranges::adjacent_find(typed, [&](char a, char b) { return a == '/' && isDigit(b); }) != typed.end())
        return std::string(typed);
    constexpr std::u32string_view BLANKS = U" \t\r\n\v\f\u00A0\u3000";
    std::string line;
    while (!typed.empty())
        if (const char32_t letter = takeCharacter(typed); BLANKS.find(letter) == BLANKS.npos)
            addCharacter(line, letter);
    return line;
}

std::optional<std::string> decodeUri(std::string_view text) {
    std::string decoded;
    std::size_t at = 0;
    const auto byte = [&]() -> int {   // -1: no escape stands here
        unsigned value = 0;
        if (at + 3 > text.size() || text[at] != '%') return -1;
        const char* const end = text.data() + at + 3;
        if (std::from_chars(end - 2, end, value, 16).ptr != end) return -1;
        at += 3;
        return static_cast<int>(value);
    };
    while (at < text.size()) {
        if (text[at] != '%') {
            decoded += text[at++];
            continue;
        }
        const std::size_t begin = at;
        const int first = byte();
        if (first < 0) return {};
        if (first < 0x80) {
            const bool stays = std::string_view(";/?:@&=+$,#").find(static_cast<char>(first)) != std::string_view::npos;
            decoded += stays ? std::string(text.substr(begin, 3)) : std::string(1, static_cast<char>(first));
            continue;
        }
        const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
        if (first < 0xC2 || first > 0xF4) return {};
        decoded += static_cast<char>(first);
        int letter = first & (0x3F >> more);
        for (int i = 0; i < more; ++i) {
            const int next = byte();
            if (next < 0 || (next & 0xC0) != 0x80) return {};
            letter = letter << 6 | (next & 0x3F);
            decoded += static_cast<char>(next);
        }
        constexpr int LEAST[] = {0, 0x80, 0x800, 0x10000};
        if (letter < LEAST[more] || letter > 0x10FFFF || (letter >= 0xD800 && letter < 0xE000)) return {};
    }
    return decoded;
}

}   // namespace zenka::chat
