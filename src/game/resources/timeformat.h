// Durations and dates as texts, and back. A date is a number of milliseconds since 1970; its parts are those of the
// device's own zone.
#pragma once

#include <string>
#include <string_view>

namespace zenka {

std::string twoDigits(int number);   // "07"; a longer one stays as it is

struct TimeConversion {
    static constexpr int msPerDay = 86'400'000, msPerHour = 3'600'000, msPerMin = 60'000, msPerSec = 1'000;

    static int msToHour(int ms) { return nearest(ms, msPerHour); }
    static int msToMin(int ms) { return nearest(ms, msPerMin); }
    static int msToSec(int ms) { return nearest(ms, msPerSec); }
    static int hourToMs(int count) { return times(count, msPerHour); }
    static int minToMs(int count) { return times(count, msPerMin); }
    static int secToMs(int count) { return times(count, msPerSec); }

    static std::string msToNormativeString(int ms);   // "25:01:01"
    // Without the leading units that are 0; the separator follows each unit.
    static std::string msToHourMinSecString(int ms, std::string_view hourUnit, std::string_view minuteUnit,
                                            std::string_view secondUnit, std::string_view separator = "");
    static std::string msToDayHourMinString(double ms, std::string_view dayUnit, std::string_view hourUnit,
                                            std::string_view minuteUnit, std::string_view separator = "");
    static double stringToDate(std::string_view text);   // "2014-03-05 07:08:09"; raises an error without a time

private:
    static int nearest(int ms, int unit);
    static int times(int count, int unit);
};

struct TimeFormat {
    static constexpr const char *STANDARDFORMAT = "h:mm:ss", *DEFAULTFORMAT = "h时m分ss秒", *TIME_MILLISECONDS = "ms",
                                *TIME_SECONDS = "ss", *STANDARD_DATE = "YYYY-MM-DD hh:mm:ss",
                                *DEFAULT_DATE = "YYYY年MM月DD日 hh:mm:ss";

    // Each run of a letter stands for a part, with zeros up to its length.
    static std::string format(int seconds, std::string_view pattern = STANDARDFORMAT);
    static std::string dateFormat(double date, std::string_view pattern = STANDARD_DATE);

    static double timeAddSeconds(double date, double seconds) { return date + seconds * 1000; }
    static int datediff(double from, double to, std::string_view unit = TIME_SECONDS);
    static double toUTC(double date) { return timeAddSeconds(date, -28'800); }   // from the game's own zone

    // The separators stand between the parts of the date, between date and time, and between the parts of the time.
    static double stringToDate(std::string_view text, std::string_view pattern = "y:m:d h:mi:s:ms",
                               std::string_view separators = ": :");
};

// A moment in the device's own zone. Parts beyond their range carry over.
double dateOf(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0);

}   // namespace zenka
