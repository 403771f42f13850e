// Numbers and times as the game shows them: "1.2万", "01:05", "12:00:07".
#pragma once

#include <string>
#include <string_view>

namespace zenka {

struct Seconder {
    static constexpr int MIN = 60, QUART = 900, HALF = 1800, HOUR = 3600, HOUR_12 = 43200, DAY = 86400;
};

struct Paster {
    // The first dd, hh, mm and ss of the pattern; hours count on beyond 24 unless there are days.
    static std::string secondFormat(int seconds, std::string_view pattern = "hh:mm:ss", bool zeroFill = true);
    static std::string reventTime(double seconds);   // a countdown: minutes, and hours once there are more than 60
    static std::string parseBigNumber(double value);

    // Markup in lines of so many characters, or of this width: a Chinese character takes 2.
    static std::string font(std::string_view text, std::string_view colour = "", int size = 0, bool bold = false,
                            int lineLength = 10);
    static std::string fontYD(std::string_view text, std::string_view colour = "", int size = 0, bool bold = false,
                              int width = 22);

    static double hmsFormat(std::string_view text, std::string_view pattern = "hh:mm:ss");   // milliseconds
    static double date2ms(double date);                                                      // since its midnight
    static double stringToDateTime(std::string_view text);   // "2014-03-05 07:08" as a date; 0 if it is none
    static int sizeFormat(std::string_view text);            // "1.5MB" in bytes
};

}   // namespace zenka
