#include "game/guild/datetime.h"

#include <cstdio>

namespace zenka {

namespace {

constexpr std::int64_t MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;

std::string filled(std::string pattern, std::int64_t number) {
    constexpr std::string_view PLACE = "$<1>";
    return pattern.replace(pattern.find(PLACE), PLACE.size(), std::to_string(number));
}

}   // namespace

std::string DateTime::formatFromSecond(std::uint32_t past, std::uint32_t present) {
    const std::int64_t ago = std::int64_t{present} - past;
    if (ago >= 31 * DAY) return DateTimeLang::OngMonthAgo;
    if (ago >= 2 * DAY) return filled(DateTimeLang::DayAgo, ago / DAY);
    if (ago >= DAY) return DateTimeLang::Yesterday;
    if (ago >= HOUR) return filled(DateTimeLang::HourAgo, ago / HOUR);
    if (ago >= HOUR / 2) return DateTimeLang::HalfAnHour;
    return filled(DateTimeLang::SecondAgo, ago >= MINUTE ? ago / MINUTE : 1);   // also what is still to come
}

std::string DateTime::formatFromSecond2(std::uint32_t seconds) {
    const unsigned hours = seconds / HOUR, minutes = seconds % HOUR / MINUTE, rest = seconds % MINUTE;
    char text[24];
    if (hours) std::snprintf(text, sizeof text, "%02u:%02u:%02u", hours, minutes, rest);
    else std::snprintf(text, sizeof text, "%02u:%02u", minutes, rest);
    return text;
}

}   // namespace zenka
