// What a player does that a row of the guide can wait for.
#pragma once

namespace zenka {

struct GuiderStatus {
    static constexpr const char *ADD_EQUIP = "addEquip", *ADD_GEM = "addGem", *USE_ITEM = "useItem",
                                *TIP_EQUIP = "tipEquip", *DAILY_CHECK = "dailyCheck",
                                *FINISH_TASK = "finishTask",   // and the task's id behind it
                                    *ENTER_BATTLE = "enterBattle", *START_ENTER_BATTLE = "startEnterBattle",
                                *SUMMON_HERO = "summonHero", *LEAVE_BATTLE = "leaveBattle", *DRAG_HERO = "dragHero",
                                *ENTERFIRSTBATTLE = "enterFirstBattle", *WAITLOADING = "waitLoading",
                                *HEROSELECTED = "heroSelected", *HEROT0BATTLE = "heroToBattle", *LOCKHERE = "lockHere";
};

}   // namespace zenka
