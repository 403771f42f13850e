// The net module: hears that a call starts, and sends it. The service that keeps the calls knows nothing of the net.
#pragma once

#include "game/remote/actionvo.h"
#include "runtime/module/module.h"

namespace zenka {

// Heard in the net module only.
struct NetEvent {
    static constexpr EventName<ActionVo&> NET_START_REMOTE{"NET_START_REMOTE"};
};

class ZenkaNet : public ModuleEntry {
public:
    void build(Context& root) override;

private:
    void onDispose() override;
};

// Is there so that the module has its mediator.
class ZenkaNet1 : public Display {};

class NetMContext : public Context {
public:
    NetMContext(Display* view, Context* parent);
};

}   // namespace zenka
