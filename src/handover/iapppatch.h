// The game package's root, as the launcher sees it.
#pragma once

#include "handover/iplatformrun.h"
#include "runtime/display/display.h"

namespace zenka {

class IAppPatch {
public:
    virtual void setPlatformRunner(IPlatformRun* runner) = 0;
    virtual void setAssetFolderUrl(const std::string& url) = 0;   // ends in a separator; the game starts with it

protected:
    ~IAppPatch() = default;
};

// What the package exports, under the name "gamePackage".
struct GamePackage {
    const char* runtimeBuild;     // the runtime that it was made for; the launcher loads no other
    Ref<Display> (*makeRoot)();   // the root is an IAppPatch, too
};

}   // namespace zenka
