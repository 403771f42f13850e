#include "game/resources/zenkatexturemanager.h"

#include "game/resources/resourcefacade.h"
#include "runtime/base/errors.h"
#include "runtime/device/program.h"

namespace zenka {

ZenkaTextureManager* ZenkaTextureManager::getInstance() { return program()->only<ZenkaTextureManager>(); }

void ZenkaTextureManager::clear() {
    for (const auto& [name, atlas] : std::exchange(atlases_, {})) atlas->dispose();
}

Atlas* ZenkaTextureManager::getMcCachedTexture(const std::string& name) const {
    const auto found = atlases_.find(name);
    return found == atlases_.end() ? nullptr : found->second.get();
}

// Of a damaged file nothing is shown, and whoever wanted it goes on.
void ZenkaTextureManager::cacheTexture(const std::string& name) {
    if (isExistMcCachedTexture(name)) return;
    try {
        readAtlas(name);
    } catch (const std::exception&) {
        reportError("the atlas " + name, "reading its files");
        atlases_[name] = make<Atlas>("<TextureAtlas/>", nullptr);
    }
}

void ZenkaTextureManager::prepareTexture(const std::string& name) {
    cacheTexture(name);
    if (const Atlas* const atlas = getMcCachedTexture(name)) atlas->prepare();
}

void ZenkaTextureManager::readAtlas(const std::string& name) {
    const ResourceData picture = ResourceFacade::getData(name + "_p");
    if (!picture) return;

    const auto pages = (picture.texture ? *picture.texture : TextureFile(picture.bytes)).pages();
    const ResourceData list = ResourceFacade::getData(name + "_x");
    atlases_[name] = make<Atlas>(list ? list.text() : "<TextureAtlas/>", [&](int number) {
        if (number < 0 || number >= static_cast<int>(pages.size()))
            throw DataError("the atlas " + name + " lacks a page");
        return pages[static_cast<std::size_t>(number)];
    });
}

Atlas* ZenkaTextureManager::getAtlasByName(const std::string& name) {
    cacheTexture(name);
    return getMcCachedTexture(name);
}

void ZenkaTextureManager::clearDisposeTextureCache(const std::string& name) {
    if (const auto entry = atlases_.extract(name)) entry.mapped()->dispose();
}

void ZenkaTextureManager::clearMonsterCache() {
    std::erase_if(atlases_, [](const auto& entry) {
        if (entry.first.find("MonsterCartoon_") == std::string::npos) return false;
        entry.second->dispose();
        return true;
    });
}

Ref<Image> ZenkaTextureManager::getImageByName(const std::string& atlas, const std::string& image) {
    Texture* texture = getTextureByName(atlas, image);
    if (!texture) texture = getTextureByName(atlas, image + "0000");
    return texture ? make<Image>(texture) : nullptr;
}

Texture* ZenkaTextureManager::getTextureByName(const std::string& atlas, const std::string& image) {
    const Atlas* const found = getAtlasByName(atlas);
    return found ? found->texture(image) : nullptr;
}

std::vector<Ref<Texture>> ZenkaTextureManager::getTexturesByName(const std::string& atlas, const std::string& prefix) {
    const Atlas* const found = getAtlasByName(atlas);
    return found ? found->textures(prefix) : std::vector<Ref<Texture>>{};
}

Ref<Image> ZenkaTextureManager::getIconByName(const std::string& image) {
    for (const char* atlas : {"icon_connection_1", "icon_connection_2", "icon_connection_3"})
        if (Ref<Image> icon = getImageByName(atlas, image)) return icon;
    return nullptr;
}

Ref<FrameClip> ZenkaTextureManager::getMCByPrefix1(const std::string& atlas, const std::string& prefix, bool loop) {
    auto frames = getTexturesByName(atlas, prefix);
    return frames.empty() ? nullptr : make<FrameClip>(std::move(frames), loop);
}

Ref<FrameClip> ZenkaTextureManager::creatMcByAtlasName(const std::string& atlas, bool loop) {
    return getMCByPrefix1(atlas, "", loop);
}

Ref<NineSlice> ZenkaTextureManager::getScale9GridTextureByName(const std::string& atlas, const std::string& image,
                                                               const Rect& middle) {
    Texture* const texture = getTextureByName(atlas, image);
    return texture ? make<NineSlice>(texture, middle) : nullptr;
}

Ref<FrameClip> ZenkaTextureManager::getBulletCartoonMcByResourceLinkName(const std::string& link,
                                                                         const std::string& prefix, bool loop) {
    return getMCByPrefix1("heroCartoon_EffectCartoon_Attack_" + link, prefix, loop);
}

// All states lie in the same few atlases, whoever brings them.
Ref<FrameClip> ZenkaTextureManager::getBuffMcByResourceLinkName(const std::string&, const std::string& prefix,
                                                                bool loop) {
    constexpr int MOST = 9;
    for (int i = 1; i <= MOST; ++i)
        if (Ref<FrameClip> clip = getMCByPrefix1("common_buff_" + std::to_string(i), prefix, loop)) return clip;
    return nullptr;
}

Ref<FrameClip> ZenkaTextureManager::getSigleMcByResourceLinkName(const std::string& link, const std::string& prefix,
                                                                 bool loop) {
    return getMCByPrefix1("common_" + link, prefix, loop);
}

}   // namespace zenka
