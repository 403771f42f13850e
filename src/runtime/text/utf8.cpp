#include "runtime/text/utf8.h"

namespace zenka {

char32_t takeCharacter(std::string_view& text) {
    const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned first = byte(0);
    const std::size_t length = first < 0x80 ? 1 : first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
    char32_t character = length == 1 ? first : first & (0x7F >> length);
    bool whole = length <= text.size() && (length == 1 || (first >= 0xC2 && first < 0xF5));
    for (std::size_t i = 1; whole && i < length; ++i) {
        whole = (byte(i) & 0xC0) == 0x80;
        character = character << 6 | (byte(i) & 0x3F);
    }
    static constexpr char32_t SHORTEST[] = {0, 0, 0x80, 0x800, 0x10000};
    if (!whole || character < SHORTEST[length] || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000)) {
        text.remove_prefix(1);
        return 0xFFFD;
    }
    text.remove_prefix(length);
    return character;
}

void addCharacter(std::string& text, char32_t character) {
    const auto add = [&](char32_t byte) { text += static_cast<char>(byte); };
    const auto follow = [&](int shift) { add(0x80 | (character >> shift & 0x3F)); };
    if (character < 0x80) return add(character);
    if (character < 0x800) {
        add(0xC0 | character >> 6);
    } else {
        if (character < 0x10000) {
            add(0xE0 | character >> 12);
        } else {
            add(0xF0 | character >> 18);
            follow(12);
        }
        follow(6);
    }
    follow(0);
}

std::string textOf(std::u32string_view characters) {
    std::string text;
    for (const char32_t character : characters) addCharacter(text, character);
    return text;
}

std::u16string toUnits(std::string_view text) {
    std::u16string units;
    while (!text.empty()) {
        const char32_t character = takeCharacter(text);
        if (unitsOf(character) == 1) {
            units += static_cast<char16_t>(character);
        } else {
            units += static_cast<char16_t>(0xD7C0 + (character >> 10));
            units += static_cast<char16_t>(0xDC00 | (character & 0x3FF));
        }
    }
    return units;
}

std::string textOf(std::u16string_view units) {
    std::string text;
    for (std::size_t i = 0; i < units.size(); ++i) {
        const char32_t unit = units[i], next = i + 1 < units.size() ? units[i + 1] : 0;
        const bool first = (unit & 0xFC00) == 0xD800, second = (unit & 0xFC00) == 0xDC00;
        const bool pair = first && (next & 0xFC00) == 0xDC00;
        addCharacter(text, pair ? 0x10000 + ((unit & 0x3FF) << 10) + (next & 0x3FF) : first || second ? 0xFFFD : unit);
        if (pair) ++i;
    }
    return text;
}

std::size_t unitCount(std::string_view text) {
    std::size_t count = 0;
    while (!text.empty()) count += unitsOf(takeCharacter(text));
    return count;
}

std::string_view firstUnits(std::string_view text, std::size_t units) {
    std::string_view rest = text;
    while (!rest.empty()) {
        std::string_view next = rest;
        const std::size_t size = unitsOf(takeCharacter(next));
        if (size > units) break;
        units -= size;
        rest = next;
    }
    return text.substr(0, text.size() - rest.size());
}

}   // namespace zenka
