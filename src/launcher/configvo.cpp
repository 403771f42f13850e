#include "launcher/configvo.h"

#include "runtime/base/errors.h"

namespace zenka::launcher {

LocalConfigVO::LocalConfigVO(const std::filesystem::path& folder) : store_(folder, "com.velko.Brellcove") {}

void LocalConfigVO::update() {
    interruptedRESVersion = store_["interruptedRESVersion"];
    interruptedShellMD5 = store_["interruptedShellMD5"];
    interruptedWholePackageMD5 = store_["interruptedWholePackageMD5"];
}

void LocalConfigVO::saveDataToSO(std::string_view key, const Value& value) {
    if (store_[key] == value) return;   // a start without news does not wait for the disk
    if (value.has()) store_.set(key, value);
    else store_.remove(key);
    if (!store_.save()) writeTrace("the disk refuses the updater's notes");   // at worst something is fetched twice
}

namespace {

double versionOf(const pugi::xml_document& list, const char* element) {
    const double version = Value(textOf(list.child("root").child(element))).asNumber();
    return version > 0 ? version : 0;   // missing or no number: nothing is installed
}

Value digestOf(const pugi::xml_document& list, const char* element, const std::string& name) {
    const auto row = list.child("root").find_child_by_attribute(element, "name", name.c_str());
    return row.attribute("md5") ? Value(row.attribute("md5").value()) : Value();
}

std::string platformOf(const pugi::xml_document& configuration) {
    const auto root = configuration.child("root");
    return root.find_child_by_attribute("platform", "id", textOf(root.child("id")).c_str()).attribute("name").value();
}

}   // namespace

void ServerConfigVO::versionContrast(const pugi::xml_document& local, const pugi::xml_document& platform,
                                     const pugi::xml_document& server) {
    *this = {.updatePost = updatePost};   // what an earlier comparison decided has been done

    const double installed = versionOf(local, "maxVerstion");
    const double lowest = versionOf(server, "minVerstion"), newest = versionOf(server, "maxVerstion");
    const std::string shell = platformOf(platform) + ".apk", whole = platformOf(platform) + "WholePackage.apk";
    if (installed < lowest) {
        wholePackageMD5 = digestOf(server, "wholePackage", whole);
        wholePackagePath = updatePost + "/whlePackage/" + whole;
        return;
    }
    if (installed < newest) {
        resVersion = newest;
        resUpdatePath = updatePost + "/resource/" + Value(installed).asText() + "_" + Value(newest).asText() + ".zip";
    }
    const Value mine = digestOf(local, "platform", shell), theirs = digestOf(server, "platform", shell);
    if (mine.has() != theirs.has() || (mine.has() && !(mine == theirs))) {
        shellApkMD5 = theirs;
        shellUpdatePath = updatePost + "/shell/" + shell;
    }
}

}   // namespace zenka::launcher
