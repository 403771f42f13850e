// What the farm window's own pieces tell each other. Raised within the town's module; some of these run commands.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

class FieldVo;

struct FieldAndItem {
    int fieldId = 0;   // 1 to 15
    int itemId = 0;
};

struct PlantBoardEvent : MyEvent {
    static constexpr EventName<> SHOWUI{"showUI"};   // the fields are there
    static constexpr EventName<> UPDATE{"update"};
    static constexpr EventName<FieldAndItem> PLANT{"plant"};
    static constexpr EventName<FieldAndItem> FERTILIZE{"fertilize"};
    static constexpr EventName<FieldVo> OPENFIELD{"openfieldEvent"};
    static constexpr EventName<> GETSEED{"getSeed"};

    // A field was tapped: its number
    static constexpr EventName<int> CLICKLOCKFIELD{"clickLockfield"};
    static constexpr EventName<int> CLICKEMPTYFIELD{"clickEmptyField"};
    static constexpr EventName<int> CLICKGROWTHFIELD{"clickGrowthField"};
    static constexpr EventName<int> CLICKMATUREFIELD{"clickMatureField"};   // harvests it

    // Nobody acts on these yet.
    static constexpr EventName<int> GAIN{"gain"};
    static constexpr EventName<bool> EMPTY_FIELD{"empty_field"};
    static constexpr EventName<> UPDATE_MATURE_STATE{"update_mature_state"};
    static constexpr EventName<> BACK_PLANT{"back_plant"};
};

}   // namespace zenka
