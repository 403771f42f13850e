// Resources by name. ResourceFacade gives what they hold; ResourceLoadHelper loads them:
//     ResourceLoadHelper::loadByRelateObject("base_1", bind(&GpuZenkaView::onBase));
//     const std::string texts = ResourceFacade::getData("language").text();
#pragma once

#include "game/resources/resourcemap.h"
#include "game/resources/resourcepool.h"

namespace zenka {

struct ResourceFacade {
    static ResourceMap* map() { return ResourceMap::getInstance(); }
    static ResourcePool* pool() { return ResourcePool::getInstance(); }

    static void ERROR_HANDLE(const Callback<const ResourceErrorEvent&>& hook);   // hears of every load that fails
    static void loadConfig(const std::string& url, const Callback<>& done);      // an asset list

    // Nothing if there is no such resource, or as long as it is not loaded.
    static ResourceData getData(std::string_view name);
    static std::string getZipData(const std::string& name, const std::string& extension = "cvs");
    static Ref<Texture> getBitmapData(std::string_view name);   // a loaded picture

    // Of the game's library; none for an unknown name.
    static Ref<LibraryClip> getMC(const std::string& linkName) { return pool()->swfsPool->getMC(linkName); }
    static Ref<Texture> getBitmapDataFromSWF(const std::string& linkName) {
        return pool()->swfsPool->getBitmapData(linkName);
    }
};

// Each calls back once, when all are there. See ResourcePool::load.
struct ResourceLoadHelper {
    static void loadAll(const Callback<>& callback = {});
    static void loadByName(std::string_view name, const Callback<>& callback = {});
    static void loadByType(std::string_view type, const Callback<>& callback = {});
    static void loadByRelateObject(std::string_view group, const Callback<>& callback = {});
    static ResourceVOList loadByNameList(const std::vector<std::string>& names, const Callback<>& callback = {});
    static void loadByRelateObjectArr(const std::vector<std::string>& groups, const Callback<>& callback = {});
    static void unloadAll();
};

// Resources lie on the web or on this device, as "file://..." or as a plain path.
bool isWebAddress(std::string_view src);
std::string localPath(std::string_view src);

}   // namespace zenka
