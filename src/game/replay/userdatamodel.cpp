#include "game/replay/userdatamodel.h"

#include "game/battle/core/battleart.h"
#include "game/battle/frame/texturemanager.h"
#include "game/battle/frame/timermanager.h"
#include "game/common/battletomoduleevent.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/zenkaconfig.h"
#include "game/replay/events.h"
#include "game/replay/gamemap.h"
#include "game/replay/tower.h"
#include "game/resources/loadingmodule.h"
#include "game/resources/moduleresourceloader.h"
#include "game/resources/resourcefacade.h"
#include "runtime/base/errors.h"
#include "runtime/device/program.h"

#include <cmath>
#include <set>

namespace zenka::replay {

namespace {

constexpr double BETWEEN_ATLASES = 0.08;   // seconds

// Heroes without a row are left out; who stands there twice is loaded once.
battle::BattleArt artOf(const FormationInfoVO& info) {
    battle::BattleArt art;
    art.records = ResourceMap::getInstance()->getResourceVOListByRelateObjectArr({"battlePVPHero"});
    art.addCommon();
    std::set<std::string> heroes;
    for (const PVPFormationVO* const side : {&info.pvp1, &info.pvp2})
        for (const FormationListVO& place : side->hList)
            if (place.hInfo)
                if (const auto& row = TowerConfigData::towerConfigDataMap()[place.hInfo->heroID])
                    if (heroes.insert(row->linkName).second) art.addHero(row->linkName);

    ResourceMap& map = *ResourceMap::getInstance();
    art.records.push_back(map.addResourceVO(GameMapModel::PICTURE, ResourceType::IMG, battleMapUrl("pvpmap.jpg")));
    art.records.push_back(map.addResourceVO(GameMapModel::PLACES, ResourceType::TXT, battleMapUrl("pvpmapConfig.xml")));
    return art;
}

}   // namespace

void UserDataModel::setUserDataVo(const Value& record) {
    const auto fight = make<BattlePVPDataVO>();
    try {
        readFight(record, *fight);
    } catch (const DataError& error) {
        writeTrace(error.what());
        return goBack();
    }
    battleDataVo_ = fight;
    const battle::BattleArt art = artOf(fight->info);
    atlases_ = art.atlases;
    ModuleResourceLoader::loadWithText(art.records, "正在初始化战斗数据", bind(&UserDataModel::onLoaded),
                                       bind(&UserDataModel::onLeave));
}

void UserDataModel::onLoaded() {
    made_ = 0;
    cachTextureList();
}

// One after the other, so that the picture keeps moving.
void UserDataModel::cachTextureList() {
    if (!battleDataVo_) return;   // it is over already
    LoadingModule& loading = *LoadingModule::getInstance();
    if (made_ == atlases_.size()) {
        getBattleData();
        return loading.hideLoading();
    }
    const double share = static_cast<double>(made_) / static_cast<double>(atlases_.size());
    battle::TextureManager::getInstance()->prepareTexture(atlases_[made_++]);
    loading.showLoading("执行最后的操作：" + numberText(std::ceil(100 * share)) + "%");
    program()->loop->timers->after(BETWEEN_ATLASES, bind(&UserDataModel::cachTextureList));
}

void UserDataModel::getBattleData() {
    everywhere->raise(HuntingGroundEvent::RESOURCE_LOADED_BATTLE_PVP);
    try {
        gameMapModel->enterToMap();
        towerModel->creatTowers(*battleDataVo_);
    } catch (const std::exception& error) {
        writeTrace(error.what());
        return goBack();
    }
    here->raise(UserDataEvent::IMPORTUSERDATA, *battleDataVo_);
}

void UserDataModel::goBack() { battle::TimerManager::getInstance()->addPerFrameOut(bind(&UserDataModel::onLeave), 1); }

void UserDataModel::onLeave() { here->raise(BattlePVPToModuleEvent::OUTFROMBATTLEPVPFIELD); }

}   // namespace zenka::replay
