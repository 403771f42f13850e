#include "game/battle/core/wiring.h"

namespace zenka::battle {

// All are there before the first one starts, so that each may use the others.
void Wiring::start() {
    for (const auto make : models_)
        if (make) make(*context);
    for (const auto make : models_)
        if (make) LogicManager::getInstance()->registerModel(make(*context));
}

}   // namespace zenka::battle
