// Claims the rewards of the daily tasks, and keeps their part of the mark on the town's task button.
#pragma once

#include "game/common/iremote.h"
#include "runtime/module/module.h"

namespace zenka {

class UserModel;

class EveryDayTaskServer : public Model {
public:
    enum State { NOTHING = 0, CLAIMABLE = 1, LEFT = 2 };
    State state() const { return state_; }
    void setState(State state);   // and tells the button

    void submitTask(int taskId, const Callback<const Value&>& done);

private:
    State state_ = NOTHING;

    Inject<UserModel> userModel;
    Inject<IRemote> remote;
};

}   // namespace zenka
