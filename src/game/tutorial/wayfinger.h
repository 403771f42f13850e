// The guide's finger. In his first hour a hand shows a player where his main task goes on: on the board of tasks, on the
// map, in the window that he has opened. It looks at what is on the screen, so it finds the way again from wherever he has
// gone, after a lost battle and after a restart, and it never keeps him from tapping something else.
#pragma once

#include "runtime/display/image.h"
#include "runtime/module/module.h"

namespace zenka {

class BackpackModel;
class BugabooModel;
class HeroModel;
class HeroVo;
class HuntingGroundModel;
class HuntingPointModel;
class PlantModel;
class TaskModel;
class TaskVo;
class UserModel;

class WayFinger : public Model {
public:
    WayFinger();

private:
    using Names = std::vector<std::string>;

    void look();
    void letGo();
    void pointAt(const Display* thing);
    void pointBeside();
    bool dragOntoField();
    bool showHand();
    const TaskVo* task() const;
    Names way(const TaskVo& task) const;   // what may be tapped for it, the farthest on the way first
    std::string freePlace() const;
    Names road(int stage) const;
    const HeroVo* whoCouldWearMore() const;
    Names planting() const;
    std::string pieceWithLevels() const;
    std::string dressing(const HeroVo& hero) const;

    void onDragged() { drags_ = false; }

    Ref<FrameClip> hand_;
    bool drags_ = false;
    Inject<TaskModel> taskModel;
    Inject<HeroModel> heroModel;
    Inject<UserModel> userModel;
    Inject<BackpackModel> bag;
    Inject<HuntingGroundModel> campaign;
    Inject<HuntingPointModel> stages;
    Inject<PlantModel> farm;
    Inject<BugabooModel> pest;
};

}   // namespace zenka
