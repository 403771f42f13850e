#include "game/ui/remoteserviceloadview.h"

#include "game/common/sys.h"
#include "game/common/zenkastage.h"
#include "game/resources/zenkatexturemanager.h"
#include "runtime/device/program.h"
#include "runtime/display/image.h"
#include "runtime/display/input.h"

namespace zenka {

void RemoteServiceLoadView::await(const Awaited& what) {
    Display* const shown = SYS::OSTAGE->child(NAME);
    auto* const sign =
        static_cast<RemoteServiceLoadView*>(shown ? shown : SYS::OSTAGE->addChildAt(make<RemoteServiceLoadView>(), 0));
    sign->waitsFor.push_back(what);
}

RemoteServiceLoadView::RemoteServiceLoadView() {
    name = NAME;
    program()->loop->input->lockTouches(this);
    setTouchable(false);
    setVisible(false);   // most answers are there at once, and a flash at each tap would hurt
    program()->loop->timers->after(0.2, bind(&RemoteServiceLoadView::appear));
    setScale(static_cast<float>(SYS::STAGE->scale()));
    const auto width = screenWidth(), height = screenHeight();
    addChild(make<Quad>(width, height))->setAlpha(0.1f);

    const auto clip = ZenkaTextureManager::getInstance()->getMCByPrefix1("base_ui_gpu", "RemoteLoadingMC");
    if (!clip) return;
    clip->moveTo((width - clip->width()) / 2, (height - clip->height()) / 2);
    clip->playOn(program()->loop->overlay->clock);
    addChild(clip);
}

class RemoteServiceLoadViewMediator : public Mediator<RemoteServiceLoadView> {
public:
    RemoteServiceLoadViewMediator() {
        listen(everywhere, NetMEvent::SYS_NET_REMOTE_OVER, &RemoteServiceLoadViewMediator::over);
        listen(everywhere, NetMEvent::SYS_NET_REMOTE_LOST, &RemoteServiceLoadViewMediator::lost);
    }

private:
    void onDispose() override { view->dispose(); }   // the game ends
    void over(const Awaited& what) {
        std::erase(view->waitsFor, what);
        if (view->waitsFor.empty()) view->dispose();
    }
    // No call goes any more, so the sign stays; but the player has to answer the alert that says so.
    void lost() { program()->loop->input->unlockTouches(view); }
};

void RemoteServiceLoadStartCommand::run() {
    context->serveAlso(SYS::OSTAGE);
    context->mediate<RemoteServiceLoadViewMediator>();
}

}   // namespace zenka
