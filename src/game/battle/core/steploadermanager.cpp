#include "game/battle/core/steploadermanager.h"

#include "game/battle/core/userdatamodel.h"
#include "game/battle/core/waveunitconfigdata.h"
#include "game/battle/frame/texturemanager.h"
#include "game/resources/loadingmodule.h"
#include "game/resources/resourcepool.h"
#include "game/ui/alertmodule.h"
#include "runtime/device/program.h"

#include <algorithm>
#include <cmath>

namespace zenka::battle {

void StepLoaderManager::loadWave(int waveId) {
    if (isLoading_ || over_) return;
    const UserDataVo& session = *userDataModel->userDataVo();
    if (waveId > session.lastWaveId || waveId > session.waveId() + 1) {   // nothing is missing
        if (toMake_ == 0) allLoadOK();
        return;
    }
    current_ = {session.levelId(), waveId};
    if (loadedWave_.contains(current_)) return loadWaveListCompleteHandler();

    art_ = {};
    art_.addMonsters(WaveUnitConfigData::getMonsterIDListByLevelIdAndWaveId(current_.first, waveId));
    isLoading_ = true;
    ResourcePool* const pool = ResourcePool::getInstance();
    listen(pool, ResourceErrorEvent::LOAD_ERROR, &StepLoaderManager::onError);
    pool->load(art_.records, bind(&StepLoaderManager::loadWaveListCompleteHandler));
}

// Nobody waits for this wave any more; who asks for it again has it loaded anew.
void StepLoaderManager::onError(const ResourceErrorEvent& event) {
    if (!std::ranges::count(art_.records, event.vo)) return;   // somebody else's
    const std::string text = "加载怪物素材失败:" + event.vo->name + " -->" + event.relateEvent + event.relateError;
    unlisten(ResourcePool::getInstance(), ResourceErrorEvent::LOAD_ERROR, &StepLoaderManager::onError);
    ResourcePool::getInstance()->unload(std::exchange(art_, {}).records);
    isLoading_ = false;
    if (current_ == waited_) {
        program()->loop->timers->cancel(bind(&StepLoaderManager::showProgress));
        callBack_ = {};
        allLoadOK();
    }
    AlertModule::getInstance()->showAlert(text);
}

void StepLoaderManager::loadWaveListCompleteHandler() {
    unlisten(ResourcePool::getInstance(), ResourceErrorEvent::LOAD_ERROR, &StepLoaderManager::onError);
    if (std::exchange(isLoading_, false)) {
        atlases_.insert(atlases_.end(), art_.atlases.begin(), art_.atlases.end());
        loadedWave_[current_] = std::exchange(art_, {});
    }
    const UserDataVo* const session = userDataModel->userDataVo();
    if (over_ || !session) return;
    if (current_ == waited_) {
        toMake_ = atlases_.size();
        makeAtlases();
    }
    loadWave((current_.first == session->levelId() ? current_.second : session->waveId()) + 1);
}

// ---- who cannot go on without it

void StepLoaderManager::waitWave(int mapId, int waveId, const Callback<>& callback) {
    waited_ = {mapId, waveId};
    callBack_ = callback;
    toMake_ = 0;
    if (isWaveLoaded(mapId, waveId)) {
        toMake_ = atlases_.size();
        makeAtlases();
    } else {
        program()->loop->timers->every(TextureManager::BETWEEN_ATLASES, bind(&StepLoaderManager::showProgress));
    }
}

void StepLoaderManager::showProgress() {
    if (waited_.second == 0 || toMake_ > 0)
        return program()->loop->timers->cancel(bind(&StepLoaderManager::showProgress));
    LoadingModule::getInstance()->showLoading("正在进入战斗.",
                                              100 * ResourcePool::getInstance()->getProgress(art_.records));
}

// The last one first, and what is left counts down.
void StepLoaderManager::makeAtlases() {
    program()->loop->timers->cancel(bind(&StepLoaderManager::showProgress));
    if (atlases_.empty() || over_) return allLoadOK();
    TextureManager::getInstance()->cacheTexture(atlases_.back());
    atlases_.pop_back();
    const double share = static_cast<double>(atlases_.size()) / static_cast<double>(toMake_);
    LoadingModule::getInstance()->showLoading("执行最后的操作：" + numberText(std::ceil(100 * share)) + "%");
    program()->loop->timers->after(TextureManager::BETWEEN_ATLASES, bind(&StepLoaderManager::makeAtlases));
}

void StepLoaderManager::allLoadOK() {
    if (waited_.second == 0) return;
    waited_ = {};
    toMake_ = 0;
    LoadingModule::getInstance()->hideLoading();
    std::exchange(callBack_, {})();
}

void StepLoaderManager::unLoad() {
    over_ = true;
    callBack_ = {};
    for (const auto& [wave, art] : std::exchange(loadedWave_, {})) ResourcePool::getInstance()->unload(art.records);
}

}   // namespace zenka::battle
