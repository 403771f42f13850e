// Lists in a cell: "1120001,1120006" beside "2,5".
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace zenka {

std::vector<std::string> splitList(std::string_view text, char separator = ',');   // an empty text has no parts
std::vector<std::string> rewardList(std::string_view text);   // nor has "0", where nothing is given

}   // namespace zenka
