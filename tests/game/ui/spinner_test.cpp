#include "game/ui/remoteserviceloadview.h"
#include "tests/game/ui/uiscene.h"

namespace zenka {

// While the player waits for several things, touches come back with the last of them.
TEST_F(UiScene, TheWaitingSignKeepsTheGameUntilAllIsOver) {
    static constexpr EventName<> STARTS{"starts"};
    cache("base_ui_gpu", {{"RemoteLoadingMC", 100, 100, 4}});
    const auto context = make<Context>(root);
    context->command<RemoteServiceLoadStartCommand>(context->here, STARTS);
    context->here->raise(STARTS);

    const auto call = make<ActionVo>(), other = make<ActionVo>();
    const auto over = [&](const Awaited& what) { context->everywhere->raise(NetMEvent::SYS_NET_REMOTE_OVER, what); };
    RemoteServiceLoadView::await(call);
    RemoteServiceLoadView::await(BUSINESS_PAY);
    EXPECT_EQ(overlay->children().size(), 1u);
    over(other);
    over(call);
    EXPECT_TRUE(loop->input->touchesLocked());
    over(BUSINESS_PAY);
    EXPECT_FALSE(loop->input->touchesLocked());
    EXPECT_TRUE(overlay->children().empty());

    RemoteServiceLoadView::await(call);
    context->everywhere->raise(NetMEvent::SYS_NET_REMOTE_LOST, Value::Map());
    EXPECT_FALSE(loop->input->touchesLocked()) << "the alert has to be answered";
    EXPECT_FALSE(overlay->children().empty());

    RemoteServiceLoadView::await(other);
    context->dispose();
    EXPECT_TRUE(overlay->children().empty());
}

}   // namespace zenka
