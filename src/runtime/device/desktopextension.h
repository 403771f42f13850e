// The device's services on a desktop. Long work runs on the net's thread and on other cores; a new download or
// unpacking ends the one that is under way, so that never two write the same files.
#pragma once

#include "runtime/device/devicedialog.h"
#include "runtime/device/nativeextension.h"
#include "runtime/files/workers.h"
#include "runtime/net/http.h"

#include <atomic>

namespace zenka {

class DesktopExtension : public NativeExtension {
public:
    DesktopExtension();

    Value call(const std::string& function, const Value::List& arguments) override;

private:
    // Work on another core. It tells how far it is; the answer is what went wrong, if anything did.
    struct Errand {
        const char *progress, *complete, *error;
        std::shared_ptr<std::atomic<double>> share = std::make_shared<std::atomic<double>>(0);
        double told = 0;
        Ref<Question> work = nullptr;
    };
    using Job = std::function<void(const Work&, std::atomic<double>& share)>;

    void start(Errand& errand, Job job);
    void onDone(Errand* errand, const std::string& problem);
    void onUnpacked(const std::string& problem) { onDone(&unpacking_, problem); }
    void onCopied(const std::string& problem) { onDone(&copying_, problem); }
    void onFrame();

    void download(const std::string& url, const std::string& path);
    void onProgress(std::int64_t loaded, std::int64_t all);
    void onDownloaded(const HttpReply& reply);

    void ask(const std::string& title, const std::string& message, const Value& labels);
    void onAnswer(int button);
    void watchNet();

    Errand unpacking_, copying_;
    Ref<Fetch> download_;
    Ref<DeviceDialog> dialog_;
    bool watches_ = false, connected_ = true;
};

}   // namespace zenka
