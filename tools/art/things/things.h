// Everything a player can own or touch, with its drawing: by hand in the tables of art/things/, by rule where
// things come in series. Windows, effects and the picture files take their things from here.
#pragma once
#include "tools/art/things/features.h"
#include "tools/art/things/skills.h"
#include "tools/art/things/table.h"

namespace art::items {

struct Thing {
    int id;
    std::string name;
    int grade;   // of its tile: 1 white to 6 red
    std::string recipe;
    double part = 1;   // less than 1 stays small on its tile
};
struct Sign {   // stands without a tile
    std::string id, name, recipe;
};
struct NamedPicture {   // a file that the game asks for by a name of its own
    std::string file;
    int side;
    std::string recipe;
};

inline const Table<Thing> BAG{"bag"}, MATERIALS{"materials"}, KEEPSAKES{"keepsakes"}, COUNTED{"counted"};
inline const Table<Thing> SPIRITS{"spirits"}, PETS{"pets"}, FISH{"fish"}, PLANTS{"plants"};
inline const Table<Thing> DRAGONS{"dragons"}, TOTEMS{"totems"};
inline const Table<Sign> FEATURES{"features"}, BADGES{"badges"}, STATES{"states"};
inline const Table<Skill> SKILLS{"skills"};
inline const Table<NamedPicture> NAMED_PICTURES{"pictures"};

std::vector<Thing> equipment();   // six slots of ten ranks
std::vector<Thing> gems();        // seven kinds of ten levels
std::vector<Thing> medals();      // five kinds of six stages
std::vector<Thing> crystals();    // one a hero
int gradeOfHero(int id);          // that of his crystal; 0: not a hero
std::vector<Thing> seeds();       // a bag for each plant

}   // namespace art::items
