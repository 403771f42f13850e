#include "tools/art/cast/heroes.h"

#include "tools/art/cast/hats.h"
#include "tools/art/cast/moves.h"
#include "tools/art/cast/pets.h"
#include "tools/art/cast/slots.h"
#include "tools/art/kit/recipe.h"
#include "tools/art/kit/uses.h"

#include <stdexcept>

namespace art {
namespace {

constexpr const char* CAST = "art/cast.txt";

// ---------------------------------------------------------------- what a line may say
using Values = std::set<std::string>;   // none: anything

const std::map<std::string, Values>& words() {
    static const std::map<std::string, Values> all = [] {
        std::map<std::string, Values> words;
        readTable("art/cast-words.txt",   // only to check the cast

                  [&](const Line& line, const std::string&) { words[line[0]] = Values(line.begin() + 1, line.end()); });
        return words;
    }();
    return all;
}

bool isKnown(const std::string& word, const Values& values, const std::string& value) {
    if (values.count(value)) return true;
    if (word == "body") return CREATURES.count(value) || WALKING_PETS.count(value);
    if (word == "fringe") return FRINGES.count(value);
    if (word == "way") return moves::moveOf(value, "strike");
    if (!isSlot(word)) return values.empty();
    for (const std::string& part : split(value, ','))
        if (!fits(word, part)) return false;
    return true;
}

void check(const std::string& token) {
    const size_t equals = token.find('=');
    const std::string word = token.substr(0, equals);
    const auto known = words().find(word);
    if (equals == std::string::npos || known == words().end())
        throw std::runtime_error("'" + token + "': art/cast-words.txt has no such word");
    if (!isKnown(word, known->second, token.substr(equals + 1)))
        throw std::runtime_error("'" + token + "': there is no such " + word);
}

// ---------------------------------------------------------------- who there is
using Group = std::vector<Named>;

std::map<std::string, Group> readCast() {
    std::map<std::string, Group> groups = {{"hero", {}}, {"monster", {}}, {"townsfolk", {}}, {"companion", {}}};
    Named* somebody = nullptr;
    readTable(CAST, [&](const Line& line, const std::string&) {
        if (line[0].find('=') == std::string::npos) {
            const auto group = groups.find(line[0]);
            if (group == groups.end()) throw std::runtime_error("'" + line[0] + "' is no group of the cast");
            if (line.size() != 4) throw std::runtime_error("somebody needs a group, an id, a link and a name");
            somebody = &group->second.emplace_back(Named{int(numberOf(line[1])), line[2], line[3], ""});
            return;
        }
        if (!somebody) throw std::runtime_error("a recipe without somebody");
        for (const std::string& token : line) {
            check(token);
            somebody->recipe += " " + token;
        }
    });
    return groups;
}

const std::map<std::string, Group>& groups() {
    static const std::map<std::string, Group> all = readCast();
    return all;
}

const Group& wholeGroup(const std::string& name) {
    noteUse(CAST);
    return groups().at(name);
}

}   // namespace

const std::vector<Named>& heroes() { return wholeGroup("hero"); }
const std::vector<Named>& monsters() { return wholeGroup("monster"); }
const std::vector<Named>& townsfolk() { return wholeGroup("townsfolk"); }
const std::vector<Named>& companions() { return wholeGroup("companion"); }

const Named& cast(const std::string& link) {
    noteUse(CAST, link);
    for (const auto& [name, group] : groups())
        for (const Named& one : group)
            if (link == one.link) return one;
    throw std::runtime_error("nobody is called '" + link + "'");
}

}   // namespace art
