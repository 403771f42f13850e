// Who has which clips in a battle, and in which file, as told by art/atlases/battle.rules.
#pragma once
#include "tools/art/interface/region.h"

#include <string>
#include <vector>

namespace art {

struct FigurePlan {
    std::string link;   // the figure
    std::string file;   // below the folder of the battle's files, without its ending
    std::vector<ui::Region> clips;
    std::string told;   // the lines that say so
};
std::vector<FigurePlan> figurePlans();

}   // namespace art
