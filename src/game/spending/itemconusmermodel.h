// Where the hosting page pays, it also has the action done, and brings the server's reply. This hands it to the feature
// that sold the action, which treats it like the reply to a command of its own.
#pragma once

#include "runtime/base/value.h"
#include "runtime/module/module.h"

#include <map>

namespace zenka {

class BackpackModel;
class UserModel;

class ItemConusmerModel : public Model {
public:
    // Features say which function of theirs takes the reply to a paid action: an ItemConsumeType.
    void answer(int consumeType, const Callback<const Value&>& handler) { handlers_[consumeType] = handler; }

    void CounsmerItemBackFun(int consumeType, const Value& reply);

private:
    std::map<int, Callback<const Value&>> handlers_;

    Inject<UserModel> userModel;
    Inject<BackpackModel> backpackModel;
};

}   // namespace zenka
