// The pictures of the battlefield, apart from those of the windows: freed when the battle ends, those of monsters after
// every wave. An atlas is made when something of it is first asked for.
#pragma once

#include "game/battle/frame/cartoontarget.h"
#include "game/resources/zenkatexturemanager.h"

namespace zenka::battle {

class TextureManager : public ZenkaTextureManager {
public:
    static constexpr double BETWEEN_ATLASES = 0.08;   // seconds; the screen goes on meanwhile

    static TextureManager* getInstance() { return instance_; }   // none outside a battle
    static void open();
    static void close();

    // Also of a picture that shares a page with others; see MergeImagesTool.
    Atlas* getAtlasByName(const std::string& name);

    // None if the atlas is missing or has no such picture. Clips: see getMCByPrefix1() and the like in the base.
    Texture* getTextureByPrefix1(const std::string& atlas, const std::string& name) {
        return getTextureByName(atlas, name);
    }
    Ref<Image> getImageByPrefix1(const std::string& atlas, const std::string& name);
    Ref<Image> getSigleImageByResourceLinkName(const std::string& link, const std::string& name) {
        return getImageByPrefix1("common_" + link, name);
    }

    // Figures, made of the clips of their record. A clip without pictures is left out, and the player is told.
    using Clips = std::vector<Ref<CartoonMcConfig>>;
    Ref<CartoonTarget> creatMonsterMcByHeroName(const Clips& clips, const std::string& link) {
        return creatCartoonTargetMcByHeroName(clips, "MonsterCartoon_" + link);
    }
    Ref<CartoonTarget> creatHeroMcByHeroName(const Clips& clips, const std::string& link) {
        return creatCartoonTargetMcByHeroName(clips, "heroCartoon_" + link);
    }
    Ref<CartoonTarget> creatCartoonTargetMcByHeroName(const Clips& clips, const std::string& atlas);

    static void tellMissing(const std::string& clip);

private:
    static inline Ref<TextureManager> instance_;
};

}   // namespace zenka::battle
