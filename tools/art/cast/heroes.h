// Who is who: everybody of art/cast.txt, in the order and with the ids of the world's tables. Figure draws them,
// `Figure(cast("meiying").recipe)`. The file is read at the first use.
#pragma once
#include <string>
#include <vector>

namespace art {

struct Named {
    int id;
    std::string link;   // how the game's files call him
    std::string name, recipe;
};

const std::vector<Named>& heroes();
const std::vector<Named>& monsters();     // from 1001 on they are bosses
const std::vector<Named>& townsfolk();    // who never fight
const std::vector<Named>& companions();   // what follows the heroes, by pet_id

const Named& cast(const std::string& link);   // throws when nobody is called that

}   // namespace art
