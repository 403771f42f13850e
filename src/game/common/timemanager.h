// The clock of everything that counts down outside battles: cool-downs, refills, what grows. Functions are called once a
// second until they are taken off, and may take themselves off. The seconds in which the device slept or was busy are
// made up for: a function is called once for each of them, so a countdown only has to count.
#pragma once

#include "runtime/module/module.h"

#include <optional>

namespace zenka {

class TimeManager : public Model {
public:
    void addSecFun(const Callback<>& function);   // the same object and function is there once
    void deleteSecFun(const Callback<>& function);

private:
    void tick();
    void callAll();

    std::vector<Callback<>> functions_;
    std::optional<double> counted_;   // up to this moment of the steady clock; from the first function on
};

}   // namespace zenka
