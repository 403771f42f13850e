#include "game/resources/zenkatexturemanager.h"

#include "runtime/device/program.h"

namespace zenka {

ZenkaTextureManager* ZenkaTextureManager::getInstance() { return program()->only<ZenkaTextureManager>(); }

Atlas* ZenkaTextureManager::getMcCachedTexture(const std::string& name) const {
    const auto found = atlases_.find(name);
    return found == atlases_.end() ? nullptr : found->second.get();
}

void ZenkaTextureManager::clearDisposeTextureCache(const std::string& name) {
    if (Atlas* const atlas = getMcCachedTexture(name)) atlas->dispose();
    atlases_.erase(name);
}

Texture* ZenkaTextureManager::getTextureByName(const std::string& atlas, const std::string& image) const {
    const Atlas* const found = getMcCachedTexture(atlas);
    return found ? found->texture(image) : nullptr;
}

std::vector<Ref<Texture>> ZenkaTextureManager::getTexturesByName(const std::string& atlas,
                                                                 const std::string& prefix) const {
    const Atlas* const found = getMcCachedTexture(atlas);
    return found ? found->textures(prefix) : std::vector<Ref<Texture>>();
}

} // namespace zenka
