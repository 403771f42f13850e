// Brings the installed resources up to date before the game is loaded: copies and unpacks what the program was shipped
// with at the first start of a build, then compares versions with the update server and fetches what is newer.
#pragma once

#include "launcher/configvo.h"
#include "launcher/entrance.h"
#include "launcher/proloadview.h"
#include "launcher/simpleloaderqueue.h"

namespace zenka::launcher {

class UpdateTool : public Object {
public:
    static constexpr EventName<> COMPLETE{"complete"};   // the resources are current

    static constexpr const char* DOWNLOADS = "downloads";
    static constexpr const char* WHOLE_PACKAGE = "WholePackage.apk";
    static constexpr const char* SHELL_APK = "ShellApk.apk";
    static constexpr const char* RESOURCE_ZIP = "Resource.zip";
    static constexpr const char* RESOURCE_F = "resource";

    UpdateTool(const Ref<Entrance>& entrance, const Ref<ProloadView>& proloadView);

    void start(const std::string& base);   // the update server's address
    void startOver();                      // with what the program was shipped with; the installed resources are broken
    std::string resourcePathAsUrl() const { return "file://" + root_ + "/resource/"; }
    std::string resourcePathByAndroid() const { return root_; }

    // When the newest game package that has run here was made; see CodePackageLoader.
    double newestPackage() const {
        const Value made = local_.getDataFromSO("newestPackage");
        return made.has() ? made.asNumber() : 0;
    }
    void setNewestPackage(double made) { local_.saveDataToSO("newestPackage", made); }

private:
    enum SaveMode { EXTERNAL = 1, INTERNAL = 2 };
    static constexpr int MOBILE_DATA = 1;

    std::string path(const char* name) const { return root_ + "/" + name; }
    std::string download(const char* name) const { return path(DOWNLOADS) + "/" + name; }

    void begin();
    // The first start of a build.
    void copyConfiguration();
    void copyResources();
    void unpackResources();
    void finishCopy();
    void refuseCopy(const std::string& problem);

    // The network, and what the update server has.
    void checkNetwork();
    void askToRetryNetwork();
    void checkVersion();
    void onListsFailed();
    void compare();
    void act();

    // Downloads, one after the other, then what is to be done with them.
    void loadWholePackage();
    void installWholePackage() { install(WHOLE_PACKAGE, server_.wholePackageMD5); }
    void loadResources();
    void onResources();
    void loadShell();
    void unpackOrInstall();
    void onUnpacked(const std::string& list);
    void installShell() { install(SHELL_APK, server_.shellApkMD5); }
    void install(const char* package, const Value& digest);
    void onDigest(const std::string& package, const std::string& wanted, const std::string& digest);
    void failWholePackage(const std::string& problem = {}) { offerRetry("下载整包APK资源错误", problem); }
    void failResources(const std::string& problem) { offerRetry("下载资源包错误", problem); }
    void failShell(const std::string& problem = {}) { offerRetry("下载程序壳错误", problem); }
    void failUnpack(const std::string& problem);
    void offerRetry(const char* message, const std::string& problem = {});
    void complete(const std::string& list);   // the server's versions, which are the installed ones now
    void close();                             // the application

    Reports reports(const char* title, const Report& complete, const Report& error);
    void show(const std::string& title, const std::string& share);
    void showLists(double loaded, double all);

    const Ref<Entrance> entrance_;
    const Ref<ProloadView> view_;
    const Ref<SimpleLoaderQueue> lists_ = make<SimpleLoaderQueue>(1);
    LocalConfigVO local_;
    ServerConfigVO server_;
    std::string root_, build_;
    std::string serverList_;
    double copyBegan_ = 0;
};

}   // namespace zenka::launcher
