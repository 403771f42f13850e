// A battle's ground without a screen: records, models and views on a stage whose clock is turned by hand.
#pragma once

#include "game/battle/frame/logicmanager.h"
#include "game/battle/frame/texturemanager.h"
#include "game/battle/frame/timermanager.h"
#include "tests/support/scene.h"

namespace zenka::battle {

class Battlefield : public Scene {
protected:
    Battlefield() {
        LogicManager::open();
        TimerManager::open(clock);
        TextureManager::open();
        TimerManager::startRun();
    }
    void TearDown() override {
        LogicManager::close();
        TimerManager::close();
        TextureManager::close();
        Scene::TearDown();
    }

    void frames(int count = 1) {
        for (; count > 0; --count) clock->turn(Clock::STEP);
    }
    TimerManager& time() { return *TimerManager::getInstance(); }

    // A model of the battle that joins it now.
    template <class M> M& join() {
        root->map<M>();
        M* const model = root->get<M>();
        LogicManager::getInstance()->registerModel(model);
        return *model;
    }
};

}   // namespace zenka::battle
