// Shows a picture by the address of its file, fitted to a set size: items, heads, skills, backgrounds. The icon atlases
// are asked first; files are read while the game goes on.
//   _loadPic(imageUrl(hero->icon_id), cell, 77, 77);
#pragma once

#include "runtime/display/image.h"
#include "runtime/files/answers.h"

#include <deque>

namespace zenka {

class MiniLoader : public Display {
public:
    static constexpr EventName<> COMPLETE{"complete"};   // a picture is shown
    static constexpr EventName<> FAILED{"failed"};       // there is none at this address
    static inline int loadNum = 200000;                  // so many pictures are read at once; the others wait

    // 0 keeps the picture's own width or height, or its proportions if the other one is set. The callback hears of the
    // next picture, once.
    explicit MiniLoader(float width = 0, float height = 0, const Callback<MiniLoader*>& callback = {}) {
        initData(width, height, callback);
    }
    void initData(float width, float height, const Callback<MiniLoader*>& callback = {});

    void load(const std::string& url);   // the same again does nothing, an empty one clears
    void unload();

    const std::string& url() const { return url_; }   // of what is shown or on its way
    bool isLoading() const { return isLoading_; }
    bool loaded() const { return loaded_; }   // it has ended, with a picture or without

protected:
    void onDispose() override;

private:
    using File = std::shared_ptr<Pixels>;

    static void checkLoad();
    void startLoad();
    void onFile(const std::string& url, File& file);
    void finish(const std::string& url, const Ref<Texture>& texture);
    void giveBack();
    void show(const Ref<Texture>& texture);

    static inline std::deque<Weak<MiniLoader>> loadList;
    static inline int loadingNum = 0;

    float fitWidth_ = 0, fitHeight_ = 0;
    Callback<MiniLoader*> callback_;
    std::string url_;
    bool isLoading_ = false, loaded_ = false, waits_ = false;
    Ref<Question> reading_;
    Ref<Image> picture_;
    bool fromFile_ = false;
};

// Uses the loader that the container has already, so that a cell can be filled again and again.
void _loadPic(const std::string& url, Display* container, float width = 0, float height = 0,
              const Callback<MiniLoader*>& callback = {});

}   // namespace zenka
