#include "game/battle/core/loadbattleresoucecommand.h"

#include "game/battle/core/selecttowerdata.h"
#include "game/battle/core/towertables.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/core/waveunitconfigdata.h"
#include "game/battle/frame/texturemanager.h"
#include "game/common/huntinggroundevent.h"
#include "game/player/heromodel.h"
#include "game/resources/loadingmodule.h"
#include "game/resources/moduleresourceloader.h"
#include "game/resources/resourcefacade.h"
#include "game/resources/soundmanager.h"
#include "game/tables/battlemaps.h"
#include "runtime/device/program.h"

#include <cmath>

namespace zenka::battle {

namespace {

const std::string LOADING = "正在初始化战斗数据";
constexpr double BETWEEN_ATLASES = 0.08, GUIDE_FILM = 0.3;   // seconds

bool isNamed(const std::string& file) { return !file.empty() && file != "null"; }

ResourceVO* mapRecord(const std::string& name, const char* type, const char* extension) {
    return ResourceMap::getInstance()->addResourceVO(name, type, BattleArt::mapFile(name) + extension);
}

} // namespace

LoadBattleResouceCommand::LoadBattleResouceCommand() {
    listen(here, LoadBattleResourceEvent::LOAD_RESOURCE_START, &LoadBattleResouceCommand::execute);
}

void LoadBattleResouceCommand::execute() {
    userDataModel->tryToEnter([this] {
        map_ = BattleMapConfigData::getBattleMapConfigDataByConfigId(userDataModel->userDataVo()->levelId());
        ResourceVOList waves;
        if (isNamed(map_->waveDataConfigName)) waves = {mapRecord(map_->waveDataConfigName, ResourceType::TXT, ".csv")};
        ModuleResourceLoader::loadWithText(waves, LOADING, bind(&LoadBattleResouceCommand::execute2),
                                           bind(&LoadBattleResouceCommand::giveUp));
    });
}

void LoadBattleResouceCommand::execute2() {
    if (!userDataModel->userDataVo()) return;   // the battle was left
    userDataModel->tryToEnter([this] {
        gather();
        ModuleResourceLoader::loadWithText(art_.records, LOADING, bind(&LoadBattleResouceCommand::onLoaded),
                                           bind(&LoadBattleResouceCommand::giveUp));
    });
}

void LoadBattleResouceCommand::gather() {
    UserDataVo* const session = userDataModel->userDataVo();
    const int mapId = session->levelId();
    if (isNamed(map_->waveDataConfigName))
        WaveUnitConfigData::importCSVString(mapId, ResourceFacade::getData(map_->waveDataConfigName).text());
    session->lastWaveId = WaveUnitConfigData::getLastWaveID(mapId);   // before the wave, which may have gone round
    session->setWaveId(userDataModel->returnData()["waveId"].asInt());

    art_.records = ResourceMap::getInstance()->getResourceVOListByRelateObjectArr({"battle", "battleTower"});
    art_.addCommon();
    for (const auto& skill : session->heroSkillList) art_.addBigSkill(skill->skill_id);
    if (isNamed(map_->mapDataConfigName)) art_.records.push_back(mapRecord(map_->mapDataConfigName, ResourceType::TXT, ".xml"));

    const bool common = session->battleType == BattleDataVo::BATTLETYPE_COMMON;
    if (common && !session->isDefenceType() && !session->isFirst) {
        for (const auto& hero : heroModel->starArr())
            if (hero->fieldNum) art_.addHero(TowerConfigData::getTowerConfigDataByConfigId(hero->hero_id())->linkName);
    } else {
        for (const auto& entry : session->selectTowerVector)
            art_.addHero(TowerConfigData::getTowerConfigDataByConfigId(entry->towerConfigId)->linkName);
    }
    if (common)
        art_.addMonsters(session->isEndless
                             ? WaveUnitConfigData::getMonsterIDListByLevelIdAndWaveId(mapId, session->waveId())
                             : WaveUnitConfigData::getAllMonsterIDListByLevelIdAndWaveId(mapId));
    art_.records.push_back(mapRecord(map_->backgroundPicName, ResourceType::IMG, ".jpg"));
}

void LoadBattleResouceCommand::onLoaded() {
    if (!userDataModel->userDataVo()) return;
    if (ModuleResourceLoader::HL_PB_RUNING)
        return program()->loop->timers->after(GUIDE_FILM, bind(&LoadBattleResouceCommand::onLoaded));
    LoadingModule::getInstance()->showLoading("正在进入战斗", 1);
    cachTextureList();
}

// One after the other, so that the picture keeps moving.
void LoadBattleResouceCommand::cachTextureList() {
    if (!userDataModel->userDataVo()) return;
    if (made_ < art_.atlases.size()) {
        TextureManager::getInstance()->cacheTexture(art_.atlases[made_]);
        const double share = static_cast<double>(made_) / static_cast<double>(art_.atlases.size());
        if (!ModuleResourceLoader::HL_PB_RUNING)
            LoadingModule::getInstance()->showLoading("执行最后的操作：" + numberText(std::ceil(100 * share)) + "%", share);
        ++made_;
        return program()->loop->timers->after(BETWEEN_ATLASES, bind(&LoadBattleResouceCommand::cachTextureList));
    }
    everywhere->raise(HuntingGroundEvent::RESOURCE_LOADED_BATTLE);
    userDataModel->allResourceComplete();
    SoundManager::getInstance()->playBgSound("fight_scene");
    LoadingModule::getInstance()->hideLoading();
}

// The player has tapped away what could not be loaded.
void LoadBattleResouceCommand::giveUp() { userDataModel->onError(); }

} // namespace zenka::battle
