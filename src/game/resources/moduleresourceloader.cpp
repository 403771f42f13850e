#include "game/resources/moduleresourceloader.h"

#include "game/common/gameclock.h"
#include "game/resources/loadingmodule.h"
#include "game/resources/resourcefacade.h"
#include "runtime/device/program.h"

namespace zenka {

namespace {

constexpr double PATIENCE = 0.1;   // seconds before the overlay comes, should no frame bring it earlier

// Watches over one list on its way.
class CompleteHandler : public Object {
public:
    CompleteHandler(ResourceVOList records, const Callback<>& callback, const Callback<>& givenUp,
                    const std::string& text)
        : records_(std::move(records)), callback_(callback), givenUp_(givenUp), text_(text) {}

    void load(bool showLoading) {
        showing_ = showLoading;
        if (showing_) {
            listen(gameClock(), Clock::SCREEN, &CompleteHandler::show);
            listen(ResourcePool::getInstance(), ResourceErrorEvent::LOAD_ERROR, &CompleteHandler::onError);
            program()->loop->timers->after(PATIENCE, bind(&CompleteHandler::show));
        }
        ResourcePool::getInstance()->load(records_, bind(&CompleteHandler::onComplete));
    }

    // Some of its list are unloaded before all have come: nobody wants them any more.
    bool waitsForOneOf(const ResourceVOList& unloaded) const {
        return std::ranges::any_of(records_, [&](const auto& one) { return std::ranges::count(unloaded, one) > 0; });
    }
    void abandon();

private:
    void show() {
        if (failed_ || ModuleResourceLoader::HL_PB_RUNING) return;
        const double share = ResourcePool::getInstance()->getProgressPercent(records_);
        LoadingModule::getInstance()->showLoading(text_, std::floor(100 * share));
    }
    void onComplete();
    void onError(const ResourceErrorEvent& event);
    void tellFailure();
    void onTap();
    void giveUp();

    const ResourceVOList records_;
    const Callback<> callback_, givenUp_;
    std::string text_;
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
    for (const Ref<CompleteHandler>& other : Handlers::getInstance()->all)
        if (other->failed_) other->tellFailure();   // the player has yet to read it
    callback();
}

void CompleteHandler::abandon() {
    if (showing_) LoadingModule::getInstance()->hideLoading();
    Handlers::getInstance()->end(this);
}

// Another list's trouble is told here, too. Should this one still come, it goes on as if nothing had been.
void CompleteHandler::onError(const ResourceErrorEvent& event) {
    if (failed_) return;
    failed_ = true;
    text_ = "资源加载失败：+" + event.vo->name;
    tellFailure();
}

void CompleteHandler::tellFailure() {
    LoadingModule::getInstance()->showLoading(text_);
    LoadingModule::getInstance()->onTap(bind(&CompleteHandler::onTap));
}

// There is one overlay: its tap answers for all that have failed.
void CompleteHandler::onTap() {
    LoadingModule::getInstance()->hideLoading();
    for (const Ref<CompleteHandler>& one : std::vector(Handlers::getInstance()->all))
        if (one->failed_) one->giveUp();
}

// What has failed is loaded anew when the player tries again, and so is the package that should have brought it.
void CompleteHandler::giveUp() {
    ResourceVOList failed;
    for (const Ref<ResourceVO>& record : records_) {
        if (ResourcePool::getInstance()->getData(record)) continue;
        failed.push_back(record);
        if (ResourceVO* package = ResourceMap::getInstance()->getResourceVO(record->inPackage))
            failed.emplace_back(package);
    }
    ResourcePool::getInstance()->unload(failed);
    const Callback<> givenUp = givenUp_;
    Handlers::getInstance()->end(this);
    givenUp();
}

}   // namespace

void ModuleResourceLoader::loadByModule(std::string_view group, const Callback<>& callback,
                                        const std::string& displayName, bool showLoading, const Callback<>& givenUp) {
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

void ModuleResourceLoader::loadWithText(const ResourceVOList& records, const std::string& text,
                                        const Callback<>& callback, const Callback<>& givenUp) {
    const auto handler = make<CompleteHandler>(records, callback, givenUp, text);
    Handlers::getInstance()->all.push_back(handler);
    handler->load(true);
}

void ModuleResourceLoader::unloadByModule(std::string_view group) {
    const ResourceVOList records = ResourceMap::getInstance()->getResourceVOListByRelateObject(group);
    ResourcePool::getInstance()->unload(records);
    for (const Ref<CompleteHandler>& one : std::vector(Handlers::getInstance()->all))
        if (one->waitsForOneOf(records)) one->abandon();
}

}   // namespace zenka
