// Links of tasks, items and empty equipment places: a tap takes the player to the stage or the window where he gets or
// does what he needs. They stand in the tables as "<type>^<argument>^<argument>".
//
//   JumpConnection::jump(task->jump_guide, JumpConnection::FROM_TASK);
#pragma once

#include <memory>
#include <string>
#include <vector>

namespace zenka {

struct JumpType {
    static constexpr int FU_BEN = 1, FUNCTION = 2;   // a battle, the window of a feature
};
struct FuBenJumpType {
    static constexpr int PU_TONG = 1, JING_YING = 2, YING_XIONG_FU_BEN = 3;   // campaign, elite stage, hero dungeon
};

struct IJumpVO {
    int type = 0;
    std::vector<std::string> data;   // the arguments

    int number(std::size_t argument) const;   // 0 if there is none
};
struct JumpVO : IJumpVO {
    static JumpVO StringToVO(std::string_view text);
};

class IJumpAction {
public:
    virtual ~IJumpAction() = default;
    virtual int type() const = 0;
    virtual bool execute(const IJumpVO& link, int source = 0) = 0;   // one of another type does nothing
};

struct JumpConnection {
    static constexpr int FROM_ITEM = 0, FROM_TASK = 1;   // tasks may send the player further than he has come

    // An error for a link that leads nowhere; false if the way isn't open yet, as the player has been told.
    static bool jump(const std::string& link, int source = FROM_ITEM);
    static std::unique_ptr<IJumpAction> GetAction(int type);   // none for other types
};

// The stage that the campaign map marks when it opens next, and the same for elite stages; -1: none.
struct JumpToHuntingGround {
    static inline int JumpPointId = -1;
    static bool exe(const IJumpVO& link, int source = JumpConnection::FROM_ITEM);   // false: not yet
};
struct JumpToJingYingFuBen {
    static inline int JumpMapId = -1;
    static bool exe(const IJumpVO& link, int source = JumpConnection::FROM_ITEM);
};

}   // namespace zenka
