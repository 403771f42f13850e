// What happens on the hero screen.
#pragma once

#include "game/common/myevent.h"
#include "runtime/base/value.h"

namespace zenka {

class EquipmentVo;

struct FormationHandlerEvent : MyEvent {
    static constexpr EventName<> FORMATION_SAVE_END{"formation_save_end"};         // within the main module
    static constexpr EventName<> HERO_POOL_HERO_UPDATE{"hero_pool_hero_update"};   // everywhere: a hero was trained
};

// Within the main module
struct NewFormationHandlerEvent : MyEvent {
    static constexpr EventName<EquipmentVo&> TIHUAN_EQUIPMENT_SUCESS{
        "TIHUAN_EQUIPMENT_SUCESS"};                                                   // put on in place of another
    static constexpr EventName<Value> NEW_FORMATION_CHANGE{"NEW_FORMATION_CHANGE"};   // a line-up to be saved
};

}   // namespace zenka
