// What the updater remembers, and what it decides by comparing two version lists.
#pragma once

#include "runtime/files/store.h"
#include "runtime/files/xml.h"

#include <optional>

namespace zenka::launcher {

// Every write is on the disk at once. The three markers tell what the last attempt was fetching, so that a new one
// can go on with its files.
class LocalConfigVO {
public:
    explicit LocalConfigVO(const std::filesystem::path& folder);

    std::string oldApkVersion() const { return store_["APKVersion"].asText(); }
    void setOldApkVersion(const std::string& version) { saveDataToSO("APKVersion", version); }

    void update();   // reads the markers
    Value interruptedRESVersion, interruptedShellMD5, interruptedWholePackageMD5;

    void saveDataToSO(std::string_view key, const Value& value);   // nothing removes the key
    Value getDataFromSO(std::string_view key) const { return store_[key]; }

private:
    Store store_;
};

struct ServerConfigVO {
    std::string updatePost;                                         // the update server's address
    std::string wholePackagePath, resUpdatePath, shellUpdatePath;   // empty: not decided
    Value wholePackageMD5, shellApkMD5;                             // nothing: the server's list has none
    Value resVersion;

    void versionContrast(const pugi::xml_document& local, const pugi::xml_document& platform,
                         const pugi::xml_document& server);
};

}   // namespace zenka::launcher
