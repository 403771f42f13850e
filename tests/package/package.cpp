// A game package of one line, for tests of the launcher: it says what it was handed.
#include "handover/iapppatch.h"

#ifdef STRANGER
// Made for a runtime that nobody has any more. To load it would be the end of the program.
static const bool LOADED = [] {
    std::abort();
    return true;
}();
constexpr const char* RUNTIME = "another runtime";
#else
#include "runtimebuild.h"
constexpr const char* RUNTIME = zenka::RUNTIME_BUILD;
#endif

namespace {

class Root : public zenka::Display, public zenka::IAppPatch {
public:
    void setPlatformRunner(zenka::IPlatformRun* runner) override {
        name = std::string(PACKAGE) + " for " + runner->userInfo()["p"].asText();
    }
    void setAssetFolderUrl(const std::string& url) override { name += " in " + url; }
};

}   // namespace

extern "C" {
extern const zenka::GamePackage gamePackage;
const zenka::GamePackage gamePackage{.runtimeBuild = RUNTIME,
                                     .makeRoot = [] { return zenka::Ref<zenka::Display>(zenka::make<Root>()); }};
}
