#include "launcher/codepackageloader.h"

#include "runtime/base/errors.h"
#include "runtime/base/number.h"
#include "runtime/device/program.h"
#include "runtime/files/signature.h"
#include "runtime/files/zip.h"
#include "runtimebuild.h"

#include <dlfcn.h>
#include <sys/mman.h>
#include <unistd.h>

namespace zenka::launcher {

namespace {

// From memory, because a file could be exchanged after it was checked. It stays open: another one of the same number
// would be taken for this package.
const GamePackage* load(const std::string& bytes) {
    const int file = memfd_create("Brellcove", MFD_CLOEXEC);
    if (file < 0) return nullptr;
    const bool whole = write(file, bytes.data(), bytes.size()) == static_cast<ssize_t>(bytes.size());
    void* library = whole ? dlopen(("/proc/self/fd/" + std::to_string(file)).c_str(), RTLD_NOW) : nullptr;
    return library ? static_cast<const GamePackage*>(dlsym(library, "gamePackage")) : nullptr;
}

// Who ships a package writes this as its last line, before he signs it.
double madeAt(std::string_view bytes) {
    constexpr std::string_view MADE = "\nmade ";
    const auto line = bytes.rfind(MADE);
    return line == std::string::npos ? 0 : Value(trim(bytes.substr(line + MADE.size()))).asNumber();
}

// No two packages have the same signature.
bool isShipped(const std::string& package, const std::string& signature) {
    try {
        return Zip(std::filesystem::path(program()->installFolder + "resource.zip")).read(package + ".sig") ==
               signature;
    } catch (const DataError&) {
        return false;
    }
}

}   // namespace

CodePackageLoader::CodePackageLoader(const std::string& fileName, const std::string& url1, const std::string& url2)
    : fileName_(fileName), first_(url1), second_(url2), base_(url1) {}

void CodePackageLoader::doLoad(const Callback<Ref<Display>>& onDone) {
    onDone_ = onDone;
    fetch();
}

void CodePackageLoader::fetch() {
    program()->http->send({.url = base_ + fileName_}, bind(&CodePackageLoader::onPackage));
}

void CodePackageLoader::onPackage(HttpReply& reply) {
    if (!reply.error.empty()) return retry();
    bytes_ = std::move(reply.body);
    program()->http->send({.url = base_ + fileName_ + ".sig"}, bind(&CodePackageLoader::onSignature));
}

void CodePackageLoader::retry() {
    if (retries_-- == 0) return fail(Problem::MISSING);
    base_ = base_ == first_ && !second_.empty() ? second_ : first_;
    fetch();
}

void CodePackageLoader::onSignature(HttpReply& reply) {
    const std::string bytes = std::move(bytes_);
    if (!reply.error.empty() || !isSigned(bytes, reply.body, program()->installFolder + "package.pem"))
        return fail(Problem::UNSIGNED);
    const double made = madeAt(bytes);
    if (made < newest && !isShipped(fileName_, reply.body)) return fail(Problem::UNSIGNED);
    // To load a package is to run some of it already, so its runtime is looked for in the file.
    if (bytes.find(RUNTIME_BUILD) == std::string::npos) return fail(Problem::OTHER_RUNTIME);
    const GamePackage* package = load(bytes);
    if (!package) return fail(Problem::BROKEN);
    if (std::string_view(package->runtimeBuild) != RUNTIME_BUILD) return fail(Problem::OTHER_RUNTIME);
    newest = std::max(newest, made);
    root_ = package->makeRoot();
    std::exchange(onDone_, {})(root_);
}

void CodePackageLoader::fail(Problem problem) {
    bytes_.clear();
    onDone_ = {};
    raise(FAILED, problem);
}

}   // namespace zenka::launcher
