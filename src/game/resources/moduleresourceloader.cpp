#include "game/resources/moduleresourceloader.h"

#include "game/resources/loadingmodule.h"
#include "game/resources/resourcefacade.h"
#include "runtime/device/program.h"

namespace zenka {

namespace {

constexpr double PATIENCE = 0.1;   // seconds before the overlay comes, should no frame bring it earlier

// Watches over one list on its way.
class CompleteHandler : public Object {
public:
    CompleteHandler(ResourceVOList records, const Callback<>& callback, const Callback<>& givenUp, const std::string& text)
        : records_(std::move(records)), callback_(callback), givenUp_(givenUp), text_(text) {}

    void load(bool showLoading) {
        showing_ = showLoading;
        if (showing_) {
            listen(program()->loop->game->clock, Clock::SCREEN, &CompleteHandler::show);
            listen(ResourcePool::getInstance(), ResourceErrorEvent::LOAD_ERROR, &CompleteHandler::onError);
            program()->loop->timers->after(PATIENCE, bind(&CompleteHandler::show));
        }
        ResourcePool::getInstance()->load(records_, bind(&CompleteHandler::onComplete));
    }

private:
    void show() {
        if (failed_ || ModuleResourceLoader::HL_PB_RUNING) return;
        LoadingModule::getInstance()->showLoading(text_, 100 * ResourcePool::getInstance()->getProgressPercent(records_));
    }
    void onComplete();
    void onError(const ResourceErrorEvent& event);
    void onTap();

    const ResourceVOList records_;
    const Callback<> callback_, givenUp_;
    const std::string text_;
    bool showing_ = false, failed_ = false;
};

// Those under way; whoever is through leaves.
class Handlers : public Object {
public:
    static Handlers* getInstance() { return program()->only<Handlers>(); }
    std::vector<Ref<CompleteHandler>> all;

    void end(CompleteHandler* one) {
        one->dispose();
        std::erase(all, Ref(one));
    }
};

void CompleteHandler::onComplete() {
    if (showing_) LoadingModule::getInstance()->hideLoading();
    const Callback<> callback = callback_;
    Handlers::getInstance()->end(this);
    callback();
}

// Another list's trouble is told here, too. Should this one still come, it goes on as if nothing had been.
void CompleteHandler::onError(const ResourceErrorEvent& event) {
    if (failed_) return;
    failed_ = true;
    LoadingModule::getInstance()->showLoading("资源加载失败：+" + event.vo->name);
    LoadingModule::getInstance()->onTap(bind(&CompleteHandler::onTap));
}

// What has failed is loaded anew when the player tries again.
void CompleteHandler::onTap() {
    ResourceVOList failed;
    std::ranges::copy_if(records_, std::back_inserter(failed),
                         [](ResourceVO* one) { return !ResourcePool::getInstance()->getData(one); });
    ResourcePool::getInstance()->unload(failed);
    LoadingModule::getInstance()->hideLoading();
    const Callback<> givenUp = givenUp_;
    Handlers::getInstance()->end(this);
    givenUp();
}

} // namespace

void ModuleResourceLoader::loadByModule(std::string_view group, const Callback<>& callback, const std::string& displayName,
                                        bool showLoading, const Callback<>& givenUp) {
    loadByResourceVOList(ResourceMap::getInstance()->getResourceVOListByRelateObject(group), callback, displayName,
                         showLoading, givenUp);
}

void ModuleResourceLoader::loadByResourceVOList(const ResourceVOList& records, const Callback<>& callback,
                                                const std::string& displayName, bool showLoading,
                                                const Callback<>& givenUp) {
    const auto handler = make<CompleteHandler>(records, callback, givenUp, "正在加载" + displayName);
    Handlers::getInstance()->all.push_back(handler);
    handler->load(showLoading);
}

void ModuleResourceLoader::loadWithText(const ResourceVOList& records, const std::string& text, const Callback<>& callback,
                                        const Callback<>& givenUp) {
    const auto handler = make<CompleteHandler>(records, callback, givenUp, text);
    Handlers::getInstance()->all.push_back(handler);
    handler->load(true);
}

void ModuleResourceLoader::unloadByModule(std::string_view group) {
    ResourcePool::getInstance()->unload(ResourceMap::getInstance()->getResourceVOListByRelateObject(group));
}

} // namespace zenka
