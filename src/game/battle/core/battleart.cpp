#include "game/battle/core/battleart.h"

#include "game/common/zenkaconfig.h"
#include "game/resources/resourcefacade.h"
#include "game/tables/monsters.h"
#include "game/tables/staticinfomanager.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

namespace zenka::battle {

namespace {
const std::string RESOURCES = "fight/fightResource/";

bool isPicture(const std::string& extension) {
    if (!ZenkaConfig::getInstance()->isInLocal) return extension == ".atf";
    return extension == ".png" || extension == ".jpg" || extension == ".jpeg";
}
}   // namespace

void BattleArt::addCommon() { addFolder("common/", "common_"); }
void BattleArt::addHero(const std::string& linkName) { addFolder("hero/" + linkName + "/", "heroCartoon_"); }

void BattleArt::addBigSkill(int skillId) {
    const std::string folder = ZenkaConfig::getInstance()->IMAGE_URL() + RESOURCES + "common/nirvana/";
    const std::string stem = "Nirvana_" + std::to_string(skillId);
    const std::string extension = ZenkaConfig::getInstance()->isInLocal ? ".png" : ".atf";
    if (std::filesystem::exists(localPath(folder + stem + extension)))
        addPicture(folder, stem, extension, "common_" + stem);
}

void BattleArt::add(const BattleArt& other) {
    records.insert(records.end(), other.records.begin(), other.records.end());
    atlases.insert(atlases.end(), other.atlases.begin(), other.atlases.end());
}

void BattleArt::addMonsters(const std::vector<int>& monsterIds) {
    std::vector<std::string> added;   // several monsters may look the same
    for (const int id : monsterIds) {
        const MonsterInfoVo* const monster = StaticInfoManager::getInstance()->getMonsterInfoVoByMonsterID(id);
        if (!monster) throw std::runtime_error("there is no monster " + std::to_string(id));
        const std::string& linkName = monster->getMonsterConfigData()->linkName;
        if (std::ranges::count(added, linkName)) continue;
        added.push_back(linkName);
        addFolder("monster/" + linkName + "/", "");
    }
}

void BattleArt::addFolder(const std::string& name, const std::string& prefix) {
    const std::string folder = ZenkaConfig::getInstance()->IMAGE_URL() + RESOURCES + name;
    std::error_code none;
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(localPath(folder), none))
        if (entry.is_regular_file() && isPicture(entry.path().extension())) files.push_back(entry.path().filename());
    std::ranges::sort(files);
    for (const auto& file : files) addPicture(folder, file.stem(), file.extension(), prefix + file.stem().string());
}

void BattleArt::addPicture(const std::string& folder, const std::string& stem, const std::string& extension,
                           const std::string& atlas) {
    const char* const type = ZenkaConfig::getInstance()->isInLocal ? ResourceType::IMG : ResourceType::BIN;
    records.push_back(ResourceMap::getInstance()->addResourceVO(atlas + "_p", type, folder + stem + extension));
    const std::string list = folder + stem + ".xml";
    if (std::filesystem::is_regular_file(localPath(list)))
        records.push_back(ResourceMap::getInstance()->addResourceVO(atlas + "_x", ResourceType::TXT, list));
    atlases.push_back(atlas);
}

}   // namespace zenka::battle
