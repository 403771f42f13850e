// How long ago something was, in a few words.
#pragma once

#include <cstdint>
#include <string>

namespace zenka {

struct DateTimeLang {
    static constexpr const char *OngMonthAgo = "1月前", *DayAgo = "$<1>天前", *Yesterday = "昨天",
                                *HourAgo = "$<1>小时前", *HalfAnHour = "半小时前",
                                *SecondAgo = "$<1>分钟前";   // minutes, whatever its name says
};

struct DateTime {
    static std::string formatFromSecond(std::uint32_t past, std::uint32_t present);   // seconds since 1970
    static std::string formatFromSecond2(std::uint32_t seconds);                      // a clock: "01:02:03" or "02:03"
};

}   // namespace zenka
