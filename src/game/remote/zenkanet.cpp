#include "game/remote/zenkanet.h"

#include "game/remote/netcommand.h"

namespace zenka {

class NetMediator : public Mediator<ZenkaNet1> {
public:
    NetMediator() { listen(everywhere, NetMEvent::SYS_NET_REMOTE, &NetMediator::start); }

private:
    void start(ActionVo& action) { here->raise(NetEvent::NET_START_REMOTE, action); }
};

NetMContext::NetMContext(Display* view, Context* parent) : Context(view, parent) {
    command<NetCommand>(here, NetEvent::NET_START_REMOTE);
    mediate<NetMediator>();
}

void ZenkaNet::build(Context& root) {
    module = make<NetMContext>(this, &root);
    addChild(make<ZenkaNet1>());
}

void ZenkaNet::onDispose() {
    ModuleEntry::onDispose();
    module = nullptr;   // it keeps the root context, which keeps the layer that this is on
}

}   // namespace zenka
