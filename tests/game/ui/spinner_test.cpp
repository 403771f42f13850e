#include "game/ui/remoteserviceloadview.h"
#include "tests/support/game.h"

namespace zenka {

using Spinner = Game;

TEST_F(Spinner, ClosesWithTheVeryCallThatItWaitsFor) {
    static constexpr EventName<> STARTS{"starts"};
    root->command<RemoteServiceLoadStartCommand>(root->here, STARTS);
    root->here->raise(STARTS);

    const auto call = make<ActionVo>(), other = make<ActionVo>();
    const auto show = [&](const Awaited& what) {
        RemoteServiceLoadView* const view = loop->game->addChild(make<RemoteServiceLoadView>());
        view->waitsFor = what;
        return Weak<RemoteServiceLoadView>(view);
    };
    const auto forCall = show(call), forPage = show(BUSINESS_PAY);
    const auto open = [](const Weak<RemoteServiceLoadView>& view) { return view.get() && !view.get()->disposed(); };

    root->everywhere->raise(NetMEvent::SYS_NET_REMOTE_OVER, other);
    EXPECT_TRUE(open(forCall) && open(forPage));
    root->everywhere->raise(NetMEvent::SYS_NET_REMOTE_OVER, call);
    EXPECT_TRUE(!open(forCall) && open(forPage));
    root->everywhere->raise(NetMEvent::SYS_NET_REMOTE_OVER, BUSINESS_PAY);
    EXPECT_FALSE(open(forPage));
    trace.clear();   // there is no atlas here: the spinner works without its picture
}

}   // namespace zenka
