#include "runtime/device/desktopextension.h"

#include "runtime/device/hostpage.h"
#include "runtime/device/program.h"
#include "runtime/files/file.h"
#include "runtime/files/workers.h"
#include "runtime/files/zip.h"
#include "runtime/net/http.h"
#include "runtime/net/partfile.h"

#include <filesystem>
#include <fstream>
#include <ifaddrs.h>
#include <net/if.h>
#include <unistd.h>

namespace zenka {

namespace {

namespace fs = std::filesystem;

// An archive may bring the list of what is installed. It has to be the last to change: whoever is interrupted before
// still finds the old one.
constexpr const char* VERSION_LIST = "verstions.xml";

constexpr int NO_CONNECTION = -1, CONNECTION = 2;

bool isConnected() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return true;
    bool connected = false;
    for (const ifaddrs* one = all; one; one = one->ifa_next)   // the loopback counts, too: the local server is there
        connected = connected || (one->ifa_addr && (one->ifa_flags & IFF_UP) && (one->ifa_flags & IFF_RUNNING));
    freeifaddrs(all);
    return connected;
}

void copyFile(const fs::path& from, const fs::path& to, const Work& work, std::atomic<double>& share) {
    std::ifstream source(from, std::ios::binary);
    if (!source) throw DataError("cannot read " + from.filename().string());
    const auto all = static_cast<double>(fs::file_size(from));
    fs::create_directories(to.parent_path());
    NewFile file(to);
    std::string part(1 << 20, '\0');
    for (double done = 0; source && !work.cancelled(); share = all > 0 ? done / all : 1) {
        source.read(part.data(), static_cast<std::streamsize>(part.size()));
        file.write(std::string_view(part).substr(0, static_cast<std::size_t>(source.gcount())));
        done += static_cast<double>(source.gcount());
    }
    file.flush();
    if (work.cancelled() || source.bad() || !file.putInPlace())
        throw std::runtime_error("cannot write " + to.filename().string());
}

// Tells one installed build from the next.
std::string buildOf(const std::string& installFolder) {
    std::error_code missing;
    const fs::path archive = installFolder + "resource.zip";
    const auto size = fs::file_size(archive, missing);
    if (missing) return "none";
    return std::to_string(size) + "-" +
           std::to_string(fs::last_write_time(archive, missing).time_since_epoch().count());
}

}   // namespace

DesktopExtension::DesktopExtension()
    : unpacking_{"ZIPDECOMPRESSION_PRGRESS", "ZIPDECOMPRESSION_COMPLETE", "ZIPDECOMPRESSION_ERROR"},
      copying_{"COPY_FILE_FORM_APPLICATION_DIRECTORY_PROGRESS", "COPY_FILE_FORM_APPLICATION_DIRECTORY_COMPLETE",
               "COPY_FILE_FORM_APPLICATION_DIRECTORY_ERROR"} {
    listen(program()->loop->timers, Clock::FRAME, &DesktopExtension::onFrame);
}

