#include "game/battle/frame/logicmanager.h"

#include <stdexcept>

namespace zenka::battle {

void BaseVo::onMade() {
    if (!LogicManager::getInstance()) throw std::logic_error("records of a battle are made within one");
    LogicManager::getInstance()->registerVo(this);
}

void BaseVo::onDispose() {
    if (LogicManager::getInstance()) LogicManager::getInstance()->delVo(this);
}

void LogicManager::open() {
    if (!instance_) instance_ = make<LogicManager>();
}

void LogicManager::close() {
    if (instance_) instance_->reset();
    instance_ = nullptr;
}

void LogicManager::registerModel(BaseModel* model) {
    modelVector_.push_back(model);
    model->init();
}

BaseVo* LogicManager::getVoById(int id) const {
    const auto found = voMap_.find(id);
    return found == voMap_.end() ? nullptr : found->second.get();
}

void LogicManager::registerVo(BaseVo* vo) {
    vo->voId_ = ++voIdCount_;
    voMap_[vo->voId_] = vo;
    for (std::size_t i = 0; i < modelVector_.size(); ++i) modelVector_[i]->registerVo(*vo);
}

// One that outlived its battle has a number that belongs to another by now.
void LogicManager::delVo(BaseVo* vo) {
    const auto found = voMap_.find(vo->voId_);
    if (found != voMap_.end() && found->second.get() == vo) voMap_.erase(found);
}

// The oldest first: the session takes the HUD down before the heroes are set free. One release may lead to others.
void LogicManager::reset() {
    for (const auto& [id, vo] : std::map(voMap_)) vo->dispose();
    for (const auto& model : modelVector_) model->reset();
}

}   // namespace zenka::battle
