#include "server/goals.h"

#include <algorithm>

namespace zenka::server {

namespace {

bool isOneOf(const std::string& value, std::string_view all) {   // "1 2 3"
    return !value.empty() && (" " + std::string(all) + " ").find(" " + value + " ") != std::string::npos;
}

bool isIt(const Deed& deed, const Done& done) {
    if (deed.command != done.command) return false;
    if (deed.only.empty()) return true;
    const Value& told = done.asked[deed.only].has() ? done.asked[deed.only] : done.reply[deed.only];
    return isOneOf(told.asText(), deed.is);
}

}   // namespace

// Some commands have two events, one for each way in which they can end; they still count once.
int timesDone(Deed::Goal goal, int number, const Done& done) {
    const auto deed = std::ranges::find_if(
        DEEDS, [&](const Deed& each) { return each.goal == goal && each.number == number && isIt(each, done); });
    if (deed == std::end(DEEDS)) return 0;
    const Value& told = done.reply[deed->count];
    if (deed->count.empty() || !told.has()) return deed->times;
    return std::max(1, told.kind() == Value::LIST ? static_cast<int>(told.list().size()) : told.asInt());
}

}   // namespace zenka::server
