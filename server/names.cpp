#include "server/names.h"

#include "server/fights.h"
#include "server/people.h"

#include <algorithm>
#include <cctype>

namespace zenka::server {

// Of so many units, without what markup and addresses could take for their own.
bool isName(const std::string& name) {
    constexpr std::size_t LONGEST = 8;
    std::size_t units = 0;
    for (const char letter : name) {
        const auto byte = static_cast<unsigned char>(letter);
        if (byte < 0x80 && !std::isalnum(byte) && byte != '_') return false;
        if ((byte & 0xC0) != 0x80) ++units;
    }
    return units > 0 && units <= LONGEST;
}

bool isNameTaken(const Player& player, const std::string& name) {
    if (row("s_hero", {{"hero_name", name}}).has()) return true;
    for (const int id : people())
        if (name == nameOf(id)) return true;
    for (int number = 1; number <= STRANGERS; ++number)
        if (strangerOf(number, 1).info()["userNickName"] == name) return true;
    const auto ids = player.neighbours().ids();
    return std::ranges::any_of(
        ids, [&](int id) { return id != player.id() && player.neighbours().look(id).info()["userNickName"] == name; });
}

}   // namespace zenka::server
