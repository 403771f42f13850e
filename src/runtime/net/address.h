// Texts as parts of a web address.
#pragma once

#include <string>
#include <string_view>

namespace zenka {

// As one value of a query: whatever it holds, no other name can arise from it.
std::string inAddress(std::string_view text);

}   // namespace zenka
