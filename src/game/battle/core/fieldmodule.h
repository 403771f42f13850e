// What the module of a battle and that of a replay have in common. It opens what all on the field use and closes it once,
// whoever ends it first: the player who leaves, the shell, or the game.
//
//     void ZenkaBattle::build(Context& root) {
//         openField(root, make<BattleMainAppView>());
//         ...                                          // the module gets its models, commands and mediators
//         startField();
//     }
#pragma once

#include "game/battle/frame/timermanager.h"
#include "runtime/module/module.h"

namespace zenka::battle {

class FieldModule : public ModuleEntry {
protected:
    struct Ways {
        TimerManager::Kind time;
        const EventName<>&
            stands;   // the shell hears these two from the module: it answers the first one with what the
        const EventName<>&
            leaves;   // fight is about; the second one is raised within the module by whoever wants to leave
        const char* musicAfter = nullptr;
        std::vector<const char*> atlases;   // of the HUD
    };
    explicit FieldModule(Ways ways) : ways_(std::move(ways)) {}

    void openField(Context& root, const Ref<Display>& view);
    void startField();

private:
    void onFieldOver();
    void onLeave();
    void close();
    void onDispose() override;

    const Ways ways_;
    Ref<Display> view_;   // none once the field is closed
};

}   // namespace zenka::battle
