#include "game/battle/core/loadbattleresoucecommand.h"

#include "game/battle/core/selecttowerdata.h"
#include "game/battle/core/towertables.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/core/waveunitconfigdata.h"
#include "game/battle/frame/texturemanager.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/zenkaconfig.h"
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
constexpr double GUIDE_FILM = 0.3;   // seconds

// What the HUD shows within the first waves
constexpr const char* SOON[] = {"ui_fight_gpu", "icon_connection_3", "Daojishi1Reel", "Daojishi2Reel", "Daojishi3Reel"};

bool isNamed(const std::string& file) { return !file.empty() && file != "null"; }

ResourceVO* mapRecord(const std::string& name, const char* type, const char* extension) {
    return ResourceMap::getInstance()->addResourceVO(name, type, battleMapUrl(name + extension));
}

BattleArt monstersOf(int mapId, int waveId) {
    BattleArt art;
    art.addMonsters(WaveUnitConfigData::getMonsterIDListByLevelIdAndWaveId(mapId, waveId));
    return art;
}

}   // namespace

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
    if (userDataModel->userDataVo()) userDataModel->tryToEnter([this] { gather(); });
}

void LoadBattleResouceCommand::gather() {
    UserDataVo* const session = userDataModel->userDataVo();
    const int mapId = session->levelId();
    if (isNamed(map_->waveDataConfigName))
        WaveUnitConfigData::importCSVString(mapId, ResourceFacade::getData(map_->waveDataConfigName).text());
    session->lastWaveId = WaveUnitConfigData::getLastWaveID(mapId);   // before the wave, which may have gone round
    session->setWaveId(userDataModel->returnData()["waveId"].asInt());

    BattleArt art;
    art.records = ResourceMap::getInstance()->getResourceVOListByRelateObjectArr({"battle", "battleTower"});
    art.addCommon();
    for (const auto& skill : session->heroSkillList) art.addBigSkill(skill->skill_id);

    const bool common = session->battleType == BattleDataVo::BATTLETYPE_COMMON;
    if (common && !session->isFirst) {
        for (const auto& hero : heroModel->starArr())
            if (hero->fieldNum) art.addHero(TowerConfigData::getTowerConfigDataByConfigId(hero->hero_id())->linkName);
    } else {
        for (const auto& entry : session->selectTowerVector)
            art.addHero(TowerConfigData::getTowerConfigDataByConfigId(entry->towerConfigId)->linkName);
    }
    if (session->isEndless) {
        monsters_ = monstersOf(mapId, session->waveId());
        art.add(monsters_);
    } else if (common) {
        art.addMonsters(WaveUnitConfigData::getAllMonsterIDListByLevelIdAndWaveId(mapId));
    }
    if (isNamed(map_->mapDataConfigName))
        art.records.push_back(mapRecord(map_->mapDataConfigName, ResourceType::TXT, ".xml"));
    art.records.push_back(mapRecord(map_->backgroundPicName, ResourceType::IMG, ".jpg"));
    load(art, bind(&LoadBattleResouceCommand::enter), bind(&LoadBattleResouceCommand::giveUp));
}

void LoadBattleResouceCommand::loadWave(int waveId, const Callback<>& done) {
    TextureManager::getInstance()->clearMonsterCache();
    ResourcePool::getInstance()->unload(monsters_.records);
    userDataModel->tryToEnter([&] {
        monsters_ = monstersOf(userDataModel->userDataVo()->levelId(), waveId);
        load(monsters_, done, bind(&LoadBattleResouceCommand::giveUp));
    });
}

void LoadBattleResouceCommand::load(const BattleArt& art, const Callback<>& done, const Callback<>& givenUp) {
    atlases_ = art.atlases;
    made_ = 0;
    done_ = done;
    ModuleResourceLoader::loadWithText(art.records, LOADING, bind(&LoadBattleResouceCommand::onLoaded), givenUp);
}

void LoadBattleResouceCommand::onLoaded() {
    if (!userDataModel->userDataVo()) return;   // the battle was left
    if (ModuleResourceLoader::HL_PB_RUNING)
        return program()->loop->timers->after(GUIDE_FILM, bind(&LoadBattleResouceCommand::onLoaded));
    LoadingModule::getInstance()->showLoading("正在进入战斗", 100);
    for (const char* const atlas : SOON) ZenkaTextureManager::getInstance()->prepareTexture(atlas);
    cachTextureList();
}

// One after the other, so that the picture keeps moving.
void LoadBattleResouceCommand::cachTextureList() {
    if (!userDataModel->userDataVo()) return;
    if (made_ == atlases_.size()) {
        atlases_.clear();
        done_();
        return LoadingModule::getInstance()->hideLoading();
    }
    TextureManager::getInstance()->prepareTexture(atlases_[made_]);
    const double share = static_cast<double>(made_++) / static_cast<double>(atlases_.size());
    if (!ModuleResourceLoader::HL_PB_RUNING)
        LoadingModule::getInstance()->showLoading("执行最后的操作：" + numberText(std::ceil(100 * share)) + "%");
    program()->loop->timers->after(TextureManager::BETWEEN_ATLASES, bind(&LoadBattleResouceCommand::cachTextureList));
}

// The overlay would stay for good if the battle is left while atlases are made.
void LoadBattleResouceCommand::reset() {
    if (!atlases_.empty()) LoadingModule::getInstance()->hideLoading();
}

void LoadBattleResouceCommand::enter() {
    everywhere->raise(HuntingGroundEvent::RESOURCE_LOADED_BATTLE);
    userDataModel->allResourceComplete();
    SoundManager::getInstance()->playBgSound("fight_scene");
}

// The player has tapped away what could not be loaded.
void LoadBattleResouceCommand::giveUp() { userDataModel->onError(); }

}   // namespace zenka::battle
