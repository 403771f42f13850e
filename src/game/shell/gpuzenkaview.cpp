#include "game/shell/gpuzenkaview.h"

#include "game/common/gameclock.h"
#include "game/common/initevent.h"
#include "game/common/pageparameters.h"
#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/resources/resourcefacade.h"
#include "game/resources/stringutil.h"
#include "game/resources/zenkaresourceconfigloadhelper.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/shell/embedassets.h"
#include "game/shell/exitmodule.h"
#include "game/shell/zenkacontext.h"
#include "game/shell/zenkaloadingview.h"
#include "game/ui/alertmodule.h"
#include "game/ui/apps.h"
#include "game/ui/itemmodule.h"
#include "game/ui/screendriver.h"
#include "runtime/base/errors.h"
#include "runtime/device/program.h"
#include "runtime/files/xml.h"

namespace zenka {

namespace {
constexpr int DENSITY = 216;   // dots an inch of the screen that the pictures were made for
}

// Start

void GpuZenkaView::inits() {
    stage_ = addChild(make<ZenkaStage>());
    ScreenDriver::getInstance()->init(stage(), DENSITY);
    stage_->initScale();
    AlertModule::getInstance()->initStage(stage_);
    ItemModule::getInstance()->initStage(stage_);
    Core::setStage(stage_);
    load();
}

void GpuZenkaView::load() {
    listen(ResourcePool::getInstance(), ResourceErrorEvent::LOAD_ERROR, &GpuZenkaView::onError, {.once = true});
    const ZenkaConfig* const config = ZenkaConfig::getInstance();
    const std::string page = PageParameters::ifInServer() ? PageParameters::configxmlURL() : "";
    ZenkaResourceConfigLoadHelper::load(page.empty() ? config->CONFIG_URL() + config->CONFIG_NAME : page,
                                        bind(&GpuZenkaView::onConfig), bind(&GpuZenkaView::onNoConfig));
    loading_ = stage_->addChild(make<ZenkaLoadingView>());
    loading_->background->setScaleX(static_cast<float>(stage_->scaledWidth() / ZenkaStage::orgStageWidth));
    loading_->background->setScaleY(static_cast<float>(stage_->scaledHeight() / ZenkaStage::orgStageHeight));
    listen(stage_, InitEvent::INIT_LOGIN_OK, &GpuZenkaView::onLoginOk);
}

// The start goes no further.
void GpuZenkaView::onNoConfig(const std::string& url, const std::string& why) {
    writeTrace(url + " cannot be loaded: " + why);
    onError({make<ResourceVO>(ZenkaConfig::getInstance()->CONFIG_NAME, ResourceType::TXT, url), why});
}

void GpuZenkaView::onConfig() {
    listen(gameClock(), Clock::FRAME, &GpuZenkaView::showProgress);
    loadGroup(CONFIG, "config", bind(&GpuZenkaView::onLists));
}

void GpuZenkaView::onLists() {
    const ZenkaConfig* const config = ZenkaConfig::getInstance();
    const char* const assets = config->isInLocal ? "asset" : "asset_atf";
    for (const char* const name : {assets, "language", "sound"}) {
        try {
            readXml(ResourceFacade::getData(name).text());
        } catch (const DataError& error) {   // later on nobody would be told
            return onError({ResourceMap::getInstance()->getResourceVO(name), error.what()});
        }
    }
    const std::string text = ResourceFacade::getData(assets).text();
    const pugi::xml_document list = readXml(StringUtil::replace(text, "{server_id}", config->norvik_serverId));
    ZenkaResourceConfigLoadHelper::parseConfigAsset(list.document_element());
    if (config->isInLocal) loadGroup(TABLES, "basecvs", bind(&GpuZenkaView::onTables));
    else onTables();
}

void GpuZenkaView::onTables() { loadGroup(BASE, "base_1", bind(&GpuZenkaView::onBase)); }

void GpuZenkaView::onBase() {
    game_ = stage_->addChild(make<Zenka>());
    createSceneView();
}

void GpuZenkaView::createSceneView() {
    game_->createSceneView();
    unlisten(gameClock(), Clock::FRAME, &GpuZenkaView::showProgress);
    unlisten(ResourcePool::getInstance(), ResourceErrorEvent::LOAD_ERROR, &GpuZenkaView::onError);
}

void GpuZenkaView::loadGroup(Step step, const char* group, const Callback<>& then) {
    step_ = step, group_ = group;
    ResourceLoadHelper::loadByRelateObject(group, then);
}

void GpuZenkaView::showProgress() {
    const auto records = ResourceMap::getInstance()->getResourceVOListByRelateObject(group_);
    const int percent = std::min(100, toInt(100 * ResourcePool::getInstance()->getProgressPercent(records)));
    loading_->txt->setText("正在加载游戏配置(" + std::to_string(step_) + "/4) " + std::to_string(percent) + "%");
    loading_->setProgress(percent);
}

void GpuZenkaView::onError(const ResourceErrorEvent& event) {
    // The message's own pictures may be among what has not come.
    auto* const textures = ZenkaTextureManager::getInstance();
    for (const char* name : {"base_ui2_gpu", "base_ui3_gpu"})
        if (!textures->getAtlasByName(name))
            textures->cacheTextureByNameAndAltas(name, textures->getMcCachedTexture(EmbedAssets::DIALOGS));
    AlertModule::getInstance()->showAlert("资源加载失败：" + event.vo->name + " \nsrc:" + event.vo->src +
                                              "\n detail:" + event.toString(),
                                          {.labels = {"确定"}});
}

// The player is in the game.
void GpuZenkaView::onLoginOk() {
    if (loading_) std::exchange(loading_, nullptr)->dispose();
}

// End

void GpuZenkaView::showAlertExit() {
    program()->only<ExitModule>()->showPanel("是否退出游戏？", {"确定", "取消"}, bind(&GpuZenkaView::exit));
}

void GpuZenkaView::exit() { program()->ended = true; }

// The game

Zenka::Zenka() : apps_(addChild(make<Apps>())) { SYS::apps = apps_; }

bool Zenka::visible() const { return apps_->visible(); }

void Zenka::setVisible(bool visible) { apps_->setVisible(visible); }

void Zenka::createSceneView() { context_ = make<ZenkaContext>(Core::stage(), apps_); }

void Zenka::onDispose() {
    if (context_) context_->dispose();
    SYS::apps = nullptr;
}

}   // namespace zenka
