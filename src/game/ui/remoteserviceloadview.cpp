#include "game/ui/remoteserviceloadview.h"

#include "game/common/bugbackevent.h"
#include "game/ui/layout.h"

namespace zenka {

namespace {

using namespace layout;
const Layout LAYOUT{"base_ui_gpu", {clip("RemoteLoadingMC", {0, 0})}};

}   // namespace

RemoteServiceLoadView::RemoteServiceLoadView() { LAYOUT.build(this); }

class RemoteServiceLoadViewMediator : public Mediator<RemoteServiceLoadView> {
public:
    RemoteServiceLoadViewMediator() {
        listen(everywhere, NetMEvent::SYS_NET_REMOTE_OVER, &RemoteServiceLoadViewMediator::over);
        listen(everywhere, BugBackEvent::BUGBACK_SENDDATA_OK, &RemoteServiceLoadViewMediator::close);
        listen(everywhere, BugBackEvent::BUGBACK_SENDError, &RemoteServiceLoadViewMediator::close);
    }

private:
    void over(const Awaited& what) {
        if (what == view->waitsFor) close();
    }
    void close() { view->showOut(); }
};

void RemoteServiceLoadStartCommand::run() { context->mediate<RemoteServiceLoadViewMediator>(); }

}   // namespace zenka
