// What happens to the town's buildings. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

class BuildVo;

struct BuildEvent : MyEvent {
    static constexpr EventName<> UPDATE_INITBUILD_DATA{"UPDATE_INITBUILD_DATA"};   // the login has brought them all
    static constexpr EventName<BuildVo> BUILD_LEVEL_UP{"buildLevelUUp"};
    static constexpr EventName<BuildVo> BUILD_UPDATE{"buildUpdate"};
    static constexpr EventName<> UPDATE_ITEM{"updateItem"};   // the life tree was watered

    // Nobody raises these yet.
    static constexpr EventName<> UPDATE_LEVELUP_PANEL{"UPDATE_LEVELUP_SUCCESS"};
    static constexpr EventName<> REDUCE_BUILD_CDTIME{"REDUCE_BUILD_CDTIME"};
    static constexpr EventName<> UPDATE_BUILD_UPGRADE{"UPDATE_BUILD_UPGRADE"};
    static constexpr EventName<> UPDATE_USER_MONEY{"UPDATE_USER_MONEY"};
    static constexpr EventName<> UPDATE_LIFETREE_MONEN{"UPDATE_LIFETREE_MONEN"};
};

}   // namespace zenka
