// Reads "config.xml", the first file of the game: a few addresses, and the resources that everything else begins with.
// One load at a time.
#pragma once

#include "game/resources/resourceconfigloadhelper.h"

namespace zenka {

struct ZenkaResourceConfigLoadHelper {
    static void load(const std::string& url, const Callback<>& done, const ListFailed& failed);
    static pugi::xml_document config();   // a copy; empty before the first load

    // Registers the rows below "resources" of an asset list.
    static void parseConfigAsset(const pugi::xml_node& list);
};

}   // namespace zenka
