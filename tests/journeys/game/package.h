// Journeys of the game package without the launcher, as a developer may start it: nobody hands over a channel, so the
// player has an account of his own.
#pragma once

#include "game/shell/stringmobilezenka.h"
#include "tests/journeys/journey.h"

namespace zenka {

class PackageJourney : public Journey {
protected:
    using Journey::Journey;

    void start() {
        root = make<StringMobileZenka>();
        root->setAssetFolderUrl(folder + "device/");
        loop->overlay->addChild(root);
    }
    void TearDown() override {
        root = nullptr;
        Journey::TearDown();
    }

    Ref<StringMobileZenka> root;
};

} // namespace zenka