Value DesktopExtension::call(const std::string& function, const Value::List& arguments) {
    const auto text = [&](std::size_t i) { return i < arguments.size() ? arguments[i].asText() : std::string(); };
    if (function == "DownLoad") {
        download(text(0), text(1) + "/" + text(2));
    } else if (function == "ZipDecompression") {
        start(unpacking_,
              [archive = text(0), folder = text(1), last = arguments.at(2).asFlag()](const Work& work, auto& share) {
                  Zip(fs::path(archive))
                      .unpackInto(
                          folder,
                          [&](double done) {
                              share = done;
                              if (work.cancelled()) throw std::runtime_error("it was given up");
                          },
                          VERSION_LIST);
                  if (last) fs::remove(archive);
              });
    } else if (function == "CopyFileFormApplicationDirectory") {
        start(copying_, [from = program()->installFolder + text(0), to = text(1)](const Work& work, auto& share) {
            copyFile(from, to, work, share);
        });
    } else if (function == "RemoveFile") {
        std::error_code ignored;   // what has come of a download goes with it, or the next one would go on there
        for (const char* rest : {"", PartFile::PART, PartFile::NOTE}) fs::remove_all(text(0) + rest, ignored);
    } else if (function == "AlertShow") {
        ask(text(0), text(1), arguments.at(2));
    } else if (function == "NetworkState") {
        return isConnected() ? CONNECTION : NO_CONNECTION;
    } else if (function == "RegisterNetworkStatusMonitoring") {
        if (!std::exchange(watches_, true)) program()->loop->timers->every(2, bind(&DesktopExtension::watchNet));
    } else if (function == "ISExternalStorageWritable") {
        return access(program()->dataFolder.c_str(), W_OK) == 0;
    } else if (function == "ExternalStorageWritablePath") {
        const std::string folder = program()->dataFolder.substr(0, program()->dataFolder.size() - 1);
        return Value::List{folder, folder};
    } else if (function == "InstallApp") {
        openAddress("file://" + text(0));
    } else if (function == "APK_VERSION") {
        return Value::List{"zenka", buildOf(program()->installFolder)};
    }
    return {};   // vibration and notifications: a desktop has none of its own
}

void DesktopExtension::start(Errand& errand, Job job) {
    if (errand.work) errand.work->dispose();
    errand.share = std::make_shared<std::atomic<double>>(0);
    errand.told = 0;
    const auto run = [job = std::move(job), share = errand.share](const Work& work) -> std::string {
        try {
            job(work, *share);
            return {};
        } catch (const DataError& error) {
            return error.what();
        } catch (const std::exception&) {   // all else is the disk's
            return NO_ROOM;
        }
    };
    errand.work = &errand == &unpacking_ ? program()->workers->run(run, bind(&DesktopExtension::onUnpacked))
                                         : program()->workers->run(run, bind(&DesktopExtension::onCopied));
}

void DesktopExtension::onDone(Errand* errand, const std::string& problem) {
    errand->work = nullptr;
    raise(STATUS, problem.empty() ? errand->complete : errand->error, problem);
}

void DesktopExtension::onFrame() {
    for (Errand* errand : {&unpacking_, &copying_}) {
        const double share = *errand->share;
        if (errand->work && share != std::exchange(errand->told, share))
            raise(STATUS, errand->progress, std::to_string(share));
    }
}

void DesktopExtension::download(const std::string& url, const std::string& path) {
    if (download_) download_->dispose();
    download_ = program()->http->send({.url = url, .file = path}, bind(&DesktopExtension::onDownloaded));
    listen(download_, Fetch::PROGRESS, &DesktopExtension::onProgress);
}

void DesktopExtension::onProgress(std::int64_t loaded, std::int64_t all) {
    if (all > 0) raise(STATUS, "DOWN_PRGRESS", std::to_string(static_cast<double>(loaded) / static_cast<double>(all)));
}

void DesktopExtension::onDownloaded(const HttpReply& reply) {
    download_ = nullptr;
    raise(STATUS, reply.error.empty() ? "DOWN_COMPETE" : "DOWN_ERROR", reply.error);
}

void DesktopExtension::ask(const std::string& title, const std::string& message, const Value& labels) {
    if (dialog_) dialog_->dispose();
    std::vector<std::string> buttons;
    for (const Value& label : labels.list()) buttons.push_back(label.asText());
    dialog_ = make<DeviceDialog>(title, message, buttons);
    listen(dialog_, DeviceDialog::ANSWER, &DesktopExtension::onAnswer);
    program()->loop->overlay->addChild(dialog_);
}

void DesktopExtension::onAnswer(int button) {
    dialog_ = nullptr;
    raise(STATUS, button == 0 ? "OnClcikPositiveButton" : "OnClcikNegativeButton", "");
}

void DesktopExtension::watchNet() {
    const bool before = std::exchange(connected_, isConnected());
    if (before && !connected_) raise(STATUS, "NETWORK_CONNECTION_IS_BROKEN", "");
}

}   // namespace zenka
