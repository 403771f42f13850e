// The narrator: a text that rolls up the dark screen and fades. A new player reads it while his first battle loads.
#pragma once

#include "runtime/base/value.h"
#include "runtime/module/module.h"
#include "runtime/text/label.h"

namespace zenka {

class Apps;
class GuiderModel;

class AsideMovie : public Display {
public:
    static constexpr EventName<> COMPLETE{"complete"};

    void start(const std::string& markup);

private:
    void fade();
    void end();

    Display* container_ = nullptr;
};

// A row of the guide with a film. There is one, "aside.ID98"; all others are over at once.
class AddGuMovie : public Command {
public:
    void run(const Value& row);

private:
    void startNarrator(const std::string& dialogId);

    static inline Weak<AsideMovie> narrator_;   // one at a time

    Inject<Apps> apps;
    Inject<GuiderModel> guiderModel;
};

}   // namespace zenka
