#include "game/resources/timeformat.h"

#include "runtime/base/value.h"
#include "runtime/device/program.h"

#include <array>
#include <ctime>

namespace zenka {

namespace {

std::string filled(int number, std::size_t length) {
    std::string digits = std::to_string(number);
    if (digits.size() < length) digits.insert(0, length - digits.size(), '0');
    return digits;
}

std::vector<std::string_view> split(std::string_view text, char at) {
    std::vector<std::string_view> pieces;
    for (std::size_t end = 0; end != text.npos;) {
        end = text.find(at);
        pieces.push_back(text.substr(0, end));
        if (end != text.npos) text.remove_prefix(end + 1);
    }
    return pieces;
}

int number(std::string_view text) { return toInt(readNumber(text)); }

std::tm partsOf(double date) { return program()->loop->times->date(std::floor(date / 1000)); }

// Replaces each run of one letter by what take() says of it, if it says anything.
template <class Take> std::string fillRuns(std::string_view pattern, Take take) {
    std::string text;
    while (!pattern.empty()) {
        const std::size_t length = std::min(pattern.find_first_not_of(pattern[0]), pattern.size());
        const std::string part = take(pattern[0], length);
        text += part.empty() ? std::string(pattern.substr(0, length)) : part;
        pattern.remove_prefix(length);
    }
    return text;
}

}   // namespace

std::string twoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

double dateOf(int year, int month, int day, int hour, int minute, int second, int millisecond) {
    std::tm parts{};
    parts.tm_year = year - 1900, parts.tm_mon = month - 1, parts.tm_mday = day;
    parts.tm_hour = hour, parts.tm_min = minute, parts.tm_sec = second;
    const auto wanted = static_cast<double>(timegm(&parts));
    double date = wanted;           // as if the device stood in Greenwich
    for (int i = 0; i < 2; ++i) {   // the clocks may have been changed between the two
        std::tm there = partsOf(date * 1000);
        date += wanted - static_cast<double>(timegm(&there));
    }
    return date * 1000 + millisecond;
}

int TimeConversion::nearest(int ms, int unit) { return toInt(std::floor(static_cast<double>(ms) / unit + 0.5)); }

int TimeConversion::times(int count, int unit) { return toInt(static_cast<double>(count) * unit); }

std::string TimeConversion::msToNormativeString(int ms) {
    return twoDigits(ms / msPerHour) + ":" + twoDigits(ms % msPerHour / msPerMin) + ":" +
           twoDigits(ms % msPerMin / msPerSec);
}

std::string TimeConversion::msToHourMinSecString(int ms, std::string_view hourUnit, std::string_view minuteUnit,
                                                 std::string_view secondUnit, std::string_view separator) {
    std::string text;
    const auto add = [&](int count, std::string_view unit) { ((text += std::to_string(count)) += unit) += separator; };
    if (const int hours = ms / msPerHour; hours > 0) add(hours, hourUnit);
    if (const int minutes = ms % msPerHour / msPerMin; minutes > 0) add(minutes, minuteUnit);
    add(ms % msPerMin / msPerSec, secondUnit);
    return text;
}

std::string TimeConversion::msToDayHourMinString(double ms, std::string_view dayUnit, std::string_view hourUnit,
                                                 std::string_view minuteUnit, std::string_view separator) {
    if (ms < msPerMin) return std::to_string(toInt(std::floor(ms / msPerSec))) + "秒";

    std::string text;
    const auto add = [&](double count, std::string_view unit) {
        ((text += std::to_string(toInt(std::floor(count)))) += unit) += separator;
    };
    const double inDay = std::fmod(ms, msPerDay);
    if (ms >= msPerDay) add(ms / msPerDay, dayUnit);
    if (inDay >= msPerHour) add(inDay / msPerHour, hourUnit);
    if (ms < msPerDay) add(std::fmod(inDay, msPerHour) / msPerMin, minuteUnit);
    return text;
}

double TimeConversion::stringToDate(std::string_view text) {
    const auto pieces = split(text, ' ');
    const auto date = split(pieces[0], '-'), time = split(pieces.size() > 1 ? pieces[1] : "", ':');
    if (date.size() < 3 || time.size() < 3) throw DataError("a date lacks its day or its time");
    return dateOf(number(date[0]), number(date[1]), number(date[2]), number(time[0]), number(time[1]), number(time[2]));
}

std::string TimeFormat::format(int seconds, std::string_view pattern) {
    return fillRuns(pattern, [&](char letter, std::size_t length) {
        switch (letter) {
        case 'h': return filled(seconds / 3600, length);
        case 'm': return filled(seconds % 3600 / 60, length);
        case 's': return filled(seconds % 60, length);
        default: return std::string();
        }
    });
}

std::string TimeFormat::dateFormat(double date, std::string_view pattern) {
    const std::tm parts = partsOf(date);
    return fillRuns(pattern, [&](char letter, std::size_t length) {
        const std::array<std::pair<char, int>, 6> values{{{'Y', parts.tm_year + 1900},
                                                          {'M', parts.tm_mon + 1},
                                                          {'D', parts.tm_mday},
                                                          {'h', parts.tm_hour},
                                                          {'m', parts.tm_min},
                                                          {'s', parts.tm_sec}}};
        const auto value = std::ranges::find(values, letter, &std::pair<char, int>::first);
        if (value == values.end()) return std::string();
        const std::string digits = filled(value->second, length);
        return length == 1 ? digits : digits.substr(digits.size() - length);   // "YY" is the year's last two
    });
}

int TimeFormat::datediff(double from, double to, std::string_view unit) {
    return toInt(unit == TIME_MILLISECONDS ? to - from : std::ceil((to - from) / 1000));
}

double TimeFormat::stringToDate(std::string_view text, std::string_view pattern, std::string_view separators) {
    if (separators.size() != 3) throw std::runtime_error("传入分隔符格式错误！");

    std::array<int, 7> parts{};   // year, month, day, hour, minute, second, millisecond
    const auto read = [&](std::string_view values, std::string_view names, char at, std::size_t first,
                          std::initializer_list<std::string_view> wanted) {
        const auto value = split(values, at), name = split(names, at);
        for (std::size_t i = 0; i < std::min(value.size(), name.size()); ++i)
            if (const auto found = std::ranges::find(wanted, name[i]); found != wanted.end())
                parts[first + static_cast<std::size_t>(found - wanted.begin())] = number(value[i]);
    };
    const auto values = split(text, separators[1]), names = split(pattern, separators[1]);
    read(values[0], names[0], separators[0], 0, {"y", "m", "d"});
    if (values.size() > 1 && names.size() > 1) read(values[1], names[1], separators[2], 3, {"h", "mi", "s", "ms"});
    return dateOf(parts[0], parts[1], parts[2], parts[3], parts[4], parts[5], parts[6]);
}

}   // namespace zenka
