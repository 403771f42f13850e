// The tutorial: what a row of the guide asks for, and how the player answers. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct GuiderEvent : MyEvent {
    // A row's wish, with the row's parameters
    static constexpr EventName<Value> ADD_MOVIE{"addMovie"};                          // movieName
    static constexpr EventName<Value> ADD_DIALOG{"addDialog"};                        // dialogId
    static constexpr EventName<Value> SHOW_HERO_SELECTING{"showHeroSelecting"};       // makes the character
    static constexpr EventName<Value> STARTUP_HUALIZHANDOU{"startup_hualizhandou"};   // the scripted first battle
    static constexpr EventName<Value> DISPLAY_BATTLE_GUIDE{"displayBattleGuide"};
    static constexpr EventName<Value> SKILL_DRAG{"skillDrag"};
    static constexpr EventName<Value> DISPLAY_DRAG_HERO_GUIDE{"displayDragHeroGuide"};
    static constexpr EventName<Value> ADD_TIP_CLICK{"addTipClick"};
    static constexpr EventName<Value> CHECK_FUNCTION_OPEN{"check_function_open"};   // functionId
    static constexpr EventName<Value> OPEN_NEW_FUNCTION{"openNewFunction"};         // id, isGuiderInfo

    // Making the character: the server's reply
    static constexpr EventName<Value> SELECTHEROSUCCED{"select_hero_succed"};
    static constexpr EventName<Value> ERROR{"guider_error"};

    // Hints that a window shows itself
    static constexpr EventName<> SHOW_DRAG_HERO{"ShowDragHeroGuiderMC"};
    static constexpr EventName<> SHOW_SKILL_DRAG{"displaySkillDrag"};

    static constexpr EventName<> DIALOG_COMPLETE{"dialogComplet"};         // a story is told; within the main module
    static constexpr EventName<> CANCEL_LOCK_SCREEN{"cancelLockScreen"};   // a film has begun, or there was none

    static constexpr EventName<> PLAY_MOVIE{"playMovie"};
    static constexpr EventName<> LOAD_HUALIZHANDOU{"load_hualizhandou"};
    static constexpr EventName<> CHECK{"check"};
    static constexpr EventName<> CLOSE_ALL{"CLOSE_ALL"};
    static constexpr EventName<Value> SHOW_BUILDING_MOVIE{"showBuildingMovie"};
    static constexpr EventName<> GUIDER_UNLOCK_SCREEN{"GUIDER_UNLOCK_SCREEN"};   // within the town's module
    static constexpr EventName<Value> GUIDER_SET_BATTLEUI_VISILE{"GUIDER_SET_BATTLEUI_VISILE"};
    static constexpr EventName<> START_FIRST_BATTLE{"START_FIRST_BATTLE"};
    static constexpr EventName<> exit_First_battle{"exit_First_battle"};
};

}   // namespace zenka
