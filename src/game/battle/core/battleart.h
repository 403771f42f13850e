// The art files that a battle needs. What lies in a folder belongs to it: every picture, with the list of its regions
// beside it.
#pragma once

#include "game/resources/resourcevo.h"

namespace zenka::battle {

class BattleArt {
public:
    ResourceVOList records;
    std::vector<std::string> atlases;   // to be made of them, by their names in TextureManager

    void addCommon();
    void addBigSkill(int skillId);   // nothing if it has no pictures
    void addHero(const std::string& linkName);
    void add(const BattleArt& other);
    void addMonsters(const std::vector<int>& monsterIds);

private:
    void addFolder(const std::string& folder, const std::string& prefix);
    void addPicture(const std::string& folder, const std::string& stem, const std::string& extension,
                    const std::string& atlas);
};

}   // namespace zenka::battle
