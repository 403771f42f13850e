// The lists that the game reads first: what there is, in which groups it is loaded, all texts, all sounds.
#pragma once
#include "tools/build/tree.h"

#include <set>

namespace assets {

struct Record {
    std::string name, type, place;   // the place below image/ or assets/
    std::string groups;
};

void addTexts(Tree& resources);   // one list of all texts/*.xml
void addTables(Tree& resources, std::vector<Record>& records);
void addSounds(Tree& resources, const fs::path& sounds);   // a folder with MP3 files and the lengths of the loops

// A record for the picture of each atlas and one for its regions, in the groups of groups.txt and in one of its own name.
void addAtlases(std::vector<Record>& records, std::set<std::string> atlases, bool compressed);

std::string listOf(const std::vector<Record>& records);

}   // namespace assets
