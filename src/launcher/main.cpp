#include "launcher/main.h"

#include "runtime/device/activity.h"
#include "runtime/device/nativeextension.h"
#include "runtime/device/program.h"
#include "runtime/device/settings.h"
#include "runtime/net/http.h"

namespace zenka::launcher {

namespace {
constexpr const char* PACKAGE = "Brellcove.so";
}

Main::Main() {
    name = "launcher";
    program()->http->send({.url = program()->installFolder + "platformConfig.xml"}, bind(&Main::onConfiguration));
}

void Main::onConfiguration(const HttpReply& reply) {
    passed("configuration");
    entrance_ = make<Entrance>(program()->extension);
    pugi::xml_document configuration;
    try {
        configuration = readXml(reply.body);
    } catch (const DataError&) {}
    const auto root = configuration.child("root");
    if (!root) {
        entrance_->alertShow("警告", "程序损坏！请到平台下载完整包", {"确定"}, bind(&Main::close));
        return;
    }
    PlatformRun::loginURL.clear();
    for (const auto& platform : root.children("platform"))
        if (std::string_view(platform.attribute("id").value()) == textOf(root.child("id")))
            PlatformRun::loginURL =
                textOf(root.child(("loginServer_" + std::string(platform.attribute("name").value())).c_str()));

    runner_ = make<PlatformRun>(bind(&Main::onPlatform));
    runner_->platformInit();
}

void Main::onPlatform() {
    passed("channel");
    view_ = make<ProloadView>(stage());
    addChild(view_);
    updater_ = make<UpdateTool>(entrance_, view_);
    listen(updater_, UpdateTool::COMPLETE, &Main::onUpdated, {.once = true});
    updater_->start(setting("updateServer").asText());
}

void Main::onUpdated() {
    passed("resources");
    const std::string folder = updater_->resourcePathAsUrl();
    loader_ = make<CodePackageLoader>(PACKAGE, folder, folder);
    listen(loader_, CodePackageLoader::FAILED, &Main::onFailed);
    loader_->newest = updater_->newestPackage();
    loader_->doLoad(bind(&Main::onGame));
}

void Main::onGame(const Ref<Display>& root) {
    passed("package");
    updater_->setNewestPackage(loader_->newest);
    game_ = dynamic_cast<IAppPatch*>(root.get());
    if (!game_) return onFailed(CodePackageLoader::Problem::BROKEN);
    removeChild(view_);
    view_->dispose();
    game_->setPlatformRunner(runner_);
    game_->setAssetFolderUrl(updater_->resourcePathAsUrl());
    addChild(root);
    if (program()->loop->away) program()->loop->raise(Activity::DEACTIVATE);   // its music would be heard all the same
    raise(HANDED_OVER);
}

// What is broken may be whole again once it is unpacked and updated anew. A package for another runtime stays one.
void Main::onFailed(CodePackageLoader::Problem problem) {
    using enum CodePackageLoader::Problem;
    if (problem == OTHER_RUNTIME) {
        entrance_->alertShow("警告", "游戏需要新的客户端，请到平台下载完整包", {"确定"}, bind(&Main::close));
        return;
    }
    const char* const message =
        problem == UNSIGNED ? "游戏程序没有通过校验，是否重新安装？" : "游戏程序损坏，是否重新安装？";
    entrance_->alertShow("警告", message, {"重试", "取消"}, bind(&Main::installAgain), bind(&Main::close));
}

void Main::installAgain() {
    listen(updater_, UpdateTool::COMPLETE, &Main::onUpdated, {.once = true});
    updater_->startOver();
}

void Main::close() { program()->ended = true; }

void Main::passed(const char* step) { steps_.emplace_back(step, program()->loop->times->steady()); }

}   // namespace zenka::launcher
