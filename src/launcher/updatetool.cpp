#include "launcher/updatetool.h"

#include "runtime/device/program.h"
#include "runtime/files/digest.h"
#include "runtime/files/file.h"
#include "runtime/files/workers.h"

#include <filesystem>

namespace zenka::launcher {

namespace {
constexpr const char* COPYING = "复制完这些，我就可以走上人生的巅峰啦！嘎嘎！";
constexpr const char* UNPACKING = "奔跑是最好的解压方式！嘎嘎！";
constexpr const char* FULL = "资源无法保存，请检查磁盘空间后重试";
constexpr const char *WARNING = "警告", *HINT = "提示：", *RETRY = "重试", *CANCEL = "取消", *OK = "确定";

pugi::xml_document listFrom(const std::map<std::string, std::string>& content, const std::string& entry) {
    const auto found = content.find(entry);
    if (found == content.end()) return {};
    try {
        return readXml(found->second);
    } catch (const DataError&) {
        return {};   // a broken list says as little as none
    }
}
}   // namespace

UpdateTool::UpdateTool(const Ref<Entrance>& entrance, const Ref<ProloadView>& proloadView)
    : entrance_(entrance), view_(proloadView), local_(program()->dataFolder + "stores") {
    listen(lists_, SimpleLoaderQueue::COMPLETE, &UpdateTool::compare);
    listen(lists_, SimpleLoaderQueue::ERROR, &UpdateTool::onListsFailed);
    listen(lists_, SimpleLoaderQueue::PROGRESS, &UpdateTool::showLists);
}

void UpdateTool::start(const std::string& base) {
    server_.updatePost = base;

    int mode = local_.getDataFromSO("saveMode").asInt();
    const bool writable = entrance_->isExternalStorageWritable();
    if (mode == 0) local_.saveDataToSO("saveMode", mode = writable ? EXTERNAL : INTERNAL);
    const Value roots = entrance_->ExternalStorageWritablePath();
    if (mode == EXTERNAL && !writable) {
        entrance_->alertShow(WARNING, "SD卡不可用，请插入SD卡后重试", {RETRY}, bind(&UpdateTool::close));
        return;
    }
    root_ = roots.list().at(mode == EXTERNAL ? 0 : 1).asText();

    const Value build = entrance_->apkVersion();
    build_ = build.list().at(1).asText();
    begin();
}

void UpdateTool::begin() {
    if (build_ == local_.oldApkVersion()) checkNetwork();
    else startOver();
}

// ---- The first start of a build

void UpdateTool::startOver() {
    entrance_->removeFile(path(DOWNLOADS));
    copyConfiguration();
}

void UpdateTool::copyConfiguration() {
    // Newer resources may be there already. Whoever is interrupted while the old ones take their place begins again.
    local_.setOldApkVersion("");
    view_->update(COPYING, 0);
    entrance_->copyFileFormApplicationDir(
        "platformConfig.xml", path(RESOURCE_F) + "/platformConfig.xml", {},
        reports("正在复制平台配置", bind(&UpdateTool::copyResources), bind(&UpdateTool::refuseCopy)));
}

void UpdateTool::copyResources() {
    view_->update(COPYING, 0);
    copyBegan_ = program()->loop->times->steady();
    if (!std::filesystem::exists(program()->installFolder + "resource.zip")) return finishCopy();
    entrance_->copyFileFormApplicationDir(
        "resource.zip", path("resource.zip"), {},
        reports(COPYING, bind(&UpdateTool::unpackResources), bind(&UpdateTool::refuseCopy)));
}

void UpdateTool::unpackResources() {
    view_->update(UNPACKING, 0);
    entrance_->zipDecompression(path("resource.zip"), path(RESOURCE_F), true,
                                reports(UNPACKING, bind(&UpdateTool::finishCopy), bind(&UpdateTool::failUnpack)));
}

void UpdateTool::finishCopy() {
    const double took = std::round((program()->loop->times->steady() - copyBegan_) * 1000) / 1000;
    view_->update(UNPACKING + Value(took).asText(), 1);
    local_.setOldApkVersion(build_);
    checkNetwork();
}

void UpdateTool::refuseCopy(const std::string& problem) {
    if (problem == NativeExtension::NO_ROOM) return offerRetry(FULL);
    entrance_->alertShow(WARNING, "程序损坏！请到平台下载完整包", {OK}, bind(&UpdateTool::close));
}

// ---- The network, and what the update server has

void UpdateTool::checkNetwork() {
    const int state = entrance_->networkState();
    if (state < 0)
        entrance_->alertShow(HINT, "无法连接到网络，请打开网络后重试！", {RETRY}, bind(&UpdateTool::checkNetwork));
    else if (state == MOBILE_DATA)
        entrance_->alertShow(HINT, "检测网络为2G/3G/4G网络，建议调整为WIFI网络后点击连接", {"连接"},
                             bind(&UpdateTool::checkVersion));
    else checkVersion();
}

// A download that has failed of it asks already, and its question must not go: without an answer nothing goes on.
void UpdateTool::askToRetryNetwork() {
    if (entrance_->isAsking()) return;
    entrance_->alertShow(HINT, "网络中断或网络不稳定，是否重试！", {RETRY, CANCEL}, bind(&UpdateTool::checkNetwork));
}

void UpdateTool::checkVersion() {
    entrance_->registerNetworkStatusMonitoring(bind(&UpdateTool::askToRetryNetwork));
    lists_->load({server_.updatePost + "/verstions.xml", path(RESOURCE_F) + "/platformConfig.xml",
                  path(RESOURCE_F) + "/verstions.xml"});
}

// A missing local list only means that nothing is installed yet.
void UpdateTool::onListsFailed() {
    if (lists_->content().contains(path(RESOURCE_F) + "/platformConfig.xml")) return compare();
    entrance_->alertShow("错误", "游戏配置文件出错!", {RETRY, CANCEL}, bind(&UpdateTool::copyConfiguration),
                         bind(&UpdateTool::close));
}

void UpdateTool::compare() {
    const auto& content = lists_->content();
    serverList_ = content.at(server_.updatePost + "/verstions.xml");
    const auto local = listFrom(content, path(RESOURCE_F) + "/verstions.xml");
    const auto platform = listFrom(content, path(RESOURCE_F) + "/platformConfig.xml");
    const auto server = listFrom(content, server_.updatePost + "/verstions.xml");
    if (!server.child("root") || !platform.child("root")) {
        entrance_->alertShow("错误", "游戏配置文件出错!", {RETRY, CANCEL}, bind(&UpdateTool::copyConfiguration),
                             bind(&UpdateTool::close));
        return;
    }
    local_.update();
    server_.versionContrast(local, platform, server);
    act();
}

void UpdateTool::act() {
    local_.saveDataToSO("interruptedRESVersion", server_.resVersion);
    local_.saveDataToSO("interruptedShellMD5", server_.shellApkMD5);
    local_.saveDataToSO("interruptedWholePackageMD5", server_.wholePackageMD5);

    if (!server_.wholePackagePath.empty()) {
        if (!(server_.wholePackageMD5 == local_.interruptedWholePackageMD5))
            for (const char* file : {WHOLE_PACKAGE, SHELL_APK, RESOURCE_ZIP}) entrance_->removeFile(download(file));
        return loadWholePackage();
    }
    if (server_.resUpdatePath.empty() && server_.shellUpdatePath.empty()) return complete(serverList_);

    // What the last attempt has fetched of the same files is gone on with.
    if (!(server_.shellApkMD5 == local_.interruptedShellMD5)) entrance_->removeFile(download(SHELL_APK));
    if (!server_.resVersion.has() || !(server_.resVersion == local_.interruptedRESVersion))
        entrance_->removeFile(download(RESOURCE_ZIP));
    if (!server_.resUpdatePath.empty()) loadResources();
    else loadShell();
}

// ---- Downloads

void UpdateTool::loadWholePackage() {
    entrance_->downLoad(
        server_.wholePackagePath, path(DOWNLOADS), WHOLE_PACKAGE,
        reports("正在下载整包APK", bind(&UpdateTool::installWholePackage), bind(&UpdateTool::failWholePackage)));
}

void UpdateTool::loadResources() {
    entrance_->downLoad(server_.resUpdatePath, path(DOWNLOADS), RESOURCE_ZIP,
                        reports("正在下载资源包", bind(&UpdateTool::onResources), bind(&UpdateTool::failResources)));
}

void UpdateTool::onResources() {
    if (server_.shellUpdatePath.empty()) unpackOrInstall();
    else loadShell();
}

void UpdateTool::loadShell() {
    entrance_->downLoad(server_.shellUpdatePath, path(DOWNLOADS), SHELL_APK,
                        reports("正在下载程序壳", bind(&UpdateTool::unpackOrInstall), bind(&UpdateTool::failShell)));
}

void UpdateTool::unpackOrInstall() {
    if (server_.resUpdatePath.empty()) return installShell();
    entrance_->zipDecompression(
        download(RESOURCE_ZIP), path(RESOURCE_F), false,
        reports("正在解压资源ZIP", bind(&UpdateTool::onUnpacked, serverList_), bind(&UpdateTool::failUnpack)));
}

// With the list by which this archive was chosen: the net may have been lost and the server asked anew meanwhile.
void UpdateTool::onUnpacked(const std::string& list) {
    if (server_.shellUpdatePath.empty()) complete(list);
    else installShell();
}

void UpdateTool::install(const char* package, const Value& digest) {
    program()->workers->run([file = download(package)] { return md5OfFile(file); },
                            bind(&UpdateTool::onDigest, std::string(package), digest.asText()));
}

void UpdateTool::onDigest(const std::string& package, const std::string& wanted, const std::string& digest) {
    if (!wanted.empty() && digest == wanted) return entrance_->installApp(download(package.c_str()));
    entrance_->removeFile(download(package.c_str()));
    if (package == WHOLE_PACKAGE) failWholePackage();
    else failShell();
}

// A broken archive would be taken for a whole one by the next attempt.
void UpdateTool::failUnpack(const std::string& problem) {
    entrance_->removeFile(download(RESOURCE_ZIP));
    offerRetry("解压资源ZIP文件出错", problem);
}

void UpdateTool::offerRetry(const char* message, const std::string& problem) {
    entrance_->alertShow(HINT, problem == NativeExtension::NO_ROOM ? FULL : message, {RETRY, CANCEL},
                         bind(&UpdateTool::begin), bind(&UpdateTool::close));
}

void UpdateTool::complete(const std::string& list) {
    const std::string installed = path(RESOURCE_F) + "/verstions.xml";
    if (readFile(installed) != list && !replaceFile(installed, list)) return offerRetry(FULL);
    for (const char* marker : {"interruptedRESVersion", "interruptedShellMD5", "interruptedWholePackageMD5"})
        local_.saveDataToSO(marker, {});
    raise(COMPLETE);
}

void UpdateTool::close() { program()->ended = true; }

// ---- What the player sees of it

Reports UpdateTool::reports(const char* title, const Report& complete, const Report& error) {
    return {.complete = complete, .progress = bind(&UpdateTool::show, std::string(title)), .error = error};
}

void UpdateTool::show(const std::string& title, const std::string& share) {
    view_->update(title, Value(share).asNumber());
}

void UpdateTool::showLists(double loaded, double all) { view_->update(UNPACKING, all > 0 ? loaded / all : 0); }

}   // namespace zenka::launcher
