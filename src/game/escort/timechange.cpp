#include "game/escort/timechange.h"

#include "runtime/base/number.h"

namespace zenka {

std::string TimeChange::hoursFormat(double number) { return (number < 10 ? "0" : "") + numberText(number); }

std::vector<std::string> TimeChange::mainTime2(int seconds, bool twoDigits, bool hours, bool minutes, bool rest) {
    const std::pair<bool, int> parts[] = {{hours, seconds / 3600}, {minutes, seconds / 60 % 60}, {rest, seconds % 60}};
    std::vector<std::string> texts;
    for (const auto& [wanted, number] : parts)
        if (wanted) texts.push_back(twoDigits ? hoursFormat(number) : std::to_string(number));
    return texts;
}

std::string TimeChange::mainTime(int seconds, const std::string& separator, bool hours, bool minutes, bool rest) {
    const int days = seconds / (24 * 3600);
    if (days >= 3) return TimeChangeLang::ThreeDaysLater;
    if (days == 2) return TimeChangeLang::Acquired;
    if (days == 1) return TimeChangeLang::Tomorrow;
    std::string text;
    for (const std::string& part : mainTime2(seconds, true, hours, minutes, rest))
        text += (text.empty() ? "" : separator) + part;
    return text;
}

}   // namespace zenka
