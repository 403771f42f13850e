#include "tools/art/build/figureplans.h"

#include "tools/art/cast/people.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace art {
namespace {

// What the battle's table says of monsters: how quick they are on the road, and whether they have a trick.
bool isOneOf(const std::string& link, const std::string& group) {
    std::ifstream table("tables/monsterConfig.csv");
    std::string line;
    std::getline(table, line);
    const std::vector<std::string> names = split(line, ',');
    while (std::getline(table, line)) {
        const std::vector<std::string> cells = split(line, ',');
        const auto cell = [&](const char* name) { return cells.at(std::ranges::find(names, name) - names.begin()); };
        if (cell("linkName") != link) continue;
        const int pace = std::stoi(cell("move_speed"));
        return group == "casters" ? !cell("castactionFrameDown").empty()
                                  : group == (pace < 2   ? "slow"
                                              : pace > 2 ? "quick"
                                                         : "usual");
    }
    throw std::runtime_error("'" + link + "' isn't in tables/monsterConfig.csv: run rules/monsters.py");
}

std::vector<std::string> membersOf(const std::string& group) {   // or the one of this name
    std::vector<std::string> links;
    if (group == "heroes") {
        for (const Named& one : heroes()) links.push_back(one.link);
    } else if (group == "monsters" || group == "bosses") {
        for (const Named& one : monsters())
            if ((one.id > 1000) == (group == "bosses")) links.push_back(one.link);
    } else if (group == "slow" || group == "usual" || group == "quick" || group == "casters") {
        for (const Named& one : monsters())
            if ((one.id <= 1000 || group == "casters") && isOneOf(one.link, group)) links.push_back(one.link);
    } else {
        links.push_back(cast(group).link);
    }
    return links;
}

std::string withLink(std::string text, const std::string& link) {   // $ stands for it
    for (size_t at; (at = text.find('$')) != std::string::npos;) text.replace(at, 1, link);
    return text;
}

class Plans {
public:
    void read(const Line& line, const std::string& place) {
        if (line[0] == "for") readWho(line);
        else
            for (const std::string& link : now_) addClip(planOf(link), line, place);
    }
    std::vector<FigurePlan> all;

private:
    std::vector<std::string> now_;   // whom the lines are for

    void readWho(const Line& line) {
        now_.clear();
        for (size_t i = 1; i < line.size(); ++i) {
            if (line[i] == "as" && i + 1 < line.size()) {
                for (const std::string& link : now_) all.push_back({link, withLink(line[i + 1], link), {}});
                return;
            }
            for (const std::string& link : membersOf(line[i])) now_.push_back(link);
        }
    }

    FigurePlan& planOf(const std::string& link) {
        for (FigurePlan& plan : all)
            if (plan.link == link) return plan;
        throw std::runtime_error("'" + link + "' has no file yet");
    }

    static void addClip(FigurePlan& plan, Line line, const std::string& place) {
        for (std::string& token : line) {
            token = withLink(token, plan.link);
            plan.told += token + " ";
        }
        ui::Region clip = ui::regionOf(line);
        clip.place = place;
        const auto known = std::find_if(plan.clips.begin(), plan.clips.end(),
                                        [&](const ui::Region& other) { return other.name == clip.name; });
        if (known == plan.clips.end()) plan.clips.push_back(clip);
        else *known = clip;   // what is said later holds
    }
};

}   // namespace

std::vector<FigurePlan> figurePlans() {
    Plans plans;
    readTable("art/atlases/battle.rules",   // what it says goes into the plans
              [&](const Line& line, const std::string& place) { plans.read(line, place); });
    return plans.all;
}

}   // namespace art
