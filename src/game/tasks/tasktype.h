// What tasks ask for, by the numbers in the "target_type" column of s_task.
#pragma once

namespace zenka {

// Names the kinds of task by number, so that code can compare a task's target type with a name.
// Only the first value is written out and the rest count up from it: COPY_PASS_TASK is 8 and
// MONSTER_LEVEL_TASK is 37. A name put in or taken out anywhere but at the end would shift all
// later ones away from the table's numbers.
struct TaskType {
    enum : int {
        HERO_LEVEL_TASK = 1,
        STRENGTHEN_TASK,
        STRENGTHEN_AGAIN_TASK,
        LEVY_TASK,
        HUNT_LEVY_TASK,
        JEWEL_COMBINATION_TASK,
        SEED_COMBINATION_TASK,
        COPY_PASS_TASK,
        ARENA_TASK,
        INLAY_JEWEL_TASK,
        COLLECT_TASK,
        GET_ITEM_TASK,
        GET_GOODHERO_TASK,
        SUBMIT_ITEM_TASK,
        USE_ITEM_TASK,
        MONSTER_TRAIN_TASK,
        BUILD_LEVEL_TASK,
        OWN_FRIEND_TASK,
        OWN_MONEY_TASK,
        SEE_FRIEND_TASK,
        ALWAYS_ARENAWIN_TASK,
        TOTAL_LEVY_TASK,
        TOTAL_HUNTLEVY_TASK,
        TOTAL_PLANT_TASK,
        HERO_PRACTICE_TASK,
        HAVE_TWO_HERO,
        ONE_BUILDLV_TASK,
        WEAR_EQUIP_TASK,
        PASS_SCREEING_TASK,
        PassHuntPoint_TASK,
        HAVE_ONE_MONSTER,
        PLANTGAINS_TASK,
        FISH_TASK,
        ADOPT_MONSTER,
        HOLEMINE_TASK,
        MONSTER_LEARNSKILL_TASK,
        MONSTER_LEVEL_TASK
    };
};

}   // namespace zenka
