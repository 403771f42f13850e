// Amounts of the buff table: "12", "-0.5", or "-30%" of what they work on.
#pragma once

#include <string_view>

namespace zenka::battle {

double buffAmount(std::string_view text, double base);   // 0 for an empty one

}   // namespace zenka::battle
