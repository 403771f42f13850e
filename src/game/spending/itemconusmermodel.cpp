#include "game/spending/itemconusmermodel.h"

#include "game/common/battletomoduleevent.h"
#include "game/common/itemconsumetype.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"

namespace zenka {

void ItemConusmerModel::CounsmerItemBackFun(int consumeType, const Value& reply) {
    switch (consumeType) {
    // The player's own models lie below this one, and a battle has its own context: they can't register.
    case ItemConsumeType::Physical: return userModel->addPhysicalResult(reply);
    case ItemConsumeType::extendGrid: return backpackModel->expandBagResult(reply);
    case ItemConsumeType::gemHeCheng: return backpackModel->sendGemHechengOver(reply);
    case ItemConsumeType::endlessBuyBuff: return everywhere->raise(BattleToModuleEvent::ENDLESSBUYBUFFOK, reply);
    case ItemConsumeType::endlessBuyBigEffect:
        return everywhere->raise(BattleToModuleEvent::ENDLESSBUYBIGEFFECTOK, reply);
    }
    const auto found = handlers_.find(consumeType);
    if (found != handlers_.end()) Callback(found->second)(reply);
}

}   // namespace zenka
