#include "server/command.h"

namespace zenka::server {

int countIn(const Value& named) {
    constexpr int MOST = 9999;
    const int count = named.has() ? named.asInt() : 0;
    check(count >= 0 && count <= MOST, IMPOSSIBLE);
    return count;
}

Commands::Commands(std::initializer_list<std::pair<const std::string, Command>> commands) {
    for (const auto& each : commands)
        if (!all().insert(each).second) throw std::logic_error("two features answer " + each.first);
}

std::map<std::string, Command>& Commands::all() {
    static std::map<std::string, Command> commands;
    return commands;
}

std::vector<LoginPart>& AtLogin::all() {
    static std::vector<LoginPart> parts;
    return parts;
}

std::vector<Afterwards>& AfterCommand::all() {
    static std::vector<Afterwards> deeds;
    return deeds;
}

std::vector<Meanwhile::Deed>& Meanwhile::all() {
    static std::vector<Deed> deeds;
    return deeds;
}

}   // namespace zenka::server
