// The game's root object: the launcher makes it, hands over the channel runner and the resource folder, and adds it to
// the overlay. From then on the game runs.
#pragma once

#include "handover/iapppatch.h"

namespace zenka {

class StringMobileZenka : public Display, public IAppPatch {
public:
    void setPlatformRunner(IPlatformRun*) override {}
    void setAssetFolderUrl(const std::string& url) override;
};

} // namespace zenka
