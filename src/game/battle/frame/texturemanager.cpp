#include "game/battle/frame/texturemanager.h"

#include "game/ui/alertmodule.h"

namespace zenka::battle {

void TextureManager::open() {
    if (!instance_) instance_ = make<TextureManager>();
}

void TextureManager::close() {
    if (instance_) instance_->clear();
    instance_ = nullptr;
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
