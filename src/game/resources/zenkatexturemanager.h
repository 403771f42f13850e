// All art of the game's windows by atlas and picture. A window has its own atlas freed when it closes.
#pragma once

#include "runtime/display/image.h"

#include <map>

namespace zenka {

class ZenkaTextureManager : public Object {
public:
    static constexpr int FPS = 24;

    static ZenkaTextureManager* getInstance();

    bool isExistMcCachedTexture(const std::string& name) const { return atlases_.contains(name); }
    Atlas* getMcCachedTexture(const std::string& name) const;
    void cacheTextureByNameAndAltas(const std::string& name, const Ref<Atlas>& atlas) { atlases_[name] = atlas; }
    void clearDisposeTextureCache(const std::string& name);

    // None where there is no such atlas or picture.
    Texture* getTextureByName(const std::string& atlas, const std::string& image) const;
    std::vector<Ref<Texture>> getTexturesByName(const std::string& atlas, const std::string& prefix) const;

private:
    std::map<std::string, Ref<Atlas>> atlases_;
};

} // namespace zenka
