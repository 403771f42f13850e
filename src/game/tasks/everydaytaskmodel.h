// The daily tasks. It hears what the player does all over the game and counts; the login brings the server's count.
#pragma once

#include "game/tasks/everydaytaskvo.h"
#include "runtime/module/module.h"

namespace zenka {

class EveryDayTaskServer;
class UserModel;

class EveryDayTaskModel : public Model {
public:
    static constexpr EventName<> CHANGE{"change"};   // on the model itself

    EveryDayTaskModel();

    void update(const Value& states);   // the login's, by task id: "3,0" is a progress of 3, not claimed

    std::vector<Ref<EveryDayTaskVO>> getTaskList() const;   // claimed ones last, those that can be claimed first
    EveryDayTaskVO* getTaskVO(int id) const;                // none if there is none
    void submitTask(int id);                                // claims the reward

private:
    void updateByEventType(int type);
    void onEvent(int type) {
        updateByEventType(type);
        changed();
    }
    void onSweep(int type, int count);
    void onDungeonSweep(int type, const Value& reply) { onSweep(type, reply["tNum"].asInt()); }
    void onSubmitted(int id, const Value& reply);
    void onNewDay();
    void changed();
    void checkState();

    const std::vector<Ref<EveryDayTaskVO>>& tasks() const;
    mutable std::vector<Ref<EveryDayTaskVO>> tasks_;   // made when the tables are there

    Inject<EveryDayTaskServer> server;
    Inject<UserModel> userModel;
};

}   // namespace zenka
