#include "game/ui/miniloader.h"

#include "game/common/gameclock.h"
#include "game/resources/zenkatexturemanager.h"
#include "runtime/device/program.h"
#include "runtime/files/workers.h"
#include "runtime/render/picture_file.h"

namespace zenka {

namespace {

constexpr double PAUSE = 0.2;   // seconds between the pictures of a crowd

// Pictures from files that somebody shows.
Weak<Texture>& shared(const std::string& url) {
    static std::map<std::string, Weak<Texture>> all;
    return all[url];
}

// Some addresses come from the server, and may lead nowhere but down.
std::string pathOf(const std::string& url) {
    constexpr std::string_view LOCAL = "file://";
    if (("/" + url + "/").find("/../") != std::string::npos) return "";
    return url.starts_with(LOCAL) ? url.substr(LOCAL.size()) : url;
}

Ref<Texture> textureOf(const std::string& path, const std::shared_ptr<Pixels>& file) {
    return make<Texture>(make<Page>(file->width, file->height, [path, file] {
        return file->bytes.empty() ? readPicture(path) : std::exchange(*file, {});   // again after a lost context
    }));
}

}   // namespace

void MiniLoader::initData(float width, float height, const Callback<MiniLoader*>& callback) {
    fitWidth_ = width, fitHeight_ = height;
    callback_ = callback;
}

// A picture from an atlas stays until the next one is there.
void MiniLoader::load(const std::string& url) {
    if (url == url_) return;
    if (url.empty() || reading_ || fromFile_) unload();
    if (url.empty()) return;

    url_ = url;
    loaded_ = false;
    if (!waits_) loadList.emplace_back(this);
    waits_ = true;
    checkLoad();
}

void MiniLoader::checkLoad() {
    while (loadingNum < loadNum && !loadList.empty()) {
        MiniLoader* const next = loadList.front().get();
        loadList.pop_front();
        if (!next || next->silent()) continue;
        next->waits_ = false;
        return next->startLoad();
    }
}

void MiniLoader::startLoad() {
    if (url_.empty()) return checkLoad();   // it was cleared while it waited
    if (!isLoading_) ++loadingNum;
    isLoading_ = true;

    if (const Ref<Image> icon = ZenkaTextureManager::getInstance()->getIconByName(url_.substr(url_.rfind('/') + 1))) {
        if (loadList.empty()) return finish(url_, icon->texture());
        gameClock()->after(PAUSE, bind(&MiniLoader::finish, url_, icon->texture()));
    } else if (Texture* const known = shared(url_).get()) {
        finish(url_, known);
    } else {
        reading_ =
            program()->workers->run([path = pathOf(url_)] { return std::make_shared<Pixels>(readPicture(path)); },
                                    bind(&MiniLoader::onFile, url_));
    }
}

void MiniLoader::onFile(const std::string& url, File& file) {
    const Ref<Texture> texture = file ? textureOf(pathOf(url), file) : nullptr;
    if (texture) shared(url) = texture.get();
    finish(url, texture);
}

void MiniLoader::finish(const std::string& url, const Ref<Texture>& texture) {
    if (url != url_) return;   // another one is on its way, or none
    reading_ = nullptr;
    giveBack();
    loaded_ = true;
    fromFile_ = texture && shared(url).get() == texture.get();
    if (texture) {
        show(texture);
    } else {
        unload();
        raise(FAILED);
    }
    checkLoad();
}

// Each load that has begun makes room for another one once, however it ends.
void MiniLoader::giveBack() {
    if (std::exchange(isLoading_, false)) --loadingNum;
}

void MiniLoader::onDispose() {
    giveBack();
    if (program()) checkLoad();   // it may end with the whole game
}

void MiniLoader::show(const Ref<Texture>& texture) {
    if (picture_) removeChild(picture_);
    picture_ = make<Image>(texture);
    const float across = fitWidth_ / texture->width, down = fitHeight_ / texture->height;
    if (fitWidth_ > 0 || fitHeight_ > 0) {
        picture_->setScaleX(fitWidth_ > 0 ? across : down);
        picture_->setScaleY(fitHeight_ > 0 ? down : across);
    }
    addChildAt(picture_, 0);
    std::exchange(callback_, {})(this);
    raise(COMPLETE);
}

void MiniLoader::unload() {
    if (reading_) reading_->dispose();
    reading_ = nullptr;
    if (picture_) removeChild(picture_);
    picture_ = nullptr;
    fromFile_ = false;
    url_.clear();
    if (isLoading_) {
        giveBack();
        checkLoad();
    }
}

void _loadPic(const std::string& url, Display* container, float width, float height,
              const Callback<MiniLoader*>& callback) {
    MiniLoader* loader = nullptr;
    for (const auto& child : container->children())
        if ((loader = dynamic_cast<MiniLoader*>(child.get()))) break;
    if (loader) loader->initData(width, height, callback);
    else loader = container->addChild(make<MiniLoader>(width, height, callback));
    loader->load(url);
}

}   // namespace zenka
