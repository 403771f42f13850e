// The clock of everything that counts down outside battles: cool-downs, refills, the server's day. Functions are called
// once a second until they are taken off, and may take themselves off.
#pragma once

#include "runtime/module/module.h"

namespace zenka {

class TimeManager : public Model {
public:
    void addSecFun(const Callback<>& function);   // the same object and function is there once
    void deleteSecFun(const Callback<>& function);

private:
    void tick();

    std::vector<Callback<>> functions_;
};

}   // namespace zenka
