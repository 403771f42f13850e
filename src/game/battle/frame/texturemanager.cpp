#include "game/battle/frame/texturemanager.h"

#include "game/battle/frame/mergeimages.h"
#include "game/resources/resourcefacade.h"
#include "game/ui/alertmodule.h"

namespace zenka::battle {

void TextureManager::open() {
    if (!instance_) instance_ = make<TextureManager>();
}

void TextureManager::close() {
    if (instance_) instance_->clear();
    instance_ = nullptr;
}

Atlas* TextureManager::getAtlasByName(const std::string& name) {
    MergeImageData* const shared =
        isExistMcCachedTexture(name) ? nullptr : MergeImagesTool::getInstance()->getMergeImage(name + "_p");
    if (shared) {
        const ResourceData list = ResourceFacade::getData(name + "_x");
        cacheTextureByNameAndAltas(name, make<TextureOffsetAtlas>(list ? list.text() : "<TextureAtlas/>",
                                                                  shared->getTexture(),
                                                                  shared->getImageVo(name + "_p")->offsetRect));
    }
    return ZenkaTextureManager::getAtlasByName(name);
}

Ref<Image> TextureManager::getImageByPrefix1(const std::string& atlas, const std::string& name) {
    Texture* const texture = getTextureByName(atlas, name);
    return texture ? make<Image>(texture) : nullptr;
}

Ref<CartoonTarget> TextureManager::creatCartoonTargetMcByHeroName(const Clips& clips, const std::string& atlas) {
    auto figure = make<CartoonTarget>();
    for (const auto& clip : clips) {
        clip->movie = getMCByPrefix1(atlas, clip->atlasName, clip->loop);
        if (clip->movie) figure->addMc(clip);
        else tellMissing(clip->atlasName);
    }
    return figure;
}

void TextureManager::tellMissing(const std::string& clip) {
    AlertModule::getInstance()->showAlert("资源没找到：" + clip + "！", {.labels = {"确定"}});
}

}   // namespace zenka::battle
