#include "game/resources/stringutil.h"

#include "runtime/text/utf8.h"

#include <iconv.h>

namespace zenka {

namespace {

constexpr std::string_view WHITESPACE = " \t\n\f\r";

std::string small(std::string_view text) {
    std::string letters(text);
    for (char& letter : letters)
        if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter + 32);
    return letters;
}

bool isLetter(char32_t unit) { return (unit >= 'A' && unit <= 'Z') || (unit >= 'a' && unit <= 'z'); }
bool isLetterOrDigit(char32_t unit) { return isLetter(unit) || (unit >= '0' && unit <= '9'); }

// The trimmed text has letters, and all of them are so.
template <class Test> bool all(std::string_view text, Test isSo) {
    const std::u16string units = toUnits(StringUtil::trim(text));
    return !units.empty() && std::ranges::all_of(units, isSo);
}

}   // namespace

bool StringUtil::equalsIgnoreCase(std::string_view a, std::string_view b) { return small(a) == small(b); }

std::string StringUtil::autoZero(std::string_view text, int width) {
    const int missing = text.empty() ? 0 : width - static_cast<int>(unitCount(text));
    return std::string(static_cast<std::size_t>(std::clamp(missing, 0, 64)), '0') + std::string(text);
}

// A name, "@", names that each end with a point, and two letters at least.
bool StringUtil::isEmail(std::string_view text) {
    const auto isWord = [](char letter) {
        return isLetterOrDigit(static_cast<unsigned char>(letter)) || letter == '_';
    };
    for (std::size_t at = text.find('@'); at != text.npos; at = text.find('@', at + 1)) {
        if (at == 0 || !(isWord(text[at - 1]) || text[at - 1] == '.' || text[at - 1] == '-')) continue;
        std::size_t i = at + 1;
        for (std::size_t start = i;
             i < text.size() && (isWord(text[i]) || text[i] == '-' || (text[i] == '.' && i > start)); ++i) {
            if (text[i] != '.') continue;
            if (i + 2 < text.size() && isWord(text[i + 1]) && isWord(text[i + 2])) return true;
            start = i + 1;
        }
    }
    return false;
}

bool StringUtil::isEnglish(std::string_view text) { return all(text, isLetter); }

bool StringUtil::isChinese(std::string_view text) {
    return all(text, [](char16_t unit) { return unit >= 0x0391 && unit <= 0xFFE5; });
}

bool StringUtil::isDoubleChar(std::string_view text) {
    return all(text, [](char16_t unit) { return unit > 0xFF; });
}

bool StringUtil::hasChineseChar(std::string_view text) {
    return std::ranges::any_of(toUnits(text), [](char16_t unit) { return unit > 0xFF; });
}

bool StringUtil::hasAccountChar(std::string_view text, unsigned limit) {
    const std::string name = trim(text);
    const auto fits = [](char16_t unit) { return isLetterOrDigit(unit) || unit == '_' || unit == '-'; };
    return name.size() <= (limit < 10 ? 15 : limit) + 1 && all(name, fits) &&
           isLetterOrDigit(static_cast<unsigned char>(name[0]));
}

// "http://", a name, a point and another name; then anything but quotes and angle brackets.
bool StringUtil::isURL(std::string_view text) {
    constexpr std::string_view SCHEME = "http://";
    const std::string address = small(trim(text));
    if (!address.starts_with(SCHEME) || address.find_first_of("<>\"") != address.npos) return false;

    const auto isNamePart = [&](std::size_t i) {
        return i < address.size() && isLetterOrDigit(static_cast<unsigned char>(address[i]));
    };
    std::size_t end = SCHEME.size();
    while (isNamePart(end)) ++end;
    return end > SCHEME.size() && end < address.size() && address[end] == '.' && isNamePart(end + 1);
}

bool StringUtil::isWhitespace(std::string_view text) {
    return text.size() == 1 && WHITESPACE.find(text[0]) != WHITESPACE.npos;
}

std::string StringUtil::ltrim(std::string_view text) {
    return std::string(text.substr(std::min(text.find_first_not_of(WHITESPACE), text.size())));
}

std::string StringUtil::rtrim(std::string_view text) {
    return std::string(text.substr(0, text.find_last_not_of(WHITESPACE) + 1));
}

std::string StringUtil::replace(std::string_view text, std::string_view find, std::string_view with) {
    std::string replaced;
    for (std::size_t found; !find.empty() && (found = text.find(find)) != text.npos;
         text.remove_prefix(found + find.size()))
        (replaced += text.substr(0, found)) += with;
    return replaced += text;
}

std::string StringUtil::replaceAt(std::string_view text, std::string_view replacement, int start, int end) {
    const std::u16string units = toUnits(text);
    const auto within = [&](int place) {
        return static_cast<std::size_t>(std::clamp(place, 0, static_cast<int>(units.size())));
    };
    return textOf(units.substr(0, within(start)) + toUnits(replacement) + units.substr(within(end)));
}

std::string StringUtil::utf16to8(std::string_view text) {
    std::u16string bytes;
    const auto add = [&](int byte) { bytes += static_cast<char16_t>(byte); };
    for (const int unit : toUnits(text)) {
        if (unit >= 1 && unit <= 0x7F) {
            add(unit);
        } else if (unit > 0x7FF) {
            add(0xE0 | (unit >> 12 & 0x0F)), add(0x80 | (unit >> 6 & 0x3F)), add(0x80 | (unit & 0x3F));
        } else {
            add(0xC0 | (unit >> 6 & 0x1F)), add(0x80 | (unit & 0x3F));
        }
    }
    return textOf(bytes);
}

std::string StringUtil::utf8to16(std::string_view text) {
    const std::u16string bytes = toUnits(text);
    std::u16string units;
    const auto follow = [&](std::size_t i) { return i < bytes.size() ? bytes[i] & 0x3F : 0; };
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        const int byte = bytes[i], kind = byte >> 4;
        if (kind <= 7) {
            units += static_cast<char16_t>(byte);
        } else if (kind == 12 || kind == 13) {
            units += static_cast<char16_t>((byte & 0x1F) << 6 | follow(i + 1));
            i += 1;
        } else if (kind == 14) {
            units += static_cast<char16_t>((byte & 0x0F) << 12 | follow(i + 1) << 6 | follow(i + 2));
            i += 2;
        }
    }
    return textOf(units);
}

std::string StringUtil::encodeCharset(std::string_view text, const std::string& charset) {
    const iconv_t reader = iconv_open("UTF-8", charset.c_str());
    if (reader == reinterpret_cast<iconv_t>(-1)) return std::string(text);   // nobody knows it

    std::string bytes(text), read(text.size() * 4 + 4, '\0');
    char* in = bytes.data();
    char* out = read.data();
    std::size_t left = bytes.size(), room = read.size();
    while (left > 0 && iconv(reader, &in, &left, &out, &room) == static_cast<std::size_t>(-1)) ++in, --left;
    iconv_close(reader);
    read.resize(read.size() - room);
    return read;
}

}   // namespace zenka
