#include "game/shell/zenkacontext.h"

#include "game/common/timemanager.h"
#include "game/common/wiringhelper.h"
#include "game/common/zenkaconfig.h"
#include "game/remote/remoteservice.h"
#include "game/remote/zenkanet.h"
#include "game/remote/zenkasocketservice.h"
#include "game/resources/languagemanager.h"
#include "game/resources/resourcefacade.h"
#include "game/resources/soundmanager.h"
#include "game/resources/systemmanager.h"
#include "game/shell/exitmodule.h"
#include "game/shell/loadedfiles.h"
#include "game/shell/mainmodule.h"
#include "game/shell/zenkamainmediator.h"
#include "game/ui/enterframemanager.h"
#include "game/ui/popupmanager.h"

namespace zenka {

ZenkaContext::ZenkaContext(Display* view, Apps* apps) : Context(view), app_(apps) {}

void ZenkaContext::startup() {
    WiringHelper::getInstance()->init(this);
    mediate<ZenkaMainMediator>();

    EnterFrameManager::getInstance()->registerStage(SYS::OSTAGE);
    SystemManager::getInstance()->setStage();   // before anything sounds
    EnterFrameManager::getInstance()->startEnterFrame();

    mapValue<Apps>(app_);
    mapModels();
    map<IRemote, RemoteService>();
    map<IZenkaSocketService, ZenkaSocketService>();
    map<ILoadedFiles, LoadedFiles>();
    PopupManager::getInstance()->setCanvas(app_->LAYER_POP);
    map<TimeManager>();

    LanguageManager::getInstance()->loadData(ResourceFacade::getData("language").text());
    SoundManager* const sounds = SoundManager::getInstance();
    sounds->loadData(ZenkaConfig::getInstance()->IMAGE_URL(), ResourceFacade::getData("sound").text());

    // It hears what the start commands raise, and the net is there before their first call.
    mediateNow(app_);
    RemoteService::COMMON_ERROR_HANDLER = bind(&ZenkaContext::onNoReply);
    app_->addChild(make<ZenkaNet>());
    app_->addChild(make<MainModule>());

    sounds->playBgSound("main_scene");
}

void ZenkaContext::onNoReply() {
    if (!exitModule_) exitModule_ = make<ExitModule>();
    exitModule_->showPanel(_lang("SYS_net_error"), {"确定"}, bind(&ZenkaContext::retry));
}

void ZenkaContext::retry() { get<RemoteService>()->retryAction(); }

}   // namespace zenka
