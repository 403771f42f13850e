// Calls that bring the player something. The client numbers them, and the server takes no number twice: who repeats one of
// them, recorded and sent again, is refused.
#pragma once

#include <string_view>

namespace zenka {

inline constexpr std::string_view LOGIN_CALL = "userlogin!userLogin";
inline constexpr std::string_view NUMBERED_CALLS[] = {LOGIN_CALL,          "battle!endBattle", "endless!endWave",
                                                      "endless!endBattle", "fishing!getFish",  "stickAction!endStick"};

}   // namespace zenka
