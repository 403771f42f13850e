// Many small pictures on a few large pages, so that the GPU has fewer of them to change between. The atlases of the game
// are made when it is built; this is for pictures that become known while it runs. TextureManager::getAtlasByName() looks
// here first.
#pragma once

#include "runtime/display/texture.h"

namespace zenka::battle {

struct MergeImageVo {
    std::string imageName;   // of an atlas, its name and "_p"
    Rect offsetRect;         // on the page
};

class MergeImageData : public Object {   // one page
public:
    static constexpr int MERGE_IMAGE_SIZE = 2048;

    MergeImageData();

    bool addImage(const std::string& name, const Pixels& picture);   // false if there is no room left for it
    const Ref<Page>& getTexture();                                   // shows what was there when it was first asked for
    const MergeImageVo* getImageVo(const std::string& name) const;   // the first of that name; none if there is none

private:
    struct Area {
        int x, y, width, height;
    };
    const Area* roomFor(int width, int height) const;
    void take(const Area& taken);
    void onDispose() override;

    std::shared_ptr<Pixels> pixels_;
    std::vector<Area> free_;   // the largest ones that are; they overlap
    std::vector<MergeImageVo> images_;
    Ref<Page> page_;
};

class MergeImagesTool : public Object {
public:
    static constexpr const char* DEFAULT_MERGE_ID = "merge_auto";
    using Pages = std::vector<Ref<MergeImageData>>;

    static MergeImagesTool* getInstance();

    // An error if it is larger than a page, or compressed.
    void addImage(const std::string& name, const Pixels& picture, const std::string& mergeId = DEFAULT_MERGE_ID);
    MergeImageData* getMergeImage(const std::string& name, const std::string& mergeId = "") const;   // "": any
    const Pages* getMergeImageListByMergeId(const std::string& mergeId = DEFAULT_MERGE_ID) const;
    void destroyMergeImage(const std::string& mergeId = DEFAULT_MERGE_ID);

private:
    void onDispose() override;

    std::map<std::string, Pages> pages_;
};

class TextureOffsetAtlas : public Atlas {   // of a picture on such a page, which outlives it
public:
    TextureOffsetAtlas(const std::string& xml, const Ref<Page>& page, const Rect& place);

private:
    void onDispose() override {}
};

}   // namespace zenka::battle
