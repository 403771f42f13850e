#include "game/tables/lists.h"

namespace zenka {

std::vector<std::string> splitList(std::string_view text, char separator) {
    std::vector<std::string> parts;
    while (!text.empty()) {
        const std::size_t end = text.find(separator);
        parts.emplace_back(text.substr(0, end));
        if (end == text.npos) break;
        text.remove_prefix(end + 1);
        if (text.empty()) parts.emplace_back();
    }
    return parts;
}

std::vector<std::string> rewardList(std::string_view text) {
    return text == "0" ? std::vector<std::string>() : splitList(text);
}

}   // namespace zenka
