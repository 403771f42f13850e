#include "game/resources/paster.h"

#include "game/resources/stringutil.h"
#include "game/resources/timeformat.h"
#include "runtime/base/number.h"
#include "runtime/device/program.h"
#include "runtime/text/utf8.h"

namespace zenka {

namespace {

// Takes the piece before the next such letter off the text.
std::string_view cut(std::string_view& text, char at) {
    const std::string_view piece = text.substr(0, text.find(at));
    text.remove_prefix(std::min(piece.size() + 1, text.size()));
    return piece;
}

std::string inLines(std::string_view text, int most, int (*widthOf)(char32_t)) {
    std::string lines;
    for (int width = 0; !text.empty();) {
        const char32_t character = takeCharacter(text);
        width += widthOf(character);
        if (width > most && !lines.empty()) {
            lines += '\n';
            width = widthOf(character);
        }
        addCharacter(lines, character);
    }
    return lines;
}

std::string inFont(std::string text, std::string_view colour, int size, bool bold) {
    if (!colour.empty() || size > 0) {
        std::string tag = "<font";
        if (!colour.empty()) tag += " color='" + std::string(colour) + "'";
        if (size > 0) tag += " size='" + std::to_string(size) + "' ";
        text = tag + ">" + text + "</font>";
    }
    return bold ? "<b>" + text + "</b>" : text;
}

}   // namespace

std::string Paster::secondFormat(int seconds, std::string_view pattern, bool zeroFill) {
    std::string text(pattern);
    const auto fill = [&](const char* part, const std::string& value) {
        if (const std::size_t at = text.find(part); at != text.npos) text.replace(at, 2, value);
    };
    const auto written = [&](int value) { return zeroFill ? twoDigits(value) : std::to_string(value); };
    int hours = seconds / Seconder::HOUR;
    if (text.find("dd") != text.npos) {
        fill("dd", std::to_string(hours / 24));
        hours %= 24;
    }
    fill("hh", written(hours));
    fill("mm", written(seconds % Seconder::HOUR / Seconder::MIN));
    fill("ss", written(seconds % Seconder::MIN));
    return text;
}

// Rounded before it is split: 59.6 seconds are a minute, and not "00:60".
std::string Paster::reventTime(double seconds) {
    const int whole = toInt(std::floor(seconds + 0.5)), minutes = whole / 60;
    const std::string rest = ":" + twoDigits(whole % 60);
    return minutes <= 60 ? twoDigits(minutes) + rest
                         : std::to_string(minutes / 60) + ":" + twoDigits(minutes % 60) + rest;
}

std::string Paster::parseBigNumber(double value) {
    constexpr double WAN = 10'000, QIANWAN = 10'000'000;
    if (value >= QIANWAN) return numberText(std::floor(value / QIANWAN)) + "千万";
    if (!(value >= WAN)) return numberText(value);

    const int tenths = toInt(std::floor(value * 10 / WAN + 0.5));
    return std::to_string(tenths / 10) + (tenths % 10 ? "." + std::to_string(tenths % 10) : "") + "万";
}

std::string Paster::font(std::string_view text, std::string_view colour, int size, bool bold, int lineLength) {
    const auto units = [](char32_t character) { return static_cast<int>(unitsOf(character)); };
    return inFont(inLines(text, lineLength, units), colour, size, bold);
}

std::string Paster::fontYD(std::string_view text, std::string_view colour, int size, bool bold, int width) {
    return inFont(inLines(text, width, [](char32_t character) { return character > 0xFF ? 2 : 1; }), colour, size,
                  bold);
}

double Paster::hmsFormat(std::string_view text, std::string_view pattern) {
    double seconds = 0;
    while (!text.empty()) {
        const std::string_view unit = cut(pattern, ':');
        const double value = readNumber(cut(text, ':'));
        seconds += unit == "hh" ? value * 3600 : unit == "mm" ? value * 60 : unit == "ss" ? value : 0;
    }
    return seconds * 1000;
}

double Paster::date2ms(double date) {
    const std::tm parts = program()->loop->times->date(std::floor(date / 1000));
    return (parts.tm_hour * 3600 + parts.tm_min * 60 + parts.tm_sec) * 1000.0;
}

double Paster::stringToDateTime(std::string_view text) {
    std::string_view date = cut(text, ' '), time = text;
    if (date.empty() || time.empty() || time.find(' ') != time.npos) return 0;
    const auto next = [](std::string_view& parts, char at) { return toInt(readNumber(cut(parts, at))); };
    const int year = next(date, '-'), month = next(date, '-'), day = next(date, '-');
    const int hour = next(time, ':'), minute = next(time, ':');
    return dateOf(year, month, day, hour, minute);
}

int Paster::sizeFormat(std::string_view text) {
    std::string size(text);
    for (char& letter : size)
        if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter + 32);
    for (const auto& [unit, bytes] : {std::pair{"mb", 1'048'576}, {"kb", 1'024}, {"b", 1}})
        if (const std::size_t at = size.find(unit); at != size.npos && at > 0)
            return toInt(readNumber(size.erase(at, std::string_view(unit).size())) * bytes);
    return toInt(readNumber(size));
}

}   // namespace zenka
