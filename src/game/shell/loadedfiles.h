// What the tables' loaders read, out of the game's resources.
#pragma once

#include "game/resources/resourcefacade.h"
#include "game/resources/zenkaresourceconfigloadhelper.h"
#include "game/tables/initparse.h"

namespace zenka {

class LoadedFiles : public ILoadedFiles {
public:
    pugi::xml_document config() override { return ZenkaResourceConfigLoadHelper::config(); }
    std::optional<std::string> text(const std::string& name) override {
        const ResourceData data = ResourceFacade::getData(name);
        return data ? std::optional(data.text()) : std::nullopt;
    }
};

}   // namespace zenka
