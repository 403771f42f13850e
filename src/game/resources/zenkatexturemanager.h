// All pictures of the game's windows come from here, by the name of their atlas and their own. An atlas is made of its
// two resources when it is first asked for: "<name>_p", its pages, and "<name>_x", the list of what lies on them.
// Windows free theirs when they close; the resources stay loaded, so that it comes back at once.
#pragma once

#include "runtime/display/image.h"

namespace zenka {

class ZenkaTextureManager : public Object {
public:
    static constexpr int FPS = 24;   // of all clips made here

    static void open() { getInstance(); }
    static ZenkaTextureManager* getInstance();
    static void close() { getInstance()->clear(); }
    void clear();   // frees all

    bool isExistMcCachedTexture(const std::string& name) const { return atlases_.contains(name); }
    Atlas* getMcCachedTexture(const std::string& name) const;
    void cacheTexture(const std::string& name);
    void prepareTexture(const std::string& name);   // also has its pages unpacked, or its first picture waits for that
    void cacheTextureByNameAndAltas(const std::string& name, const Ref<Atlas>& atlas) { atlases_[name] = atlas; }
    Atlas* getAtlasByName(const std::string& name);
    void clearDisposeTextureCache(const std::string& name);
    void clearMonsterCache();

    // None if the atlas is not loaded, or has no such picture.
    Ref<Image> getImageByName(const std::string& atlas, const std::string& image);   // or the first frame of that name
    Texture* getTextureByName(const std::string& atlas, const std::string& image);
    std::vector<Ref<Texture>> getTexturesByName(const std::string& atlas, const std::string& prefix);
    Ref<Image> getIconByName(const std::string& image);   // of an item, a hero ..., by its file name

    // Clips stand at their first frame until they are played on a clock.
    Ref<FrameClip> getMCByPrefix1(const std::string& atlas, const std::string& prefix, bool loop = true);
    Ref<FrameClip> creatMcByAtlasName(const std::string& atlas, bool loop = false);   // of all its pictures
    Ref<NineSlice> getScale9GridTextureByName(const std::string& atlas, const std::string& image, const Rect& middle);

    // The battle's art, by the link name of its resources.
    Ref<FrameClip> getBulletCartoonMcByResourceLinkName(const std::string& link, const std::string& prefix,
                                                        bool loop = true);
    Ref<FrameClip> getBuffMcByResourceLinkName(const std::string& link, const std::string& prefix, bool loop = true);
    Ref<FrameClip> getSigleMcByResourceLinkName(const std::string& link, const std::string& prefix, bool loop = true);

private:
    void readAtlas(const std::string& name);

    std::map<std::string, Ref<Atlas>> atlases_;
};

}   // namespace zenka
