// Times of the escort's texts, from hours to seconds.
#pragma once

#include <string>
#include <vector>

namespace zenka {

struct TimeChangeLang {
    static constexpr const char *Tomorrow = "明天", *Acquired = "后天", *ThreeDaysLater = "三天后";
};

struct TimeChange {
    // "02:05". A day and more is told in words.
    static std::string mainTime(int seconds, const std::string& separator, bool hours = true, bool minutes = true,
                                bool rest = true);
    static std::vector<std::string> mainTime2(int seconds, bool twoDigits = false, bool hours = true,
                                              bool minutes = true, bool rest = true);
    static std::string hoursFormat(double number);
};

}   // namespace zenka
